/*
 * Damages a stored player, run or content record and checks what the next login makes of it. The
 * tests edit Player(), Game() and Content in place, call Load() after changing the content's
 * lists, and then LogIn(), which does the repair. References taken before the login show the
 * repaired state afterwards, so values to compare with are copied first. Several tests log in
 * twice, because a repair must neither pay a reward again nor undo itself. Where a repair is
 * reported, TakeProblems() yields the messages.
 */
#include <regex>

#include "engine/config/entities/relic_metadata.h"
#include "engine/config/progress/achievements.h"
#include "engine/config/progress/player_levels.h"
#include "engine/config/progress/quests_config.h"
#include "engine/config/progress/season_pass.h"
#include "engine/config/worlds/hero_metadata.h"
#include "engine/config/worlds/world.h"
#include "engine/contracts/entity_picks.h"
#include "engine/contracts/signals.h"
#include "engine/dto/player_dto.h"
#include "engine/foundations/signals.h"
#include "engine/logic/pickers/pick_builders.h"
#include "engine/meta/notification_service.h"
#include "engine/model/notifications/progress.h"
#include "platform/core/json.h"
#include "tests/support/api_bench.h"

namespace engine {

namespace {

using platform::Guid;
using testing::ElementsAre;
using testing::HasSubstr;

struct Repairing : testing::Test, ApiBench {
  Repairing() { StartRun(); }
};

TEST_F(Repairing, ARelicWaitsUntilContentHasItAgain) {
  // Kept beyond pop_back(), because its id is still needed and the same record is put back later.
  const auto relic = Content.Relics.back();
  Player().RelicData.Relics.Set(relic->Id, {.TypeId = relic->Id, .Level = 2});
  Content.Relics.pop_back();
  Load();
  LogIn();
  // The relic leaves the player's relics while its metadata is missing, but its data is set aside
  // rather than dropped, as the second half shows.
  EXPECT_FALSE(Player().RelicData.Relics.Find(relic->Id));
  EXPECT_THAT(TakeProblems(), ElementsAre(HasSubstr("metadata for permanent item with id")));

  Content.Relics.push_back(relic);
  Load();
  LogIn();
  // Level 2 can only come from the stored entry. The list of invalid items must be empty again, or
  // the relic would be held in two places.
  EXPECT_EQ(Player().RelicData.Relics.At(relic->Id).Level, 2);
  EXPECT_TRUE(Player().InvalidMetaDataReferences.InvalidPermaItems().IsEmpty());
}

TEST_F(Repairing, RelicsAndAchievementsAreWhatTheyAreListedAsAndAtLevelsThatThereAre) {
  const Guid relic = Content.Relics.back()->Id;
  // The entry's TypeId contradicts the key it is stored under. The key wins.
  Player().RelicData.Relics.Set(relic, {.TypeId = Guid::New()});
  const Guid achievement = Content.AchievementMetadata.front()->Id;
  // All three values are wrong: an id other than the key, an index below 0 and one above the last
  // level. They come out as the key, 0 and MaxAchievementLevel.
  Player().Achievements.emplace().GetAchievementProgressData(achievement) = {Guid::New(), -1, 99};

  const AchievementDTO shown = LogIn()->Player->Achievements.value().Achievements.front();
  EXPECT_EQ(Player().RelicData.Relics.At(relic).TypeId, relic);
  EXPECT_EQ(std::tuple(shown.Id, shown.UnclaimedLevelIndex, shown.CurrentLevelIndex),
            std::tuple(achievement, 0, Content.GameConfig->AchievementsConfig->MaxAchievementLevel));
}

TEST_F(Repairing, ATargetThatWasLoweredBelowARecordIsReachedByTheNextRunThatGetsThere) {
  const auto reachStage = std::ranges::find_if(Content.AchievementMetadata, [](const auto& achievement) {
    return platform::Is<ReachStageAchievementMetadata>(achievement);
  });
  const Guid id = (*reachStage)->Id;
  // The record is 10, while the run below has completed only 5 stages. Level 2 must still become
  // 3, so the step cannot depend on beating the record.
  Player().Achievements.emplace().GetAchievementProgressData(id) = {id, 2, 2, 10};
  LogIn();
  Game().GameSessionData.StagesCompleted = 5;
  Get<NotificationService>().StartNotificationScope(nullptr);
  Get<GameSignalController>().SendSignal(NewStageStartedSignal{Context()});
  EXPECT_EQ(Player().Achievements->GetAchievementProgressData(id).CurrentLevel, 3);
}

TEST_F(Repairing, ARunLosesUnknownItemsAndOneOfAnUnknownWorldIsDeleted) {
  auto& symbols = Game().Inventory.Symbols();
  // A copy, since symbols itself refers to the run's list, which the login changes.
  const auto known = symbols;
  // Inserted in second place, so the repair has to take an entry out from between others and keep
  // the order of the rest.
  symbols.insert(symbols.begin() + 1, platform::Make<Symbol>(SymbolMetadataReferences(Guid::New())));
  EXPECT_TRUE(LogIn()->Game);
  EXPECT_EQ(symbols, known);
  EXPECT_THAT(TakeProblems(), ElementsAre(HasSubstr("[InGameData] metadata for Symbol")));

  // An unknown symbol can be left out, but a run cannot go on without its world. The response then
  // has no game, and the player no longer points to one.
  Game().WorldId = Guid::New();
  EXPECT_FALSE(LogIn()->Game);
  EXPECT_FALSE(Player().LastActiveGameId);
  EXPECT_THAT(TakeProblems(), ElementsAre(HasSubstr("metadata for world")));
}

TEST_F(Repairing, RulesOfARunsWorldThatHaveLostAPartStillEnd) {
  auto& rules = Game().ActiveConditionalModifiers;
  // Renaming every WrappedProvider in the JSON makes the reader miss those parts, so the rules
  // come back incomplete.
  const std::string damaged = std::regex_replace(platform::WriteJson(rules), std::regex("WrappedProvider"), "Lost");
  // Emptied first, so that nothing of the intact rules remains beneath what is read.
  rules = {};
  // Reading must not complain about the renamed parts, because it is the login that has to deal
  // with them.
  ASSERT_THAT(platform::ReadJson(damaged, rules), testing::IsEmpty());
  LogIn();
  EXPECT_THAT(TakeProblems(), testing::Each(HasSubstr("A rule of a stored run is damaged")));

  const auto& excluded = Game().PickerGameData.ExcludedFromEntityPool;
  // The damaged rule still excludes this entity at first. With three stages completed,
  // unregistering must take the exclusion back although a part of the rule is lost.
  EXPECT_TRUE(excluded.Contains(IdOf("Royal Barge")));
  Game().GameSessionData.StagesCompleted = 3;
  rules.TryUnregisterAllApplicableModifiers(Context());
  EXPECT_FALSE(excluded.Contains(IdOf("Royal Barge")));
}

TEST_F(Repairing, APickerOffersWhatThereIsOrElseDrawsAnew) {
  for (const auto& relic : Content.Relics) Player().RelicData.Relics.Set(relic->Id, {.TypeId = relic->Id});
  const auto twoRelics = EntityPickEventMetadataBuilderFactory::CreateRelicPicker(2, false).Build(Context());
  // A reference to the list inside the picker's state, so each login below changes what it shows.
  auto& options =
      WaitFor(Get<IEntityPickInputStateFactory>().Create(Context(), twoRelics)).EntityMetadataReferencesList;
  const Guid known = options.at(1)->EntityId();
  // One of the two options becomes unknown. The login drops it and keeps the other without filling
  // the gap, so one option is left.
  options.front() = platform::Make<SymbolMetadataReferences>(Guid::New());
  LogIn();
  ASSERT_EQ(options.size(), 1u);
  EXPECT_EQ(options.front()->EntityId(), known);

  // Now the only option is unknown. With nothing left to offer, the login draws anew and there are
  // two options again, even though the player owns every relic.
  options.front() = platform::Make<SymbolMetadataReferences>(Guid::New());
  LogIn();
  EXPECT_EQ(options.size(), 2u);
}

TEST_F(Repairing, UnknownQuestsOffersAndSeasonsAreReplaced) {
  const Guid gone = Guid::New();
  QuestsPlayerData& quests = Player().QuestsData.emplace();
  // A placeholder is turned into an active quest whose id no content record has.
  quests.ChangeQuestStateToActiveQuest(quests.AddPlaceholderQuest().Id,
                                       platform::Make<ActiveQuestState>(gone, 1, QuestDifficultyType::Easy), Debug);
  Player().PremiumShopData.IndividualEquipments.Add(gone);
  SeasonPassData& pass = Player().SeasonPass.emplace();
  pass.Id = gone;
  pass.StartDateUtc = Clock.Now.Date();
  // Progress survives the change of season: with 2 milestones completed, the free reward at(1) can
  // be claimed, and at(2) is still locked. The paid reward stays locked even at(1).
  pass.MilestonesCompletedAmount = 2;
  LogIn();

  EXPECT_FALSE(quests.GetQuestStateById(gone));
  // The unknown quest is not just removed, as the player has the full number of quests afterwards.
  EXPECT_EQ(std::ssize(quests.GetQuests()), Content.GameConfig->QuestsConfig->AssignedQuestsAmount());
  EXPECT_FALSE(Player().PremiumShopData.IndividualEquipments.Contains(gone));
  EXPECT_EQ(pass.Id, Content.SeasonPassConfig->SeasonPasses.at(1));
  EXPECT_EQ(pass.Milestones.at(1).FreeRewardState, MilestoneRewardStateType::Claimable);
  EXPECT_EQ(pass.Milestones.at(1).PaidRewardState, MilestoneRewardStateType::Locked);
  EXPECT_EQ(pass.Milestones.at(2).FreeRewardState, MilestoneRewardStateType::Locked);
  // Only the quest and the season pass are reported, in this order. The unknown shop offer goes
  // without a message.
  EXPECT_THAT(TakeProblems(), ElementsAre(HasSubstr("metadata for quest"), HasSubstr("metadata for season pass")));
}

TEST_F(Repairing, MilestonesThatWereNeverClaimedArePaidOnceAndTheirExperienceExactly) {
  std::int64_t earned = 0;
  const WorldMetadata& world = *Get<GameMetadataController>().GetWorldById(Game().WorldId);
  for (const auto& [stage, milestone] : world.StageCompletedNumberToMilestoneReward) earned += milestone->XpAmount;
  // Stage 100 has to lie beyond the world's last milestone, since the experience of all of them is
  // expected below.
  Player().Progress.HeroCatalog.GetOrCreateHeroDataByType(HeroType::StartingHero).LastUnlockedStage = 100;
  PlayerXpData& xp = Player().Progress.XpData;
  const auto& claimed = world.StageCompletedNumberToMilestoneReward.At(1);
  // The first milestone counts as claimed and its experience is already in Xp, so the login may
  // add only that of the others.
  Player().Progress.ClaimedStageMilestones.Add(claimed->Id);
  xp.Xp = claimed->XpAmount;

  EXPECT_EQ(NotificationsOf<HeroLevelUpNotification>(*LogIn()).size(), 1u);
  // Xp counts from the start of the current level. The total is therefore what the level required
  // altogether plus Xp.
  EXPECT_EQ(Content.GameConfig->PlayerLevels->GetAccumulativeXpRequirementForLevel(xp.Level) + xp.Xp, earned);
  const std::int64_t florins = Player().Resources.GetValueByType(MetaGameResourceType::SoftCurrency);
  EXPECT_GT(florins, 0);
  // The second login announces the level again, but the unchanged florins show that nothing is
  // paid twice.
  EXPECT_EQ(NotificationsOf<HeroLevelUpNotification>(*LogIn()).size(), 1u);
  EXPECT_EQ(Player().Resources.GetValueByType(MetaGameResourceType::SoftCurrency), florins);
}

// The login reports a player whose level is higher than their experience is worth.
TEST_F(Repairing, WhoeverHasRisenByTheThirdStageHasRisenRightly) {
  Player().Progress.HeroCatalog.GetOrCreateHeroDataByType(HeroType::StartingHero).LastUnlockedStage = 3;
  // The level is set ahead of the experience. What the milestones up to stage 3 give must not
  // carry it on to level 2.
  Player().Progress.XpData.Level = 1;
  LogIn();
  EXPECT_EQ(Player().Progress.XpData.Level, 1);
}

// The player's level comes from a former build, where levels needed less experience.
TEST_F(Repairing, WhoeverIsAboveTheirLevelStillHasTheExperienceOfANewMilestone) {
  Player().Progress.HeroCatalog.GetOrCreateHeroDataByType(HeroType::StartingHero).LastUnlockedStage = 1;
  const std::int32_t experience =
      Get<GameMetadataController>().GetWorldById(Game().WorldId)->StageCompletedNumberToMilestoneReward.At(1)->XpAmount;
  PlayerXpData& xp = Player().Progress.XpData;
  xp = {.Xp = 1, .Level = 4};
  // The second login must not add the milestone again: with an XpAmount of 30, Xp would be 31
  // after both. The level stays above what the experience is worth, so the problem is reported
  // each time.
  for (int login = 0; login < 2; ++login) {
    LogIn();
    EXPECT_EQ(std::pair(xp.Level, xp.Xp), std::pair(4, std::int64_t{1} + experience));
    EXPECT_THAT(TakeProblems(), ElementsAre(HasSubstr("Player is currently at level: 4")));
  }
}

// Formerly the heroes shared their last world, whose rewards only the first of them got.
TEST_F(Repairing, AHeroWithANewLastWorldKeepsTheirExperienceAndLeavesTheFormerRewardsToItsHero) {
  const auto& scribe = *Get<GameMetadataController>().GetHeroByType(HeroType::StartingHero);
  for (auto& hero : Content.Heroes) {
    // Changes a copy, so that only this test's list of heroes sees the shared world.
    const auto former = platform::Make<HeroMetadata>(*hero);
    former->WorldIds.back() = scribe.WorldIds.back();
    hero = former;
  }
  const auto last = static_cast<std::int32_t>(scribe.WorldIds.size()) - 1;
  const auto reach = [&](HeroType hero, std::int32_t stage) {
    PlayerHeroData& progress = Player().Progress.HeroCatalog.GetOrCreateHeroDataByType(hero);
    progress.LastUnlockedWorldIndex = last;
    progress.LastUnlockedStage = stage;
  };
  const auto florins = [&] { return Player().Resources.GetValueByType(MetaGameResourceType::SoftCurrency); };
  Load();
  // Both heroes are in the same world here, the Knight nine stages further than the other.
  reach(HeroType::Knight, 10);
  reach(HeroType::StartingHero, 1);
  LogIn();
  const PlayerXpData before = Player().Progress.XpData;
  const std::int64_t florinsBefore = florins();

  // The heroes get their own last worlds back. The Knight's stages there now pay florins, but
  // level and experience stay as they were.
  Content.Heroes = OwnContent().Heroes;
  Load();
  LogIn();
  const std::int64_t paid = florins();
  EXPECT_GT(paid, florinsBefore);
  LogIn();
  EXPECT_EQ(florins(), paid);
  EXPECT_EQ(std::pair(Player().Progress.XpData.Level, Player().Progress.XpData.Xp), std::pair(before.Level, before.Xp));

  // Stage 2 lies within the 10 stages the Knight had reached in the shared world. Its milestone
  // must still be open to the hero who keeps that world.
  reach(HeroType::StartingHero, 2);
  const auto claimed = (*this)(Api.ClaimStageMilestone({last, 2, HeroType::StartingHero}));
  EXPECT_GT(claimed->XpGained, 0);
  EXPECT_FALSE(claimed->Rewards.empty());
}

// The Knight has got a new last world, and had won the former one.
TEST_F(Repairing, WhoeverIsAboveTheirLevelHasTheExperienceOfAReplacedWorldOnlyOnce) {
  PlayerHeroData& knight = Player().Progress.HeroCatalog.GetOrCreateHeroDataByType(HeroType::Knight);
  knight.LastUnlockedWorldIndex = 2;
  // Settles what the Knight's progress is already worth, so that the second login has only the
  // changes below to deal with.
  LogIn();
  const auto& content = Get<GameMetadataController>();
  const auto former = content.GetWorldById(content.GetHeroByType(HeroType::StartingHero)->WorldIds.back());
  for (const auto& [stage, milestone] : former->StageCompletedNumberToMilestoneReward)
    Player().Progress.ClaimedStageMilestones.Add(milestone->Id);
  knight.LastUnlockedStage = 10;
  PlayerXpData& xp = Player().Progress.XpData;
  // Puts the level above what the experience is worth, which is the state the login reports.
  xp.Level += 9;
  const PlayerXpData before = xp;
  LogIn();
  EXPECT_EQ(std::pair(xp.Level, xp.Xp), std::pair(before.Level, before.Xp));
  EXPECT_THAT(TakeProblems(), ElementsAre(HasSubstr("Player is currently at level")));
}

TEST_F(Repairing, AMilestoneThatRaisesNoLevelStillGivesItsExperience) {
  Player().Progress.HeroCatalog.GetOrCreateHeroDataByType(HeroType::StartingHero).LastUnlockedStage = 1;
  LogIn();
  PlayerXpData& xp = Player().Progress.XpData;
  const PlayerXpData whole = xp;
  // Otherwise setting Xp to 1 would take nothing away and the test would prove nothing.
  ASSERT_GT(whole.Xp, 1);
  xp.Xp = 1;
  // No level is gained here, yet the missing experience has to come back in full.
  LogIn();
  EXPECT_EQ(std::pair(xp.Level, xp.Xp), std::pair(whole.Level, whole.Xp));
}

}  // namespace

}  // namespace engine
