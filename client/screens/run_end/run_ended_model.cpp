#include "client/screens/run_end/run_ended_model.h"

#include <algorithm>

#include "client/contracts/meta_engine_bridge.h"
#include "client/infra/content/assets/config_assets.h"
#include "client/infra/content/assets/entity_assets.h"
#include "client/infra/content/assets/equipment_asset.h"
#include "client/infra/content/assets/shop_assets.h"
#include "client/infra/content/assets/world_assets.h"
#include "client/infra/content/resource_provider.h"
#include "client/integration/mirrors/game_data.h"
#include "client/integration/mirrors/owned_equipment.h"
#include "client/integration/mirrors/player_data.h"
#include "client/run/stage/earners.h"
#include "client/run/stage/run_diary.h"
#include "client/screens/quests/harvest.h"
#include "client/screens/rewards/new_features.h"
#include "client/screens/run_end/lesson.h"
#include "client/state/chests/chest_stock.h"
#include "client/state/equipment/due_upgrades.h"
#include "client/state/heroes/heroes_data.h"
#include "client/state/quests/daily_bonus.h"
#include "client/utils/logs/crashlytics_bridge.h"
#include "engine/api/forecast.h"
#include "engine/config/game_config.h"
#include "engine/config/progress/daily_returns.h"
#include "engine/config/worlds/hero_metadata.h"
#include "engine/config/worlds/world.h"
#include "engine/dto/player_dto.h"
#include "engine/model/context/context_providers.h"
#include "engine/model/run/session_data.h"

namespace client {

platform::Task<RunEndedModel> RunEndedModelFactory::Create() const {
  HeroVisualModel& hero = _heroesData.GetCurrentHeroVisualModel();
  const engine::WorldMetadata& world = _resourceProvider.GetWorld(_gameData.WorldId());
  const std::int64_t stage = _gameData.StagesCompleted();
  const auto best = _playerData.Progress().Value()->HeroesData.At(hero.Hero).LastUnlockedStage;
  const bool isVictory = stage >= world.TargetStagesToComplete;
  const bool isBetweenStages = _gameData.IsBetweenStages();  // and nothing of the next toll is paid yet
  RunEndedModel model{.RunEndedScreenType = isVictory ? RunEndedScreenType::Victory : RunEndedScreenType::Defeat,
                      .HeroImage = hero.HeroAsset.Sprite(),
                      .HeroName = hero.HeroAsset.Name(),
                      .WorldIndex = _gameData.WorldIndex().value_or(0),
                      .NextWorld = NextWorldOf(hero.HeroAsset),
                      .BestStage = std::min(best.value_or(0), world.TargetStagesToComplete - 1),
                      .CurrentStage = static_cast<std::int32_t>(stage),
                      .StagesToClear = world.TargetStagesToComplete,
                      .IsNewBest = !_gameData.IsInTutorial().Value() && _diary.HasComeFurther(),
                      .InGameCurrency = isBetweenStages ? 0 : _gameData.StageCurrency().Visual().Value(),
                      .CurrentStageCost = isBetweenStages ? TollAhead() : _gameData.StageCost().Visual().Value(),
                      .Waiting = Waiting(),
                      .IsInTutorial = _gameData.IsInTutorial().Value(),
                      .WasGivenUp = isBetweenStages || _gameData.RemainingSpins().Value() > 0};
  if (isVictory) {
    AddPrize(model, world);
  } else {
    AddWhatALostRunLeaves(model, world);
  }
  AddDeeds(model);
  if (!model.IsInTutorial) {
    model.OpensNow = _newFeatures.Untold();
    model.OpensTomorrow = _newFeatures.OpeningTomorrow();
    model.GiftOfTomorrow = GiftOfTomorrow();
    model.Brought = _diary.Rewards();
    if (!isVictory &&
        std::ranges::count(model.Brought, ClientRewardType::Experience, &ClientRewardData::ClientRewardType) == 0)
      model.NextStageWithStars = model.BestStage + 1;
    model.OtherHeroes = OtherHeroesWithWorldsLeft();
    if (!isVictory && !model.WasGivenUp) model.Lesson = co_await LessonOf(model);
  }
  co_return model;
}

void RunEndedModelFactory::AddPrize(RunEndedModel& model, const engine::WorldMetadata& world) const {
  model.Rewards = FinalRewardsOf(world);
  const Doubling doubling{Grant("doubling of " + _gameData.RunName()), GetMetaGameResources(model.Rewards)};
  if (_grants.IsServed(doubling.Grant)) {
    Double(model.Rewards);
  } else {
    model.Doubling = doubling;
  }
}

void RunEndedModelFactory::AddWhatALostRunLeaves(RunEndedModel& model, const engine::WorldMetadata& world) const {
  model.ChestsOnTheWay = FindChestsOnTheWay(world);
  if (model.IsInTutorial) return;
  const auto& met = _playerData.Progress().Value()->StatisticsTracker.EntitiesStatistics;
  for (const platform::Guid& id : _diary.Unlocked()) {
    // The run itself may have offered it already.
    const auto* const record = met.Find(id);
    if (record && (record->AppearedInPickerAmount > 0 || record->MaxInstancesAmount > 0)) continue;
    if (const auto symbol = _resourceProvider.GetSymbol(id)) model.NewSymbols.push_back(symbol);
  }
}

platform::Task<std::string> RunEndedModelFactory::LessonOf(const RunEndedModel& model) const {
  const LostStage lost{.Missing = model.CurrentStageCost - model.InGameCurrency,
                       .IdleMarks = _diary.IdleMarks(),
                       .SkippedPicks = _diary.SkippedPicks(),
                       .Sacrifice = _diary.MissedIn(model.CurrentStage)};
  return LessonOfDefeat(lost, _contexts, _resourceProvider, _appraiser);
}

std::int64_t RunEndedModelFactory::TollAhead() const {
  const std::int32_t stage = _gameData.StagesCompleted();
  return engine::GetToll(_contexts.GetGameContext(nullptr, nullptr), stage).Coins;
}

std::string RunEndedModelFactory::GiftOfTomorrow() const {
  const std::optional<std::int32_t> next = _gift.DailyBonusIndex().Value();
  const auto& gifts = _resourceProvider.GetGameConfig().Data().DailyRewardMetadata->Rewards;
  if (!next) return {};
  const std::int32_t tomorrows = *next + _gift.ClaimAmount().Value();  // today's may still wait
  if (tomorrows >= std::ssize(gifts)) return {};
  const ClientRewards rewards = ConcreteRewardsOf(gifts[static_cast<std::size_t>(tomorrows)]);
  if (rewards.size() != 1) return {};
  if (rewards[0].TypeId) return _resourceProvider.GetEquipment(*rewards[0].TypeId)->Name();
  return rewards[0].ChestId ? _resourceProvider.GetRelicChestAsset(*rewards[0].ChestId)->Name() : "";
}

std::map<std::int32_t, std::string> RunEndedModelFactory::FindChestsOnTheWay(const engine::WorldMetadata& world) const {
  std::map<std::int32_t, std::string> chests;
  const auto add = [&](std::int32_t stage, const ClientRewards& rewards) {
    for (const ClientRewardData& reward : rewards) {
      if (reward.ChestId) chests[stage - 1] = _resourceProvider.GetRelicChestAsset(*reward.ChestId)->Icon();
    }
  };
  add(world.TargetStagesToComplete, FinalRewardsOf(world));
  return chests;
}

WaitingAtHome RunEndedModelFactory::Waiting() const {
  // A relic that a day's gift brings could undo what the practice runs are arranged to show.
  if (_gameData.IsInTutorial().Value()) return {};
  const bool knowsRelics =
      _equipmentContext.IsFeatureUnlocked().Value() && FindTab(_tabs, NavigationButtonType::Equipment);
  return {.RelicsToUpgrade = knowsRelics && _dueUpgrades.Count().Value() > 0, .Prizes = _harvest.Count()};
}

void RunEndedModelFactory::AddDeeds(RunEndedModel& model) const {
  const bool isLastOfInterest = model.IsInTutorial || (!model.IsVictory() && !model.WasGivenUp);
  model.SpinWord = isLastOfInterest ? "RunEnd/Last Spin" : "RunEnd/Best Spin";
  model.Spin = isLastOfInterest ? _diary.LastSpin() : _diary.BestSpin();
  if (model.IsInTutorial) return;  // one thing at a time
  const std::vector<Earner> earners = EarnersOfRun(_gameData, _resourceProvider);
  if (earners.empty()) return;
  model.BestEarner = earners.front().Item;
}

platform::Ptr<const WorldAsset> RunEndedModelFactory::NextWorldOf(const HeroAsset& hero) const {
  const bool leadsToMorePractice = _gameData.IsInTutorial().Value() && _playerData.RunNumber() == 1;
  if (leadsToMorePractice) return nullptr;
  const std::optional<std::int32_t> world = _gameData.WorldIndex();
  const auto& worlds = hero.Data().WorldIds;
  if (!world || *world + 1 >= std::ssize(worlds)) return nullptr;
  return _resourceProvider.GetWorldAsset(worlds[static_cast<std::size_t>(*world) + 1]);
}

std::vector<OtherHero> RunEndedModelFactory::OtherHeroesWithWorldsLeft() const {
  std::vector<OtherHero> heroes;
  for (const auto& hero : _heroesData.OrderedVisualModels()) {
    const auto& worlds = hero->HeroAsset.Data().WorldIds;
    const auto world = static_cast<std::size_t>(hero->LastUnlockedWorldIndex().Data().Value());
    const std::int32_t cleared = hero->LastUnlockedStage().Data().Value().value_or(0);
    const bool hasWorldsLeft =
        world + 1 < worlds.size() || cleared < _resourceProvider.GetWorld(worlds.back()).TargetStagesToComplete;
    const bool isOther = hero->Hero != _gameData.CurrentHero();
    if (!isOther || !hasWorldsLeft || !hero->IsUnLocked().Data().Value()) continue;
    const auto gift = hero->HeroAsset.Data().UnlockChestId;
    heroes.push_back({*hero, gift && ChestsInStock(_playerData, *gift) > 0, cleared});
  }
  return heroes;
}

ClientRewards RunEndedModelFactory::FinalRewardsOf(const engine::WorldMetadata& world) const {
  const auto* const milestone = world.StageCompletedNumberToMilestoneReward.Find(world.TargetStagesToComplete);
  return milestone && (*milestone)->Rewards ? ConcreteRewardsOf((*milestone)->Rewards) : ClientRewards();
}

ClientRewards RunEndedModelFactory::ConcreteRewardsOf(platform::Ptr<const engine::IPlayerReward> reward) const {
  try {
    const auto answer = _metaEngineBridge.GetConcreteReward({reward}).Result();
    return ToClientRewards(answer.Body.value().ConcreteRewardsData, _resourceProvider);
  } catch (const std::exception& error) {
    CrashlyticsBridge::LogException(error);
    return {};
  }
}

}  // namespace client
