#pragma once

#include <cstdint>
#include <string>

#include "platform/core/guid.h"
#include "platform/core/ordered_map.h"

namespace client {

class DescriptionParser;
class SpinContext;
class SymbolAsset;
class WorldAsset;

// The symbols that join the run for that stage alone, and how many of each, in the order of their first appearance.
platform::OrderedMap<platform::Guid, std::int32_t> GetCurses(const WorldAsset& world, std::int64_t stageIndex);

// What it does, and how many of the run's symbols help against it.
std::string TellOfCurse(const SymbolAsset& curse, const SpinContext& run, DescriptionParser& descriptions);

}  // namespace client
