// All items whose cards are compared with the machine, in a file for each family.
#pragma once

#include "tests/content/cards/card_bench.h"

namespace engine::cards {

using NumberOn = std::function<double(std::string_view)>;
struct RelicCard {
  std::string_view Name;
  std::function<void(Sums& sums, const NumberOn& card)> Acts;
};

// Items for which a test calculates what a board pays.
std::span<const Card> SymbolCards();
std::span<const Card> BoosterCards();
std::span<const RelicCard> RelicCards();

// Items that change themselves or others.
std::span<const Story> SymbolStories();
std::span<const Story> VillainStories();
std::span<const Story> RelicStories();

}  // namespace engine::cards
