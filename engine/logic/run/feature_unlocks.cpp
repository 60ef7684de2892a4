/*
 * Keeps a run's feature switches in step with the content lockers and the player's progress. The
 * start of a run writes every switch from IsUnlocked alone and gives no tokens. Later progress
 * only switches features on, through UnlockFeatureDuringGame, which also gives the tokens.
 */
#include "engine/logic/run/feature_unlocks.h"

#include "engine/config/game_config.h"
#include "engine/config/game_metadata_controller.h"
#include "engine/config/lockers/content_locker_handler.h"
#include "engine/config/lockers/feature_lockers.h"
#include "engine/logic/modifiers/disable_feature.h"
#include "engine/model/run/game.h"

namespace engine {

namespace {

bool IsDisabled(const Game& game, FeatureType feature) {
  return std::ranges::any_of(game.ActiveModifiers.GetAll<DisableFeatureModifier>(),
                             [&](const DisableFeatureModifier& modifier) { return modifier.FeatureType == feature; });
}

}  // namespace

void InGameFeaturesLockersController::OnSignalReceived(const NewGameStartedSignal& signal) {
  Game& game = *signal.Context.Game();
  if (game.IsEventGame(_metadataController)) return;
  for (const auto& [feature, name] : platform::NamedValues<FeatureType>()) {
    game.GameSessionData.Features.ToggleStates[feature] = IsUnlocked(feature, *signal.Context.Player());
  }
}

void InGameFeaturesLockersController::OnSignalReceived(const GameProgressUpdatedSignal& signal) {
  Game& game = *signal.Context.Game();
  for (const auto& [feature, name] : platform::NamedValues<FeatureType>()) {
    // A feature that is already active is skipped, so its gift is not added again on each signal.
    // A modifier of the run can keep a feature off even though the player has unlocked it.
    if (!game.IsFeatureActive(feature) && IsUnlocked(feature, *signal.Context.Player()) && !IsDisabled(game, feature)) {
      UnlockFeatureDuringGame(game, feature);
    }
  }
}

bool InGameFeaturesLockersController::IsUnlocked(FeatureType feature, const Player& player) const {
  const auto& lockers = *_metadataController.GameConfig().InGameFeaturesContentLockers;
  return _lockerHandler.IsUnlocked(lockers.GetInGameFeatureContentLocker(feature), player);
}

void InGameFeaturesLockersController::UnlockFeatureDuringGame(Game& game, FeatureType feature) const {
  const auto& lockers = *_metadataController.GameConfig().InGameFeaturesContentLockers;
  game.GameSessionData.Features.ToggleStates[feature] = true;
  // The gift is added to what the run holds: with 2 reroll tokens and a gift of 3, it then has 5.
  // Other features only get their switch.
  if (feature == FeatureType::Reroll) game.Inventory.RerollTokens += lockers.RerollTokensGiftedOnFirstTimeUnlocked;
  if (feature == FeatureType::Remove) game.Inventory.RemoveTokens += lockers.RemoveTokensGiftedOnFirstTimeUnlocked;
}

}  // namespace engine
