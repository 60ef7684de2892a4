/*
 * Checks how game signals move quests and achievements. The fixture puts quests into content and
 * makes them active for the player; the tests then spin or send signals and compare the progress
 * of the active quests as one list, in the order of assignment. A completed quest drops out of
 * that list. Further tests cover threshold notifications, a tracker that fails, and the opening
 * and levelling of achievements.
 */
#include "engine/meta/quests/progress_trackers.h"

#include "engine/config/progress/achievements.h"
#include "engine/config/progress/daily_quests.h"
#include "engine/config/progress/quests_config.h"
#include "engine/model/notifications/progress.h"
#include "engine/model/requests/pick_entity_request.h"
#include "engine/model/run/entity_pick.h"
#include "engine/model/run/input_states.h"
#include "tests/support/spin_bench.h"

namespace engine {

namespace {

using platform::Guid;
using testing::ElementsAre;
using testing::HasSubstr;

struct Trackers : testing::Test, SpinBench {
  Trackers() : SpinBench({3, 1}) { Player.QuestsData.emplace(); }

  // Adds a quest to content, and gives it to the player.
  template <class Quest>
  Quest& Assign(std::int64_t target = 1000) {
    const auto quest = Make<Quest>();
    quest->Id = Guid::New();
    // Content shares ownership of the quest, so the returned reference stays valid and a test can
    // still set its fields after Load.
    Content.Quests.push_back(quest);
    Load();
    // The default target of 1000 is far above what the tests reach, so a quest stays active unless
    // a test asks for another target.
    const Guid slot = Player.QuestsData->AddPlaceholderQuest().Id;
    Player.QuestsData->ChangeQuestStateToActiveQuest(
        slot, Make<ActiveQuestState>(quest->Id, target, QuestDifficultyType::Easy), Debug);
    return *quest;
  }

  void AssignGains(CurrencyGainType type, platform::Ref<const IEntityGroupProvider> of = {}) {
    auto& quest = Assign<GainInGameCurrencyQuest>();
    quest.GainType = type;
    quest.TargetEntities = std::move(of);
  }

  // The progress of all active quests, in the order of their assignment.
  Gains Progress() const {
    Gains progress;
    for (const auto& quest : Player.QuestsData->GetAllActiveQuests()) progress.push_back(quest->CurrentProgress);
    return progress;
  }

  template <class Achievement>
  const AchievementProgressPlayerData& AchievementOf() {
    // Content must hold a record of this kind, and the player's achievements must exist before the
    // call.
    const auto found = std::ranges::find_if(Content.AchievementMetadata,
                                            [](const auto& record) { return platform::Is<Achievement>(record); });
    return Player.Achievements.value().GetAllAchievements().At((*found)->Id);
  }
};

TEST_F(Trackers, EachSignalMovesItsOwnQuestAndNoOther) {
  const Symbol& symbol = Place({0, 0}, 1);
  const Guid chest = Guid::New();
  const EntityPickInputState picker;
  // The events are stored first and run later, so all the quests are active when a signal arrives,
  // and one moved by a signal not its own would show in the list.
  std::vector<std::pair<std::function<void()>, int>> cases;
  const auto expect = [&](const BaseQuestMetadata&, int progress, std::function<void()> event) {
    cases.emplace_back(std::move(event), progress);
  };
  expect(Assign<SpinTotalTimesQuestMetadata>(), 1, [&] { Spin(); });
  expect(Assign<StageCompletionCountQuestMetadata>(), 1, [&] { Send<StageCompletedSignal>(0); });
  expect(Assign<RerollCountQuestMetadata>(), 1, [&] { Send<RerolledPickerSignal>(picker); });
  expect(Assign<UpgradeSymbolsQuestMetadata>(), 1, [&] { Send<SymbolUpgradedSignal>(); });
  expect(Assign<BoostSymbolsQuestMetadata>(), 1, [&] { Send<SymbolBoostedSignal>(symbol.References); });
  expect(Assign<ClaimDailyRewardQuest>(), 1, [&] { Send<DailyRewardClaimedSignal>(); });
  expect(Assign<LevelUpRelicsQuest>(), 1, [&] { Send<PermaItemLeveledUpSignal>(Guid()); });
  expect(Assign<RemoveCountQuestMetadata>(), 1, [&] { Send<EntityRemovedSignal>(symbol); });
  expect(Assign<DestroyCountQuest>(), 1,
         [&] { Get<GameSignalController>().SendSignal(EntityDestroyedSignal{ContextOf(nullptr), InPlay(symbol)}); });
  // Progress is the stage reached, completed + 1: 3 gives 4, and the 1 that follows must not bring
  // it down to 2.
  expect(Assign<ReachStageQuestMetadata>(), 4, [&] {
    for (const int completed : {3, 1}) {
      Game->GameSessionData.StagesCompleted = completed;
      Send<NewStageStartedSignal>();
    }
  });
  auto& chests = Assign<OpenChestsQuest>();
  chests.ChestIdToProgressAmount = {{chest, 5}};
  expect(chests, 5, [&] {
    // The listed chest adds its 5; the unlisted one opened after it adds nothing.
    for (const Guid& opened : {chest, Guid::New()}) Send<ChestOpenedSignal>(ConcreteRewards(), 1, opened);
  });

  Gains expected(cases.size());
  for (std::size_t i = 0; i < cases.size(); ++i) {
    cases[i].first();
    expected[i] = cases[i].second;
    EXPECT_EQ(Progress(), expected);
  }
}

TEST_F(Trackers, CoinsCountByCellSpinRunOrLifetime) {
  using enum CurrencyGainType;
  SymbolEntityMetadata& frog = DefineSymbol(10);
  Place({0, 0}, frog);
  Place({1, 0}, frog);
  Place({2, 0}, 30);
  for (const auto type : {Symbol, Spin, Game, Total}) AssignGains(type);
  for (const auto type : {Symbol, Total}) AssignGains(type, GroupOf({frog.Id}));
  Assign<SymbolCountQuestMetadata>().TargetEntities = GroupOf({frog.Id});

  GainsOfSpins(2);
  // One spin yields 10 + 10 + 30 = 50. Without a group the quests show a single cell (30), a
  // single spin (50), the run (100) and the total (100). For the frogs alone a cell gives 10 and
  // the total is 2 * 20 = 40. The symbol count is that of one board, 2, and not the 4 of both
  // spins.
  EXPECT_EQ(Progress(), Gains({30, 50, 100, 100, 10, 40, 2}));
  // A new run clears only the progress that is counted per run.
  Send<NewGameStartedSignal>();
  EXPECT_EQ(Progress(), Gains({30, 50, 0, 100, 10, 40, 2}));
}

TEST_F(Trackers, PicksCountByRarityAndKind) {
  for (const bool orHigher : {false, true}) {
    auto& quest = Assign<PickEntitiesOfRarityQuest>();
    quest.RarityType = RarityType::Rare;
    quest.IncreaseTargetForHigherRarities = orHigher;
  }
  // The cells hold rarities 0, 1 and 2. One pick matches Rare exactly, and two match it or higher.
  // The null pick and the relic pick further down add nothing, though the latter uses the symbol
  // that matches exactly.
  for (const int x : {0, 1, 2}) {
    SymbolEntityMetadata& symbol = DefineSymbol(1);
    symbol.Rarity = static_cast<RarityType>(x);
    Place({x, 0}, symbol);
  }
  EntityPickInputState picker;
  picker.PickMetadata = Make<SymbolPickEventMetadata>();
  for (const int x : {0, 1, 2}) Send<EntityPickedSignal>(PickEntityRequest(), At({x, 0}), picker);
  Send<EntityPickedSignal>(PickEntityRequest(), nullptr, picker);
  picker.PickMetadata = Make<RelicPickEventMetadata>();
  Send<EntityPickedSignal>(PickEntityRequest(), At({1, 0}), picker);
  EXPECT_EQ(Progress(), Gains({1, 2}));
}

TEST_F(Trackers, OnlyTheHighestNewThresholdIsAnnouncedAndNoneWithTheCompletion) {
  Configure(&GameConfigMetadata::QuestsConfig).NotificationNormalizedThresholds = {0.5f, 0.25f, 0.75f, 0.9f};
  const Guid id = Assign<SpinTotalTimesQuestMetadata>(10).Id;
  auto& quests = *Get<ProgressTrackerUpdateServiceProvider>().GetAllProgressTrackerUpdateServices().back();

  // The progress becomes 2, 6, 7 and 8, and then goes far beyond the target.
  for (const std::int64_t step : Gains{2, 4, 1, 1, std::numeric_limits<std::int64_t>::max()}) {
    // With a target of 10, progress 6 passes both 0.25 and 0.5 and announces 0.5, 7 passes nothing
    // new, and 8 announces 0.75. The last step passes 0.9 but completes the quest, so only the
    // completion is told; added plainly to 8, it would overflow 64 bits.
    quests.TryIncrementProgress(Context(), id, step);
  }
  std::vector<float> announced;
  for (const auto told : NotificationsOf<QuestProgressNotification>()) announced.push_back(told->ThresholdAchieved);
  EXPECT_THAT(announced, ElementsAre(0.5f, 0.75f));
  EXPECT_EQ(NotificationsOf<QuestCompletedNotification>().size(), 1u);
  EXPECT_EQ(Player.Progress.StatisticsTracker.QuestStatistics.At(id).AmountOfQuestsCompleted, 1u);

  quests.TryIncrementProgress(Context(), id, 1);
  EXPECT_THAT(TakeLog(), ElementsAre("Error: Attempted to increment progress for quest which isn't active!"));
}

TEST_F(Trackers, AQuestOfQuestsCountsCompletionsWhileEnoughAreUnclaimed) {
  for (const int spins : {1, 2, 2}) Assign<SpinTotalTimesQuestMetadata>(spins);
  Assign<QuestsCompletionCountQuest>().NumberOfQuestsToComplete = 2;
  // After the first spin one quest is complete, fewer than the 2 required, so nothing counts. The
  // second spin completes the other two, with 2 and then 3 unclaimed, and each of these counts.
  GainsOfSpins(2);
  EXPECT_EQ(Progress(), Gains({2}));
}

TEST_F(Trackers, TheQuestOfAHeroCountsOnlyInThatHerosRuns) {
  Assign<SpinTotalTimesQuestMetadata>().HeroTypeForQuest = HeroType::Knight;
  Spin();
  Game->InGameHeroType = HeroType::Knight;
  Spin();
  EXPECT_EQ(Progress(), Gains({1}));
}

TEST_F(Trackers, OneThatFailsIsNamedAndTheOthersStillCount) {
  Assign<SpinTotalTimesQuestMetadata>();
  // The target of -1 makes this tracker fail. It sits between two working ones, so the result
  // shows that those before and after it are still handled.
  const Guid broken = Assign<SpinTotalTimesQuestMetadata>(-1).Id;
  Assign<SpinTotalTimesQuestMetadata>();
  Spin();
  EXPECT_EQ(Progress(), Gains({1, 0, 1}));
  EXPECT_THAT(TakeLog(), ElementsAre(HasSubstr("SpinEndedSignal for progress tracker " + broken.ToString())));
}

TEST_F(Trackers, TheLevelThatOpensAchievementsCountsAndOneSignalCompletesOneLevelAtMost) {
  const auto fromLevelThree = Make<PlayerLevelContentLocker>();
  fromLevelThree->Target = 3;
  Configure(&GameConfigMetadata::AchievementsConfig).ContentLocker = fromLevelThree;
  Send<PlayerLoggedInSignal>();
  EXPECT_FALSE(Player.Achievements);

  Player.Progress.XpData.Level = 1000;
  // The first signal both opens the achievements and counts. Even at player level 1000 a signal
  // completes just one achievement level, and the sixth finds no level after the fifth.
  for (const int reached : {1, 2, 3, 4, 5, 5}) {
    Send<PlayerLeveledUpSignal>(0, 1000);
    EXPECT_EQ(AchievementOf<PlayerLevelAchievementMetadata>().CurrentLevel, reached);
    EXPECT_EQ(AchievementOf<PlayerLevelAchievementMetadata>().CurrentProgress, 0);
  }
  EXPECT_EQ(NotificationsOf<AchievementCompletedNotification>().size(), 5u);
}

TEST_F(Trackers, ALoginAddsNewAchievementsAndOnlyAWonRunClearsAWorld) {
  Player.Achievements.emplace();
  // The set starts out empty, so the login has to add an entry for each record in content.
  Send<PlayerLoggedInSignal>();
  EXPECT_EQ(Player.Achievements->GetAllAchievements().Count(), Content.AchievementMetadata.size());
  for (const bool didWin : {false, true}) {
    Send<GameOverSignal>(didWin);
    EXPECT_EQ(AchievementOf<WorldCompletedAchievementMetadata>().CurrentProgress, didWin ? 1 : 0);
  }
}

}  // namespace

}  // namespace engine
