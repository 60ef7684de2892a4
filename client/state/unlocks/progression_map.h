// The rows of the map of the player's levels, from the first level on. They are worked out anew only when the player's
// level changes. One for the application.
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
  // All of the level's in a row of rewards; only the one hero or feature in a row of that.
  std::optional<PlayerLevelRewardsAndUnlocksModel> RewardsAndUnlocks = {};
  std::vector<platform::Ptr<const IBaseEntityAsset>> UnlockedEntities = {};

  static Rows Create(std::int32_t playerLevelIndex, const UnlockProgressionRepository& unlockProgressionRepository);
  // Its rewards until it is reached, its hero, features, symbols and relics, and last its number.
  static Rows OfLevel(std::int32_t levelIndex, bool isLocked, const PlayerLevelRewardsAndUnlocksModel& level);
};

class PlayerProgressionMapContext final : public IPlayerObserver {
 public:
  using Milestones = platform::ReactiveCollection<PlayerProgressionMapMilestoneModel>;

  explicit PlayerProgressionMapContext(const UnlockProgressionRepository& unlockProgressionRepository)
      : _unlockProgressionRepository(unlockProgressionRepository) {}

  const Milestones& PlayerProgressionMapMilestoneModels() const { return _playerProgressionMapMilestonesModels; }

  void OnNewPlayer(const engine::PlayerDTO& player) override;

 private:
  const UnlockProgressionRepository& _unlockProgressionRepository;
  std::int32_t _cachedForLevel = -1;
  Milestones _playerProgressionMapMilestonesModels;
};

}  // namespace client
