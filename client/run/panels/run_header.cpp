/*
 * Keeps the two components of the header in step with the mirrored game data. Both subscribe to
 * what they show, and on a change they rebuild their texts from the current values instead of
 * using the value that was sent. The counter of remaining spins subscribes each time it is enabled
 * and drives an animator as well. The run's display subscribes once, at its start, and also
 * rebuilds its texts after a change of language.
 */
#include "client/run/panels/run_header.h"

#include <algorithm>

#include "client/infra/content/assets/world_assets.h"
#include "client/infra/content/resource_provider.h"
#include "client/integration/mirrors/game_data.h"
#include "client/run/controls/multiple_spins.h"
#include "client/ui/text/terms/run.h"
#include "client/ui/text/terms/words.h"
#include "client/ui/text/text.h"
#include "client/ui/windows/common_windows.h"
#include "platform/container/scope.h"
#include "platform/motion/animator.h"
#include "platform/scene/component_type.h"
#include "platform/text/localization.h"
#include "platform/ui/image.h"

namespace client {

using namespace platform;

void SlotMachineUi::OnEnable() {
  MergeWithoutReturnValue(_needs->GameData.RemainingSpins(), _needs->GameData.PresentStageIndex().Visual())
      .Subscribe([this] { Sync(); })
      .AddTo(UntilDisabled());
}

void SlotMachineUi::Sync() {
  // When a spin ends a stage, its answer may have the next stage's spins already, while the old toll is still being
  // counted.
  const bool areOfNextStage =
      _needs->GameData.PresentStageIndex().Visual().Value() != _needs->GameData.PresentStageIndex().Data().Value();
  // Keeps the last count that belonged to the shown stage. It isn't overwritten while the data is
  // a stage ahead.
  if (!areOfNextStage) _spinsOfShownStage = _needs->GameData.RemainingSpins().Value();
  // With 5 spins remembered and a current spin amount of 3, the header shows 2 until the shown
  // stage catches up. Without such a lag nothing is subtracted, because the data's count is shown
  // as it is.
  const std::int64_t taken = areOfNextStage ? _needs->MultipleSpins.CurrentSpinAmountNumber().Value() : 0;
  // If the header is first enabled during the lag, the remembered count is still 0, and 0 - 3
  // would show a negative number.
  const std::int64_t left = std::max<std::int64_t>(0, _spinsOfShownStage - taken);
  _remainingSpinsText->SetText(FormatNumber(left, "N0"));
  _animator->SetInteger("RemainingSpins", static_cast<std::int32_t>(left));
  // Set after the number, so that the animator's transitions already see the new count.
  _animator->SetTrigger("Changed");
}

void SlotMachineUi::Describe(Description<SlotMachineUi>& type) {
  type.Members<&SlotMachineUi::_remainingSpinsText, &SlotMachineUi::_animator>();
}

void StageDataDisplay::Start() {
  // Leaves before anything is subscribed, so the hidden header does no work during the tutorial.
  if (_needs->GameData.IsInTutorial().Value()) return GetNode().SetActive(false);
  _heroIcon->SetPicture(_needs->Resources.GetHero(_needs->GameData.CurrentHero()).Sprite());
  _worldInfoButton->SetActive(!_needs->GameData.IsInChallenge());
  _needs->GameData.SpinsAmountDoneInThisStage().Subscribe([this] { Sync(); }).AddTo(UntilDestroyed());
  // The texts are put together in code in the current language, so they must be built again when
  // it changes.
  TheLocalization().Localized.Add([this] { Sync(); }).AddTo(UntilDestroyed());
}

void StageDataDisplay::Sync() const {
  const std::int64_t spins = _needs->GameData.SpinsAmountDoneInThisStage().Value();
  _spinCounterText->SetText(ScriptLocalization::Code_StageDataDisplay::Spins_Amount_Template(spins));
  _worldText->SetText(GetTitle());
}

std::string StageDataDisplay::GetTitle() const {
  if (_needs->GameData.IsInChallenge()) return ScriptLocalization::Code::DAILY_CHALLENGE();
  // The index counts from 0, so index 0 is shown as world 1. A missing index is treated as 0, too.
  return ScriptLocalization::Code_StageDataDisplay::World_Template(_needs->GameData.WorldIndex().value_or(0) + 1);
}

void StageDataDisplay::OnWorldInfoButton() {
  const std::string description = _needs->Resources.GetWorldAsset(_needs->GameData.WorldId())->WorldDescription();
  GenericWindowsController::instance()
      ->ConfirmWindow()
      .Show(description, GetTitle(), ScriptLocalization::Code::Close())
      .Forget();
}

void StageDataDisplay::Describe(Description<StageDataDisplay>& type) {
  type.Members<&StageDataDisplay::_spinCounterText, &StageDataDisplay::_worldText, &StageDataDisplay::_worldInfoButton,
               &StageDataDisplay::_heroIcon>()
      .Tagged(Operation::Of<&StageDataDisplay::OnWorldInfoButton>());
}

}  // namespace client
