// Five weeks of one player with the game's own content, through the API alone: a run every day, every reward claimed as
// soon as it is due and then once more, and a new start of the game every few days.
#include "engine/config/game_config.h"
#include "engine/config/progress/daily_returns.h"
#include "engine/config/progress/player_levels.h"
#include "engine/config/worlds/hero_metadata.h"
#include "engine/dto/responses/tournament_responses.h"
#include "engine/model/notifications/progress.h"
#include "engine/model/notifications/tournament.h"
#include "tests/support/online_bench.h"
#include "tests/support/random_player.h"

namespace engine {

namespace {

using namespace std::chrono_literals;
using platform::Ref;
using enum ResponseResultType;

// Gems, coins and replicas of relics.
struct Wealth {
  platform::OrderedMap<RewardType, std::int64_t> Amounts;

  static Wealth Of(Player& player) {
    std::int64_t replicas = 0;
    for (const auto& [id, relic] : player.RelicData.Relics) replicas += relic.ReplicasAmount;
    return {{{RewardType::HardCurrency, player.Resources.GetValueByType(MetaGameResourceType::HardCurrency)},
             {RewardType::SoftCurrency, player.Resources.GetValueByType(MetaGameResourceType::SoftCurrency)},
             {RewardType::Relic, replicas}}};
  }

  void Add(const ConcreteRewards& rewards) {
    for (const auto& reward : rewards) {
      if (std::int64_t* const amount = Amounts.Find(reward->Type())) *amount += reward->Amount();
    }
  }

  // Adds what a response says that it has paid.
  void Add(const ClaimDailyRewardResponse& answer) { Add(answer.RewardData); }
  void Add(const ClaimTournamentRewardsResponse& answer) { Add(answer.Summaries.RewardData); }
  void Add(const ClaimEndOfSeasonPassNotificationResponse& answer) {
    Add(answer.AutoClaimedRewards);
    Amounts[RewardType::HardCurrency] += answer.GemAmountFromVault;
  }
  template <class Response>
  void Add(const Response& answer) {
    Add(answer.Rewards);
  }
};

class APlayersMonth : public testing::Test {
 protected:
  APlayersMonth() { Phone->LogIn(); }

  engine::Player& Player() { return Phone->Player(); }
  GameApi& Api() { return Phone->Api; }

  // Checks that a claim pays what its response says, and is refused when it is sent again.
  template <class Send>
  void Claim(const std::string& kind, Send send, bool canBeRepeated = false) {
    SCOPED_TRACE(kind);
    Wealth expected = Wealth::Of(Player());
    const auto answer = (*Phone)(send());
    ASSERT_THAT(answer->Result, testing::AnyOf(Ok, OkSameInputState));
    ASSERT_THAT(Phone->TakeProblems(), testing::IsEmpty());
    expected.Add(*answer);
    EXPECT_EQ(Wealth::Of(Player()).Amounts, expected.Amounts);
    if (!canBeRepeated) Phone->ExpectRefused(Fail, send);
    ++Claims[kind];
  }

  template <class Notification, class Response>
  void ClaimNotifications(const std::string& kind,
                          Reply<Response> (GameApi::*operation)(BaseClaimNotificationRequest<Notification>)) {
    const auto news = (*Phone)(Api().RefreshPlayerData({}));
    for (const auto notification : ApiBench::NotificationsOf<Notification>(*news)) {
      Claim(kind, [&] { return (Api().*operation)(BaseClaimNotificationRequest<Notification>(*notification)); });
    }
  }

  void ClaimStageMilestones() {
    const Ref<const PlayerDTO> shown = (*Phone)(Api().RefreshPlayerData({}))->Player;
    for (const auto& [type, hero] : shown->HeroesData) {
      for (const auto& [stage, milestone] : hero.StageCompletedNumberToMilestoneDto) {
        if (!milestone.IsClaimable) continue;
        Claim("stage", [&] { return Api().ClaimStageMilestone({hero.LastUnlockedWorldIndex, stage, type}); });
      }
    }
  }

  // Claims everything but the rewards of the bought season pass, which are left to the end of the season.
  void ClaimAllThatIsDue() {
    ClaimNotifications("level", &GameApi::ClaimLevelUpNotification);
    ClaimNotifications("season", &GameApi::ClaimEndOfSeasonPassNotification);
    ClaimNotifications("tournament", &GameApi::ClaimTournamentsRewards);
    if (Player().DailyRewardData) Claim("daily", [&] { return Api().ClaimDailyReward({}); });

    for (const auto& [id, milestone] : Phone->Content.GameConfig->RetentionMilestonesConfig->Milestones) {
      const auto& retention = Player().RetentionMilestonesData;
      if (retention && (Phone->Clock.Now - retention->ActivatedAtUtc).Days() == milestone.RequiredLoginDays) {
        Claim("retention", [&] { return Api().ClaimRetentionMilestone({id}); });
      }
    }
    for (const auto& [chest, count] : Player().PremiumShopData.ChestAmountByType) {
      if (count > 0) Claim("chest", [&, id = chest] { return Api().OpenEquipmentChest({id}); }, /*canBeRepeated=*/true);
    }
    while (Player().QuestsData && !Player().QuestsData->GetAllClaimableQuest().empty() && !HasFailure()) {
      Claim("quests", [&] { return Api().ClaimQuestTrackReward({}); }, /*canBeRepeated=*/true);
    }
    if (Player().Achievements) {
      for (const auto& [id, progress] : Player().Achievements->GetAllAchievements()) {
        for (int due = progress.CurrentLevel - progress.UnclaimedLevel; due > 0; --due) {
          Claim("achievement", [&, key = id] { return Api().ClaimAchievementReward({key}); }, due > 1);
        }
      }
    }
    for (int i = 0; Player().SeasonPass && i < std::ssize(Player().SeasonPass->Milestones); ++i) {
      if (Player().SeasonPass->Milestones[i].FreeRewardState != MilestoneRewardStateType::Claimable) continue;
      Claim("season milestone", [&] { return Api().ClaimSeasonPassMilestoneReward({i, /*IsFreeTier=*/true}); });
    }
  }

  // Lowers the experience that levels need, so that five weeks unlock every hero and feature.
  static void QuickenLevels(OnlineBench& phone) {
    phone.Configure(&GameConfigMetadata::PlayerLevels).XpPerLevel = {12, 15, 27, 36, 40, 42, 50};
  }

  // Starts the game anew. The login would pay milestones that are due, but all have been claimed, so it must pay
  // nothing.
  void Restart() {
    const Wealth before = Wealth::Of(Player());
    const PlayerXpData xp = Player().Progress.XpData;
    auto next = std::make_unique<OnlineBench>(Server, "");
    QuickenLevels(*next);
    next->RestartFrom(*Phone);
    Phone = std::move(next);
    Phone->LogIn();
    EXPECT_EQ(Wealth::Of(Player()).Amounts, before.Amounts);
    EXPECT_EQ(std::pair(Player().Progress.XpData.Level, Player().Progress.XpData.Xp), std::pair(xp.Level, xp.Xp));
  }

  sandbox::StandInServer Server;
  std::unique_ptr<OnlineBench> Phone = std::make_unique<OnlineBench>(Server, "phone");
  std::map<std::string, int> Claims;
};

TEST_F(APlayersMonth, PaysEveryRewardExactlyOnce) {
  constexpr int Days = 37;
  constexpr int Seed = 300;             // with which the player also completes quests
  constexpr int DaysOfTheTutorial = 2;  // the game doesn't claim their stages
  constexpr int DayOfTheTournament = 20;
  // On these days, a run is longer: two runs clear their world. On other days, there is time for two stages.
  const std::map<int, std::pair<HeroType, int>> longRuns = {
      {3, {HeroType::StartingHero, 10}}, {9, {HeroType::Knight, 10}}, {15, {HeroType::CrimeWorld, 4}}};

  QuickenLevels(*Phone);
  for (int day = 0; day < Days && !HasFailure(); ++day) {
    SCOPED_TRACE("day " + std::to_string(day));
    const auto [hero, stages] = longRuns.contains(day) ? longRuns.at(day) : std::pair(HeroType::StartingHero, 2);
    if (day == 10) (*Phone)(Api().BuySeasonPass({}));
    if (day == DayOfTheTournament) {
      (*Phone)(Api().CreatePlayerProfile({{"Yeti", "vibing"}, {}, {}}));
      ASSERT_EQ((*Phone)(Api().SetActiveGameToTournament({hero}))->Result, Ok);
    } else {
      ASSERT_EQ((*Phone)(Api().SetActiveGameToHeroGame({hero}))->Result, Ok);
    }
    RandomPlayer(*Phone, Seed + day).PlayStages(stages);
    if (day >= DaysOfTheTutorial) ClaimStageMilestones();
    ASSERT_EQ((*Phone)(Api().EndGame({}))->Result, Ok);
    ClaimAllThatIsDue();

    Phone->Pass(3s);
    Phone->JumpTo(Phone->Clock.Now.AddDays(1));
    if (day % 5 == 0) Restart();
    Phone->Pass(3s);
  }

  const GameProgress& progress = Player().Progress;
  EXPECT_EQ(progress.StatisticsTracker.GamesPlayed, Days - 1u);
  EXPECT_EQ(progress.HeroCatalog.GetHeroDataByType(HeroType::Knight).LastUnlockedWorldIndex, 1);
  // Both first worlds, two stages of the scribe's second, and four of the smuggler's first.
  EXPECT_EQ(Claims["stage"], 26);
  EXPECT_EQ(Phone->Content.GameConfig->PlayerLevels->GetAccumulativeXpRequirementForLevel(progress.XpData.Level) +
                progress.XpData.Xp,
            100 + 110 + 13 + 31);
  EXPECT_EQ(Claims["daily"], Days);
  EXPECT_EQ(Claims["retention"], 5);
  EXPECT_EQ(Claims["season"], 1);
  EXPECT_EQ(Claims["tournament"], 1);
  // How many of these come depends on how the random player fares.
  for (const char* kind : {"level", "chest", "quests", "achievement", "season milestone"}) {
    EXPECT_GT(Claims[kind], 0) << kind;
  }
  EXPECT_THAT(Player().ClaimableNotifications, testing::IsEmpty());
}

}  // namespace

}  // namespace engine
