/*
 * Notes silently at login which entities are open, then tests the closed ones again after each
 * handled command and reports those that have opened. An entity once noted as unlocked stays so
 * until the next login, even if its locker would no longer let the player through.
 */
#include "engine/config/lockers/entity_unlocks.h"

#include "engine/config/game_metadata_controller.h"
#include "engine/config/lockers/content_locker_handler.h"
#include "engine/contracts/notifications.h"
#include "engine/model/notifications/progress.h"
#include "engine/model/run/game.h"

namespace engine {

void EntityUnlockedController::BeginWith(const Player& player) {
  for (const auto& [id, entity] : _metadataController.AllEntities())
    _isUnlocked[id] = _lockerHandler.IsUnlocked(*entity, player);
}

void EntityUnlockedController::AnnounceNewUnlocks(const IContext& context) {
  const Player& player = *context.Player();
  for (const auto& [id, entity] : _metadataController.AllEntities()) {
    if (IsUnlocked(id) || !_lockerHandler.IsUnlocked(*entity, player)) continue;
    context.Container().GetInstance<INotificationService>().Add(platform::Make<EntityUnlockedNotification>(id));
    // After a login the entry exists, so this changes only its atomic value and not the structure
    // of the map, which simulated spins may be reading.
    _isUnlocked[id] = true;
  }
}

void EntityUnlockedController::OnSignalReceived(const PlayerLoggedInSignal& signal) {
  BeginWith(*signal.Context.Player());
}

void EntityUnlockedController::OnSignalReceived(const CommandHandledSignal& signal) {
  AnnounceNewUnlocks(signal.Context);
}

bool EntityUnlockedController::FiltersLockedEntities(const IGameContext& gameContext) {
  return gameContext.Game()->IsFeatureActive(FeatureType::FilterLockedEntities);
}

}  // namespace engine
