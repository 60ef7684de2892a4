/*
 * Works out what levels and worlds unlock by testing the lock conditions of the content. AddItems
 * runs one test over all symbols and relics, and the callers supply the test for a level or for a
 * world. GetModel takes the items and the hero of one level from GetLevelJumpModel, then adds the
 * features and the rewards, for which it needs the login. Nothing is cached, so each call goes
 * through the content again.
 */
#include "client/state/unlocks/unlock_progression.h"

#include "client/infra/content/assets/config_assets.h"
#include "client/infra/content/assets/equipment_asset.h"
#include "client/infra/content/assets/world_assets.h"
#include "client/infra/content/resource_provider.h"
#include "client/infra/identity/login_context.h"
#include "engine/config/game_config.h"
#include "engine/config/lockers/feature_lockers.h"
#include "engine/config/lockers/hero_lockers.h"
#include "engine/config/online/tournament_config.h"
#include "engine/config/progress/achievements.h"
#include "engine/config/progress/daily_returns.h"
#include "engine/config/progress/player_levels.h"
#include "engine/config/progress/quests_config.h"
#include "engine/config/progress/season_pass.h"
#include "engine/config/worlds/hero_metadata.h"
#include "engine/config/worlds/world.h"

namespace client {

namespace {

using Locker = platform::Ptr<const engine::IContentLocker>;

// The target is a level number counted from 1, and the index is counted from 0: a target of 5
// opens at index 4. A condition of another type doesn't match at any level.
bool OpensAtLevel(Locker locker, std::int32_t levelIndex) {
  const auto level = platform::As<const engine::PlayerLevelContentLocker>(locker);
  return level && level->Target == levelIndex + 1;
}

// Appends without clearing, which lets GetLevelJumpModel call it once for each level with the same
// model.
void AddItems(HeroWorldUnlockModel& model, const VarnholdResourceProvider& content,
              platform::FunctionRef<bool(Locker)> opens) {
  for (const auto& symbol : content.GetAllSymbols()) {
    if (opens(symbol->LockConditions())) model.SymbolsUnlocked.push_back(symbol);
  }
  for (const auto& relic : content.GetAllEquipments()) {
    if (opens(relic->LockConditions())) model.RelicsUnlocked.push_back(relic);
  }
}

}  // namespace

std::vector<PlayerLevelRewardsAndUnlocksModel> PlayerLevelRewardsAndUnlocksModel::SplitToSingleUnlocks() const {
  using enum UnlockFeaturesType;
  std::vector<PlayerLevelRewardsAndUnlocksModel> singles;
  if (HasNewHeroUnlocked) singles.emplace_back().HasNewHeroUnlocked = HasNewHeroUnlocked;
  // The order of this list is the order of the models, and so of the feature rows in the
  // progression map. A feature that is missing here gets no model, even if the set contains it.
  for (const auto feature : {SeasonPass, DailyQuest, DailyReward, Shop, RelicTab, Achievements, Tournament}) {
    if (UnlockedFeatures.Contains(feature)) singles.emplace_back().UnlockedFeatures.Add(feature);
  }
  if (!SymbolsUnlocked.empty() || !RelicsUnlocked.empty()) {
    // The reference to the base class matters: assigning through it copies only the symbols and
    // relics. Without it, the features, the rewards and the hero would be copied as well, and
    // would appear twice.
    HeroWorldUnlockModel& items = singles.emplace_back();
    items = *this;
  }
  return singles;
}

// Adds up the experience of every milestone in every world of every hero, and looks up the level
// for that sum. The result is one more than the index found, so an index of 29 gives 30, and the
// valid indexes are 0 to 29. This walks through all worlds, so keep the result instead of calling
// it in a loop condition.
std::int32_t UnlockProgressionRepository::MaxLevel() const {
  std::int64_t experience = 0;
  for (const auto& hero : _needs.Resources.GetAllHeroes()) {
    for (const platform::Guid& world : hero->Data().WorldIds) {
      for (const auto& [stage, milestone] : _needs.Resources.GetWorld(world).StageCompletedNumberToMilestoneReward) {
        experience += milestone->XpAmount;
      }
    }
  }
  return _needs.Resources.GetGameConfig().Data().PlayerLevels->GetLevelForXpAmount(experience) + 1;
}

PlayerLevelRewardsAndUnlocksModel UnlockProgressionRepository::GetModel(std::int32_t levelIndex) const {
  if (!_needs.Login.DidLogin().Value() || levelIndex < 0 || levelIndex >= MaxLevel()) return {};
  // The jump from the level below covers exactly this level. It leaves the features and the
  // rewards empty, so they are filled in next.
  PlayerLevelRewardsAndUnlocksModel model = GetLevelJumpModel(levelIndex - 1, levelIndex);
  model.UnlockedFeatures = FeaturesOf(levelIndex);
  // Uses the level below, because the engine pays the rewards for leaving that.
  model.Rewards = _needs.Login.GetPlayerRewardsFromLevel(levelIndex - 1);
  return model;
}

PlayerLevelRewardsAndUnlocksModel UnlockProgressionRepository::GetLevelJumpModel(std::int32_t previousLevelIndex,
                                                                                 std::int32_t currentLevelIndex) const {
  PlayerLevelRewardsAndUnlocksModel model;
  // The previous level is excluded and the current one included: a jump from 3 to 5 collects
  // levels 4 and 5. If the current level isn't higher, the model stays empty.
  for (std::int32_t level = previousLevelIndex + 1; level <= currentLevelIndex; ++level) {
    AddItems(model, _needs.Resources, [level](Locker locker) { return OpensAtLevel(locker, level); });
    // A hero of a later level replaces that of an earlier one, while the items add up.
    if (const auto hero = HeroOf(level)) model.HasNewHeroUnlocked = hero;
  }
  return model;
}

HeroWorldUnlockModel UnlockProgressionRepository::GetWorldUnlockModel(engine::HeroType heroType,
                                                                      std::int32_t worldIndex) const {
  HeroWorldUnlockModel model;
  AddItems(model, _needs.Resources, [&](Locker locker) {
    // The target is a number of unlocked worlds. Completing a world unlocks the next one.
    const auto world = platform::As<const engine::WorldNumberCompletedContentLocker>(locker);
    // Completing the first world, with index 0, makes two unlocked worlds, so it opens what has a
    // target of 2.
    return world && world->HeroType == heroType && world->Target == worldIndex + 2;
  });
  return model;
}

platform::OrderedSet<UnlockFeaturesType> UnlockProgressionRepository::FeaturesOf(std::int32_t levelIndex) const {
  using enum UnlockFeaturesType;
  const engine::GameConfigMetadata& config = _needs.Resources.GetGameConfig().Data();
  // Pairs each feature with the condition that the content gives for it. A new feature needs an
  // entry here and also one in the list of SplitToSingleUnlocks, or it gets no row in the map.
  const std::pair<UnlockFeaturesType, Locker> lockers[] = {
      {Achievements, config.AchievementsConfig->ContentLocker},
      {SeasonPass, _needs.Resources.GetSeasonPassConfig().Data().LockCondition},
      {DailyQuest, config.QuestsConfig->LockCondition},
      {DailyReward, config.DailyRewardMetadata->ContentLocker},
      {Shop, config.ClientOnlyNavBarContentLockers->ShopTabContentLocker},
      {RelicTab, config.ClientOnlyNavBarContentLockers->RelicsTabContentLocker},
      {Tournament, _needs.Resources.GetTournamentConfig().Data().ContentLocker}};
  platform::OrderedSet<UnlockFeaturesType> features;
  for (const auto& [feature, locker] : lockers) {
    // Only the exact level counts. A feature that was opened at a lower level is not repeated
    // here.
    if (OpensAtLevel(locker, levelIndex)) features.Add(feature);
  }
  return features;
}

platform::Ptr<const HeroAsset> UnlockProgressionRepository::HeroOf(std::int32_t levelIndex) const {
  for (const auto& hero : _needs.Resources.GetAllHeroes()) {
    // The hero's level is compared with the index as it is, without the 1 that OpensAtLevel adds
    // to it. If two heroes share a level, the first one is taken.
    if (hero->Data().PlayerLevelToUnlock == levelIndex) return hero;
  }
  return nullptr;
}

}  // namespace client
