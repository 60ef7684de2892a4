#pragma once

#include <cstddef>
#include <string>

namespace client {

class DescriptionParser;
class SpecialStageContext;
class SpinContext;
class SymbolAsset;

// How many of the run's symbols help against it.
std::ptrdiff_t CountHelp(const SymbolAsset& curse, const SpinContext& run);
// What it does, how many of the run's symbols help against it, and whether the board has room for all of them.
std::string TellOfCurse(const SymbolAsset& curse, const SpinContext& run, const SpecialStageContext& road,
                        DescriptionParser& descriptions);

}  // namespace client
