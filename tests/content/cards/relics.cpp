// Relics: those whose gain is a sum over the board, those that change things, and those that come down to luck.
#include "engine/logic/spin/entity_factory.h"
#include "tests/content/cards/families.h"

namespace engine::cards {

namespace {

const RelicCard Relics[] = {
    {"Black Ledger",
     [](Sums& sums, const NumberOn& card) {
       for (const std::string_view rarity : {"Rare", "Epic", "Legendary"}) {
         for (const int at : sums.FindAll(rarity)) sums.Pay(at, ForEachStageReached(sums, card("Coins")));
       }
     }},
    {"Copying Press",
     [](Sums& sums, const NumberOn& card) {
       for (const int at : sums.FindAll("")) {
         if (sums.SizeOfCluster(at) >= 2) sums.Multiply(at, card("Multiplier"));
       }
     }},
    {"Creel",
     [](Sums& sums, const NumberOn& card) {
       for (const int at : sums.FindAll("animals")) sums.Multiply(at, card("Multiplier"));
     }},
    {"Dark Lamp",
     [](Sums& sums, const NumberOn& card) {
       for (const int at : sums.FindAll("")) {
         if (sums.IsCorner(at)) sums.Multiply(at, card("Multiplier"));
       }
     }},
    {"Dice Cup",
     [](Sums& sums, const NumberOn& card) {
       for (const int die : sums.FindAll("dice")) sums.Multiply(die, card("Multiplier"));
     }},
    {"Hedge Shears",
     [](Sums& sums, const NumberOn& card) {
       for (const int plant : sums.FindAll("plants")) {
         if (sums.SizeOfCluster(plant) >= 2) sums.Multiply(plant, card("Multiplier"));
       }
     }},
    {"Herbarium",
     [](Sums& sums, const NumberOn& card) {
       const auto plants = sums.FindAll("plants");
       for (const int at : plants) sums.Pay(at, card("Coins") * static_cast<double>(plants.size()));
     }},
    {"Loaded Purse",
     [](Sums& sums, const NumberOn& card) {
       sums.CoinsOfRelics += sums.IsLowest ? 10 * std::ceil(sums.Toll * card("Share") - 1e-4) : 0;
     }},
    {"Oath Ring",
     [](Sums& sums, const NumberOn& card) {
       sums.CoinsOfRelics += static_cast<double>(sums.Earned()) * card("Share") * sums.StagesCleared / 100;
     }},
    {"Old Boots",
     [](Sums& sums, const NumberOn& card) {
       for (const int at : sums.FindAll("cell")) {
         if (sums.SpotOf(at).y == (sums.IsLowest ? 0 : sums.Size.y - 1)) sums.Multiply(at, card("Multiplier"));
       }
     }},
    {"Pedlar's Pack",
     [](Sums& sums, const NumberOn& card) {
       for (const int at : sums.FindAll("Epic")) sums.Multiply(at, card("Multiplier"));
     }},
    {"Pennant",
     [](Sums& sums, const NumberOn& card) {
       for (const int at : sums.FindAll("")) {
         if (sums.IsCorner(at)) sums.Multiply(at, card("Multiplier"));
       }
     }},
    {"Reading Glasses",
     [](Sums& sums, const NumberOn& card) {
       for (const int at : sums.FindAll("writing")) sums.Pay(at, ForEachStageReached(sums, card("Bonus")));
     }},
    {"Silver Scales",
     [](Sums& sums, const NumberOn& card) {
       for (const int at : sums.FindAll("Common")) sums.Multiply(at, card("Multiplier"));
     }},
    {"Tinderbox",
     [](Sums& sums, const NumberOn& card) {
       for (const int light : sums.FindAll("lights")) sums.Multiply(light, card("Multiplier"));
     }},
    {"War Horn",
     [](Sums& sums, const NumberOn& card) {
       for (const std::string_view name : {"Lance", "Shield"}) {
         for (const int at : sums.FindAll(name)) {
           for (const int animal : sums.FindAll("animals")) {
             if (InRow(sums.SpotOf(at), sums.SpotOf(animal))) sums.Multiply(animal, card("Multiplier"));
           }
         }
       }
     }},
    {"Watering Can",
     [](Sums& sums, const NumberOn&) {
       for (const int at : sums.FindAll("plants")) sums.Pay(at, ForEachStageReached(sums, 1));
     }},
    {"Whetstone",
     [](Sums& sums, const NumberOn& card) {
       for (const int pebble : sums.FindAll("Pebble")) {
         for (const std::string_view name : {"Lance", "Shield"}) {
           for (const int at : sums.Find(pebble, Near, name)) sums.Multiply(at, card("Multiplier"));
         }
       }
     }},
};

const Story StoriesOfRelics[] = {
    {"Pebble, Signpost, Pebble", {5}, "Pebble, Pebble, Signpost, Signpost, Signpost", "Weathervane"},
    {"Duck, Berry", {10, 8}, "Duck, Duck", "Feed Bag", 2},
    {"Magpie, Tally Stick", {12, 21}, "Magpie, Magpie, Tally Stick", "False Bottom"},
    {"Quill, Tally Stick", {11, 15}, "Quill, Quill, Tally Stick, Tally Stick", "Penknife", 3},
    {"Pebble, Ballad", {29}, "Ballad, Pebble, Pebble", "Looking Glass"},
    {"Duck, Berry", {8, 6, 13}, "Duck, Duck", "Wicker Basket", 2},
    {"Marsh Gas, Duck, Berry", {9, 6}, "Sapling, Willow", "Compost Heap", 5},
    {"Pebble, Pebble, Pebble", {6, 6}, "Pebble, Pebble, Pebble, Surveyor", "Surveyor's Chain", 1, true},
    {"Pebble", {2, 2, 2}, "Pebble, Scroll", "Golden Quill", 5},
    {"Pebble", {2, 2}, "Pebble", "First Edition", 1, true},
    {"-", {8}, "Scroll", "Inkwell", 1, true, 1, true},
    {"-", {0, 0, 0, 0}, "Crown", "Mussel Rake", 5, false, 1, true},
    {"Crown", {30, 30}, "Beacon, Crown", "Mere Stone", 5, true},
    {"Ballad", {12, 12, 24, 12, 12, 24}, "Ballad", "Rain Barrel", 4},
    {"Ballad", {24, 12, 12}, "Ballad", "Teapot", 3},
    {"Promissory Note, Pebble", {-2, 1}, "Pebble", "Teapot", 3},  // also if the first leaves a debt
    {"Ballad, Ballad", {24, 30, 36}, "Ballad, Ballad", "Bellows", 3},
    {"Ballad", {12}, "Ballad", "Wishbone"},
    {"Ballad", {24}, "Ballad", "Wishbone", 1, true},
    {"Ballad, Pebble, Ballad, Pebble", {50}, "Ballad, Ballad, Pebble, Pebble", "Victors' Stand"},
    {"Pebble, Ballad, Pebble", {26}, "Ballad, Pebble, Pebble", "Silk Cushion", 2},
    // The same with a stake.
    {"Ballad", {24, 12}, "Ballad", "Teapot", 3, false, 3},
    {"Ballad, Ballad", {36, 54}, "Ballad, Ballad", "Bellows", 3, false, 3},
};

TEST(Cards, TellWhatRelicsChange) { CompareWithTheMachine(StoriesOfRelics); }

// Each relic acts if the random number is below the chance on its card, and does nothing if it is above.
struct Chance {
  std::string_view Relic;
  std::string_view Number;
  bool (*ComesTrue)(CardBench& bench);
};

template <const char* Name, RarityType Rarity>
bool ShowsAnother(CardBench& bench) {
  const Card symbol{Name, ""};
  bench.Put({0, 0}, {.Symbol = &symbol});
  bench.Spin();
  return bench.Game->SymbolPickData.ForcedRarities == std::vector{Rarity};
}
constexpr char AnEpicOne[] = "Ballad", ALegendaryOne[] = "Crown";

const Chance Chances[] = {
    {"Spyglass", "Chance", ShowsAnother<AnEpicOne, RarityType::Epic>},
    {"Spyglass", "Chance", ShowsAnother<ALegendaryOne, RarityType::Legendary>},
    {"Watering Can", "Chance",
     [](CardBench& bench) {
       const SymbolMetadataReferences lily(bench.IdOf("Lily"));
       bench.Get<EntityFactory>().Create(bench.Context(), lily);
       return bench.Game->Inventory.Symbols().back()->References.IsUpgraded();
     }},
};

TEST(Cards, KeepTheirChances) {
  for (const auto& [relic, number, comesTrue] : Chances) {
    for (int level = 0; level < 5; ++level) {
      SCOPED_TRACE(fmt::format("{}'s {} at level {}", relic, number, level + 1));
      for (const bool isExpected : {true, false}) {
        CardBench bench({1, 1});
        bench.Player.Progress.StatisticsTracker.GamesPlayed = 2;  // the tutorial leaves nothing to chance
        const double chance = bench.Carry(relic, level)(number);
        bench.Fate.Drawn = static_cast<float>(chance + (isExpected ? -0.001 : 0.001));
        EXPECT_EQ(comesTrue(bench), isExpected);
      }
    }
  }
}

}  // namespace

std::span<const RelicCard> RelicCards() { return Relics; }
std::span<const Story> RelicStories() { return StoriesOfRelics; }

}  // namespace engine::cards
