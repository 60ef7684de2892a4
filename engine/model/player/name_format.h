#pragma once

#include <string>

namespace engine {

// A player's public name is not typed, but put together from two words that the game offers.
struct NameFormat {
  std::string Noun;
  std::string Title;

  std::string CombinedName() const { return Noun + ' ' + Title; }
};

}  // namespace engine
