#pragma once

#include <cstdint>
#include <optional>
#include <vector>

#include "engine/foundations/assert_tool.h"
#include "platform/core/described.h"

namespace engine {

class IDebug;

// Prices that change with each purchase: for the first time, the second time, and so on.
class EscalatingPrice final : public IGameIntegrityTestable {
 public:
  std::vector<std::int32_t> Prices;
  // If true, the last price applies to all further purchases. Otherwise nothing more can be bought after it.
  bool InfiniteEscalation = false;

  // `counter` is the number of earlier purchases. Returns nothing if no further purchase is possible.
  std::optional<std::int32_t> GetPrice(std::int32_t counter, IDebug& debug) const;

  void AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                           platform::Ptr<const platform::Object> source) const override;
  static void Describe(platform::Description<EscalatingPrice>& type);
};

}  // namespace engine
