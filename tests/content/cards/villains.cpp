// Bosses, their underlings and other troubles.
#include "tests/content/cards/families.h"

namespace engine::cards {

namespace {

const Story StoriesOfVillains[] = {
    // Old Whiskers leaves a hundredth of the toll, which is one coin here. It keeps the rest until a bird next to it
    // makes it give the rest back. A Swan doesn't count that as a multiplication.
    {"Bailiff, Swan, Bailiff", {4}, "Bailiff, Bailiff, Swan"},
    {"Pebble, -, Old Whiskers, Ballad", {2, 2}, "Ballad, Old Whiskers, Pebble"},
    {"Swan, Old Whiskers, Ballad", {27, 27}, "Ballad, Old Whiskers, Swan", "", 1, false, 2},
    {"Ballad, Robber Baron, Candle", {14}, "Ballad, Candle, Robber Baron"},
    {"Ballad, Robber Baron", {3}, "Ballad, Robber Baron"},
    {"Swan, Old Whiskers, Robber Baron, Candle", {17}, "Candle, Old Whiskers, Robber Baron, Swan"},
    // The first spin pays more than a third of the toll of 46, which wakes the officer.
    {"Mussel, Dozing Officer, Ballad", {26, 13}, "Ballad, Customs Officer, Mussel"},
    {"Ballad, Customs Officer, Penny", {13}, "Ballad, Customs Officer, Penny"},
    {"Ballad, -, Madam Hush, Ballad, Ballad", {24}, "Ballad, Ballad, Ballad, Madam Hush"},
    {"Ballad, Sir Clank, Swan", {7, 7, 54, 54}, "Ballad, Sir Clank, Swan"},
    // A stake of several spins doesn't count as several touches for Sir Clank, and doesn't change Lucky Jack's chance.
    {"Ballad, Sir Clank, Swan", {7, 7, 54, 54}, "Ballad, Sir Clank, Swan", "", 1, false, /*Stake=*/3},
    {"Ballad, Lucky Jack", {0}, "Ballad, Lucky Jack", "", 1, false, /*Stake=*/2},
    {"Ballad, Dozing Clank, -, Dozing Jack, Ballad", {48}, "Ballad, Ballad, Dozing Clank, Dozing Jack"},
    {"Ballad, Dozing Baron, -, Dozing Hush, Ballad", {48}, "Ballad, Ballad, Dozing Baron, Dozing Hush"},
    {"Ballad, Dozing Whiskers", {24}, "Ballad, Dozing Whiskers"},
    {"Ballad, Lucky Jack", {0}, "Ballad, Lucky Jack"},
    {"Ballad, Lucky Jack", {24}, "Ballad, Lucky Jack", "", 1, true},
    {"Ballad, Lucky Jack, Knucklebone", {32}, "Ballad, Knucklebone, Lucky Jack"},
    {"Ballad, -, Killjoy", {1, 1}, "Ballad, Killjoy"},
    {"Ballad, Killjoy, Penny", {2, 13}, "Ballad, Penny"},
    {"Ballad, -, Weasel, Ballad, Ballad", {27, 27}, "Ballad, Ballad, Ballad, Weasel"},
    {"Penny, Weasel, Ballad", {4, 13}, "Ballad, Penny"},
    {"Minnow, Nixie, Ballad", {8, 8}, "Ballad, Minnow, Nixie"},
    {"Ballad, -, Boar", {6}, "Ballad, Boar"},
    {"Ballad, Boar, Reed", {13}, "Ballad, Boar, Reed"},
    {"Ballad, Ballad, Ballad, Cormorant", {18, 18, 36}, "Ballad, Ballad, Ballad, Cormorant"},
    {"Ballad, Collector, Ballad", {24}, "Ballad, Ballad, Collector"},
    {"Duck, Duck, Collector, Ballad", {12}, "Ballad, Collector, Duck, Duck"},
    {"Ballad, Ballad, Drill Sergeant, Ballad", {33}, "Ballad, Ballad, Ballad, Drill Sergeant"},
    {"Ballad, Lady Bustle, Ballad, -", {18}, "Ballad, Ballad, Lady Bustle"},
    {"Ballad, Mother Murk, Ballad, Candle", {21}, "Ballad, Ballad, Candle, Mother Murk"},
    // The boss swallows only what a Killjoy before it has left.
    {"Killjoy, -, Swan, Old Whiskers, Ballad", {2}, "Ballad, Killjoy, Old Whiskers, Swan"},
    // A trouble does harm for at least one spin. Then it stays until the symbol that drives it away is next to it.
    {"Ballad, Bailiff", {6, 12}, "Ballad"},
    {"Midges, Ballad, Ballad", {20}, "Ballad, Ballad, Midges"},
    {"Ballad, Midges, Minnow", {9, 9, 13}, "Ballad, Minnow"},
    {"Goat, -, Ballad", {6}, "Ballad, Goat"},
    {"Ballad, Goat, Reed", {7, 13}, "Ballad, Reed"},
    {"Ghost, Ballad, Ballad", {12}, "Ballad, Ballad, Ghost"},
    {"Ballad, Ghost, Glow Worm", {0, 14}, "Ballad, Glow Worm", "", 1, true},
    {"Whirlpool, -, Ballad", {6}, "Ballad, Whirlpool"},
    {"Ballad, Whirlpool, Penny", {7, 13}, "Ballad, Penny"},
    {"Haggler, -, Pebble, Ballad", {9}, "Ballad, Haggler, Pebble"},
    {"Ballad, Haggler, Minnow", {9, 13}, "Ballad, Minnow"},
    {"Bookworm, -, Ballad", {11, 9, 7, 5}, "Ballad, Bookworm"},
    {"Ballad, Bookworm, Duck", {12, 13}, "Ballad, Duck"},
};

TEST(Cards, TellWhatVillainsDo) { CompareWithTheMachine(StoriesOfVillains); }

// The helper works in whichever spin it comes next to the boss, even if the boss has taken coins for several spins.
TEST(Cards, NameWhatHelpsAgainstABoss) {
  const std::pair<Card, Card> bosses[] = {
      {{"Old Whiskers", ""}, {"Duck", ""}},      {{"Madam Hush", ""}, {"Verse", ""}},
      {{"Robber Baron", ""}, {"Candle", ""}},    {{"Customs Officer", ""}, {"Pearl", ""}},
      {{"Lucky Jack", ""}, {"Knucklebone", ""}}, {{"Boar", ""}, {"Reed", ""}}};
  const Card Ballad{"Ballad", ""};
  for (const auto& [boss, helper] : bosses) {
    for (int spinsBefore = 0; spinsBefore < 4; ++spinsBefore) {
      SCOPED_TRACE(fmt::format("{} beside a {} after {} spins", boss.Name, helper.Name, spinsBefore));
      const auto earn = [&](bool isThere) {
        CardBench bench({3, 2});
        bench.Game->StageData.StageMetaDataIndex = 5;  // a stage whose toll is out of reach
        std::int64_t& coins = bench.Game->StageData.Balance;
        if (isThere) bench.Put({1, 0}, {.Symbol = &boss});
        bench.Put({2, 1}, {.Symbol = &Ballad});
        for (int i = 0; i < spinsBefore; ++i) coins += bench.Spin();
        const auto kept = [&bench] {
          std::int64_t sum = 0;
          for (const Symbol& symbol : bench.Game->Inventory.GetSymbols()) sum += symbol.Counter();
          return sum;
        };
        const std::int64_t toGiveBack = kept();
        bench.Put({1, 1}, {.Symbol = &helper});
        const std::int64_t earned = bench.Spin() - toGiveBack;
        EXPECT_EQ(kept(), 0);
        return earned;
      };
      EXPECT_GE(earn(true), earn(false));
    }
  }
}

TEST(Cards, CountRowsAndColumnsAsTheyPromise) {
  struct {
    std::vector<std::string_view> Names;  // on three rows of two
    std::vector<std::int64_t> Paid;
  } const boards[] = {{{"Ballad", "Ballad", "Customs Officer", "Ballad", "Ballad", "Ballad"}, {0, 0, 0, 12, 0, 0}},
                      {{"Ballad", "Ballad", "Customs Officer", "Ballad", "Pearl", "Ballad"}, {12, 12, 0, 12, 6, 12}}};
  for (const auto& [names, paid] : boards) {
    CardBench bench({2, 3});
    for (std::int32_t at = 0; at < std::ssize(names); ++at) {
      const Card card{names[static_cast<std::size_t>(at)], ""};
      bench.Put({at % 2, at / 2}, {.Symbol = &card});
    }
    bench.Spin();
    EXPECT_THAT(bench.CellGains(), testing::ElementsAreArray(paid)) << names[2];
  }
}

}  // namespace

std::span<const Story> VillainStories() { return StoriesOfVillains; }

}  // namespace engine::cards
