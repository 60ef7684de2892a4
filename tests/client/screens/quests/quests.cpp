/*
 * Follows quests, achievements and login rewards from the player's saved data to the windows and
 * counters of the client. The tests of sorting and of the reward track build their models by hand,
 * while the others prepare a Save, start a player with it and then act by taps. QuestPlayer adds
 * the moves around the quests window and skips hours instead of waiting for them. Progress is
 * often written straight into the engine's data, so the window is closed and opened around such a
 * change.
 */
#include <fmt/format.h>

#include "client/contracts/screens/quests.h"
#include "client/infra/content/assets/progress_assets.h"
#include "client/infra/content/resource_provider.h"
#include "client/infra/time/client_time_provider.h"
#include "client/integration/engine_host/engine_host.h"
#include "client/integration/mirrors/notifications.h"
#include "client/integration/mirrors/player_data.h"
#include "client/integration/store/player_prefs_game_access.h"
#include "client/screens/achievements/achievement_row.h"
#include "client/screens/quests/earned_prizes.h"
#include "client/screens/quests/quest_models.h"
#include "client/state/quests/quests_content.h"
#include "client/ui/scenes/scenes_controller.h"
#include "engine/config/online/server_communication_config.h"
#include "engine/config/progress/quests_config.h"
#include "engine/model/notifications/account.h"
#include "engine/model/notifications/progress.h"
#include "sandbox/services/simulated_adverts.h"
#include "tests/client/support/journal.h"
#include "tests/client/support/save.h"
#include "tests/support/recorded_debug.h"

namespace client {
namespace {

using namespace platform;
using testing::AllOf;
using testing::ElementsAre;
using testing::HasSubstr;

// Pads the number to the twelve digits of a Guid's last group: 7 becomes
// 00000000-0000-0000-0000-000000000007. It must not be negative, as the sign would spoil the Guid.
Guid Numbered(int number) { return *Guid::Parse(fmt::format("00000000-0000-0000-0000-{:012}", number)); }

// This id and the next have to match entries of the game's content, because the tests wait for the
// texts that belong to them.
const Guid SpinQuest = *Guid::Parse("e974ccd0-1c84-5ffb-afcf-f9034c3a9514");
const Guid SpinAchievement = *Guid::Parse("dbaa36ba-cb59-5f4e-bfcc-c6b5dcab21da");

// Fills the progress before changing the state, so that the quest is claimable with its target
// reached. It then no longer counts as active, and callers can complete several by taking the
// first active one again and again.
void Complete(engine::QuestsPlayerData& quests, engine::ActiveQuestState& quest, const engine::ITimeUtils& clock) {
  engine::RecordedDebug debug;
  quest.CurrentProgress = quest.Target;
  quests.ChangeQuestStateToClaimAble(quest, clock, debug);
}

// A player whose quests window is open between the helper calls: ComeBack expects it open and
// leaves it so. Some tests have changed the quests of their save before they come here, so the
// constructor's call of WithQuestsUnderWay has to keep what it finds.
class QuestPlayer : public GamePlayer {
 public:
  // The quests' window is open, as after each launch.
  explicit QuestPlayer(Save& save) : GamePlayer(save.WithQuestsUnderWay()) { Until("Daily Quests"); }

  // Three views of the same player: Saved is the engine's own data and can be changed, Quests is
  // the client's mirror of it, and ShownCoins is the counter on the screen, which catches up last.
  engine::Player& Saved() const { return *Get<EngineHost>().Store().GetPlayerState(); }
  const engine::QuestsDTO& Quests() const { return *Get<PlayerDataController>().Quests().Value(); }
  std::int64_t ShownCoins() const { return Get<PlayerDataController>().SoftCurrency().Visual().Value(); }

  void Open() {
    // The result is dropped on purpose: the title tells that the window is there.
    ShowQuestsWindow(Get<ScenesController>()).Forget();
    Until("Daily Quests");
  }
  void Close() {
    Tap("close");
    // A tap only starts the closing. Open may follow at once, and its wait for the title must not
    // be met by the old window.
    UntilClosed("DailyQuests");
  }

  // Comes back this many hours later, and completes this many quests.
  void ComeBack(double hours, std::size_t done) {
    // The hours pass while the window is closed, and the window is opened at the new time before
    // quests are touched. Completing them happens behind the client's back, hence the second round
    // of closing and opening.
    Close();
    Skip(hours);
    Open();
    Wait(0.4f);
    if (done == 0) return;
    Close();
    engine::QuestsPlayerData& quests = *Saved().QuestsData;
    // The index stays 0 because each completed quest leaves the active ones. So done can't be
    // larger than the number of active quests.
    for (std::size_t i = 0; i < done; ++i)
      Complete(quests, *quests.GetAllActiveQuests().at(0), Get<ClientTimeProvider>());
    Open();
  }

  void ClaimAll() {
    const std::int64_t before = ShownCoins();
    Tap("Claim all");
    Wait(0.2f);
    EXPECT_EQ(ShownCoins(), before) << "before they have flown";
    const auto& coins = Get<PlayerDataController>().SoftCurrency();
    // The stored amount rises first and the counter follows as the coins land, so equality means
    // that they have all been counted. Until the close button can be tapped, the next step of a
    // test would fail.
    Until([&] { return CanTap("close") && ShownCoins() == coins.Data().Value(); }, "the rewards have arrived");
  }
};

TEST(QuestList, BeginsWithWhatIsNearestToItsEnd) {
  const auto in = [](int seconds) { return DateTimeOffset{DateTime::Utc(2027, 1, 1).AddSeconds(seconds), {}}; };
  // Each number is the place expected after sorting. Active quests come first by the share done: 0
  // of 0, then 9/10, then 2/10 and 1/5, which tie at 0.2 and keep their order here. The claimable
  // one follows, and the claimed ones come last, 30 seconds before 60.
  const engine::QuestsDTO quests{
      .Quests = {Make<engine::ClaimedQuestDTO>(Numbered(7), 10, in(60)),
                 Make<engine::ActiveQuestDTO>(Numbered(3), 2, 10), Make<engine::ClaimableQuestDTO>(Numbered(5), 10),
                 Make<engine::ActiveQuestDTO>(Numbered(2), 9, 10), Make<engine::ActiveQuestDTO>(Numbered(4), 1, 5),
                 Make<engine::ClaimedQuestDTO>(Numbered(6), 10, in(30)),
                 Make<engine::ActiveQuestDTO>(Numbered(1), 0, 0)},
      .RewardTrackEntries = {},
      .StreakResetTime = {}};
  int place = 0;
  for (const auto& quest : SortQuests(quests)) EXPECT_EQ(quest->Id, Numbered(++place));
  // The loop alone would also pass for a list that is too short.
  EXPECT_EQ(place, 7);
}

TEST(QuestTrack, CountsTheQuestsThatWaitAsReached) {
  // The 3 points collected and the one quest waiting to be claimed make 4. So the entry at 2 is
  // claimed, the one at 4 can be claimed and the one at 6 is out of reach, which gives "x!." and a
  // completion of 4/6. The entries are given out of order, and the model has to sort them.
  const engine::QuestsDTO quests{.Quests = {Make<engine::ClaimableQuestDTO>(Numbered(1), 10)},
                                 .RewardTrackEntries = {{6, {nullptr}}, {2, {nullptr}}, {4, {nullptr}}},
                                 .AccumulatedRewardTrackPoints = 3,
                                 .StreakResetTime = {}};
  const auto track = QuestRewardTrackModel::Create(quests);
  std::string states;
  for (const auto& objective : track.Models) states += objective.IsClaimed ? 'x' : objective.IsClaimable() ? '!' : '.';
  EXPECT_EQ(states, "x!.");
  EXPECT_EQ(track.CountCompleted(), 2);
  EXPECT_FLOAT_EQ(track.Completion, 4.f / 6);
}

TEST(Quests, ThroughAWeekTheyRenewAndPayAndTheStreakGrowsAndLapses) {
  Save save;
  QuestPlayer player(save);
  EXPECT_FALSE(player.Sees("Claim all"));

  // The streak goes on if the player comes back within a day. Each time, three quests fill the track, and each of them
  // pays the streak's bonus. The track brings florins, gems and a chest.
  constexpr std::int64_t Track = 200;
  // Each later visit is more than 12 hours after the last, so that new quests have come, and less
  // than 24, so that the streak goes on. The bonus for each quest grows from 0 over 10 and 20 to
  // 35 and stays there: the fourth visit pays 200 + 3 * 35 = 305.
  const std::pair<double, std::int64_t> visits[] = {
      {0, Track}, {22, Track + 3 * 10}, {13, Track + 3 * 20}, {23, Track + 3 * 35}, {20, Track + 3 * 35}};
  for (std::int32_t streak = 0; const auto& [hoursLater, florins] : visits) {
    const std::int64_t coins = player.ShownCoins();
    player.ComeBack(hoursLater, 3);
    player.ClaimAll();
    EXPECT_TRUE(player.Sees("New quest in"));
    EXPECT_EQ(player.ShownCoins(), coins + florins);
    // Stops the test on a wrong streak, since the sums of the later visits depend on it.
    ASSERT_EQ(player.Quests().StreakAmount, ++streak);
  }
  // Five visits with three quests each.
  EXPECT_EQ(EventsSent(player, "claim_daily_quest").size(), 15u);

  // One hour more than a day, so the streak of 5 is lost, and the event has to say so.
  player.ComeBack(25, 0);
  player.Until([&] { return player.Quests().StreakAmount == 0; }, "the streak has gone");
  EXPECT_THAT(EventsSent(player, "keep_quests_streak"),
              ElementsAre(AllOf(HasSubstr("StreakNumber=5"), HasSubstr("IsKept=0"))));
}

TEST(EarnedPrizes, AreClaimedPastTheEndOfTheQuestsTrack) {
  Save save;
  engine::QuestsPlayerData& quests = *save.WithQuestsUnderWay().Player().QuestsData;
  const auto completeTwo = [&] {
    for (int i = 0; i < 2; ++i) Complete(quests, *quests.GetAllActiveQuests().at(0), save.Clock);
  };
  const platform::DateTime now = save.Clock.Now;
  // Two quests are claimed thirteen hours ago, so that new ones have taken their place by now.
  // With the two completed after the login that makes four, one more than the three that fill the
  // track.
  save.Clock.Now = now.AddSeconds(-13 * 3600);
  completeTwo();
  quests.Claim(save.Context(), *save.Content.GameConfig->QuestsConfig);
  // The clock has to be back at the present before the login, or no time would have passed for the
  // engine.
  save.Clock.Now = now;
  save.LogIn();
  completeTwo();
  GamePlayer player(save);
  EarnedPrizes::HeldCounters counters;
  Finish(player, player.Get<EarnedPrizes>().ClaimQuests(counters));
  EXPECT_FALSE(player.Get<QuestsContentController>().HasAnyQuestReward().Value());
}

TEST(Quests, AStreakThatEndsWhileItIsWatchedIsKeptOnlyForAWholeAdvert) {
  Save save;
  save.WithQuestsUnderWay();
  for (int i = 0; i < 7; ++i) save.Player().QuestsData->ProgressStreak(save.Context());
  QuestPlayer player(save);
  // Stops five seconds before the streak ends. ComeBack itself takes a part of them, and the rest
  // runs out while the window is open. The 5. keeps the division from giving an integer 0.
  player.ComeBack(player.Quests().StreakResetTime->TotalHours() - 5. / 3600, 0);
  EXPECT_FALSE(player.Sees("Keep it"));

  using Outcome = sandbox::SimulatedAdverts::Outcome;
  player.Get<sandbox::SimulatedAdverts>().Script = {Outcome::Skip, Outcome::Watch};
  player.ExpectError("GenericCrashlyticsException: Showing ad Failed");
  player.ExpectError("QuestStreakController: failed to show ad");
  player.Tap("Keep it");
  player.Tap("Tap to continue");
  // A skipped advert decides nothing yet: the streak is neither kept nor lost, and the question
  // stays to be answered again.
  EXPECT_THAT(EventsSent(player, "keep_quests_streak"), testing::IsEmpty());
  player.Tap("Keep it");
  player.Until([&] { return !player.Sees("Keep it"); }, "the streak is safe");
  EXPECT_EQ(player.Quests().StreakAmount, 7);
  // The time left starts anew at about a day, so keeping the streak also moves its end.
  EXPECT_GT(player.Quests().StreakResetTime, TimeSpan::FromHours(23));
}

TEST(Quests, AStreakTooShortToAskAboutLapsesWithoutAWord) {
  Save save;
  // A streak of one day, where the test above had seven: this one ends without the player being
  // asked.
  save.WithQuestsUnderWay().Player().QuestsData->ProgressStreak(save.Context());
  QuestPlayer player(save);
  player.ComeBack(48, 0);
  player.Until([&] { return player.Quests().StreakAmount == 0; }, "the streak has gone");
  EXPECT_FALSE(player.Sees("Keep it"));
}

TEST(Quests, AClaimedQuestGivesWayWhileItIsWatched) {
  Save save;
  QuestPlayer player(save);
  player.ComeBack(0, 1);
  player.ClaimAll();
  // Twelve seconds short of the twelve hours after which a claimed quest is replaced, so the
  // countdown can be seen first and then runs out on the screen.
  player.ComeBack(12 - 12. / 3600, 0);
  player.Until("New quest in");
  player.Until([&] { return !player.Sees("New quest in"); }, "there is a new quest");
  EXPECT_EQ(player.Saved().QuestsData->GetAllActiveQuests().size(), 3u);
}

TEST(Quests, PlayMovesThemOnWithToastsAndTheLastOfATrackOpensTheirWindow) {
  Save save;
  save.WithQuestsUnderWay();
  engine::QuestsPlayerData& quests = *save.Player().QuestsData;
  using Quest = engine::ActiveQuestState;
  quests.ChangeQuestStateToActiveQuest(quests.GetAllActiveQuests().at(0)->Id,
                                       Make<Quest>(SpinQuest, 20, engine::QuestDifficultyType::Easy), save.Debug);
  for (const auto& quest : quests.GetAllActiveQuests()) {
    if (quest->Id != SpinQuest) Complete(quests, *quest, save.Clock);
  }
  // With the two other quests completed and claimed, the track stands at 2 and the spin quest is
  // the only active one left. It is therefore the first below, and completing it fills the track.
  save(save.Api.ClaimQuestTrackReward({}));
  ASSERT_EQ(quests.GetRewardTrackProgress(), 2);
  quests.GetAllActiveQuests().at(0)->CurrentProgress = 18;

  QuestPlayer player(save);
  player.Until("Spin 20 times");
  EXPECT_TRUE(player.Sees("18 / 20"));
  player.Close();
  // One spin here and one by the tap below bring 18 to 20.
  player.Play(1);
  player.Tap("spin");
  player.Until("Done: Round and Round");
  player.Until([&] { return player.Get<QuestsContentController>().HasAskedToShow(); }, "their window is asked for");
  player.Play(2);
  // No line of this test claims anything, so a streak of 1 shows that the window opened during
  // play and was claimed from there.
  EXPECT_EQ(player.Quests().StreakAmount, 1) << "the window came, and was claimed from";
}

TEST(Quests, ThatAreAllDoneAtAStartOpenTheirWindowOnlyOnce) {
  Save save;
  engine::QuestsPlayerData& quests = *save.WithQuestsUnderWay().Player().QuestsData;
  for (const auto& quest : quests.GetAllActiveQuests()) Complete(quests, *quest, save.Clock);
  QuestPlayer player(save);
  player.Close();
  bool isOpenedAgain = false;
  // Listens from here on, so that the opening at launch, which has just been closed, isn't
  // counted.
  const auto watching = player.Get<ScenesController>().OpenedScenesIndex().ObserveAdd().Subscribe(
      [&](const auto& opened) { isOpenedAgain |= opened.Value == "DailyQuests"; });
  player.Play(2);
  EXPECT_FALSE(isOpenedAgain);
}

TEST(Achievements, ASpinCompletesATierWhoseClaimPaysAndShowsTheNext) {
  Save save;
  // One spin short of the first tier: Play(1) makes it 100, and the claim moves the row on to the
  // next tier, which starts at 0 of 200.
  save.AtLevel(8).Player().Achievements->GetAchievementProgressData(SpinAchievement).CurrentProgress = 99;
  // Equal levels mean that nothing is left to claim. The Claim button found later can then belong
  // to no other achievement than the spins.
  for (const auto& [id, other] : save.Player().Achievements->GetAllAchievements())
    save.Player().Achievements->GetAchievementProgressData(id).UnclaimedLevel = other.CurrentLevel;
  GamePlayer player(save);
  const auto& gems = player.Get<PlayerDataController>().HardCurrency();
  const auto& achievements = player.Get<AchievementContext>();
  player.Play(1);

  player.OpenTab("seasonTab");
  player.Tap("questsPage");
  player.Tap("achievementsButton");
  const std::int64_t before = gems.Visual().Value();
  // Read before the claim, which has to lower it by one.
  const std::int32_t waiting = achievements.NotificationCount().Value();
  player.Until([&] { return player.CanTap("Claim"); }, "the achievements cover the page");
  EXPECT_FALSE(player.CanTap("returnBackButton")) << "which would close the page behind them";
  player.Tap("Claim");
  player.Until("0 / 200");
  EXPECT_EQ(gems.Visual().Value(), before) << "before they have flown";
  player.Tap("close");
  player.Until([&] { return gems.Visual().Value() == before + 10; }, "the gems are counted");
  EXPECT_EQ(achievements.NotificationCount().Value(), waiting - 1);
}

TEST(Achievements, AnnounceTheTierReachedWhileTheFirstStillWaitsToBeClaimed) {
  Save save;
  auto& spins = save.AtLevel(8).Player().Achievements->GetAchievementProgressData(SpinAchievement);
  // One tier is reached but not marked as claimed. The next spin is the 200th and reaches the
  // second tier, which has to be announced all the same.
  spins.CurrentLevel = 1;
  spins.CurrentProgress = 199;
  GamePlayer player(save);
  player.Play(0);
  player.Tap("spin");
  player.Until("Steady Hand: 200 spins");
}

TEST(LoginRewards, AreClaimedOnceAndShown) {
  Save save;
  const auto& gift = *save.Get<engine::GameMetadataController>().ServerCommunicationConfig().FirstFacebookLoginReward;
  const engine::ConcreteRewards rewards = gift.CreateConcreteRewards(save.Context());
  save.Player().ClaimableNotifications.push_back(Make<engine::FacebookLoginRewardsNotification>(rewards));
  // Taken from the very rewards that the notification holds, so the test doesn't depend on the
  // amount set in the configuration.
  const std::int64_t expected = save.Gems() + rewards.at(0)->Amount();
  GamePlayer player(save);
  const auto shownGems = [&] { return player.Get<PlayerDataController>().HardCurrency().Visual().Value(); };
  player.Play(2);
  EXPECT_EQ(shownGems(), expected);
  player.Restart();
  // Gives a second payment time to show after the restart.
  player.Wait(1);
  EXPECT_EQ(shownGems(), expected);
}

TEST(AchievementList, BeginsWithWhatCanBeClaimed) {
  struct Row {
    std::int32_t Unclaimed, Current;
    std::int64_t Progress, Target;
  };
  // A tier to claim (2 claimed of 3 reached) comes first, then the row at level 3, then the others
  // by the share done. 5/10, 1/2 and 2/4 are all one half, and there the higher level goes first.
  // A row with nothing done and no target is last.
  const Row inOrder[] = {{2, 3, 0, 9}, {3, 3, 0, 0}, {0, 0, 9, 10}, {2, 2, 5, 10},
                         {1, 1, 1, 2}, {1, 1, 2, 4}, {0, 0, 0, 0}};
  std::vector<AchievementRowModel> rows;
  for (int number = 0; const Row& row : inOrder) {
    rows.push_back(AchievementRowModel::Create(
        {{Numbered(++number), row.Unclaimed, row.Current, row.Progress}, "", "", "", row.Target}, 3));
  }
  for (std::size_t a = 0; a < rows.size(); ++a) {
    // Compares each pair both ways, and each row with itself, where the answer has to be false.
    // Sorting needs such a strict order.
    for (std::size_t b = 0; b < rows.size(); ++b) EXPECT_EQ(rows[a].StandsBefore(rows[b]), a < b) << a << " " << b;
  }
}

}  // namespace
}  // namespace client
