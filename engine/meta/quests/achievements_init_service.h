// Starts the player's achievements when their locker opens; before that, nothing counts for them. Every later login
// adds achievements that are new in content, even if the locker has closed again.
#pragma once

#include "engine/contracts/signals.h"
#include "engine/foundations/signals.h"

namespace engine {

class ContentLockerHandler;
class GameMetadataController;

class AchievementsInitService final : public Receives<PlayerLoggedInSignal, PlayerLeveledUpSignal> {
 public:
  AchievementsInitService(const GameMetadataController& content, const ContentLockerHandler& lockers)
      : _content(content), _lockers(lockers) {}

  // For a player at login.
  void BeginWith(Player& player) const;

  void OnSignalReceived(const PlayerLoggedInSignal& signal) override { BeginWith(*signal.Context.Player()); }
  void OnSignalReceived(const PlayerLeveledUpSignal& signal) override;

 private:
  bool IsUnlocked(const Player& player) const;
  void Init(Player& player) const;

  const GameMetadataController& _content;
  const ContentLockerHandler& _lockers;
};

}  // namespace engine
