/*
 * Checks how a stage's cost and spin count follow from its own numbers and the run's modifiers,
 * and what validation says of worlds and heroes that don't fit. Changes made through Modify stay
 * in force for the rest of a test, so later expectations build on earlier ones.
 */
#include "engine/config/worlds/world.h"

#include "engine/config/entities/symbol_metadata.h"
#include "engine/config/worlds/hero_metadata.h"
#include "engine/config/worlds/stage.h"
#include "tests/support/game_bench.h"
#include "tests/support/recorded_checks.h"

namespace engine {
namespace {

using platform::Guid;
using platform::Make;
using testing::HasSubstr;

struct Worlds : testing::Test, GameBench {
  void Modify(NumericParameterType type, float amount) {
    Game->ActiveModifiers.NumericModifiers().ChangeModifierValue(type, amount);
  }
  const WorldMetadata& World() { return *Get<GameMetadataController>().GetWorldById(Game->WorldId); }

  StageMetadata Stage;
};

TEST_F(Worlds, AStagesCostIsScaledInSinglePrecisionAndStaysInRange) {
  Stage.Cost = 3'000'000'000;
  // Without a game in the context there are no modifiers to apply, but the cost is still held to
  // the largest signed 32-bit number.
  EXPECT_EQ(Stage.GetModifiedCost(GameContext(Services, nullptr, nullptr, nullptr)), 2'147'483'647);
  EXPECT_EQ(Stage.GetModifiedCost(Context()), 2'147'483'647);
  // This is 2^24 + 1, the first whole number a float can't hold, so even an unmodified cost comes
  // out one lower.
  Stage.Cost = 16'777'217;
  EXPECT_EQ(Stage.GetModifiedCost(Context()), 16'777'216);
  Stage.Cost = 15;
  Modify(NumericParameterType::StageCurrencyCost, 0.5f);
  // 15 * (1 + 0.5) = 22.5, and the fraction is dropped.
  EXPECT_EQ(Stage.GetModifiedCost(Context()), 22);
  Modify(NumericParameterType::StageCurrencyCost, -2);
  EXPECT_EQ(Stage.GetModifiedCost(Context()), 0);
}

TEST_F(Worlds, AStagesSpinsAreCappedUnlessTheyAreSetOutright) {
  Stage.Spins = 12;
  // 12 + 2.9 = 14.9, which is cut to 14, not rounded.
  Modify(NumericParameterType::StageSpinAmount, 2.9f);
  EXPECT_EQ(Stage.GetModifiedSpinAmount(Context()), 14);
  Modify(NumericParameterType::MaxSpinAmount, 2);
  EXPECT_EQ(Stage.GetModifiedSpinAmount(Context()), 2);
  // An absolute amount replaces the sum and also passes the cap of 2, which is still set.
  Modify(NumericParameterType::CurrentStageAbsoluteSpinAmount, 3);
  EXPECT_EQ(Stage.GetModifiedSpinAmount(Context()), 3);
}

TEST_F(Worlds, SayWhatIsWrongWithThem) {
  // In the last case 65,536 * 65,536 is 2^32, which would wrap to 0 in 32 bits and slip under the
  // limit.
  const std::pair<void (*)(WorldMetadata&), const char*> cases[] = {
      {[](auto& world) { world.StagesTemplate.Stages.clear(); }, "Cannot be null"},
      {[](auto& world) { world.StagesTemplate.Stages.push_back(Make<StageMetadata>()); }, "Cost > 0"},
      {[](auto& world) { world.TargetStagesToComplete = 999; }, "TargetStagesToComplete <= Stages Count"},
      {[](auto& world) { world.StartingEntityIds = {Guid::New()}; }, "Invalid starting entity"},
      {[](auto& world) { world.StageCompletedNumberToMilestoneReward.Set(999, Make<StageMilestoneMetadata>()); },
       "milestone is given at stage 999"},
      {[](auto& world) { world.MaxOrDefaultBoardSize = {65'536, 65'536}; }, "slots at most"},
  };
  for (const auto& [damage, message] : cases) {
    WorldMetadata world = World();
    damage(world);
    EXPECT_THAT(FirstFailureOf(world, Services), HasSubstr(message));
  }
}

TEST_F(Worlds, OfAHeroBeginWithNoSymbolOfAnother) {
  const auto world = Make<WorldMetadata>();
  world->Id = Guid::New();
  world->StartingEntityIds = {OwnNewSymbol([](auto& symbol) { symbol.HeroPoolType = HeroType::Knight; }).TypeId()};
  Content.Worlds.push_back(world);
  Load();

  HeroMetadata hero;
  hero.WorldIds = {world->Id};
  // The hero's type is still the default, so the world's Knight symbol is foreign to it.
  EXPECT_THAT(FirstFailureOf(hero, Services), HasSubstr("does not belongs to StartingHero's pool"));
  hero.HeroType = HeroType::Knight;
  EXPECT_EQ(FirstFailureOf(hero, Services), "");
}

TEST(HeroMetadata, AnIndexBeyondItsWorldsIsBoundedOrRefused) {
  HeroMetadata hero;
  EXPECT_THROW(hero.GetBoundedWorldIdByIndex(0), platform::ArgumentException);
  hero.WorldIds = {Guid::New(), Guid::New()};
  EXPECT_EQ(hero.GetBoundedWorldIdByIndex(-3), hero.WorldIds[0]);
  EXPECT_EQ(hero.GetBoundedWorldIdByIndex(2), hero.WorldIds[1]);
  EXPECT_EQ(hero.TryGetWorldIdByIndex(1), hero.WorldIds[1]);
  EXPECT_FALSE(hero.TryGetWorldIdByIndex(2));
}

}  // namespace
}  // namespace engine
