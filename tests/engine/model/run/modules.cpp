/*
 * Hands out modules by type, sums discounts into a price and multiplies bonus factors. Discounts
 * and factors are added and removed by source and value, so each test follows one running total
 * through a sequence in which every step builds on the ones before.
 */
#include "engine/model/run/modules.h"

#include "tests/support/recorded_debug.h"

namespace engine {

namespace {

using platform::Make;
using testing::ElementsAre;

TEST(GameModuleProvider, KeepsTheFirstModuleOfAKind) {
  RecordedDebug debug;
  GameModuleProvider provider;
  EXPECT_FALSE(provider.TryGet<XpBonusGameModule>());
  const auto xp = Make<XpBonusGameModule>();
  const platform::Ref<IGameModule> modules[] = {xp, Make<InGameShopPriceDiscountModule>(), Make<XpBonusGameModule>()};
  provider.Add(modules, debug);
  // Compares the object itself, since the third element is of the same kind and has to be turned
  // away without replacing the first.
  EXPECT_EQ(provider.TryGet<XpBonusGameModule>(), xp);
  EXPECT_TRUE(provider.TryGet<InGameShopPriceDiscountModule>());
  EXPECT_THAT(debug.Messages, ElementsAre("Error: GameModuleProvider already contains a module of type "
                                          "Varnhold.Core.Data.Game.XpBonusGameModule, Varnhold.Core.Data"));
}

TEST(InGameShopPriceDiscountModule, AddsDiscountsUpAndCutsPrices) {
  InGameShopPriceDiscountModule module;
  EXPECT_EQ(module.GetDiscountedPrice(100), 100);
  module.AddDiscount(SourceType::Entity, 0.25f);
  module.AddDiscount(SourceType::Evolve, 0.1f);
  // The discounts of both sources add up: 0.25 + 0.1 leaves 65 of 100.
  EXPECT_EQ(module.GetDiscountedPrice(100), 65);
  module.AddDiscount(SourceType::Entity, 0.25f);
  module.RemoveDiscount(SourceType::Evolve, 0.1f);
  // Nothing was added for this source, so the total stays at 0.25 + 0.25 = 0.5. Half of 7 is 3.5,
  // which comes out as 3.
  module.RemoveDiscount(SourceType::Tournament, 0.1f);
  EXPECT_EQ(module.GetDiscountedPrice(7), 3);
  module.AddDiscount(SourceType::Evolve, 0.6f);
  // The total is now 1.1, yet the price stops at 0.
  EXPECT_EQ(module.GetDiscountedPrice(7), 0);
  module.AddDiscount(SourceType::Unknown, -3);
  // A total of 1.1 - 3 = -1.9 raises the price by a factor of 2.9. That would be 5.8 billion, so
  // the result stays at the largest 32-bit integer.
  EXPECT_EQ(module.GetDiscountedPrice(2'000'000'000), 2'147'483'647);
}

// Takes member pointers because the modules name their methods differently. Removing a factor that
// was never added must leave the total at 1; then 1.5 * 2 * 3 gives 9, and taking back the 2 gives
// 4.5.
template <class Module>
void ExpectFactors(void (Module::*add)(SourceType, float), void (Module::*remove)(SourceType, float),
                   float (Module::*total)() const) {
  Module module;
  EXPECT_EQ((module.*total)(), 1);
  (module.*remove)(SourceType::Entity, 2);
  (module.*add)(SourceType::Entity, 1.5f);
  (module.*add)(SourceType::Entity, 2);
  (module.*add)(SourceType::Evolve, 3);
  EXPECT_EQ((module.*total)(), 9);
  (module.*remove)(SourceType::Entity, 2);
  EXPECT_EQ((module.*total)(), 4.5f);
  (module.*add)(SourceType::Entity, 0);
  EXPECT_EQ((module.*total)(), 0);
  (module.*remove)(SourceType::Entity, 0);
  // Gives 3 and not 4.5: after a 0 the earlier 1.5 of Entity does not return, and only the 3 of
  // Evolve is left.
  EXPECT_EQ((module.*total)(), 3) << "a factor of 0 can end";
}

TEST(BonusModules, MultiplyFactors) {
  ExpectFactors(&XpBonusGameModule::AddXpBonus, &XpBonusGameModule::RemoveXpBonus,
                &XpBonusGameModule::GetTotalXpMultiplier);
  ExpectFactors(&SeasonPassCurrencyBonusGameModule::AddBonus, &SeasonPassCurrencyBonusGameModule::RemoveBonus,
                &SeasonPassCurrencyBonusGameModule::GetCurrencyMultiplier);
}

}  // namespace

}  // namespace engine
