// The rows of the map of player levels, beginning with the first level. They are calculated again only when the
// player's level changes. One for the application.
#pragma once

#include <optional>

#include "client/integration/mirrors/player_observer.h"
#include "client/state/unlocks/unlock_progression.h"
#include "platform/reactive/collection.h"

namespace client {

class IBaseEntityAsset;

enum class PlayerProgressionMapType : std::int32_t {
  PlayerLevel = 1,
  UnlockNewHero,
  Rewards,
  UnlockSymbols,
  UnlockRelics,
  UnlockFeature,
};
constexpr auto ValuesOf(PlayerProgressionMapType) {
  using enum PlayerProgressionMapType;
  return platform::Enumeration<PlayerLevel, UnlockNewHero, Rewards, UnlockSymbols, UnlockRelics, UnlockFeature>;
}

struct PlayerProgressionMapMilestoneModel {
  using Rows = std::vector<PlayerProgressionMapMilestoneModel>;

  std::int32_t NeededPlayerLevelIndex = 0;
  PlayerProgressionMapType Type = PlayerProgressionMapType::PlayerLevel;
  bool IsLocked = false;
  // In a row of rewards, this contains everything of the level. In a row for a hero or a feature, only that.
  std::optional<PlayerLevelRewardsAndUnlocksModel> RewardsAndUnlocks = {};
  std::vector<platform::Ptr<const IBaseEntityAsset>> UnlockedEntities = {};

  static Rows Create(std::int32_t playerLevelIndex, const UnlockProgressionRepository& unlockProgressionRepository);
  // The rows of one level, in this order: its rewards while it is locked, its hero, features, symbols and relics, and
  // its number.
  static Rows OfLevel(std::int32_t levelIndex, bool isLocked, const PlayerLevelRewardsAndUnlocksModel& level);
};

class PlayerProgressionMapContext final : public IPlayerObserver {
 public:
  struct Needs {
    const UnlockProgressionRepository& Unlocks;
  };

  using Milestones = platform::ReactiveCollection<PlayerProgressionMapMilestoneModel>;

  explicit PlayerProgressionMapContext(const Needs& needs) : _needs(needs) {}

  const Milestones& PlayerProgressionMapMilestoneModels() const { return _playerProgressionMapMilestonesModels; }

  void OnNewPlayer(const engine::PlayerDTO& player) override;

 private:
  const Needs _needs;
  std::int32_t _cachedForLevel = -1;
  Milestones _playerProgressionMapMilestonesModels;
};

}  // namespace client
