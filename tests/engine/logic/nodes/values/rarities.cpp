#include "engine/logic/nodes/values/rarities.h"
#include "engine/logic/nodes/values/boosters.h"
#include "engine/logic/nodes/values/resource_types.h"
#include "tests/support/picker_bench.h"
#include "tests/support/recorded_checks.h"
#include "tests/support/scripted_random.h"
#include "tests/support/spin_bench.h"

namespace engine {
namespace {

using enum RarityType;

TEST(RarityToValue, FallsBackOnItsDefaultForAnotherRarityAndForNone) {
  SpinBench bench({2, 1});
  for (const int x : {0, 1}) {
    SymbolEntityMetadata& type = bench.DefineSymbol(1);
    type.Rarity = x == 0 ? Rare : Epic;
    bench.Place({x, 0}, type);
  }
  const auto rare = bench.At({0, 0});
  const auto epic = bench.At({1, 0});
  RarityToIntValueProvider value;
  value.RarityValueProvider = Make<TargetRarityValueProvider>();
  value.Map = {{Rare, Constant(5)}};
  value.DefaultValue = Constant(1);

  EXPECT_EQ(value.Get(bench.ContextOf(epic, rare)), 5);
  EXPECT_EQ(value.Get(bench.ContextOf(rare, epic)), 1);
  EXPECT_EQ(value.Get(bench.ContextOf(rare)), 1);
  EXPECT_EQ(SelfRarityValueProvider().Get(bench.ContextOf(epic, rare)), Epic);
  EXPECT_EQ(CurrentTargetRarityProvider().Get(bench.ContextOf(epic, rare)), Rare);
}

TEST(BoosterByRarity, DrawsAmongTheOptionsOfTheDrawnRarityOnly) {
  PickerBench bench;
  ScriptedRandom random{/* common */ 0.1f, 0.9f, /* rare */ 0.9f};
  bench.Services.Container().RegisterInstance<IRandomProvider>(random);
  WeightedRandomByRarityBoosterProvider provider;
  provider.Options = {bench.AddBooster(Common).Id, bench.AddBooster(Common).Id, bench.AddBooster(Epic).Id};
  provider.RarityWeights = Weights({1, 1});
  bench.AddBooster(Rare);

  EXPECT_EQ(provider.Get(bench.Context()), provider.Options[1]);
  EXPECT_EQ(provider.Get(bench.Context()), platform::Guid());
  EXPECT_EQ(bench.Debug.Messages.size(), 1u);
  EXPECT_EQ(FirstFailureOf(provider, bench.Services), "Result");
  provider.Options.push_back(platform::Guid::New());
  EXPECT_EQ(FirstFailureOf(provider, bench.Services), "booster");
}

TEST(RandomResourceType, DrawsEvenForASingleChanceAndRefusesAnUnknownCurrency) {
  PickerBench bench;
  using Chance = WeightedChance<MetaGameResourceType>;
  RandomGameResourceValueProvider provider;
  provider.WeightedChances = {Make<Chance>(1.0f, MetaGameResourceType::SoftCurrency)};

  EXPECT_EQ(bench.DrawsOf([&] { EXPECT_EQ(provider.Get(bench.Context()), MetaGameResourceType::SoftCurrency); }), 1);
  provider.WeightedChances.push_back(Make<Chance>(1.0f, MetaGameResourceType{7}));
  EXPECT_EQ(FirstFailureOf(provider, bench.Services), "currency type doesn't exist");
}

}  // namespace
}  // namespace engine
