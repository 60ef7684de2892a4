// Finds the symbols of a run that can be used for an offer. All results are in the order of the inventory's slots.
// Symbols that are missing in content are left out.
#pragma once

#include <cstdint>
#include <vector>

#include "engine/model/entity/instance_id.h"

namespace engine {

class IGameContext;
enum class ReplacementStrategyType : std::int32_t;

std::vector<InstanceId> GetDuplicableSymbols(const IGameContext& context);
// The symbols that can take a booster and have none.
std::vector<InstanceId> GetBoostableSymbols(const IGameContext& context);
std::vector<InstanceId> GetUpgradableSymbols(const IGameContext& context);
std::vector<InstanceId> GetRemovableSymbols(const IGameContext& context);
// The removable symbols that can be replaced with this strategy.
std::vector<InstanceId> GetEligibleSymbols(const IGameContext& context, ReplacementStrategyType strategy);

}  // namespace engine
