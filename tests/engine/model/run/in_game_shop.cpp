/*
 * Creates shop prices from a base price, an exchange rate, a balance and optional discounts, and
 * compares all parts of the result.
 */
#include "engine/model/run/in_game_shop.h"

#include "engine/model/run/modules.h"
#include "platform/core/exception.h"

namespace engine {

namespace {

TEST(InGameShopPrice, TakesWhatIsMissingInHardCurrency) {
  InGameShopPriceDiscountModule fifthOff;
  fifthOff.AddDiscount(SourceType::Entity, 0.2f);
  InGameShopPriceDiscountModule free;
  // A discount above 1 must bring the price to 0, not below it.
  free.AddDiscount(SourceType::Entity, 1.5f);
  constexpr std::int32_t most = 2'147'483'647;
  // The discount applies first and the shortfall is rounded up: 50 less a fifth is 40, a balance
  // of 25 leaves 15 missing, and at 10 per unit that costs 2.
  const struct {
    std::optional<std::int32_t> Price;
    std::int32_t Rate, Balance;
    platform::Ptr<const InGameShopPriceDiscountModule> Discounts;
    InGameShopPrice Expected;
  } cases[] = {
      {{}, 10, 40, fifthOff, {}},
      {40, 10, 40, {}, {40, 40, 40, {}}},
      {40, 10, 39, {}, {40, 40, 39, 1}},
      {100, 10, 0, {}, {100, 100, 0, 10}},
      {50, 10, 25, fifthOff, {50, 40, 25, 2}},
      {50, 10, 0, free, {50, 0, 0, {}}},
      {most, 1, 0, {}, {most, most, 0, most}},
  };
  for (const auto& [price, rate, balance, discounts, expected] : cases) {
    EXPECT_EQ(InGameShopPrice::Create(price, rate, balance, discounts), expected)
        << price.value_or(-1) << " at " << rate << " with " << balance;
  }
  // A rate of 0 cannot convert a shortfall, so it is refused.
  EXPECT_THROW(InGameShopPrice::Create(40, 0, 0, nullptr), platform::ArgumentException);
}

}  // namespace

}  // namespace engine
