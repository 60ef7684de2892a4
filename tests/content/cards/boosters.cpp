// What boosters add to their symbols.
#include "tests/content/cards/families.h"

namespace engine::cards {

namespace {

// Adds coins that grow with the run, and then multiplies all coins of the symbol.
Effect Ennobles(double factor) {
  return Both(GrowsWithTheRun, [factor](Sums& sums, int me, int) { sums.Multiply(me, factor); });
}

// Boosters have no names, so the names of their files are used.
const Card Boosters[] = {
    {"coat_of_arms",
     "",
     {},
     Both([](Sums& sums, int me, int) { sums.Multiply(me, 1.25); }, Multiplies(InColumn, "", {1.25, 1.25}))},
    {"gilt_edge", "", {}, Ennobles(1.25)},
    {"heron_plume", "", {}, Both([](Sums& sums, int me, int) { sums.Pay(me, 3); }, Multiplies(Near, "", {1.5, 1.5}))},
    {"illumination", "", {}, Ennobles(2)},
    {"lamp_oil",
     "",
     {},
     [](Sums& sums, int me, int) {
       if (!sums.IsLowest) return;
       sums.Pay(me, ForEachStageReached(sums, 2));
       sums.Multiply(me, 2);
     }},
    {"marginalia", "", {}, Multiplies(Beside, "", {1.5, 1.5})},
    {"marsh_mist", "", {}, Multiplies(Near, "", {1.2, 1.2})},
    {"pressed_flower", "", {}, Multiplies(Near, "", {1.1, 1.1})},
    {"secret_pocket", "", {}, Ennobles(1.5)},
    {"silver_clasp", "", {}, Ennobles(1.5)},
};

}  // namespace

std::span<const Card> BoosterCards() { return Boosters; }

}  // namespace engine::cards
