/*
 * Checks when content lockers open for a player and when newly opened entities are announced. The
 * tests build lockers by hand with At and Of, set up the player, clock or content on the bench,
 * and then read either the open state from ContentLockerHandler or the raw number from the locker
 * itself. The later tests reuse this fixture and also stand in as the notification service, so
 * announcements land in a vector. Tests that change Content call Load before they query it.
 */
#include "engine/config/entities/relic_metadata.h"
#include "engine/config/entities/symbol_metadata.h"
#include "engine/config/lockers/content_locker_handler.h"
#include "engine/config/lockers/entity_unlocks.h"
#include "engine/config/lockers/hero_lockers.h"
#include "engine/config/lockers/relic_filter_locker.h"
#include "engine/contracts/notifications.h"
#include "engine/model/entity/meta_components.h"
#include "engine/model/lockers/statistics_lockers.h"
#include "engine/model/notifications/progress.h"
#include "tests/support/game_bench.h"
#include "tests/support/recorded_checks.h"

namespace engine {

namespace {

using platform::Guid;
using platform::Make;
using platform::Ref;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

template <class Locker>
Ref<Locker> At(std::int64_t target) {
  const auto locker = Make<Locker>();
  locker->Target = target;
  return locker;
}

template <class Compound>
Ref<Compound> Of(std::vector<Ref<const IContentLocker>> members) {
  const auto locker = Make<Compound>();
  locker->ContentLockers = std::move(members);
  return locker;
}

struct Lockers : testing::Test, GameBench {
  bool IsOpen(platform::Ptr<const IContentLocker> locker) {
    return Get<ContentLockerHandler>().IsUnlocked(locker, Player);
  }
  // Reads the count without comparing it to Target, so a locker can be tested here with no target
  // set.
  std::int64_t ProgressOf(const NumericContentLocker& locker) {
    return locker.GetCurrentProgress(Player, Get<GameMetadataController>());
  }
  // Creates the hero's data when there is none, so calling this already changes the player. The
  // reference lets tests write straight into the catalog.
  PlayerHeroData& Hero(HeroType type) { return Player.Progress.HeroCatalog.GetOrCreateHeroDataByType(type); }
};

TEST_F(Lockers, CombineToAnyDepth) {
  // XpData.Level counts from zero while targets count from one: Level 1 opens target 2 in the
  // tests below. The fresh player therefore meets target 1 but not target 2.
  const auto open = At<PlayerLevelContentLocker>(1);
  const auto shut = At<PlayerLevelContentLocker>(2);
  EXPECT_TRUE(IsOpen(Of<AndContentLocker>({open, Of<OrContentLocker>({shut, open})})));
  EXPECT_FALSE(IsOpen(Of<OrContentLocker>({shut, Of<AndContentLocker>({open, shut})})));
  // With no members, "all of" holds and "any of" fails, so an empty And is open and an empty Or is
  // shut.
  EXPECT_TRUE(IsOpen(Of<AndContentLocker>({})));
  EXPECT_FALSE(IsOpen(Of<OrContentLocker>({})));
}

TEST_F(Lockers, AMissingOneIsOpenAndAnUnknownOneShut) {
  // A locker type the handler has no rule for. It overrides just what it needs to be instantiated.
  struct Riddle final : IContentLocker {
    void AssertSetupValidity(IAssertTool&, IGameContainer&, platform::Ptr<const Object>) const override {}
  };
  EXPECT_TRUE(IsOpen(Of<AndContentLocker>({nullptr})));
  EXPECT_FALSE(IsOpen(Make<Riddle>()));
  // The null member leaves a warning and the unknown type an error. ElementsAre fixes both number
  // and order, so the two IsOpen calls above must stay in this sequence.
  EXPECT_THAT(Debug.Messages, ElementsAre(HasSubstr("Warning: IsUnlocked"), HasSubstr("Error: ContentLockerHandler")));
}

TEST_F(Lockers, DaysCountFromTheMomentOfCreation) {
  Player.CreationTime = Clock.UnixTimeNow();
  // 47 hours hold one full day and don't meet a target of 2. One more hour makes exactly 48, which
  // does.
  Clock.Now += platform::TimeSpan::FromHours(47);
  EXPECT_FALSE(IsOpen(At<DaysSinceInstallContentLocker>(2)));
  Clock.Now += platform::TimeSpan::FromHours(1);
  EXPECT_TRUE(IsOpen(At<DaysSinceInstallContentLocker>(2)));
  // This creation time lies far beyond now. The locker must stay shut instead of letting the
  // arithmetic wrap round to a huge number of days.
  Player.CreationTime = std::numeric_limits<std::int64_t>::max();
  EXPECT_FALSE(IsOpen(At<DaysSinceInstallContentLocker>(2)));
}

// World decides first, then stage, then spin, and each later part matters only when the earlier
// one is exactly at its target. The world index counts from zero, so index 1 meets target 2 and
// index 2 is past it, which opens the locker whatever the stage. Stage 6 against 5 likewise makes
// spin 0 enough, while stage 4 isn't rescued by 99 spins. In the last case a missing stage counts
// as stage 0.
TEST_F(Lockers, APlaceIsReachedByWorldThenStageThenSpin) {
  struct Case {
    std::int32_t WorldIndex;
    std::optional<std::int32_t> Stage;
    std::int32_t Spin;
    std::optional<std::int32_t> StageTarget, SpinTarget;
    bool IsOpen;
  };
  const Case cases[] = {
      {0, 9, 99, {}, {}, false}, {1, {}, 0, {}, {}, true},  {2, {}, 0, 5, 10, true},  {1, 4, 99, 5, {}, false},
      {1, 5, 0, 5, {}, true},    {1, {}, 99, 5, {}, false}, {1, 4, 99, 5, 10, false}, {1, 5, 9, 5, 10, false},
      {1, 5, 10, 5, 10, true},   {1, 6, 0, 5, 10, true},    {1, {}, 10, 0, 10, true},
  };
  for (const Case& test : cases) {
    const auto locker = At<WorldNumberCompletedContentLocker>(2);
    locker->HeroType = HeroType::Knight;
    locker->StagesCompletedTargetNumber = test.StageTarget;
    locker->SpinCompletedTargetNumber = test.SpinTarget;
    PlayerHeroData& knight = Hero(HeroType::Knight);
    knight.LastUnlockedWorldIndex = test.WorldIndex;
    knight.LastUnlockedStage = test.Stage;
    knight.LastAchievedSpinNumber = test.Spin;
    // The loop variable has to be a reference, because subtracting the start of the array from its
    // address gives the case number.
    EXPECT_EQ(IsOpen(locker), test.IsOpen) << "case " << &test - cases;
  }
}

TEST_F(Lockers, HeroesCountByTheWorstOrTheBest) {
  Hero(HeroType::StartingHero).LastUnlockedStage = 9;
  Hero(HeroType::Knight).LastUnlockedStage = 3;
  // CrimeWorld has no stage yet and pulls the minimum down to 0. Once it has 4, the stages 9, 3
  // and 4 give 3 for the worst and 9 for the best.
  EXPECT_EQ(ProgressOf(AllHeroAboveStageNumberCompletedContentLocker()), 0);
  Hero(HeroType::CrimeWorld).LastUnlockedStage = 4;
  EXPECT_EQ(ProgressOf(AllHeroAboveStageNumberCompletedContentLocker()), 3);
  EXPECT_EQ(ProgressOf(AnyHeroAboveStageNumberCompletedContentLocker()), 9);
}

TEST_F(Lockers, StatisticsAreThoseOfTheNamedEntityOrGroup) {
  EntityMaxCounterContentLocker ofEntity;
  GroupMaxCounterContentLocker ofGroup;
  // Both lockers share one id, so a group locker that looked into the entity statistics would show
  // 7 instead of 0.
  ofEntity.Id = ofGroup.Id = Guid::New();
  Player.Progress.StatisticsTracker.EntitiesStatistics[ofEntity.Id].MaxCounter = 7;
  EXPECT_EQ(ProgressOf(ofEntity), 7);
  EXPECT_EQ(ProgressOf(ofGroup), 0);
  // The group locker fails twice: its Target was left unset, and its id belongs to no group in the
  // content. Both failures are collected, not just the first.
  EXPECT_THAT(ChecksFailedBy(ofGroup, Services), ElementsAre("Target has to be >= 1", HasSubstr("can't find group")));
}

TEST_F(Lockers, RelicsCountIfTheyPassBothFilters) {
  // Puts a relic into the content and also into the player's possession. The content part takes
  // effect with the Load that follows the last call.
  const auto own = [&](RarityType rarity, std::optional<HeroType> hero) {
    const auto relic = Make<RelicEntityMetadata>();
    relic->Id = Guid::New();
    relic->Rarity = rarity;
    relic->HeroType = hero;
    Content.Relics.push_back(relic);
    Player.RelicData.Relics[relic->Id].TypeId = relic->Id;
  };
  own(RarityType::Rare, {});
  own(RarityType::Rare, HeroType::Knight);
  own(RarityType::Epic, {});
  Player.RelicData.Relics[Guid::New()];  // a relic that content no longer has
  Load();

  RelicFilterContentLocker locker;
  // With no filter set, the three relics known to the content count and the fourth, unknown one is
  // left out.
  EXPECT_EQ(ProgressOf(locker), 3);
  // An empty option stands for relics without a hero, so the Knight's relic drops out and 2
  // remain. Asking for Rare as well removes the Epic one and leaves 1.
  locker.FilterByHero.emplace().AcceptableOptions = {std::nullopt};
  EXPECT_EQ(ProgressOf(locker), 2);
  locker.FilterByRarity.emplace().AcceptableOptions = {RarityType::Rare};
  EXPECT_EQ(ProgressOf(locker), 1);
}

// A symbol that is unlocked at the second level.
struct EntityUnlocks : Lockers, INotificationService {
  EntityUnlocks() {
    Services.Container().RegisterInstance<INotificationService>(*this);
    const auto lock = Make<LockedContentComponent>();
    lock->LockConditions = At<PlayerLevelContentLocker>(2);
    Locked->Id = Guid::New();
    Locked->Components->Add(lock);
    Open->Id = Guid::New();
    Content.Symbols = {Locked, Open};
    // Without relics, the two symbols are the only ones of these kinds that could be announced.
    Content.Relics.clear();
    Load();
  }
  void Add(Ref<INotification> notification) override {
    Announced.push_back(notification.As<EntityUnlockedNotification>()->EntityId);
  }

  Ref<SymbolEntityMetadata> Locked = Make<SymbolEntityMetadata>();
  Ref<SymbolEntityMetadata> Open = Make<SymbolEntityMetadata>();
  // Member initializers run before the constructor body, so the controller is fetched before this
  // fixture is registered and before Load. The tests need it to see the service and content put in
  // place afterwards.
  EntityUnlockedController& Unlocks = Get<EntityUnlockedController>();
  std::vector<Guid> Announced;
};

// Open has no lock and is not announced at all. Locked opens when Level becomes 1, and the second
// call at that level must add nothing.
TEST_F(EntityUnlocks, EachIsAnnouncedOnce) {
  Unlocks.AnnounceNewUnlocks(Context());
  EXPECT_THAT(Announced, IsEmpty());
  Player.Progress.XpData.Level = 1;
  Unlocks.AnnounceNewUnlocks(Context());
  Unlocks.AnnounceNewUnlocks(Context());
  EXPECT_THAT(Announced, ElementsAre(Locked->Id));
}

TEST_F(EntityUnlocks, ALoginBeginsAnewAndAnnouncesNothing) {
  // At level 1 the login itself takes note of Locked, so the next call has nothing new to tell.
  // The login at level 0 must then forget it again, which shows that the state is rebuilt and not
  // added to.
  for (const std::int32_t level : {1, 0}) {
    Player.Progress.XpData.Level = level;
    Unlocks.OnSignalReceived(PlayerLoggedInSignal{Context()});
    Unlocks.AnnounceNewUnlocks(Context());
    EXPECT_EQ(Unlocks.IsUnlocked(Locked->Id), level == 1);
  }
  EXPECT_THAT(Announced, IsEmpty());
}

TEST_F(EntityUnlocks, ARunMayOfferLockedOnes) {
  const std::vector<Ref<SymbolEntityMetadata>> pool{Locked, nullptr, Open};
  // Filtering drops the locked symbol and the null entry. With the feature switched off the pool
  // comes back untouched, null included.
  EXPECT_THAT(Unlocks.GetInGameUnlockedEntities(Context(), pool), ElementsAre(Open));
  Game->GameSessionData.Features.ToggleStates[FeatureType::FilterLockedEntities] = false;
  EXPECT_EQ(Unlocks.GetInGameUnlockedEntities(Context(), pool), pool);
}

}  // namespace

}  // namespace engine
