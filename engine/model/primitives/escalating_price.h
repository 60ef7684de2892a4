#pragma once

#include <cstdint>
#include <optional>
#include <vector>

#include "engine/foundations/assert_tool.h"
#include "platform/core/described.h"

namespace engine {

class IDebug;

// What something costs the first time, the second time, and so on.
class EscalatingPrice final : public IGameIntegrityTestable {
 public:
  std::vector<std::int32_t> Prices;
  // The last price goes on for ever; otherwise there is nothing more to buy after it.
  bool InfiniteEscalation = false;

  // `counter` is how often it was bought before. Empty when it cannot be bought again.
  std::optional<std::int32_t> GetPrice(std::int32_t counter, IDebug& debug) const;

  void AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                           platform::Ptr<const platform::Object> source) const override;
  static void Describe(platform::Description<EscalatingPrice>& type);
};

}  // namespace engine
