// How a run has ended, for the screen that closes it.
#pragma once

#include <cstdint>
#include <map>
#include <string>

#include "client/contracts/doubling.h"
#include "client/contracts/screens/run_destination.h"
#include "client/integration/rewards/client_rewards.h"
#include "client/run/stage/run_diary.h"
#include "client/ui/scenes/navigation_tab.h"

namespace engine {
class GameContextProvider;
class IPlayerReward;
class WorldMetadata;
}  // namespace engine

namespace client {

class Appraiser;
class DailyBonusClientModel;
class DueUpgrades;
class Harvest;
class HeroAsset;
class HeroVisualModel;
class HeroesData;
class IBaseEntityAsset;
class IEquipmentContext;
class NewFeaturesGreeter;
class RunDiary;
class WorldAsset;
enum class UnlockFeaturesType : std::int32_t;

enum class RunEndedScreenType : std::int32_t { Victory, Defeat };
constexpr auto ValuesOf(RunEndedScreenType) {
  return platform::Enumeration<RunEndedScreenType::Victory, RunEndedScreenType::Defeat>;
}

// Nothing where the tab is still closed in the next run.
struct WaitingAtHome {
  bool RelicsToUpgrade = false;
  std::int32_t Prizes = 0;  // and chests
};

// Who could sail next, and has worlds to cross.
struct OtherHero {
  platform::Ptr<const HeroVisualModel> Hero;
  bool IsNew = false;              // their gift is still shut
  std::int32_t StagesCleared = 0;  // of their present world
};

// Worlds and stages count from 0.
struct RunEndedModel {
  client::RunEndedScreenType RunEndedScreenType{};
  std::string HeroImage;
  std::string HeroName;
  std::int32_t WorldIndex = 0;
  platform::Ptr<const WorldAsset> NextWorld = {};  // to which a victory leads this hero; absent after the last
  std::vector<OtherHero> OtherHeroes = {};
  std::int32_t BestStage = 0;
  std::int32_t CurrentStage = 0;
  std::int32_t StagesToClear = 0;
  std::map<std::int32_t, std::string> ChestsOnTheWay = {};  // pictures of what waits in these stages, of a lost run
  bool IsNewBest = false;
  std::optional<std::int32_t> NextStageWithStars = {};  // counted from 1, where a lost run has brought none
  std::int64_t InGameCurrency = 0;
  std::int64_t CurrentStageCost = 0;
  // The run's best, or the last of a lesson or a lost run, which wants to be understood.
  std::string SpinWord = {};
  PaidSpin Spin = {};
  platform::Ptr<const IBaseEntityAsset> BestEarner = {};  // the symbol or relic that has paid the most
  std::string Lesson = {};                                // of a lost run, in the markup of descriptions
  std::vector<UnlockFeaturesType> OpensNow = {};
  std::vector<UnlockFeaturesType> OpensTomorrow = {};
  std::string GiftOfTomorrow = {};                                     // its name
  std::vector<platform::Ptr<const IBaseEntityAsset>> NewSymbols = {};  // which a lost run has unlocked
  WaitingAtHome Waiting;
  bool IsInTutorial = false;
  bool WasGivenUp = false;  // with spins left, or between stages
  bool IsOldNews = false;   // the player has left at this page, and comes back to it
  // The player has all of these already.
  ClientRewards Rewards = {};                     // for the world
  ClientRewards Brought = {};                     // by the whole run, before its chests are opened
  std::optional<client::Doubling> Doubling = {};  // absent once the player has had it

  bool IsVictory() const { return RunEndedScreenType == client::RunEndedScreenType::Victory; }
  void BecomeOldNews() {
    IsOldNews = true;
    Rewards.clear();
    Brought.clear();
  }
  // After the hero's last world.
  bool IsFarewell() const { return IsVictory() && !IsInTutorial && !NextWorld; }
  // Whom a farewell hands the boat.
  platform::Ptr<const HeroVisualModel> NextHero() const {
    return IsFarewell() && !OtherHeroes.empty() ? OtherHeroes[0].Hero : nullptr;
  }
};

class RunEndedModelFactory {
 public:
  RunEndedModelFactory(const HeroesData& heroesData, const VarnholdResourceProvider& resourceProvider,
                       PlayerDataController& playerData, const IEquipmentContext& equipmentContext,
                       GameDataController& gameData, IMetaEngineBridge& metaEngineBridge, IGrantBook& grants,
                       RunDiary& diary, NavigationTabs tabs, const Harvest& harvest, const DueUpgrades& dueUpgrades,
                       const engine::GameContextProvider& contexts, NewFeaturesGreeter& newFeatures,
                       const DailyBonusClientModel& gift, Appraiser& appraiser)
      : _heroesData(heroesData),
        _resourceProvider(resourceProvider),
        _playerData(playerData),
        _equipmentContext(equipmentContext),
        _gameData(gameData),
        _metaEngineBridge(metaEngineBridge),
        _grants(grants),
        _diary(diary),
        _tabs(tabs),
        _harvest(harvest),
        _dueUpgrades(dueUpgrades),
        _contexts(contexts),
        _newFeatures(newFeatures),
        _gift(gift),
        _appraiser(appraiser) {}

  platform::Task<RunEndedModel> Create() const;
  // The player may have been to the tabs since.
  WaitingAtHome Waiting() const;

 private:
  void AddPrize(RunEndedModel& model, const engine::WorldMetadata& world) const;
  void AddWhatALostRunLeaves(RunEndedModel& model, const engine::WorldMetadata& world) const;
  platform::Task<std::string> LessonOf(const RunEndedModel& model) const;
  void AddDeeds(RunEndedModel& model) const;
  std::int64_t TollAhead() const;
  std::string GiftOfTomorrow() const;
  std::map<std::int32_t, std::string> FindChestsOnTheWay(const engine::WorldMetadata& world) const;
  platform::Ptr<const WorldAsset> NextWorldOf(const HeroAsset& hero) const;
  std::vector<OtherHero> OtherHeroesWithWorldsLeft() const;
  ClientRewards FinalRewardsOf(const engine::WorldMetadata& world) const;
  ClientRewards ConcreteRewardsOf(platform::Ptr<const engine::IPlayerReward> reward) const;

  const HeroesData& _heroesData;
  const VarnholdResourceProvider& _resourceProvider;
  PlayerDataController& _playerData;
  const IEquipmentContext& _equipmentContext;
  GameDataController& _gameData;
  IMetaEngineBridge& _metaEngineBridge;
  IGrantBook& _grants;
  RunDiary& _diary;
  NavigationTabs _tabs;
  const Harvest& _harvest;
  const DueUpgrades& _dueUpgrades;
  const engine::GameContextProvider& _contexts;
  NewFeaturesGreeter& _newFeatures;
  const DailyBonusClientModel& _gift;
  Appraiser& _appraiser;
};

}  // namespace client
