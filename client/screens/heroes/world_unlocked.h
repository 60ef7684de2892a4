// Sums up a finished world in one window: what it has unlocked, what it has paid, and how much nearer the next hero has
// come. `use: heroes/world_unlocked`; a run's own end has other screens, so no scene holds it.
#pragma once

#include <vector>

#include "client/ui/rewards/reward_item_display.h"
#include "client/ui/tiles/entity_tile.h"
#include "engine/contracts/rewards.h"
#include "engine/model/enumerations/run_types.h"

namespace platform {
class Slider;
}

namespace client {

class HeroesData;
class UiFader;
class UnlockProgressionRepository;

struct WorldUnlockedModel {
  bool DidWin = false;
  engine::ConcreteRewards WorldCompletedRewards = {};
  platform::OrderedMap<engine::MetaGameResourceType, std::int64_t> MetaResourcesAwarded = {};
  engine::HeroType CurrentPlayedHero{};
  std::int64_t StartStarsCount = 0;  // on the scale by which heroes unlock
  std::int64_t EndStarsCount = 0;
  std::int32_t WorldFinishedNumber = 1;
  bool IsFirstTimeFinishingThisWorld = false;
  std::vector<RewardItemDisplay::BoosterModel> Boosts = {};
  std::int32_t PiggyCurrencyReward = 0;
};

class WorldUnlockedUi final : public platform::Component {
 public:
  void Inject(const RewardItemDisplayPrefabsProvider& rewardTiles, const VarnholdResourceProvider& resourceProvider,
              const UnlockProgressionRepository& unlocks, const HeroesData& heroesData);

  // Ends when the player has collected, and the rewards have flown.
  platform::Task<> TryDisplay(WorldUnlockedModel model);

  static void Describe(platform::Description<WorldUnlockedUi>& type);

 private:
  void ShowUnlockedSymbols(const WorldUnlockedModel& model);
  ClientRewards RewardsOf(const WorldUnlockedModel& model) const;
  platform::Task<> DisplayStarsProgress(std::int64_t current, std::int64_t end);
  // Without a maximum there is no hero left to reach, and the bar is full.
  platform::Task<> ShowProgress(std::int64_t from, std::int64_t to, std::optional<std::int64_t> barMax);
  void SyncProgress(float value, std::optional<std::int64_t> barMax) const;
  platform::Task<> ShowBoosts(std::span<const RewardItemDisplay::BoosterModel> boosts) const;
  platform::Task<> FlyRewards();
  void OnClickedClose();

  platform::Ptr<const RewardItemDisplayPrefabsProvider> _rewardTiles;
  platform::Ptr<const VarnholdResourceProvider> _resourceProvider;
  platform::Ptr<const UnlockProgressionRepository> _unlocks;
  platform::Ptr<const HeroesData> _heroesData;

  platform::Weak<UiFader> _fader;
  platform::Weak<platform::Node> _windowView;
  std::vector<platform::Weak<platform::Node>> _showIfWon;
  std::vector<platform::Weak<platform::Node>> _showIfLost;
  platform::Weak<platform::Label> _titleText;
  platform::Template<EntityUIOptionController> _tile;
  platform::Weak<platform::Node> _container;
  platform::Weak<platform::Node> _hideWhenNoSymbolsUnlocked;
  platform::Weak<platform::Node> _rewardItemDisplaysArea;
  platform::Weak<platform::Image> _currentHeroImage;
  platform::Weak<platform::Image> _nextHeroImage;
  std::string _upComingNextHeroSprite;
  platform::Weak<platform::Slider> _heroProgressBar;
  platform::Weak<platform::Label> _progressBarText;
  platform::Weak<platform::Node> _showOnHeroUnlocked;
  platform::Weak<platform::Node> _tapToCollect;
  float _progressBarTime = 0.8f;
  float _progressBarStartDelayTime = 0.3f;
  float _timeBetweenRewardsFlight = 0.15f;
  float _delayBetweenSymbolSpawn = 0.075f;
  float _delayBeforeSymbolSpawn = 0.075f;

  platform::Ptr<EntityUIOptionController::Pool> _pool;
  EntityTiles _current;
  std::vector<platform::Weak<RewardItemDisplay>> _rewardItemDisplays;
  std::optional<platform::TaskSource<>> _tap;  // only while it waits for one
};

}  // namespace client
