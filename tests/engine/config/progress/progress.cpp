/*
 * Checks what a player earns over time: levels and the features they open, daily rewards, quests,
 * achievements and login modifiers. The level and reward tests work on bare metadata objects,
 * while the quest tests run on a bench whose content starts without quests. There, Add puts a
 * quest into the content and reloads it, and Suits asks whether the quest may be given to the
 * current player. Faulty setups are checked through the list of failed assertions.
 */
#include "engine/config/entities/relic_metadata.h"
#include "engine/config/entities/relic_upgrades.h"
#include "engine/config/entities/symbol_metadata.h"
#include "engine/config/lockers/feature_lockers.h"
#include "engine/config/progress/achievements.h"
#include "engine/config/progress/daily_quests.h"
#include "engine/config/progress/daily_returns.h"
#include "engine/config/progress/player_levels.h"
#include "engine/config/progress/quests_config.h"
#include "engine/config/progress/season_pass.h"
#include "engine/config/worlds/hero_metadata.h"
#include "engine/logic/nodes/values/groups.h"
#include "engine/model/entity/entity.h"
#include "engine/model/entity/meta_components.h"
#include "platform/core/json.h"
#include "tests/support/game_bench.h"
#include "tests/support/recorded_checks.h"
#include "tests/support/test_rewards.h"

namespace engine {

namespace {

using enum QuestDifficultyType;
using platform::Guid;
using platform::Make;
using platform::Ref;
using platform::TimeSpan;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

// The target counts from one, so AtLevel(5) opens at level index 4.
Ref<PlayerLevelContentLocker> AtLevel(std::int64_t level) {
  const auto locker = Make<PlayerLevelContentLocker>();
  locker->Target = level;
  return locker;
}

TEST(PlayerLevels, GoOnForEverWithTheLastStep) {
  PlayerLevelsMetadata levels;
  levels.XpPerLevel = {100, 200, 300};
  // Totals by level: 100, then 100 + 200 = 300, then 600. Past the end of the list the last step
  // of 300 repeats, giving 900 and 1200.
  const std::int64_t totals[] = {0, 100, 300, 600, 900, 1200};
  for (std::int32_t level = 1; level < std::ssize(totals); ++level) {
    EXPECT_EQ(levels.GetAccumulativeXpRequirementForLevel(level), totals[level]);
    EXPECT_EQ(levels.GetLevelForXpAmount(totals[level]), level);
    // One point short of a total must still give the level below.
    EXPECT_EQ(levels.GetLevelForXpAmount(totals[level] - 1), level - 1);
  }
  // Negative amounts count as level 0. At the other end, the largest 64-bit amount divided by
  // steps of 300 exceeds 32 bits, so the level is capped instead of wrapping.
  EXPECT_EQ(levels.GetLevelForXpAmount(-500), 0);
  EXPECT_EQ(levels.GetLevelForXpAmount(std::numeric_limits<std::int64_t>::max()),
            std::numeric_limits<std::int32_t>::max());
  EXPECT_THROW(levels.GetXpRequirementForLevel(-1), platform::Exception);
}

TEST(PlayerLevels, EndAtALastStepThatTakesNothing) {
  PlayerLevelsMetadata levels;
  // A last step of 0 can't be repeated, since it would add levels without using any XP. Progress
  // ends at level 1 however much XP there is.
  levels.XpPerLevel = {100, 0};
  EXPECT_EQ(levels.GetLevelForXpAmount(5000), 1);
}

TEST(PlayerLevels, NameTheFeaturesThatOpenJustThere) {
  GameConfigMetadata config;
  const auto daily = Make<DailyRewardMetadata>();
  // The level lock sits inside an And locker to show that the search goes down into compound
  // lockers.
  const auto tree = Make<AndContentLocker>();
  tree->ContentLockers = {AtLevel(5)};
  daily->ContentLocker = tree;
  config.DailyRewardMetadata = daily;
  SeasonPassConfig seasons;
  seasons.LockCondition = AtLevel(5);

  const auto featuresAt = [&](std::int32_t levelIndex) {
    std::vector<ClientOnlyMetaFeatureType> features;
    for (const auto feature : GetUnlockedFeaturesAtPlayerIndex(config, seasons, levelIndex)) {
      features.push_back(feature);
    }
    return features;
  };
  // Achievements come up at index 0 though nothing here sets a lock for them.
  EXPECT_THAT(featuresAt(0), ElementsAre(ClientOnlyMetaFeatureType::Achievements));
  EXPECT_THAT(featuresAt(4), ElementsAre(ClientOnlyMetaFeatureType::SeasonPass, ClientOnlyMetaFeatureType::DailyQuest));
  // Only features that open exactly at the given level are listed, so those of index 4 are gone at
  // index 5.
  EXPECT_THAT(featuresAt(5), IsEmpty());
}

TEST(DailyReward, ComesAgainAtMidnight) {
  const TestClock clock(platform::DateTime::Utc(2024, 2, 29, 18, 30));
  const auto cooldownAfter = [&](platform::DateTime claim) {
    return DailyRewardMetadata().GetNextRewardCooldown(PlayerDailyRewardData{claim}, clock);
  };
  // Claimed the day before, only 18 and a half hours ago, yet already free again: the calendar day
  // counts, not 24 hours.
  EXPECT_EQ(cooldownAfter(platform::DateTime::Utc(2024, 2, 28, 23, 59)), TimeSpan());
  // From 18:30 to midnight is 5.5 hours, no matter how early in the day the claim was.
  EXPECT_EQ(cooldownAfter(platform::DateTime::Utc(2024, 2, 29)), TimeSpan::FromHours(5.5));
  // A claim dated in the future waits until the next midnight too, not for months. Without any
  // claim data there is no cooldown value at all.
  EXPECT_EQ(cooldownAfter(platform::DateTime::Utc(2025, 1, 1)), TimeSpan::FromHours(5.5));
  EXPECT_EQ(DailyRewardMetadata().GetNextRewardCooldown(std::nullopt, clock), std::nullopt);
}

struct DailyQuests : testing::Test, GameBench {
  DailyQuests() { Content.Quests.clear(); }

  // Adds a quest to content that has only the easy difficulty.
  template <class Quest>
  Quest& Add(std::int32_t target = 1) {
    const auto quest = Make<Quest>();
    quest->Id = Guid::New();
    quest->TargetPerDifficulty.Set(Easy, target);
    // The content shares ownership of the quest, so the returned reference stays usable when a
    // later Add reloads.
    Content.Quests.push_back(quest);
    Load();
    return *quest;
  }
  bool Suits(const BaseQuestMetadata& quest, QuestDifficultyType difficulty = Easy) {
    return quest.IsValidForPlayer(Context(), difficulty, Get<GameMetadataController>());
  }
};

TEST_F(DailyQuests, NeedTheirDifficultyAndTheirHero) {
  auto& quest = Add<SpinTotalTimesQuestMetadata>(5);
  EXPECT_FALSE(Suits(quest, Hard));
  // Hard has no target of its own, which makes the quest unsuitable there, but asking for the
  // amount still falls back to the 5 of Easy.
  EXPECT_EQ(quest.GetTargetAmount(Hard), 5);

  quest.HeroTypeForQuest = HeroType::Knight;
  // PlayerLevelToUnlock is compared with the stored Level as it is: an equal level suits, one
  // below doesn't.
  Player.Progress.XpData.Level = Get<GameMetadataController>().GetHeroByType(HeroType::Knight)->PlayerLevelToUnlock;
  EXPECT_TRUE(Suits(quest));
  --Player.Progress.XpData.Level;
  EXPECT_FALSE(Suits(quest));
}

TEST_F(DailyQuests, OfSymbolsNeedOneThatIsUnlockedAndOfTheirHero) {
  const auto lock = Make<LockedContentComponent>();
  lock->LockConditions = AtLevel(2);
  const auto symbol = Make<SymbolEntityMetadata>();
  symbol->Id = Guid::New();
  symbol->HeroPoolType = HeroType::Knight;
  symbol->Components->Add(lock);
  const auto group = Make<EntityGroup>(Guid::New(), platform::OrderedSet<Guid>{symbol->Id});
  // Symbol and group must be in the content before Add, which does the loading.
  Content.Symbols.push_back(symbol);
  Content.EntityGroups.push_back(group);
  auto& quest = Add<DestroyCountQuest>();
  quest.TargetEntities = Make<ConstantEntityGroupProvider>(group->Id);

  // The only symbol of the group is locked until Level is 1, so until then the quest could not be
  // fulfilled.
  EXPECT_FALSE(Suits(quest));
  Player.Progress.XpData.Level = 1;
  EXPECT_TRUE(Suits(quest));
  EXPECT_TRUE(quest.IsSymbolValid(Context(), Symbol(SymbolMetadataReferences(symbol->Id))));
  EXPECT_FALSE(quest.IsSymbolValid(Context(), Symbol(SymbolMetadataReferences(Guid::New()))));

  EXPECT_THAT(ChecksFailedBy(quest, Services), IsEmpty());
  // Without a hero the quest accepts a Knight symbol. Bound to CrimeWorld, it asks for a symbol
  // that belongs to somebody else.
  quest.HeroTypeForQuest = HeroType::CrimeWorld;
  EXPECT_THAT(ChecksFailedBy(quest, Services), ElementsAre(HasSubstr("belongs to hero Knight,while")));
}

TEST_F(DailyQuests, OfRelicsNeedEnoughLevelsLeft) {
  // Three costs mean three upgrades per relic. The relic at level 2 has 1 left, the one at level 7
  // has 0 and not a negative number, and the one the player lacks counts with all 3. That makes 4,
  // so a target of 4 suits and 5 doesn't.
  Configure(&GameConfigMetadata::RelicsUpgradeConfig).UpgradeCosts[RarityType::Common].resize(3);
  Content.Relics.clear();
  for (const std::optional<std::int32_t> level : {std::optional(2), std::optional(7), std::optional<std::int32_t>()}) {
    const auto relic = Content.Relics.emplace_back(Make<RelicEntityMetadata>());
    relic->Id = Guid::New();
    if (level) Player.RelicData.Relics[relic->Id].Level = *level;
  }
  EXPECT_TRUE(Suits(Add<LevelUpRelicsQuest>(4)));
  EXPECT_FALSE(Suits(Add<LevelUpRelicsQuest>(5)));
}

TEST_F(DailyQuests, APlayerHoldsOneOfQuestsAtMost) {
  const auto& quest = Add<QuestsCompletionCountQuest>();
  // A player without quest data has no other quests to complete. A placeholder is enough to change
  // that.
  EXPECT_FALSE(Suits(quest));
  const Guid slot = Player.QuestsData.emplace().AddPlaceholderQuest().Id;
  EXPECT_TRUE(Suits(quest));
  // The active quest is a different one of the same class, so the limit goes by the kind of quest
  // and not by its id.
  const auto held = Make<ActiveQuestState>(Add<QuestsCompletionCountQuest>().Id, 1, Easy);
  Player.QuestsData->ChangeQuestStateToActiveQuest(slot, held, Debug);
  EXPECT_FALSE(Suits(quest));
}

TEST_F(DailyQuests, OfPicksAlwaysCountSymbols) {
  PickEntitiesOfRarityQuest quest;
  // The JSON names relics only, yet symbols must be in the set after reading.
  platform::ReadJson(R"({"RelevantEntityTypes": ["Relic"]})", quest);
  EXPECT_TRUE(quest.RelevantEntityTypes.Contains(EntityType::Symbol));
  EXPECT_TRUE(quest.RelevantEntityTypes.Contains(EntityType::Relic));
}

TEST_F(DailyQuests, NeedSparesAndATrackWithoutHoles) {
  for (int i = 0; i < 3; ++i) Add<SpinTotalTimesQuestMetadata>();
  // Validates a configuration with the given number of easy slots and a reward track made of the
  // given places, against the three quests added above.
  const auto failures = [&](std::int32_t slots, std::vector<std::int32_t> track) {
    QuestsConfig config;
    config.QuestAmountPerDifficulty.Set(Easy, slots);
    config.StreakBonuses = {HardCurrency(1)};
    for (const std::int32_t place : track) {
      const auto entry = Make<QuestRewardTrackEntry>(place);
      entry->Rewards = HardCurrency(1);
      config.RewardTrack.push_back(entry);
    }
    return ChecksFailedBy(config, Services);
  };
  // The places may come in any order as long as none is missing.
  EXPECT_THAT(failures(1, {3, 1, 2}), IsEmpty());
  // Having more quests than slots isn't enough by itself: one slot for three quests passes, two
  // slots don't.
  EXPECT_THAT(failures(2, {1}), ElementsAre(HasSubstr("(questAmount: 2, totalQuests: 3)")));
  EXPECT_THAT(failures(1, {1, 3}), ElementsAre(HasSubstr("missing entry for quest completion 2")));
  // Two entries for place 1 match the track's length but leave place 2 empty, so the check must
  // look at places and not at the count.
  EXPECT_THAT(failures(1, {1, 1}), ElementsAre(HasSubstr("missing entry for quest completion 2")));
}

TEST(Achievements, NeedARewardForEveryLevelAndWhatTheirKindAsks) {
  GameBench bench;
  bench.Configure(&GameConfigMetadata::AchievementsConfig).MaxAchievementLevel = 2;
  OpenChestsAchievementMetadata achievement;
  // One reward against a maximum of two levels causes the length failure. The list is compared as
  // a whole, so a further failure or another order breaks the test.
  achievement.Rewards = {HardCurrency(1)};
  EXPECT_THAT(ChecksFailedBy(achievement, bench.Services),
              ElementsAre("absent", HasSubstr("Rewards array length"), "Mapping is null or empty"));
}

TEST(ConsecutiveLogins, BringTheModifiersWhoseDayHasCome) {
  // Bare modifier with an id of its own, so that the entries can be told apart.
  struct Favour final : IGameModifierMetadata {
    Favour() { Id = Guid::New(); }
    Ref<const IGameModifier> CreateModifier(SourceType) const override { return nullptr; }
    void AssertSetupValidity(IAssertTool&, IGameContainer&, platform::Ptr<const Object>) const override {}
  };
  ConsecutiveLogInModifiersConfig config;
  // The keys are numbers of logins, set out of order. Two logins reach only the entry for 1, and
  // the third login brings the entry for 3 on that same day.
  for (const std::int32_t logins : {7, 1, 3}) config.ModifiersByLogins.Set(logins, Make<Favour>());
  const Guid third = config.ModifiersByLogins.At(3)->Id;

  EXPECT_EQ(config.GetActiveModifiers(2).Count(), 1u);
  EXPECT_TRUE(config.GetActiveModifiers(3).Contains(third));
  EXPECT_FALSE(config.IsModifierEnabled(2, third));
  EXPECT_TRUE(config.IsModifierEnabled(3, third));
  // An id that isn't configured stays disabled, however many logins there are.
  EXPECT_FALSE(config.IsModifierEnabled(99, Guid::New()));
}

}  // namespace

}  // namespace engine
