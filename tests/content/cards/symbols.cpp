// Symbols whose gain is a sum over the board.
#include "tests/content/cards/families.h"

namespace engine::cards {

namespace {

const Card Symbols[] = {
    {"Abacus",
     "Epic",
     {8, 8},
     [](Sums& sums, int me, int level) {
       for (const int at : sums.Find(me, Near, "")) {
         if (sums[at].Symbol->Count > 0) sums.Multiply(at, level == 0 ? 2 : 2.5);
       }
     }},
    {"Sapling", "Common plants", {1, 2}, {}, 10},
    {"Anchor", "Rare", {2, 2}, Multiplies(Below, "", {1.75, 2.25})},
    {"Ballad", "Epic writing", {12, 24}},
    {"Beacon", "Legendary lights", {12, 12}, Multiplies(Near, "cell", {1.5, 2})},
    {"Beehive", "Rare", {2, 2}, Multiplies(Near, "plants", {1.5, 2})},
    {"Berry", "Common plants passing", {2, 4}},
    {"Bookbinder", "Common", {3, 3}},
    {"Bookshelf", "Epic writing", {5, 5}, Multiplies(InColumn, "writing", {2, 2.5})},
    {"Broody Goose", "Common animals birds", {3, 6}},
    {"Buried Jar", "Common passing", {3, 3}, {}, 4},
    {"Butterfly", "Rare animals", {2, 2}, Multiplies(Diagonally, "", {1.5, 2})},
    {"Cairn", "Common", {1, 2}},
    {"Candle", "Common lights", {2, 2}, PaysByStage(Near, "writing", 2)},
    {"Census", "Rare writing", {2, 2}, Multiplies(InRow, "writing", {2, 2.5})},
    {"Chandelier", "Epic lights", {6, 12}, PaysOtherKinds("lights", 3)},
    {"Chandler",
     "Common",
     {3, 3},
     [](Sums& sums, int me, int level) {
       for (const int candle : sums.Find(me, Anywhere, "Candle")) {
         for (const int at : sums.Find(candle, Near, "writing")) sums.Pay(at, ForEachStageReached(sums, 2 * level + 2));
       }
     }},
    {"Chronicle",
     "Epic writing",
     {4, 4},
     [](Sums& sums, int me, int level) {
       const auto others = static_cast<double>(sums.Find(me, Anywhere, "writing").size());
       sums.Pay(me, (sums.SpinsCompleted + 1) * others * (level + 1));
     }},
    {"Crayfish", "Common animals", {3, 3}},
    {"Crown",
     "Legendary treasures",
     {20, 40},
     [](Sums& sums, int me, int) {
       for (const int at : sums.Find(me, Anywhere, "Epic")) sums.Pay(at, ForEachStageReached(sums, 2));
       for (const int at : sums.Find(me, Anywhere, "Legendary")) sums.Pay(at, ForEachStageReached(sums, 4));
     }},
    {"Crust", "Common passing", {2, 4}},
    {"Dice Sharp", "Epic", {6, 12}},
    {"Dredger",
     "Rare",
     {2, 4},
     [](Sums& sums, int me, int level) {
       if (!sums.IsLowest) sums.Pay(me, std::ceil(std::min(sums.Toll * (level + 1) * 0.08, 250.0 * (level + 1))));
     }},
    {"Echo", "Common", {3, 6}},
    {"East Wind", "Common", {3, 6}},
    {"Elver", "Common animals fish", {2, 2}, EarnsForEach(LeftOrAbove, "", {1, 2})},
    {"Empty Throne",
     "Rare",
     {1, 1},
     [](Sums& sums, int me, int) {
       for (const int at : sums.Find(me, Anywhere, "")) {
         if (!sums.Find(at, Near, "empty").empty()) sums.Multiply(at, 1.5);
       }
     }},
    {"False Light",
     "Rare lights",
     {1, 1},
     [](Sums& sums, int me, int) {
       std::vector<int> lights = sums.Find(me, Anywhere, "lights");
       lights.push_back(me);
       for (const int at : sums.Find(me, Anywhere, "")) {
         const auto near = std::ranges::count_if(
             lights, [&](int light) { return light != at && Near(sums.SpotOf(light), sums.SpotOf(at)); });
         if (near > 0) sums.Multiply(at, 1 + 0.25 * static_cast<double>(near));
       }
     }},
    {"Fine Print",
     "Common",
     {1, 2},
     [](Sums& sums, int me, int) {
       const auto glasses = sums.Relics.find("Reading Glasses");
       if (glasses != sums.Relics.end()) sums.Pay(me, ForEachStageReached(sums, glasses->second("FinePrintWorth")));
     }},
    {"Frog",
     "Common animals",
     {1, 2},
     [](Sums& sums, int me, int level) {
       const auto plants = sums.Find(me, Near, "plants");
       if (plants.empty()) return;
       sums.Pay(plants.front(), ForEachStageReached(sums, 1));
       if (level == 1) sums.Multiply(plants.front(), 2);
     }},
    {"Ghost Ship",
     "Legendary",
     {12, 12},
     [](Sums& sums, int me, int level) {
       const auto cells = static_cast<double>(sums.Find(me, Anywhere, "empty").size());
       sums.Pay(me, ForEachStageReached(sums, 5 * (level + 1) * cells));
     }},
    {"Gilt Heron",
     "Rare",
     {1, 1},
     Both(Multiplies(Anywhere, "Epic", {1.5, 1.5}), Multiplies(Anywhere, "Legendary", {1.5, 1.5}))},
    {"Glow Worm", "Rare animals lights", {2, 4}, EarnsByStageForEach(Anywhere, "lights")},
    {"Handcart", "Rare", {1, 1}, Multiplies(Near, "treasures", {2, 2})},
    {"Jackdaw", "Common animals birds", {3, 6}},
    {"Knucklebone",
     "Common dice",
     {},
     Both(Rolls({3, 6}, {0.6667, 0.3333}),
          [](Sums& sums, int me, int) { EarnsByStageForEach(Anywhere, "dice")(sums, me, /*level=*/0); })},
    {"Lamplighter", "Epic", {6, 12}},
    {"Lance", "Rare", {2, 4}, EarnsByStageForEach(InRow, "animals")},
    {"Lantern",
     "Rare lights",
     {2, 2},
     [](Sums& sums, int me, int level) {
       const bool isLit = !sums.Find(me, Near, "Lamplighter").empty();
       Multiplies(isLit ? Anywhere : Near, "animals", {1.5, 1.75})(sums, me, level);
     }},
    {"Lily", "Rare plants", {2, 4}},
    {"Lodestone", "Common treasures", {2, 4}},
    {"Moth", "Common animals", {3, 6}},
    {"Mudlark", "Common", {3, 6}, {}, 4},
    {"Mummer", "Rare", {2, 4}},
    {"Owl", "Epic animals birds", {10, 20}},
    {"Pearl", "Epic treasures", {6, 12}, PaysOtherKinds("treasures", 3)},
    {"Peat",
     "Rare",
     {},
     [](Sums& sums, int me, int level) {
       sums.BeWorth(me, (level + 1) * (4 + sums.StagesCleared * sums.StagesCleared));
     }},
    {"Pebble", "Common", {1, 2}},
    {"Penny", "Common treasures", {1, 2}, EarnsForEach(Anywhere, "treasures", {1, 2})},
    {"Pike",
     "Epic animals fish",
     {8, 16},
     [](Sums& sums, int me, int) {
       for (const int at : sums.Find(me, InRow, "animals")) sums.Pay(at, ForEachStageReached(sums, std::abs(me - at)));
     }},
    {"Reed",
     "Common plants",
     {1, 2},
     [](Sums& sums, int me, int level) {
       PaysByStage(Near, "birds")(sums, me, 0);
       if (level == 1) Multiplies(Near, "birds", {1, 2})(sums, me, level);
     }},
    {"Rushlight", "Rare lights passing", {1, 2}, Multiplies(Near, "", {1.5, 1.75}), 4},
    {"Scroll", "Epic writing", {8, 16}, {}, 5},
    {"Shield", "Common", {1, 2}, EarnsForEach(Anywhere, "animals", {1, 2})},
    {"Smuggler",
     "Rare",
     {2, 4},
     [](Sums& sums, int me, int) {
       const auto lamp = sums.Relics.find("Dark Lamp");
       if (sums.IsCorner(me)) sums.Multiply(me, lamp == sums.Relics.end() ? 2 : lamp->second("SmugglerMultiplier"));
       for (const int at : sums.Find(me, Near, "treasures")) sums.Pay(at, 3);
     }},
    {"Snail", "Common animals", {3, 3}, EarnsByStageForEach(Near, "plants")},
    {"Stilt House", "Common", {3, 3}, EarnsByStageForEach(Near, "empty")},
    {"Surveyor",
     "Common",
     {},
     [](Sums& sums, int me, int level) {
       sums.BeWorth(me, Grown(sums, (level + 1) * sums.Count() / 4.0));
       if (sums.FindAll("empty").empty()) sums.Pay(me, ForEachStageReached(sums, 8 * (level + 1)));
     }},
    {"Swan", "Legendary animals birds", {15, 15}},
    {"Tally Stick", "Common", {}, [](Sums& sums, int me, int level) { sums.BeWorth(me, 2 * (level + 1)); }, 2},
    {"Tattered Standard",
     "Rare",
     {1, 1},
     [](Sums& sums, int me, int) {
       for (const int at : sums.Find(me, Anywhere, "")) {
         if (sums.SizeOfCluster(at) >= 2) sums.Multiply(at, 1.5);
       }
     }},
    {"Tavern Die", "Common dice", {}, Rolls({6, 12}, {0.3333, 0.1667})},
    {"Toadstool",
     "Common plants",
     {1, 1},
     [](Sums& sums, int me, int level) {
       const bool hasCompany = level == 0 ? sums.SizeOfCluster(me) >= 3 : !sums.Find(me, Near, "plants").empty();
       if (hasCompany) sums.Multiply(me, 5);
     }},
    {"Town Crier", "Common", {3, 6}, {}, 6},
    {"War Drum", "Rare", {1, 1}, Multiplies(InRow, "animals", {2, 2})},
    {"Watchtower",
     "Rare",
     {1, 1},
     [](Sums& sums, int me, int level) {
       if (sums.IsCorner(me)) Multiplies(InRowOrColumn, "", {2, 2.5})(sums, me, level);
     }},
    {"Wellspring", "Rare", {1, 1}, Multiplies(Anywhere, "plants", {2, 2})},
    {"Willow", "Epic plants", {6, 12}, PaysOtherKinds("plants", 1)},
    {"Wisp",
     "Rare lights",
     {2, 2},
     [](Sums& sums, int, int level) {
       for (int i = 0; i < level + 1; ++i) {
         const int at = sums.IsLowest ? i : sums.Count() - 1 - i;
         if (!sums.IsEmpty(at)) sums.Multiply(at, 2);
       }
     }},
    {"Wreckers' Fire", "Legendary", {12, 12}, PaysByStage(InLine, "", 2)},
};

}  // namespace

std::span<const Card> SymbolCards() { return Symbols; }

}  // namespace engine::cards
