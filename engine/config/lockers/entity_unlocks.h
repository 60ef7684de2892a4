// Stores which symbols and relics the player has unlocked. Each new one is reported once, with the answer to the
// request that unlocked it. Before the first login, everything is locked. All simulated spins use the engine's one
// instance, even while a request unlocks more.
#pragma once

#include <atomic>
#include <unordered_map>
#include <vector>

#include "engine/contracts/signals.h"
#include "engine/foundations/signals.h"
#include "platform/core/guid.h"

namespace engine {

class ContentLockerHandler;
class GameMetadataController;

class EntityUnlockedController final : public Receives<PlayerLoggedInSignal, CommandHandledSignal> {
 public:
  EntityUnlockedController(const GameMetadataController& metadataController, const ContentLockerHandler& lockerHandler)
      : _metadataController(metadataController), _lockerHandler(lockerHandler) {}

  // Replaces the data of the former player. What the new player has already unlocked is never reported.
  void BeginWith(const Player& player);
  void AnnounceNewUnlocks(const IContext& context);

  bool IsUnlocked(const platform::Guid& entityId) const {
    const auto entity = _isUnlocked.find(entityId);
    return entity != _isUnlocked.end() && entity->second;
  }
  // A run can be set to offer locked entities too.
  bool IsUnlockedInGame(const IGameContext& gameContext, const platform::Guid& entityId) const {
    return !FiltersLockedEntities(gameContext) || IsUnlocked(entityId);
  }

  // The same for a list of records. The order is kept.
  template <class Record>
  std::vector<Record> GetUnlockedEntities(std::vector<Record> entityMetadatas) const {
    std::erase_if(entityMetadatas, [this](const Record& entity) { return !entity || !IsUnlocked(entity->Id); });
    return entityMetadatas;
  }
  template <class Record>
  std::vector<Record> GetInGameUnlockedEntities(const IGameContext& gameContext,
                                                std::vector<Record> entityMetadatas) const {
    if (!FiltersLockedEntities(gameContext)) return entityMetadatas;
    return GetUnlockedEntities(std::move(entityMetadatas));
  }

  void OnSignalReceived(const PlayerLoggedInSignal& signal) override;
  void OnSignalReceived(const CommandHandledSignal& signal) override;

 private:
  static bool FiltersLockedEntities(const IGameContext& gameContext);

  const GameMetadataController& _metadataController;
  const ContentLockerHandler& _lockerHandler;
  std::unordered_map<platform::Guid, std::atomic<bool>> _isUnlocked;  // contains all entities after the first login
};

}  // namespace engine
