// Symbols that change others or themselves, or act only now and then.
#include "engine/config/run/question_mark.h"
#include "engine/config/run/question_mark_options.h"
#include "engine/contracts/signals.h"
#include "tests/content/cards/families.h"

namespace engine::cards {

namespace {

// New symbols pay in the spin in which they appear. If their cell was multiplied before, they are multiplied too.
const Story StoriesOfSymbols[] = {
    {"Duck, Berry", {5, 3}, "Duck"},
    {"Duck^, Crust", {8, 6}, "Duck"},
    {"Otter, Minnow", {6, 5}, "Otter"},
    {"Otter, Pike", {23, 14}, "Otter"},
    {"Otter^, Pike", {36, 27}, "Otter"},
    {"Crust, Otter", {8, 6}, "Otter"},
    {"Heron, Frog", {9, 3}, "Heron"},
    // The Mummer belongs to many groups, but other symbols don't eat it, and it doesn't count as any particular symbol.
    {"Heron, Mummer", {5}, "Heron, Mummer"},
    {"Duck, Mummer", {3}, "Duck, Mummer"},
    {"Pen Cutter, Mummer", {4}, "Mummer, Pen Cutter"},
    {"Lockpick, Mummer", {3}, "Lockpick, Mummer"},
    {"Quill, Mummer", {4}, "Mummer, Quill"},
    {"Magpie, Mummer", {4}, "Magpie, Mummer"},
    {"Duckweed, Mummer", {5}, "Duckweed, Mummer"},
    {"Forger, Mummer", {10}, "Forger, Mummer"},
    {"Mummer, Alchemist^", {18, 40}, "Alchemist, Forger", "", 1, true},
    {"Magpie, Tally Stick", {6, 9, 9}, "Magpie, Tally Stick"},
    {"Quill, Tally Stick", {5, 6}, "Quill, Tally Stick"},
    {"Tax Clerk, Quill, Tally Stick", {10, 11}, "Quill, Tally Stick, Tax Clerk"},
    // If the board is full, the Penny has no cell, but the player gets it all the same.
    {"Clay Pig", {1, 1, 1, 1, 11}, "Penny"},
    {"Clay Pig, -", {1, 1, 1, 1, 11}, "Penny"},
    // The Forger copies what its neighbour has earned before the Forger's turn.
    {"Forger, Duck, Berry", {12}, "Duck, Forger"},
    {"Berry, Duck, Forger", {14}, "Duck, Forger"},
    {"Reflection, Ballad", {30}, "Ballad, Reflection"},
    {"Almoner, Pebble, Ballad", {17}, "Almoner, Ballad, Pebble"},
    {"Moneylender, -, Ballad", {24, 8, 12}, "Ballad"},
    {"Moon, Rushlight", {20}, "Moon, Rushlight"},
    {"Old Sampler, Ballad", {27}, "Ballad"},
    {"Bottled Letter", {3, 3, 3, 3, 3}, ""},
    {"Drift Bottle", {3}, "Drift Bottle"},
    {"Changeling, Pike", {20, 18}, "Pike, Pike"},
    {"Speckled Egg", {3, 1}, "Duck", "", 1, true},
    {"Echo, Duck, Berry", {10}, "Berry, Duck"},
    {"Echo, -, Verse, Verse", {30}, "Ballad, Verse"},
    {"Echo, Sloe Gin, Ballad", {32, 12}, "Ballad"},
    // Symbols that Marsh Gas destroys lose what they would earn after all others.
    {"Marsh Gas, Duck, Berry", {9}, ""},
    {"Berry, Duck, Marsh Gas", {9}, ""},
    {"Marsh Gas, Reflection, Ballad", {15}, "Ballad"},
    {"Marsh Gas, Marsh Gas, Duck", {28}, ""},
    {"Inkblot, -, Inkblot", {11}, "Verse"},
    {"Verse, Verse", {22}, "Ballad"},
    // A Minnow that has merged into a Pike doesn't flee from that Pike.
    {"Minnow, Minnow, Minnow", {11}, "Pike"},
    {"Toadstool, Quicksilver", {5}, "Quicksilver, Toadstool"},
    // Quicksilver changes its neighbour, and not the first symbol of the row.
    {"Inkblot, -, Quicksilver, Minnow", {16}, "Inkblot, Pike"},
    {"Rushlight, Pebble", {3, 3, 3, 5, 3}, "Candle, Pebble"},
    {"Puffball", {3, 3, 3, 3, 7}, ""},
    {"Mussel", {1, 1, 1, 1, 1, 1, 1, 7}, "Pearl"},
    {"Buried Jar", {3, 3, 3, 3}, "Jewel Box"},
    {"Frog, Cairn, Frog", {3, 5, 7}, "Cairn, Frog, Frog"},
    {"Promissory Note", {-4}, ""},
    {"Eel Line", {1, 1, 11}, "Eel Line"},
    {"Eel Line^", {1, 1, 21}, "Eel Line"},
    {"Inkdrop, Ballad", {15, 15, 15, 15, 15, 15, 15, 23}, "Ballad, Scroll"},
    {"Bittern, -", {2}, "Bittern"},
    {"Bittern", {3, 2}, "Speckled Egg"},
    {"Signpost, Lodestone", {4}, "Lodestone, Signpost"},
    {"Nest, -", {8}, "Duck, Nest", "", 1, true},
    {"Duck Egg", {6}, "Duck", "", 1, true},
    {"Duck Egg", {6, 3}, "Duck", "", 1, true, /*Stake=*/3},
    {"Pen Cutter, Reed", {5}, "Pen Cutter, Quill"},
    // A symbol that grows into another is multiplied only once.
    {"Sapling, Wellspring", {3, 3, 3, 3, 3, 3, 3, 3, 3, 15, 13}, "Wellspring, Willow"},
    // The Punt checks after the spin whether the board is full. Here the eaten Berry has left an empty cell.
    {"Duck, Berry, Punt", {17}, "Duck, Punt"},
    {"Fog, East Wind", {18}, "East Wind"},
    {"Fog, Candle", {2, 2}, "Candle"},
    // A Water Mill must not change the values with which the symbols next to it calculate.
    {"Wreckers' Fire, Robber Baron, Water Mill", {8}, "Robber Baron, Water Mill, Wreckers' Fire"},
    {"Swan, Old Whiskers, Water Mill", {22}, "Old Whiskers, Swan, Water Mill"},
    {"Pebble, Cauldron, -, Empty Throne", {11}, "Cauldron, Empty Throne"},
    {"Clover, Pebble, Pebble, Pebble, Empty Throne", {22}, "Clover, Empty Throne, Pebble, Pebble, Pebble"},
    {"Sloe Gin, Ballad", {18}, "Ballad"},
    // A booster counts from the next spin on.
    {"Tinker, Ballad", {12, 26}, "Ballad*"},
    {"Ballad, Gilder", {21, 44}, "Ballad*, Gilder", "", 1, true},
    {"Ballad, Gilder^", {30, 62}, "Ballad*, Gilder", "", 1, true},
    {"Pebble, Rain Cloud", {4, 5}, "Pebble, Rain Cloud", "", 1, true},
    {"Verse, Lectern, Pebble", {7, 12}, "Lectern, Pebble, Verse"},
    // The Punt sells one symbol in a spin, and only if the board is full.
    {"Pebble, Punt, Minnow, Ballad", {86, 25}, "Ballad, Minnow, Punt"},
    {"Pebble, Punt^, Midges", {81}, "Midges, Punt"},
    {"Punt, Wellspring", {13, 13}, "Punt, Wellspring"},
    {"Ballad, Wishing Well", {17, 17}, "Ballad, Wishing Well"},
    {"Ballad, Wishing Well", {29, 29}, "Ballad, Wishing Well", "", 1, true},
    {"Ballad, Wishing Well", {17}, "Ballad, Wishing Well", "", 1, false, /*Stake=*/3},
    {"Pebble, Cauldron, Minnow, Ballad", {20, 19, 18}, "Ballad, Cauldron"},
    {"Lily^, Cauldron, Minnow", {11, 10}, "Cauldron, Lily"},  // as a relic has brought it
    {"Duckweed, -", {3, 3}, "Duckweed"},
    {"Duckweed, -", {7, 8}, "Duckweed, Duckweed", "", 1, true},
    {"Duckweed^, -", {13}, "Duckweed, Duckweed", "", 1, true},
    {"Juggler, -", {6, 6, 11}, "Juggler, Knucklebone"},
    {"Ballad, Compass Rose, Pebble", {26}, "Ballad, Compass Rose, Pebble"},
    // The Compass Rose and the Water Mill both pay a share of what others earn. They wait for each other, but still
    // count all that the other symbols earn.
    {"Ballad, Compass Rose, -, Water Mill", {37}, "Ballad, Compass Rose, Water Mill"},
    // Symbols that pay what others earn don't count each other, because otherwise they would pay more and more.
    {"Wishing Well, Wishing Well, Ballad", {34}, "Ballad, Wishing Well, Wishing Well", "", 1, true},
    {"Ballad, Forger, Forger", {36}, "Ballad, Forger, Forger"},
    {"Ballad, Wishing Well, Reflection", {55}, "Ballad, Reflection, Wishing Well", "", 1, true},
    {"Compass Rose, Pebble, Ballad^", {48}, "Ballad, Compass Rose, Pebble"},
    {"Pebble, Pebble, Clover", {8}, "Clover, Pebble, Pebble"},
    {"Pebble, Clover, Pebble, Pebble", {9}, "Clover, Pebble, Pebble, Pebble"},
    {"Pebble, Pebble, Pebble, Clover", {21}, "Clover, Pebble, Pebble, Pebble"},
    {"Minnow, Stork, -", {7, 7}, "Minnow, Stork"},
    {"Minnow, Stork, -", {10, 8}, "Minnow, Minnow, Minnow, Stork", "", 1, true},
    {"Scroll, Clockmaker", {16, 16, 16}, "Clockmaker, Scroll"},
    {"Puffball, Clockmaker", {11, 11, 15}, "Clockmaker"},
    {"Puffball, Clockmaker^", {19, 23}, "Clockmaker"},
    {"Pebble, Alchemist^", {17, 19, 18, 40, 38, 60}, "Alchemist, Crown", "", 1, true},
    {"Wellspring, Alchemist^, Midges", {11, 11}, "Alchemist, Midges, Wellspring"},
    {"Verse, Verse, Wedding Ring", {40}, "Ballad, Ballad, Wedding Ring"},
    {"Minnow, Quicksilver, Wedding Ring", {29}, "Pike, Pike, Wedding Ring"},
    {"Bitter Draught, Ballad", {6, 12}, "Ballad"},
    {"Bitter Draught, Ballad", {36, 12}, "Ballad", "", 1, true},
    {"Bitter Draught^, Ballad", {36}, "Ballad", "", 1, true},
    // A stake doesn't make even odds certain.
    {"Bitter Draught, Ballad", {6}, "Ballad", "", 1, false, /*Stake=*/2},
    {"Penny, Rag Picker, Ballad", {37, 1}, "Penny"},
    {"Rag Picker, Ballad, Boar", {36}, "Boar"},
    {"Royal Barge", {0}, ""},
    {"Verse, Laurel Wreath, Ballad", {22}, "Ballad, Laurel Wreath, Verse"},
    {"Verse, Laurel Wreath, Ballad", {34}, "Ballad, Laurel Wreath, Verse", "", 1, true},
    {"Pebble, Water Mill, Ballad", {25}, "Ballad, Pebble, Water Mill"},
    // A Water Mill doesn't count what another one earns.
    {"Water Mill, Water Mill^, Ballad", {41}, "Ballad, Water Mill, Water Mill"},
    {"Jewel Box, Pearl", {11, 12, 13}, "Jewel Box, Pearl"},
    {"Pearl, Jewel Box^", {13, 16, 19}, "Jewel Box, Pearl"},
    {"Pebble, Maypole, Ballad", {16, 17}, "Ballad, Maypole, Pebble", "", 1, true},
    {"Ballad, Sluice, Ballad", {26, 26, 50, 26}, "Ballad, Ballad, Sluice"},
    {"Ballad, Cuckoo Clock, -, Ballad", {26, 26, 38, 26}, "Ballad, Ballad, Cuckoo Clock"},
    {"Cuckoo Clock^, Ballad", {14, 14, 38}, "Ballad, Cuckoo Clock"},
    {"Sluice^, Ballad", {14, 14, 50}, "Ballad, Sluice"},
    {"Dovecote, -", {6, 6, 7}, "Dovecote, Duck", "", 1, true},
    {"Astrolabe, Tally Stick, Duck", {17}, "Astrolabe, Duck, Tally Stick"},
    {"Comet, Pebble", {17, 17, 17, 34, 34}, "Comet, Pebble"},
    {"Horn of Plenty, -", {16, 16, 28}, "Ballad, Horn of Plenty", "", 1, true},
    {"Reed, Leviathan, Pearl", {23, 32}, "Leviathan, Pearl"},
    {"Pearl, Leviathan, Reed", {23, 32}, "Leviathan, Pearl"},
    {"Reed, Leviathan, Pearl", {23, 32}, "Leviathan, Pearl", "", 1, false, /*Stake=*/3},
    {"Leviathan^, Bailiff", {16}, "Bailiff, Leviathan"},
    // The Bog Imp is neither swallowed nor sold, because his loot would be lost.
    {"Leviathan^, Bog Imp", {32}, "Bog Imp, Leviathan"},
    {"Punt^, Bog Imp", {12}, "Bog Imp, Punt"},
    {"Rooster, Ballad", {27, 15}, "Ballad, Rooster"},
    {"Rooster^, Ballad", {39, 15}, "Ballad, Rooster"},
    {"Guild Purse", {9}, "Guild Purse"},
    {"Lockpick, Strongbox", {16}, "Penny", "", 1, true},
    // An upgraded symbol grows into an upgraded one.
    {"Sapling^", {2, 2, 2, 2, 2, 2, 2, 2, 2, 14, 12}, "Willow"},
    {"Duck Egg^, Berry", {18, 10}, "Duck", "", 1, true},
    {"Mussel^", {2, 2, 2, 2, 2, 2, 2, 14}, "Pearl"},
    // A symbol that grows keeps its booster. A symbol that another one leaves behind has none.
    {"Sapling*", {1, 1, 1, 1, 1, 1, 1, 1, 1, 7, 6}, "Willow*"},
    {"Mussel*", {1, 1, 1, 1, 1, 1, 1, 7}, "Pearl"},
    {"Almoner^, Pebble, Ballad", {20}, "Almoner, Ballad, Pebble"},
    {"Bittern^, -", {3}, "Bittern"},
    {"Bookbinder^, Verse, Verse", {45}, "Ballad, Bookbinder"},
    {"Bookbinder, Verse, Verse", {35}, "Ballad, Bookbinder"},
    {"Clay Pig^", {1, 1, 1, 1, 21}, "Penny"},
    {"Crayfish, Duck, Berry", {10}, "Crayfish, Duck"},
    {"Grate, Duck, Berry", {9}, "Duck, Grate"},
    {"Raven, Duck, Berry", {19}, "Duck, Raven"},
    {"Raven^, Duck, Berry", {33}, "Duck, Raven"},
    {"Crayfish^, Duck, Berry", {12}, "Crayfish, Duck"},
    {"Forger, Ballad^", {54}, "Ballad, Forger"},
    {"Forger^, Ballad^", {66}, "Ballad, Forger"},
    {"Heron^, Frog", {14}, "Heron"},
    {"Lockpick^, Strongbox^", {33}, "Penny", "", 1, true},
    {"Magpie^, Tally Stick", {8}, "Magpie, Tally Stick"},
    {"Marsh Gas^, Pebble", {8}, ""},
    {"Moneylender^, -, Ballad", {30}, "Ballad, Promissory Note"},
    {"Moon^, Rushlight", {41}, "Moon, Rushlight"},
    {"Otter^, Minnow", {10}, "Otter"},
    {"Puffball^", {6, 6, 6, 6, 10}, ""},
    {"Quill^, Tally Stick", {6}, "Quill, Tally Stick"},
    {"Reflection^, Ballad", {42}, "Ballad, Reflection"},
    {"Signpost^, Lodestone", {5}, "Lodestone, Signpost"},
    {"Sloe Gin^, Ballad", {24}, "Ballad"},
    {"Tax Clerk^, Quill, Tally Stick", {12}, "Quill, Tally Stick, Tax Clerk"},
    // A stake multiplies the coins of the spin, but not what a symbol gains for good from a meal.
    {"Duck, Berry", {5, 3}, "Duck", "", 1, false, 3},
    {"Otter, Minnow", {6, 5}, "Otter", "", 1, false, 3},
};

TEST(Cards, TellWhatBecomesOfThings) { CompareWithTheMachine(StoriesOfSymbols); }

TEST(Cards, LetAnHourglassMultiplyItsColumnWithOneSpinLeft) {
  const Card hourglass{"Hourglass", ""}, ballad{"Ballad", ""};
  for (const auto& [spinsLeft, inColumn] : {std::pair(2, 12), {1, 24}}) {
    CardBench bench({2, 3});
    for (int at = 0; at < 6; ++at) bench.Put({at % 2, at / 2}, {.Symbol = at == 2 ? &hourglass : &ballad});
    bench.Game->StageData.RemainingStageSpins = spinsLeft;
    bench.Spin();
    EXPECT_THAT(bench.CellGains(), testing::ElementsAre(inColumn, 12, 2, 12, inColumn, 12));
  }
}

TEST(Cards, LetAPuntSellNobodyWhoPaysAsMuchAsItGives) {
  const Card punt{"Punt", ""};
  for (const auto& [meals, gain] : {std::pair(58, 72 + 59), {59, 72}}) {
    const Card duck{"Duck", "", {}, {}, meals};
    CardBench bench({2, 1});
    bench.Put({0, 0}, {.Symbol = &duck});
    bench.Put({1, 0}, {.Symbol = &punt});
    EXPECT_EQ(bench.Spin(), gain) << meals;
  }
}

TEST(Cards, PayNoMoreForAStakeThanTheStake) {
  const Card Gilder{"Gilder", ""};
  for (const std::int32_t stake : {1, 2, 3}) {
    SCOPED_TRACE(stake);
    CardBench bench({1, 1});
    bench.Fate.Drawn = 0.6f;
    bench.Stake = stake;
    bench.Put({0, 0}, {.Symbol = &Gilder});
    bench.Carry("Inkwell", 0);
    EXPECT_EQ(bench.Spin(), 9);
  }
}

// They know it by the empty balance. So the Stranded Pilgrim's alms come with that spin, and not before it.
TEST(Cards, KnowAStagesFirstSpinAlsoWithAlms) {
  const Card rooster{"Rooster", ""}, ballad{"Ballad", ""};
  for (const std::int32_t stake : {1, 3}) {
    CardBench bench({2, 1});
    bench.Stake = stake;
    bench.Put({0, 0}, {.Symbol = &rooster});
    bench.Put({1, 0}, {.Symbol = &ballad});
    bench.Carry("Teapot", 2);
    const auto pilgrim = platform::Guid::Parse("4edce73b-1fc6-521c-81f8-0c5ee200bf8d");
    bench.Get<GameMetadataController>().GetQuestionMarkEventById(*pilgrim)->Options[0]->PerformChoice(bench.Context());
    bench.Send<NewStageStartedSignal>();
    EXPECT_EQ(bench.Spin(), 54);
    const std::int64_t alms = bench.Game->StageData.Balance;
    EXPECT_GT(alms, 0);
    EXPECT_EQ(bench.Spin(), 15);
    EXPECT_EQ(bench.Game->StageData.Balance, alms);
  }
}

TEST(Cards, PayMoreWithOneSpinLeft) {
  const Card lastFerry{"Last Ferry", ""}, ballad{"Ballad", ""};
  const auto expectMore = [](CardBench& bench) {
    std::int64_t before = 0;
    for (const std::int32_t spinsLeft : {2, 1}) {
      bench.Game->StageData.RemainingStageSpins = spinsLeft;
      const std::int64_t paid = bench.Spin();
      if (spinsLeft == 1) EXPECT_GT(paid, before);
      before = paid;
    }
  };
  CardBench bench({1, 1});
  bench.Put({0, 0}, {.Symbol = &lastFerry});
  expectMore(bench);
  bench.Clear();
  bench.Put({0, 0}, {.Symbol = &ballad});
  bench.Carry("Eel Pie", 0);
  expectMore(bench);
}

TEST(Cards, LetAClockmakerHurryWhateverCountsDown) {
  // The Clockmaker leaves these out, because a shorter countdown would only harm the player, or would come too late.
  const std::set<std::string_view> unhurried{"Bog Imp", "Promissory Note", "Rushlight", "Old Sampler"};
  const Card Clockmaker{"Clockmaker", ""};
  int hurried = 0;
  CardBench bench({2, 1});
  for (const auto& [id, symbol] : bench.Get<GameMetadataController>().Symbols()) {
    if (unhurried.contains(symbol->Name)) continue;
    const auto countAfterASpin = [&, type = symbol](std::optional<int> levelOfClockmaker) {
      bench.Clear();
      Symbol& counting = bench.Place({0, 0}, *type);
      if (levelOfClockmaker) bench.Put({1, 0}, {.Symbol = &Clockmaker, .Level = *levelOfClockmaker});
      counting.SetCounter(9);
      bench.Spin();
      return counting.Counter();
    };
    if (countAfterASpin({}) != 8) continue;
    for (const int level : {0, 1}) EXPECT_EQ(countAfterASpin(level), 7 - level) << symbol->Name;
    ++hurried;
  }
  EXPECT_GT(hurried, 10);
}

// If each Scroll counted, a run with three of them would offer nothing but Epic symbols.
TEST(Cards, CallNoMoreLuckForMoreScrolls) {
  const Card Nearly{"Scroll", "", {}, {}, 1}, Soon{"Scroll", "", {}, {}, 2};
  CardBench bench({2, 1});
  bench.Put({0, 0}, {.Symbol = &Nearly});
  bench.Put({1, 0}, {.Symbol = &Soon});
  std::vector<std::size_t> promised;
  for (int spin = 0; spin < 6; ++spin) {
    bench.Spin();
    promised.push_back(bench.Game->SymbolPickData.ForcedRarities.size());
  }
  EXPECT_THAT(promised, testing::ElementsAre(3, 3, 3, 3, 6, 6));

  CardBench alone({1, 1});
  alone.Put({0, 0}, {.Symbol = &Nearly});
  for (int spin = 0; spin < 6; ++spin) alone.Spin();
  EXPECT_EQ(alone.Game->SymbolPickData.ForcedRarities.size(), 6u) << "of the first spin and the sixth";
}

TEST(Cards, LeaveWhatTheyPromiseWhenTheyGo) {
  const auto leaves = [](const Card& card) {
    CardBench bench({1, 1});
    bench.Put({0, 0}, {.Symbol = &card});
    for (int spin = 0; spin < 2; ++spin) bench.Spin();
    const Inventory& left = bench.Game->Inventory;
    const auto legendary = std::ranges::count(bench.Game->SymbolPickData.ForcedRarities, RarityType::Legendary);
    return std::tuple(left.InGameCurrencyAmount, left.RerollTokens, left.RemoveTokens, legendary);
  };
  EXPECT_EQ(leaves({"Royal Barge", ""}), std::tuple(0, 0, 1, 3));
}

}  // namespace

std::span<const Story> SymbolStories() { return StoriesOfSymbols; }

}  // namespace engine::cards
