#pragma once

#include <cstddef>
#include <string>

namespace client {

class DescriptionParser;
class SpinContext;
class SymbolAsset;

// How many of the run's symbols help against it.
std::ptrdiff_t CountHelp(const SymbolAsset& curse, const SpinContext& run);
// What it does, and how many of the run's symbols help against it.
std::string TellOfCurse(const SymbolAsset& curse, const SpinContext& run, DescriptionParser& descriptions);

}  // namespace client
