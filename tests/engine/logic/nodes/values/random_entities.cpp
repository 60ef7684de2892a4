/*
 * Checks providers that draw a random entity from a group of options or from the symbols of a
 * rarity. The fixture holds a bench, a provider, and two Rare symbols of which one is locked until
 * a later stage. Drawn repeats the draw and returns the distinct results, so the tests state which
 * entities can come up rather than which one did. FailuresOn runs the setup checks for a symbol
 * that carries the provider.
 */
#include "engine/logic/nodes/values/random_entities.h"

#include <gmock/gmock.h>

#include <set>

#include "engine/config/lockers/entity_unlocks.h"
#include "engine/config/lockers/hero_lockers.h"
#include "engine/logic/nodes/values/rarities.h"
#include "engine/model/entity/meta_components.h"
#include "tests/support/recorded_checks.h"
#include "tests/support/spin_bench.h"

namespace engine {
namespace {

using platform::Guid;
using testing::HasSubstr;
using testing::UnorderedElementsAre;
using enum RarityType;

struct RandomEntities : testing::Test {
  static SpinBench::Component LockedUntilStage(std::int32_t stage) {
    const auto locker = Make<WorldNumberCompletedContentLocker>();
    locker->Target = 1;
    locker->StagesCompletedTargetNumber = stage;
    const auto lock = Make<LockedContentComponent>();
    lock->LockConditions = locker;
    return lock;
  }

  const SymbolEntityMetadata& Define(RarityType rarity, SpinBench::Components components = {}) {
    SymbolEntityMetadata& symbol = Bench.DefineSymbol(1, std::move(components));
    symbol.Rarity = rarity;
    return symbol;
  }

  // With a single weight the rolled rarity is certain, so a result of another rarity can only come
  // from the picker's fallback.
  void DrawByRarity(RarityType rarity) {
    const auto picker = Make<WeightedRandomByRarityEntityPicker>();
    picker->RarityWeights = {Make<WeightedChance<RarityType>>(1.0f, rarity)};
    Provider.RandomProvider = picker;
  }

  // Fifty draws are enough to see what can come up: with two equally likely options, the chance of
  // missing one is 2 in 2^50.
  std::set<Guid> Drawn(const IEntityProvider& provider) {
    const IGameSpinContext& context = Bench.ContextOf(Bench.At({0, 0}));
    // The controller is started again for the player before the draws, so that it knows the
    // content and locks the test has defined so far.
    Bench.Get<EntityUnlockedController>().BeginWith(Bench.Player);
    std::set<Guid> drawn;
    for (int i = 0; i < 50; ++i) drawn.insert(provider.Get(context));
    return drawn;
  }

  std::vector<std::string> FailuresOn(const SymbolEntityMetadata& holder) {
    // The holder is passed in as an argument and so is defined before this Load takes place.
    Bench.Load();
    RecordedChecks checks(Bench.Services);
    Provider.AssertSetupValidity(checks, Bench.Services, holder);
    return checks.Failures;
  }

  RandomEntities() { Provider.RandomProvider = Make<FullRandomEntityPicker>(); }

  // The order of these members matters: Open and Locked are initialized by Define, which uses
  // Bench, so Bench has to come first.
  SpinBench Bench{{1, 1}};
  RandomEntityProvider Provider;
  const Guid Open = Define(Rare).Id;
  const Guid Locked = Define(Rare, {LockedUntilStage(5)}).Id;
};

// The asking symbol is itself a wildcard and still isn't drawn. Locked is left out of the draws,
// but GetAllPossibleEntities lists it, since that covers what may come up later.
TEST_F(RandomEntities, AreNeitherLockedNorWildcards) {
  const Guid relic = Bench.DefineRelic().Id;
  Bench.Place({0, 0}, 1, Make<IdentifierWildCardComponent>());
  Provider.Options = GroupOf({Open, Locked});
  EXPECT_THAT(Drawn(Provider), UnorderedElementsAre(Open));
  EXPECT_THAT(Provider.GetAllPossibleEntities(Bench.ContextOf(Bench.At({0, 0}))), UnorderedElementsAre(Open, Locked));

  // With the filter switched off Locked can be drawn, but once a relic is among the options it is
  // left out again.
  Bench.Game->GameSessionData.Features.ToggleStates[FeatureType::FilterLockedEntities] = false;
  EXPECT_THAT(Drawn(Provider), UnorderedElementsAre(Open, Locked));
  Provider.Options = GroupOf({Open, Locked, relic});
  EXPECT_THAT(Drawn(Provider), UnorderedElementsAre(Open, relic));
}

// No option is Epic, so the picker goes down to Rare and finds Open, passing over the Legendary
// one. For Common there is nothing at or below that rarity, and it throws instead of going up.
TEST_F(RandomEntities, StepDownInRarityAndNeverUp) {
  Provider.Options = GroupOf({Open, Locked, Define(Legendary).Id});
  DrawByRarity(Epic);
  const std::int32_t before = Bench.Random.GetSeed();
  EXPECT_THAT(Drawn(Provider), UnorderedElementsAre(Open));
  // The 50 draws use two random numbers each, 100 in total, though only one entity can result.
  EXPECT_EQ(Bench.Random.GetSeed() - before, 2 * 50);
  DrawByRarity(Common);
  EXPECT_THROW(Drawn(Provider), platform::Exception);
}

TEST_F(RandomEntities, OfARarityAreItsUnlockedSymbols) {
  // This provider has no options and draws from the symbols of the rarity, so other Rare ones in
  // the bench's content would turn up too.
  std::erase_if(Bench.Content.Symbols, [&](const auto& symbol) {
    return symbol->Rarity == Rare && symbol->Id != Open && symbol->Id != Locked;
  });
  RandomRarityEntityProvider rare;
  rare.Rarity = Constant(Rare);
  EXPECT_THAT(Drawn(rare), UnorderedElementsAre(Open));
}

// Locked opens at stage 5. A holder that also opens at 5 is accepted, while one that opens at 4
// could draw a symbol that is still locked.
TEST_F(RandomEntities, MustBeUnlockedNoLaterThanTheSymbolThatDrawsThem) {
  Provider.Options = GroupOf({Locked});
  EXPECT_THAT(FailuresOn(Define(Common, {LockedUntilStage(5)})), testing::IsEmpty());
  EXPECT_THAT(FailuresOn(Define(Common, {LockedUntilStage(4)})),
              UnorderedElementsAre(HasSubstr("is unlocked when this entity is unlocked")));
}

// The mismatch is reported from both sides: the Epic weight has no option to pick, and the Rare
// option has no weight.
TEST_F(RandomEntities, NeedWeightsThatMatchTheirOptions) {
  Provider.Options = GroupOf({Open});
  DrawByRarity(Epic);
  EXPECT_THAT(FailuresOn(Define(Common)),
              UnorderedElementsAre("Missing symbols in options for rarity Epic.",
                                   "Missing rarity weight for Rare while has entity with such rarity."));
}

}  // namespace
}  // namespace engine
