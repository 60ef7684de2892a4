/*
 * Looks up the price of the next purchase by the number of earlier ones, and checks the list of
 * prices in content.
 */
#include "engine/model/primitives/escalating_price.h"

#include "engine/foundations/debug.h"
#include "platform/core/description.h"

namespace engine {

std::optional<std::int32_t> EscalatingPrice::GetPrice(std::int32_t counter, IDebug& debug) const {
  if (Prices.empty()) {
    debug.Log("failed to get price, prices are null", DebugMessageType::Error);
    return std::nullopt;
  }
  // A negative counter is treated as 0, because the cast to an unsigned type would otherwise turn
  // it into a huge index.
  const auto index = static_cast<std::size_t>(std::max(counter, 0));
  if (index < Prices.size()) return Prices[index];
  // With prices 10, 20 and 50, counter 2 gives 50. Counter 3 gives 50 again if InfiniteEscalation
  // is set, and nothing otherwise.
  return InfiniteEscalation ? std::optional(Prices.back()) : std::nullopt;
}

void EscalatingPrice::AssertSetupValidity(IAssertTool& assert, IGameContainer&,
                                          platform::Ptr<const platform::Object> source) const {
  assert.IsNotNullOrEmpty(Prices, "Escalating prices null or empty", source);
  for (const std::int32_t price : Prices) assert.IsTrue(price >= 0, "price >= 0", source);
}

void EscalatingPrice::Describe(platform::Description<EscalatingPrice>& type) {
  type.Named("Varnhold.Core.Data.Primitives.EscalatingPrice", "Varnhold.Core.Data")
      .Member<&EscalatingPrice::Prices>("Prices")
      .Member<&EscalatingPrice::InfiniteEscalation>("InfiniteEscalation");
}

}  // namespace engine
