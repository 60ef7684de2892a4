/*
 * Gathers what a player has just unlocked and presents it on a screen of its own, one item per
 * tap. Two factories fill the model with symbol ids or feature types, and ShowUnlockSequence loads
 * the scene, awaits StartSequence and unloads the scene again. StartSequence passes an item to
 * PlaySymbol or PlayFeature, and both hand their texts to PresentUntilTap, which waits for the
 * continue button. An item that fails is logged and the next one follows, while cancellation ends
 * the whole sequence.
 */
#include "client/screens/rewards/unlock_sequence.h"

#include <algorithm>
#include <limits>

#include "client/infra/content/assets/entity_assets.h"
#include "client/infra/content/resource_provider.h"
#include "client/integration/mirrors/game_data.h"
#include "client/ui/descriptions/description_parser.h"
#include "client/ui/scenes/show_scene_as.h"
#include "client/ui/text/terms/term.h"
#include "client/ui/text/text.h"
#include "client/ui/tiles/entity_tile.h"
#include "client/utils/async/pause.h"
#include "client/utils/logs/crashlytics_bridge.h"
#include "engine/model/notifications/progress.h"
#include "platform/async/answer.h"
#include "platform/motion/animator.h"
#include "platform/scene/component_type.h"
#include "platform/ui/image.h"
#include "platform/ui/input/button.h"

namespace client {

using namespace platform;
using UnlockSequence = UnlockEntitiesAndFeaturesSequenceController;
using UnlockSequenceModel = UnlockEntitiesAndFeaturesSequenceModel;

namespace {

// A feature without a case throws. PlayFeature calls this after the tap, so such a feature is
// still presented and loses just its flight, with the exception logged by ReportIfFails. A new
// feature needs a case here and an icon in _unlockFeatureTypeToIcons.
TargetableType GetTargetableType(UnlockFeaturesType feature) {
  switch (feature) {
    case UnlockFeaturesType::SeasonPass:
      return TargetableType::SeasonPass;
    case UnlockFeaturesType::DailyQuest:
      return TargetableType::DailyQuest;
    case UnlockFeaturesType::DailyReward:
      return TargetableType::DailyReward;
    case UnlockFeaturesType::Shop:
      return TargetableType::Shop;
    case UnlockFeaturesType::Achievements:
      return TargetableType::Achievements;
    case UnlockFeaturesType::RetentionMilestones:
      return TargetableType::RetentionMilestones;
    case UnlockFeaturesType::ConsecutiveLogins:
      return TargetableType::ConsecutiveLogins;
    case UnlockFeaturesType::Tournament:
      return TargetableType::Tournament;
    case UnlockFeaturesType::RelicTab:
      return TargetableType::RelicTab;
  }
  throw Exception("Not suppose to give " + ToString(feature));
}

// The steps are coroutines, so what they throw arrives at the co_await inside the try.
// Cancellation is passed on, which ends the loop in StartSequence; other standard exceptions cost
// one item and no more.
Task<> ReportIfFails(Task<> step) {
  try {
    co_await UnlessClosed(step);
  } catch (const CancelledException&) {
    throw;
  } catch (const std::exception& error) {
    CrashlyticsBridge::LogException(error);
  }
}

}  // namespace

UnlockSequenceModel UnlockSequenceModel::CreateForWorldEnded(const GameDataController& gameData,
                                                             const UnlockProgressionRepository& progressionRepository,
                                                             const VarnholdResourceProvider& resourceProvider) {
  // A world without an index for this hero becomes -1 and yields an empty model, for which
  // ShowUnlockSequence opens no scene.
  const std::int32_t worldIndex =
      GetHeroWorldIndex(resourceProvider, gameData.WorldId(), gameData.CurrentHero()).value_or(-1);
  UnlockSequenceModel model;
  if (worldIndex < 0) return model;
  for (const auto& symbol :
       progressionRepository.GetWorldUnlockModel(gameData.CurrentHero(), worldIndex).SymbolsUnlocked)
    model.Unlocks.emplace_back(symbol->Id());
  return model;
}

UnlockSequenceModel UnlockSequenceModel::Create(const UnlockProgressionRepository& progressionRepository,
                                                std::span<const Ref<engine::HeroLevelUpNotification>> levelUps) {
  // Several level-ups are merged into one span, whatever their order: 3 to 4 and 4 to 6 give left
  // 3 and reached 6. The starting values are the extremes, so the first notification replaces
  // them.
  std::int32_t left = std::numeric_limits<std::int32_t>::max();
  std::int32_t reached = 0;
  for (const auto& levelUp : levelUps) {
    left = std::min(left, levelUp->LevelUpAggregatedData.PreviousLevelIndex);
    reached = std::max(reached, levelUp->LevelUpAggregatedData.CurrentLevelIndex);
  }
  UnlockSequenceModel model;
  for (const auto& symbol : progressionRepository.GetLevelJumpModel(left, reached).SymbolsUnlocked)
    model.Unlocks.emplace_back(symbol->Id());
  // Starts above left, because that level had been reached before. With left 3 and reached 6 the
  // features of levels 4, 5 and 6 are added, after the symbols of the whole jump.
  for (std::int32_t level = left + 1; level <= reached; ++level) {
    for (const UnlockFeaturesType feature : progressionRepository.GetModel(level).UnlockedFeatures)
      model.Unlocks.emplace_back(feature);
  }
  return model;
}

// _needs isn't listed among the members, since it comes through Inject.
void UnlockSequence::Describe(Description<UnlockSequence>& type) {
  type.Base<SceneController>()
      .Members<&UnlockSequence::_stepStateAnimator, &UnlockSequence::_entrance, &UnlockSequence::_symbolTile,
               &UnlockSequence::_unlockFeatureStartingPosition, &UnlockSequence::_featureIcon,
               &UnlockSequence::_unlockFeatureTypeToIcons, &UnlockSequence::_name, &UnlockSequence::_description,
               &UnlockSequence::_continueButton>();
}

// The model is taken by value, so it lives in the coroutine's frame while the loop waits for taps.
Task<> UnlockSequence::StartSequence(UnlockSequenceModel model) {
  for (const Unlock& unlock : model.Unlocks) {
    const auto feature = std::get_if<UnlockFeaturesType>(&unlock);
    co_await ReportIfFails(feature ? PlayFeature(*feature) : PlaySymbol(std::get<Guid>(unlock)));
  }
}

Task<> UnlockSequence::PlaySymbol(Guid symbolId) {
  const SymbolAsset& symbol = *_needs->Resources.GetSymbol(symbolId);
  // The tile is reused from one symbol to the next, so activation is requested only while it isn't
  // active yet.
  co_await _symbolTile->SetData({.Entity = OptionalEntityInstance(symbol), .ShowInformationWhenClicked = false},
                                /*andActivate=*/!_symbolTile->IsActive());
  co_await PresentUntilTap(
      SequenceType::Symbols, symbol.Name(),
      _needs->Descriptions.GetItemDescription(symbolId, /*upgradedSymbol=*/false, /*showRelicUpgradeNumbers=*/true));
}

Task<> UnlockSequence::PlayFeature(UnlockFeaturesType feature) {
  const Weak<GenericFlyToTargetable> icon = _featureIcon.Instantiate(*_unlockFeatureStartingPosition);
  // Removes the icon however the coroutine is left: after the flight, by an exception or by
  // cancellation. The weak reference is checked because the icon may be gone by then.
  const Hold shown([icon] {
    if (icon) icon->GetNode().Destroy();
  });
  icon->GetNode().Get<Image>()->SetPicture(_unlockFeatureTypeToIcons.At(feature));

  // The feature's name in code is part of the key: one written as Shop is looked up under
  // Rewards/Feature/Shop/Name and Rewards/Feature/Shop/Description. Renaming an enumerator can
  // thus lose its texts.
  const std::string terms = "Rewards/Feature/" + platform::ToString(feature);
  co_await PresentUntilTap(SequenceType::Features, Term{terms + "/Name"}(), Term{terms + "/Description"}());
  co_await icon->FlyToTarget(
      {.Target = _needs->Targets.GeFlyTarget(GetTargetableType(feature)), .CancellationToken = DestroyToken()});
}

// State and texts are set before the trigger, so the entrance starts with the new item's contents
// and not with those of the one before.
Task<> UnlockSequence::PresentUntilTap(SequenceType step, std::string name, std::string description) {
  _stepStateAnimator->SetState(step);
  _name->SetText(std::move(name));
  _description->SetText(std::move(description));
  _entrance->SetTrigger("Show");

  Answer<> tap;
  // Declared after tap and so destroyed before it; the handler holds a reference to tap and
  // mustn't outlive it. The subscription lasts for this one item, so a later tap can't answer an
  // earlier wait.
  const Subscription listening = _continueButton->Clicked.Add([&tap] { tap.Give(); });
  co_await tap.Wait();
}

// An empty model returns before the scene is loaded, so callers needn't check for it.
Task<> ShowUnlockSequence(ScenesController& scenes, UnlockSequenceModel model) {
  if (model.Unlocks.empty()) co_return;
  const auto screen = co_await ShowSceneAs<UnlockSequence>(scenes, SceneConsts::UnlockSequenceScreen);
  co_await screen->StartSequence(std::move(model));
  co_await scenes.UnloadScene(SceneConsts::UnlockSequenceScreen);
}

}  // namespace client
