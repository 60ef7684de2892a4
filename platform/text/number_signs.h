// How the current language writes numbers, from its terms Numbers/Thousands and Numbers/Decimals. Localization sets
// them, and number formats use them.
#pragma once

#include <string>

namespace platform {

struct NumberSigns {
  std::string Thousands = ",";
  std::string Decimals = ".";
};

}  // namespace platform
