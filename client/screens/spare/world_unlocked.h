// One window about a completed world: what it has unlocked, its rewards, and the progress to the next hero. `use:
// heroes/world_unlocked`. So far no scene contains it, because other screens follow the end of a run.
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
  std::int64_t StartStarsCount = 0;  // counts towards the next hero
  std::int64_t EndStarsCount = 0;
  std::int32_t WorldFinishedNumber = 1;
  bool IsFirstTimeFinishingThisWorld = false;
  std::vector<RewardItemDisplay::BoosterModel> Boosts = {};
  std::int32_t PiggyCurrencyReward = 0;
};

class WorldUnlockedUi final : public platform::Component {
 public:
  struct Needs {
    const RewardItemDisplayPrefabsProvider& RewardTiles;
    const VarnholdResourceProvider& Resources;
    const UnlockProgressionRepository& Unlocks;
    const HeroesData& Heroes;
  };
  void Inject(const Needs& needs);

  // Ends when the player has collected the rewards and they have flown away.
  platform::Task<> TryDisplay(WorldUnlockedModel model);

  static void Describe(platform::Description<WorldUnlockedUi>& type);

 private:
  void ShowUnlockedSymbols(const WorldUnlockedModel& model);
  ClientRewards RewardsOf(const WorldUnlockedModel& model) const;
  platform::Task<> DisplayStarsProgress(std::int64_t current, std::int64_t end);
  // If `barMax` is absent, all heroes are unlocked, and the bar is full.
  platform::Task<> ShowProgress(std::int64_t from, std::int64_t to, std::optional<std::int64_t> barMax);
  void SyncProgress(float value, std::optional<std::int64_t> barMax) const;
  platform::Task<> ShowBoosts(std::span<const RewardItemDisplay::BoosterModel> boosts) const;
  platform::Task<> FlyRewards();
  void OnClickedClose();

  platform::Late<Needs> _needs;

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
  std::optional<platform::TaskSource<>> _tap;  // set only while it waits for a tap
};

}  // namespace client
