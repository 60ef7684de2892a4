// Which of the symbols that a run owns can take part in an offer. All answers are in the order of the inventory's
// slots; a symbol that content no longer has takes part in nothing.
#pragma once

#include <cstdint>
#include <vector>

#include "engine/model/entity/instance_id.h"

namespace engine {

class IGameContext;
enum class ReplacementStrategyType : std::int32_t;

std::vector<InstanceId> GetDuplicableSymbols(const IGameContext& context);
// Those without a booster that can carry one.
std::vector<InstanceId> GetBoostableSymbols(const IGameContext& context);
std::vector<InstanceId> GetUpgradableSymbols(const IGameContext& context);
std::vector<InstanceId> GetRemovableSymbols(const IGameContext& context);
// The removable ones for which the strategy has something in exchange.
std::vector<InstanceId> GetEligibleSymbols(const IGameContext& context, ReplacementStrategyType strategy);

}  // namespace engine
