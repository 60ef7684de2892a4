/*
 * Plays the history of a player through the game's requests: runs, the claims after them, and the
 * spending of gems and florins. Play spreads the runs over days and fills the record, while
 * PlayFirstTime and PlayAgain bring a player to a certain point and return the one run that
 * follows. All three start with Begin and play through PlayRun, whose counter _runs decides what
 * belongs to the tutorial and which hero is next. Claims come between runs because they change
 * what the next run can offer.
 */
#include "simulation/career.h"

#include <limits>

#include "engine/config/entities/relic_metadata.h"
#include "engine/config/entities/relic_upgrades.h"
#include "engine/config/game_config.h"
#include "engine/config/lockers/content_locker_handler.h"
#include "engine/config/lockers/entity_unlocks.h"
#include "engine/config/lockers/feature_lockers.h"
#include "engine/config/progress/achievements.h"
#include "engine/config/progress/daily_returns.h"
#include "engine/config/progress/quests_config.h"
#include "engine/config/progress/season_pass.h"
#include "engine/config/run/spin_investment_config.h"
#include "engine/config/shop/premium_shop.h"
#include "engine/config/shop/relic_shop.h"
#include "engine/config/tutorial/tutorial_config.h"
#include "engine/config/worlds/hero_metadata.h"
#include "engine/config/worlds/world.h"
#include "engine/model/notifications/progress.h"

namespace engine {

using platform::TimeSpan;

namespace {

constexpr int Lessons = 2;  // runs of the tutorial
constexpr int SpinsOfALesson = 6;
constexpr int Roads = 4;              // of each world, which runs take in turn
constexpr double PaysAnything = 100;  // times what a player earns: pays any toll

}  // namespace

// Hands over the record at the end and does not reset the counters, so a Career serves for one
// such call. The clock is set back for the caller.
CareerRecord Career::Play(int days, int runsADay) {
  const platform::DateTime start = _engine.Clock.Now;
  Begin();
  for (int day = 0; day < days; ++day) {
    _engine.Clock.Now = start.AddDays(day);
    _engine.LogIn();
    // Before the first run, so that it already profits from what the new day brings, such as the
    // daily reward.
    ClaimAll();
    for (int run = 0; run < runsADay; ++run) {
      // Counted from the start of the day, not from the last run: run 3 begins 450 minutes after
      // it. Ten runs fit into a day, as the last begins after 22.5 hours.
      _engine.Clock.Now = start.AddDays(day) + TimeSpan::FromMinutes(run * 150);
      PlayRun(HeroOfNextRun());
      ClaimAll();
      NoteOpenings();
    }
    _record.Days.push_back(Today());
  }
  _engine.Clock.Now = start;
  return std::move(_record);
}

// Clears worlds with runs that can pay any toll: first with whoever is next until the hero is
// unlocked, then with the hero until the world is open. Worlds count from 0, so world 0 needs no
// more than the hero. Neither loop has a limit, so the hero and the world must be attainable.
void Career::Reach(HeroType hero, int world) {
  PlayLessons();
  const auto clear = [&](HeroType who) {
    PlayRun(who, {.Earns = PaysAnything});
    ClaimAll();
  };
  while (!_engine.Content().Heroes().At(hero)->IsUnlocked(_engine.Player())) clear(HeroOfNextRun());
  while (_engine.Player().Progress.HeroCatalog.GetHeroDataByType(hero).LastUnlockedWorldIndex < world) clear(hero);
  // Whoever has lost some runs in between meets another road.
  _engine.Player().Progress.StatisticsTracker.GamesPlayed += static_cast<std::uint32_t>(_dice() % Roads);
}

// The runs on the way are in the record too; the last one, played without PaysAnything, is the
// result.
RunRecord Career::PlayFirstTime(HeroType hero, int world) {
  Reach(hero, world);
  PlayRun(hero);
  return std::move(_record.Runs.back());
}

RunRecord Career::PlayAgain() {
  PlayLessons();
  // This run is broken off after at most 8 stages. It enters neither the record nor _runs, so the
  // last recorded run is the one played after it.
  StartRun(HeroType::StartingHero, {.Earns = PaysAnything}, /*stages=*/8);
  _engine(_api.EndGame({}));
  ClaimAll();
  PlayRun(HeroType::StartingHero);
  return std::move(_record.Runs.back());
}

void Career::PlayLessons() {
  Begin();
  _engine.LogIn();
  for (int lesson = 0; lesson < Lessons; ++lesson) {
    PlayRun(HeroType::StartingHero);
    ClaimAll();
  }
}

void Career::Begin() {
  _engine.ForgetPlayer();
  // The remainder stays below 2'147'483'647, the largest std::int32_t, so the cast keeps its
  // value.
  _engine.Random.SetSeed(static_cast<std::int32_t>(_dice() % 2'000'000'000));
}

// StartRun stops before the last stage here, and Play takes the run to its end.
void Career::PlayRun(HeroType hero, const Habits& habits) {
  _record.Runs.push_back(StartRun(hero, habits, std::numeric_limits<int>::max()).Play());
  // Before the caller's ClaimAll, so that the deeds of a lesson are gone when achievements are
  // claimed. The counter is raised first: runs 1 and 2 are the lessons.
  if (++_runs <= Lessons) ForgetDeeds();
  if (_runs == 1) OpenFirstParcel();
}

// Plays so many of its stages, but never the last.
RunPlayer Career::StartRun(HeroType hero, const Habits& habits, int stages) {
  _engine(_api.SetActiveGameToHeroGame({hero}));
  // Higher earnings are expressed as lower costs: a player who earns twice as much gets 1/2 - 1 =
  // -0.5, and PaysAnything gives 1/100 - 1 = -0.99. Earns must not be 0.
  _engine.Game().ActiveModifiers.NumericModifiers().ChangeModifierValue(NumericParameterType::StageCurrencyCost,
                                                                        static_cast<float>(1 / habits.Earns - 1));
  RunPlayer player(_engine, habits, _dice());
  // With a target of 10 the loop ends after stage 9. The run is then still open, so that the
  // caller can play it out or end it.
  const int last = _engine.Content().GetWorldById(_engine.Game().WorldId)->TargetStagesToComplete;
  // A stage's stars raise the player's level at once, and the next choice may hold what that has brought.
  for (int stage = 1; stage <= stages && stage < last; ++stage) {
    player.PlayStages(stage);
    // Milestones come first, as their rewards can bring news that ClaimProgress then takes in the
    // same step.
    ClaimStageMilestones();
    ClaimProgress();
  }
  return player;
}

// The client ends the tutorial's runs after a few spins. What more they have come to here is no newcomer's doing.
void Career::ForgetDeeds() {
  Player& player = _engine.Player();
  // Saved across the reset, because the number of games must go on counting the lessons.
  const std::uint32_t runs = player.Progress.StatisticsTracker.GamesPlayed;
  player.Progress.StatisticsTracker = {};
  player.Progress.StatisticsTracker.GamesPlayed = runs;
  // 6 spins after the first lesson and 12 after the second, however many were really played.
  player.Progress.StatisticsTracker.SpinAmount = static_cast<std::uint32_t>(SpinsOfALesson * _runs);
  player.Achievements.emplace();
  // Comes after the resets, so that it starts from the cleared player.
  _engine.Get<EntityUnlockedController>().BeginWith(player);
}

// The hero who is least far; with all worlds cleared, each in turn.
HeroType Career::HeroOfNextRun() {
  std::vector<HeroType> heroes;
  int least = 99;
  for (const auto& [type, hero] : _engine.Content().Heroes()) {
    if (!hero->IsUnlocked(_engine.Player())) continue;
    const int world = _engine.Player().Progress.HeroCatalog.GetOrCreateHeroDataByType(type).LastUnlockedWorldIndex;
    // With heroes in worlds 2, 1 and 1, the first is dropped when the second is seen, and the
    // third joins the second. Run counter 5 then picks index 5 % 2 = 1, the third hero.
    if (world < least) heroes.clear();
    if (world <= least) heroes.push_back(type);
    least = std::min(least, world);
  }
  // At least one hero must be unlocked, or there is nothing to divide by.
  return heroes[static_cast<std::size_t>(_runs) % heroes.size()];
}

// The client gives it between the tutorial's runs.
void Career::OpenFirstParcel() {
  const platform::Guid parcel =
      _engine.Content().GameConfig().PremiumShopConfig->RelicShopConfig->RelicChestFtueConfig.FtueChestId;
  ClientTrustAddChestsRequest chests;
  chests.Chests.Set(parcel, 1);
  // The parcel is granted and opened at once, outside OpenChests, so it does not count in a haul.
  _engine(_api.ClientTrustAddChestRewards(chests));
  _engine(_api.OpenEquipmentChest({parcel}));
}

void Career::NoteOpenings() {
  const GameConfigMetadata& config = _engine.Content().GameConfig();
  const ClientOnlyNavBarContentLockersConfig& tabs = *config.ClientOnlyNavBarContentLockers;
  const std::pair<const char*, platform::Ptr<const IContentLocker>> lockers[] = {
      {"relics", tabs.RelicsTabContentLocker},
      {"shop", tabs.ShopTabContentLocker},
      {"library", tabs.LibraryTabContentLocker},
      {"heroes", tabs.HeroCenterTabContentLocker},
      {"Regatta", tabs.TournamentTabContentLocker},
      {"daily reward", config.DailyRewardMetadata->ContentLocker},
      {"visits", config.RetentionMilestonesConfig->ContentLocker},
      {"achievements", config.AchievementsConfig->ContentLocker},
      {"quests", config.QuestsConfig->LockCondition},
      {"season pass", _engine.Content().SeasonPassConfig().LockCondition},
      {"stakes", config.SpinInvestmentConfig->ContentLocker},
      {"stall", config.InGameFeaturesContentLockers->InGameShopContentLocker},
  };
  std::vector<std::string> opened;
  for (const auto& [name, locker] : lockers) {
    const bool isOpen = _engine.Get<ContentLockerHandler>().IsUnlocked(locker, _engine.Player());
    // The name enters _open when its locker is first seen open, so it is listed once in a career,
    // even if the locker should close and open again.
    if (isOpen && _open.insert(name).second) opened.push_back(name);
  }
  // An empty list is added too. In Play, this keeps the entries in step with the runs, one for
  // each.
  _record.Openings.push_back(std::move(opened));
}

// ---- Claiming and spending

void Career::ClaimAll() {
  if (IsInTutorial(_engine.Context())) return;  // the menu is still closed
  // Sums up all rounds, so that one call adds at most one haul.
  HaulRecord haul;
  // What is claimed can make more due.
  for (int round = 0; round < 3; ++round) {
    ClaimStageMilestones();
    ClaimProgress();
    ClaimSeason();
    ClaimVisits();
    // Last in the round, to open the chests that its claims have given.
    OpenChests(haul);
  }
  if (haul.Chests > 0) _record.Hauls.push_back(haul);
  SpendGems();
  // Each call raises one relic by one level. The final call, which returns false, leaves the count
  // of relics that Today reads.
  while (TryToLevelUpRelic()) {
  }
}

void Career::ClaimStageMilestones() {
  const GameProgress& progress = _engine.Player().Progress;
  for (const auto& [type, hero] : _engine.Content().Heroes()) {
    if (!hero->IsUnlocked(_engine.Player())) continue;
    // A copy, so that a claim cannot move the bounds of the loops below.
    const PlayerHeroData data = progress.HeroCatalog.GetHeroDataByType(type);
    for (int world = 0; world <= data.LastUnlockedWorldIndex && world < std::ssize(hero->WorldIds); ++world) {
      const auto& milestones = _engine.Content()
                                   .GetWorldById(hero->WorldIds[static_cast<std::size_t>(world)])
                                   ->StageCompletedNumberToMilestoneReward;
      for (const auto& [stage, milestone] : milestones) {
        // With last world 2 and last stage 5, all stages of worlds 0 and 1 count as reached, and
        // those of world 2 up to 5. Without a last stage, it counts as 0.
        const bool isReached = world < data.LastUnlockedWorldIndex || stage <= data.LastUnlockedStage.value_or(0);
        if (!isReached || progress.ClaimedStageMilestones.Contains(milestone->Id)) continue;
        _engine(_api.ClaimStageMilestone({world, stage, type}));
      }
    }
  }
}

void Career::ClaimProgress() {
  const Player& player = _engine.Player();
  // Goes through a copy, as a claim may remove its notification from the player's list.
  for (const auto& news : std::vector(player.ClaimableNotifications)) {
    if (const auto level = platform::As<const HeroLevelUpNotification>(news)) {
      _engine(_api.ClaimLevelUpNotification(ClaimLevelUpNotificationRequest(*level)));
    }
  }
  if (player.QuestsData && !player.QuestsData->GetAllClaimableQuest().empty()) _engine(_api.ClaimQuestTrackReward({}));
  if (!player.Achievements) return;
  const auto all = player.Achievements->GetAllAchievements();
  for (const auto& [id, progress] : all) {
    // One request for an achievement in each pass, even if several levels are unclaimed. Later
    // rounds of ClaimAll ask again if some remain.
    if (progress.UnclaimedLevel < progress.CurrentLevel) _engine(_api.ClaimAchievementReward({id}));
  }
}

void Career::ClaimSeason() {
  const auto& season = _engine.Player().SeasonPass;
  // The season is tested on every turn, because it refers to the player's own data, which a claim
  // may change. The request takes the index of the milestone.
  for (std::int32_t i = 0; season && i < std::ssize(season->Milestones); ++i) {
    if (season->Milestones[static_cast<std::size_t>(i)].FreeRewardState != MilestoneRewardStateType::Claimable)
      continue;
    _engine(_api.ClaimSeasonPassMilestoneReward({i, /*IsFreeTier=*/true}));
  }
}

void Career::ClaimVisits() {
  const Player& player = _engine.Player();
  const platform::DateTime now = _engine.Clock.Now;
  // Compares calendar dates, not hours: after a claim at 23:00, the next is due at midnight.
  if (player.DailyRewardData && player.DailyRewardData->LastRewardClaimedDateUtc.Date() != now.Date()) {
    _engine(_api.ClaimDailyReward({}));
  }
  if (!player.RetentionMilestonesData) return;
  for (const auto& [id, milestone] : _engine.Content().GameConfig().RetentionMilestonesConfig->Milestones) {
    const auto& visits = *_engine.Player().RetentionMilestonesData;
    if (visits.ClaimedRewards.Contains(id)) continue;
    // The time since activation decides here, not a count of logins.
    if ((now - visits.ActivatedAtUtc).Days() >= milestone.RequiredLoginDays)
      _engine(_api.ClaimRetentionMilestone({id}));
  }
}

void Career::OpenChests(HaulRecord& haul) {
  // Both are copies: opening changes the amounts that the loop goes through, and the relics from
  // before are needed to tell what is new.
  const auto chests = _engine.Player().PremiumShopData.ChestAmountByType;
  const auto before = _engine.Player().RelicData.Relics;
  for (const auto& [id, amount] : chests) {
    for (std::int64_t i = 0; i < amount; ++i) _engine(_api.OpenEquipmentChest({id}));
    haul.Chests += static_cast<int>(amount);
  }
  for (const auto& [id, relic] : _engine.Player().RelicData.Relics) {
    const auto* const known = before.Find(id);
    haul.NewRelics += !known;
    // A known relic counts once if it gained copies and can now pay for its next level. If it went
    // from 3 copies to 5 and needs 5, it counts when the florins suffice too.
    haul.NextLevels += known && relic.ReplicasAmount > known->ReplicasAmount && CanLevelUp(id);
  }
}

// On the first chest of the shop, keeping enough for a revive.
void Career::SpendGems() {
  const RelicShopConfig& shop = *_engine.Content().GameConfig().PremiumShopConfig->RelicShopConfig;
  constexpr std::int64_t reserve = 30;
  while (true) {
    const auto& offer = shop.Chests.at(0);
    // Asked anew on every turn, since the price depends on how many chests were bought in
    // succession.
    const auto price =
        offer.Price.GetPrice(_engine.Player().PremiumShopData.AmountOfChestBoughtInSuccession, _engine.Debug);
    // At a price of 100 it buys with 130 gems but not with 129.
    if (!price || Owned(MetaGameResourceType::HardCurrency) < *price + reserve) return;
    // A refused request must end the loop, which would otherwise repeat it forever.
    if (_engine(_api.BuyEquipmentChest({offer.ChestId, *price}))->Result != ResponseResultType::Ok) return;
  }
}

// Raises the cheapest relic that has enough copies and is affordable, and returns false if there
// is none or the request is refused.
bool Career::TryToLevelUpRelic() {
  std::optional<platform::Guid> cheapest;
  _shortOfFlorins = 0;
  // One more than is owned, so that the strict comparison below admits a cost equal to all
  // florins: with 500 owned, 500 passes and 501 does not.
  std::int64_t price = Owned(MetaGameResourceType::SoftCurrency) + 1;
  for (const auto& [id, owned] : _engine.Player().RelicData.Relics) {
    const auto cost = NextLevelOf(id);
    if (!cost || owned.ReplicasAmount < cost->ReplicaAmount) continue;
    // Counts before the cost is compared, so affordable relics are included. Once none is
    // affordable, the count is exactly those that wait for florins.
    ++_shortOfFlorins;
    if (cost->SoftCurrencyCost >= price) continue;
    price = cost->SoftCurrencyCost;
    cheapest = id;
  }
  if (!cheapest || _engine(_api.LevelUpEquipment({*cheapest}))->Result != ResponseResultType::Ok) return false;
  // The price is now that of the chosen relic. Today adds the sum to the florins in hand.
  _florinsSpent += price;
  return true;
}

// The relic must be owned, as its copies are looked up with At. Without a next level the answer is
// false.
bool Career::CanLevelUp(const platform::Guid& relic) {
  const auto cost = NextLevelOf(relic);
  return cost && _engine.Player().RelicData.Relics.At(relic).ReplicasAmount >= cost->ReplicaAmount &&
         Owned(MetaGameResourceType::SoftCurrency) >= cost->SoftCurrencyCost;
}

std::optional<RelicUpgradeData> Career::NextLevelOf(const platform::Guid& relic) const {
  const Player& player = _engine.Player();
  const auto metadata = _engine.Content().GetRelicById(relic);
  return _engine.Content().GameConfig().RelicsUpgradeConfig->GetPlayerAwareLevelUpUpgradeData(
      metadata->Rarity, player.RelicData.Relics.At(relic).Level, player, relic, metadata->HeroType);
}

std::int64_t Career::Owned(MetaGameResourceType type) { return _engine.Player().Resources.GetValueByType(type); }

// Expects ClaimAll to have run before, which sets the number of relics that wait for florins.
DayRecord Career::Today() {
  const Player& player = _engine.Player();
  const std::int64_t florins = Owned(MetaGameResourceType::SoftCurrency);
  // Florins are idle when no relic waits for them; otherwise they are being saved. With 300 in
  // hand and 1200 spent on relics, 1500 were earned. The stored level counts from 0.
  DayRecord day{.IdleFlorins = _shortOfFlorins > 0 ? 0 : florins,
                .RelicsShortOfFlorins = _shortOfFlorins,
                .FlorinsEarned = florins + _florinsSpent,
                .Level = player.Progress.XpData.Level + 1};
  if (player.SeasonPass) {
    const SeasonPassData& season = *player.SeasonPass;
    // A pass completed earlier counts as well, since the current milestones may belong to the next
    // one.
    day.IsSeasonDone =
        season.SeasonPassesCompletedAmount > 0 || season.MilestonesCompletedAmount == std::ssize(season.Milestones);
  }
  for (const auto& [id, relic] : player.RelicData.Relics) day.RelicLevels += relic.Level;
  for (const auto& [id, symbol] : _engine.Content().Symbols()) {
    day.SymbolsLocked += !_engine.Get<EntityUnlockedController>().IsUnlocked(id);
  }
  if (player.Achievements) {
    for (const auto& [id, achievement] : player.Achievements->GetAllAchievements())
      day.Medals += achievement.CurrentLevel;
  }
  return day;
}

}  // namespace engine
