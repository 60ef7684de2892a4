// How the player's language writes numbers: its terms Numbers/Thousands and Numbers/Decimals. Localization sets them,
// and formats obey.
#pragma once

#include <string>

namespace platform {

struct NumberSigns {
  std::string Thousands = ",";
  std::string Decimals = ".";
};

}  // namespace platform
