/*
 * Checks how a board is filled from the owned symbols, first by the ordinary generator and then
 * under a tutorial script that demands certain symbols in certain cells. Own fills the inventory
 * from a string and Show turns the finished board back into one, so a case reads as text in and
 * text out. TutorialBoards adds a script for a single spin and can generate a scripted and an
 * ordinary board from the same seed. Where the script cannot be met or does not apply, the two
 * must be equal.
 */
#include "engine/logic/spin/generation/board_generator.h"

#include "engine/config/entities/symbol_metadata.h"
#include "engine/config/tutorial/tutorial_config.h"
#include "engine/config/worlds/world.h"
#include "engine/logic/nodes/values/groups.h"
#include "engine/logic/spin/generation/placement_components.h"
#include "engine/logic/spin/generation/tutorial_board_generator.h"
#include "engine/model/board/entity_decorator.h"
#include "engine/model/run/entity_pick.h"
#include "tests/support/game_bench.h"
#include "tests/support/scripted_random.h"

namespace engine {

namespace {

using platform::Make;
using platform::Ref;
using testing::ElementsAre;
using testing::HasSubstr;

// Symbols are letters: F is always on the board, C always in the centre, and a dot is an empty slot or cell.
struct Boards : testing::Test, GameBench {
  Boards() {
    // The game and the world share an id, so that what a test sets on World applies to the boards
    // of this game.
    World->Id = Game->WorldId = platform::Guid::New();
    Content.Worlds.push_back(World);
    for (const char letter : std::string_view("abcdeFC")) {
      const auto symbol = Make<SymbolEntityMetadata>();
      symbol->Id = platform::Guid::New();
      symbol->Name = letter;
      if (letter == 'F') symbol->Components->Add(Make<AlwaysOnBoardComponent>());
      if (letter == 'C') symbol->Components->Add(Make<AlwaysInCenterComponent>());
      Content.Symbols.push_back(symbol);
    }
    Load();
  }

  // Replaces the whole inventory with one slot for each character. Their order matters, because
  // the draws pick by position.
  void Own(std::string_view slots) {
    Game->Inventory.Symbols().clear();
    for (const char letter : slots) {
      Game->Inventory.AddEmptySymbol();
      if (letter == '.') continue;
      Ref<Symbol>& slot = Game->Inventory.Symbols().back();
      slot = Make<Symbol>(SymbolMetadataReferences(IdOf({&letter, 1})));
      slot->InstanceId = Game->Inventory.GenerateNextInstanceId();
    }
  }

  static std::string Show(const Board& board) {
    std::string cells;
    for (const Cell* const cell : board.Cells()) cells += cell->Entity ? cell->Entity->EntityMetadata().Name : ".";
    return cells;
  }

  Ref<WorldMetadata> World = Make<WorldMetadata>();
};

TEST_F(Boards, FollowFromTheInventoryAndTheDraws) {
  constexpr float Last = 0.99f;
  // A draw picks by its fraction among the entries not yet taken, symbols ahead of empty slots.
  // For "abcde", 0.5 of five is index 2, 'c'; 0.5 of the remaining "abde" is index 2, 'd'; and
  // Last takes the end of "abe", 'e'. With three cells and a minimum of two symbols, the first
  // draw may still take an empty slot, and the other two choose among symbols only.
  const struct {
    const char* Slots;
    SimpleVector2Int Size;
    std::int32_t MinNonEmpty;
    ScriptedRandom Draws;
    const char* Board;
  } cases[] = {
      {"a.b", {2, 2}, 0, {Last, 0, 0.5f, 0}, ".a.b"},       // empty slots fill the board
      {"abcde", {3, 1}, 0, {0.5f, 0.5f, Last}, "cde"},      // the other symbols are left out
      {"...abcd", {3, 1}, 0, {Last, Last, Last}, "..."},    // empty slots are drawn too
      {"...abcd", {3, 1}, 2, {Last, Last, Last}, ".dc"},    // the world wants at least two symbols
      {"...abcd", {3, 1}, 9, {Last, Last, Last}, "dcb"},    // the world wants more than there are cells
      {"abcF", {2, 1}, 0, {0, Last, 0}, "aF"},              // one draw, and a shuffle of two
      {"aFFF", {2, 1}, 0, {0, 0}, "FF"},                    // only the shuffle
      {"CabCcd", {3, 2}, 0, {0, 0, 0, 0, 0, 0}, "cabCCd"},  // only the first one is moved
  };
  // Copied by value, because the generator uses up the draws.
  for (auto [slots, size, minNonEmpty, draws, expected] : cases) {
    Own(slots);
    Game->BoardSize = size;
    World->MinNonEmptySymbolAmount = minNonEmpty;
    EXPECT_EQ(Show(*BaseBoardGenerator(draws, Get<GameMetadataController>()).GenerateBoard(Context(), 1)), expected);
    // The number of draws is part of the result. Without an 'F' there is one for each cell; with
    // one, the cells it leaves over are drawn first and then a shuffle draws once for each cell, 1
    // + 2 for "abcF".
    EXPECT_TRUE(draws.Draws.empty()) << slots;
  }
}

TEST_F(Boards, CarryTheStakeAndEveryRelic) {
  Game->Inventory.Relics() = {Make<Relic>(), Make<Relic>()};
  // A relic that is not in effect still goes onto the board, so two are expected.
  Game->Inventory.Relics()[0]->InEffect = false;

  const auto board = Get<BaseBoardGenerator>().GenerateBoard(Context(), 3);

  EXPECT_EQ(board->SpinAmountInvested(), 3);
  ASSERT_EQ(board->Relics().size(), 2u);
  // The board wraps the inventory's own relic object, not a copy.
  EXPECT_EQ(&board->Relics()[1]->Entity->WrappedEntity(), Game->Inventory.Relics()[1].Get());
}

// A script for the very first spin, on a board of one row.
struct TutorialBoards : Boards {
  TutorialBoards() {
    Game->BoardSize = {4, 1};
    TutorialConfig& tutorial = Configure(&GameConfigMetadata::TutorialConfig);
    tutorial.TutorialWorldId = World->Id;
    tutorial.TutorialGames = {TutorialGameConfig()};
    tutorial.TutorialGames[0].GameNumber = 1;
    TutorialStageConfig& stage = tutorial.TutorialGames[0].TutorialStages.emplace_back();
    stage.StageNumber = 1;
    // Script shares the spin held in the config, so what a test changes through it reaches the
    // generator.
    Script = stage.TutorialSpins.emplace_back();
    Script->SpinNumber = 1;
  }

  // Columns, each with the letters that may stand there.
  using Cells = std::vector<std::pair<std::int32_t, std::string_view>>;
  void Demand(const Cells& cells) {
    // Starts afresh, so a second call replaces the demands of the first.
    Script->PlacementConstraints.emplace();
    for (const auto& [column, letters] : cells) {
      std::vector<platform::Guid> allowed;
      for (const char letter : letters) allowed.push_back(IdOf({&letter, 1}));
      Script->PlacementConstraints->Constraints.push_back({{column, 0}, Make<InlineEntityGroupProvider>(allowed)});
    }
  }

  // Sets the seed itself, as OrdinarySpin does. Equal results therefore mean that the script did
  // not affect the board, and the two may be called in either order.
  std::string Spin() {
    Random.SetSeed(7);
    return Show(*Get<BoardGeneratorServiceLocator>().GetBoardGenerator(Context()).GenerateBoard(Context(), 1));
  }
  std::string OrdinarySpin() {
    Random.SetSeed(7);
    return Show(*Get<BaseBoardGenerator>().GenerateBoard(Context(), 1));
  }

  platform::Ptr<TutorialSpinConfig> Script;
};

TEST_F(TutorialBoards, PutOwnedSymbolsWhereTheScriptSays) {
  // In the third case only one arrangement works: 'c' must take column 0, which leaves 'b' for
  // column 1 and 'a' for column 2.
  const std::tuple<const char*, Cells, const char*> cases[] = {
      {"abc", {{2, "cb"}}, "[^b][^b]b[^b]"},
      {"abcd", {{0, "abcd"}, {1, "abcd"}}, "ad[^ad][^ad]"},
      {"abc", {{0, "c"}, {1, "bc"}, {2, "abc"}}, "cba\\."},
      {"F", {{0, "F"}}, "F\\.\\.\\."},
      {"F", {{3, "F"}}, "\\.\\.\\.F"},
  };
  for (const auto& [slots, cells, board] : cases) {
    Own(slots);
    Demand(cells);
    EXPECT_THAT(Spin(), testing::MatchesRegex(board));
  }
  // A script that could not be met would have left a message in one of the cases.
  EXPECT_THAT(Debug.Messages, testing::IsEmpty());
}

TEST_F(TutorialBoards, MoveSymbolsThatStandWhereOthersBelong) {
  Own("abc");
  for (std::int32_t column = 0; column < 4; ++column) {
    Demand({{column, "b"}});
    std::string cells = Spin();
    EXPECT_EQ(cells[static_cast<std::size_t>(column)], 'b');
    // Sorting shows that each owned symbol is still there exactly once, so a symbol in the way was
    // moved and not overwritten. The dot sorts ahead of the letters.
    std::ranges::sort(cells);
    EXPECT_EQ(cells, ".abc");
  }
}

TEST_F(TutorialBoards, AreOrdinaryWhenTheScriptCannotBeMet) {
  Game->BoardSize = {20, 1};
  Own("aaaaaaaaaaaaaaaaaaab");
  // Trying every way to place these symbols would take for ever.
  Cells oneTooMany;
  for (std::int32_t column = 0; column < 20; ++column) oneTooMany.emplace_back(column, "a");

  // In turn: a symbol that is not owned, two different symbols for one cell, a column past the
  // last one, 19, and an 'a' in all 20 columns although one slot holds 'b'.
  for (const Cells& cells : {Cells{{0, "c"}}, Cells{{0, "a"}, {0, "b"}}, Cells{{20, "a"}}, oneTooMany}) {
    Debug.Messages.clear();
    Demand(cells);
    EXPECT_EQ(Spin(), OrdinarySpin());
    EXPECT_THAT(Debug.Messages, ElementsAre(HasSubstr("Error: Failed to satisfy constrains for tutorial:")));
  }
}

TEST_F(TutorialBoards, QueueTheScriptsPicker) {
  Own("abcd");
  // This script makes no placement demands, so the board stays ordinary and only the picker is
  // added.
  Script->PickMetadata.emplace().TotalPickAmount = 2;

  EXPECT_EQ(Spin(), OrdinarySpin());
  ASSERT_EQ(Game->SymbolPickData.QueuedPickers.size(), 1u);
  EXPECT_EQ(Game->SymbolPickData.QueuedPickers[0]->TotalPickAmount, 2);
}

TEST_F(TutorialBoards, EndWithTheTutorial) {
  Own("abcd");
  Demand({{0, "e"}});
  // One game played makes this the second, for which there is no script. 'e' is not owned, so a
  // script still in force would have left an error message.
  Player.Progress.StatisticsTracker.GamesPlayed = 1;

  EXPECT_EQ(Spin(), OrdinarySpin());
  EXPECT_THAT(Debug.Messages, testing::IsEmpty());
}

}  // namespace

}  // namespace engine
