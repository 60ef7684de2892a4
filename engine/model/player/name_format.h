#pragma once

#include <string>

namespace engine {

// A player's public name. It is not typed, but combined from two words that the game offers.
struct NameFormat {
  std::string Noun;
  std::string Title;

  std::string CombinedName() const { return Noun + ' ' + Title; }
};

}  // namespace engine
