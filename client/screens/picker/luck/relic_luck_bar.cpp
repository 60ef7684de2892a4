/*
 * Shows relic luck as sections that fill up towards the next tier, and animates the points that a
 * reroll or a chosen relic adds. PickerRelicLuckController::SetData stores the state and draws it
 * at once; PlaySequence starts from that state, fills sections through ContinueTo and moves on to
 * the next tier if there are points to spare. So SetData has to come before any sequence.
 */
#include "client/screens/picker/luck/relic_luck_bar.h"

#include "client/contracts/meta_engine_bridge.h"
#include "client/infra/content/assets/config_assets.h"
#include "client/infra/content/resource_provider.h"
#include "client/infra/requests/unlock_query.h"
#include "client/screens/picker/luck/relic_luck_tooltip.h"
#include "client/ui/text/text.h"
#include "client/utils/animation/awaitable_state.h"
#include "client/utils/scene/node_extensions.h"
#include "engine/config/game_config.h"
#include "engine/config/pickers/relic_picker.h"
#include "platform/motion/tween.h"
#include "platform/scene/component_type.h"
#include "platform/ui/image.h"

namespace client {

using namespace platform;

void ProgressBarSectionsController::Describe(Description<ProgressBarSectionsController>& type) {
  type.Members<&ProgressBarSectionsController::_step, &ProgressBarSectionsController::_progressBarLevelUpAnimator,
               &ProgressBarSectionsController::_fillDuration>();
}

void ProgressBarSectionsController::SetData(std::int32_t currentStepIndex, std::int32_t maxStepNumber) {
  DestroyAllChildrenNow(GetNode());
  _fills.clear();
  _currentStepIndex = currentStepIndex;
  for (std::int32_t i = 0; i < maxStepNumber; ++i) {
    _fills.emplace_back(_step.Instantiate(GetNode()).Find("fill")->Get<Image>());
    // With 2 of 5 steps done, sections 0 and 1 are full and the other three empty.
    _fills.back()->SetFillAmount(i < currentStepIndex ? 1 : 0);
  }
}

// The index moves on after each filled section, so a later call continues from there. From 2 of 5,
// an endValue of 4 fills sections 2 and 3 and returns; 7 stops at the fifth section and then waits
// for the level-up animation.
Task<> ProgressBarSectionsController::ContinueTo(std::int32_t endValue) {
  const auto steps = static_cast<std::int32_t>(_fills.size());
  for (; _currentStepIndex < std::min(endValue, steps); ++_currentStepIndex) {
    co_await TweenTo(*_fills[_currentStepIndex], &Image::FillAmount, &Image::SetFillAmount, 1.0f, _fillDuration);
    // Throws instead of returning, so that PlaySequence, which awaits this, is left too and
    // doesn't go on with a destroyed bar.
    if (IsDestroyed()) throw ScopeClosed();
  }
  if (endValue < steps) co_return;
  _progressBarLevelUpAnimator->SetTrigger("LevelUp");
  co_await *GetAwaitableExitState(*_progressBarLevelUpAnimator);
}

void PickerRelicLuckController::Describe(Description<PickerRelicLuckController>& type) {
  type.Members<&PickerRelicLuckController::_luckTierTextTemplate, &PickerRelicLuckController::_progressBarSections,
               &PickerRelicLuckController::_maxedLevelArea, &PickerRelicLuckController::_lockIcon,
               &PickerRelicLuckController::_relicLuckToolTipController>()
      .Tagged(Operation::Of<&PickerRelicLuckController::OpenToolTip>());
}

const engine::RelicPickerLuckConfig& PickerRelicLuckController::Config() const {
  return _needs->Resources.GetGameConfig().Data().RelicPickerConfig->RelicPickerLuckConfig;
}

void PickerRelicLuckController::SetData(std::int32_t relicLuckLevelIndex, std::int32_t relicLuckIndex) {
  const auto next = Config().GetTierByIndex(relicLuckLevelIndex + 1);
  _relicLuckLevelIndex = relicLuckLevelIndex;
  _relicLuckIndex = relicLuckIndex;
  // Without a next tier the last one is reached. The lock then counts as open, since there is no
  // ContentLocker to ask.
  _isMaxedRelicLuckLevel = !next;
  _isNextLevelLocked = next && !IsUnlocked(_needs->MetaBridge, *next->ContentLocker);

  const std::int32_t points = Config().GetTierByIndexSafe(relicLuckLevelIndex).PointsForNextTier;
  // Tiers are counted from 0, but shown from 1.
  _luckTierTextTemplate->SetParams(relicLuckLevelIndex + 1);
  _lockIcon->SetActive(_isNextLevelLocked);
  _maxedLevelArea->SetActive(_isMaxedRelicLuckLevel);
  _progressBarSections->GetNode().SetActive(!_isMaxedRelicLuckLevel);
  _progressBarSections->SetData(relicLuckIndex, points);
}

Task<> PickerRelicLuckController::AddRerollAmountToLuckPicker() { return PlaySequence(Config().PointsFromReroll); }

Task<> PickerRelicLuckController::AddRelicChosenAmountToLuckPicker() { return PlaySequence(Config().PointsFromPick); }

// This animates and doesn't add the points to _relicLuckIndex, so SetData has to bring the new
// state before another sequence.
Task<> PickerRelicLuckController::PlaySequence(std::int32_t amountToAdd) {
  if (_isMaxedRelicLuckLevel || !GetNode().IsActive()) co_return;
  const std::int32_t points = _relicLuckIndex + amountToAdd;
  // With 3 of 5 points and 4 more, points is 7 and spare is 2: the old bar runs full, then the
  // next tier's bar starts empty and fills 2 sections.
  const std::int32_t spare = points - Config().GetTierByIndexSafe(_relicLuckLevelIndex).PointsForNextTier;
  co_await _progressBarSections->ContinueTo(points);
  // Exactly enough points leave spare at 0: the bar fills and plays its level-up, but the tier
  // shown stays. Before a locked tier it stays as well, and the surplus isn't shown.
  if (spare <= 0 || _isNextLevelLocked) co_return;

  SetData(_relicLuckLevelIndex + 1, 0);
  // SetData has just worked out the flag anew for the higher tier. On the last tier the sections
  // are hidden, so there is nothing to fill.
  if (!_isMaxedRelicLuckLevel) co_await _progressBarSections->ContinueTo(spare);
}

void PickerRelicLuckController::OpenToolTip() {
  // The model is made at each opening, so it follows a tier that PlaySequence has moved to.
  _relicLuckToolTipController->Show(
      PickerRelicLuckToolTipModel::Create(_relicLuckLevelIndex, Config(), _needs->MetaBridge));
}

}  // namespace client
