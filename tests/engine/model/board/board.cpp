/*
 * Checks the board's order of cells, its links to entities and the arithmetic of its gains. Places
 * and Ids turn what a walk yields into short texts and lists, so the tests compare order as well
 * as content. Relics sit in containers without a position, which is why they come after the cells
 * in some walks and are absent from others. Walks read the board as they go, so growing it in the
 * middle of one is tested for each kind separately.
 */
#include "engine/model/board/board.h"

#include "engine/model/entity/meta_components.h"
#include "platform/core/exception.h"
#include "tests/support/test_content.h"
#include "tests/support/test_entity.h"

namespace engine {

namespace {

using platform::Make;
using platform::Ref;

class BoardTest : public testing::Test {
 protected:
  // All these entities share one symbol, so the tests tell them apart by their id.
  Ref<TestEntity> MakeEntity(std::int32_t id) { return Make<TestEntity>(id, Lantern); }

  // "01 10 11": the cells' coordinates.
  template <class Cells>
  static std::string Places(const Cells& cells) {
    std::string places;
    for (const Cell& cell : cells) {
      // x comes first: "21" is column 2, row 1. This is readable only while coordinates have one
      // digit.
      places += (places.empty() ? "" : " ") + std::to_string(cell.Position()->x) + std::to_string(cell.Position()->y);
    }
    return places;
  }
  template <class Entities>
  static std::vector<std::int32_t> Ids(const Entities& entities) {
    std::vector<std::int32_t> ids;
    for (const IEntityDecorator& entity : entities) ids.push_back(entity.WrappedEntity().InstanceId);
    return ids;
  }

  TestSymbol Lantern{"Lantern"};
};

TEST_F(BoardTest, WalksCellsInTheOrderOfTheRules) {
  Board wide({3, 2}, 1);
  Board board({3, 3}, 1);
  BaseEntityContainer relic;
  // An index counts row by row, so wide[4] is x 1, y 1. A radius of 1 or more goes column by
  // column and is cut off at the edges. Radius 0 stands for the whole board, row by row, and
  // includes the cell itself even when that is not asked for. Rows or columns outside the board,
  // and neighbours of a relic, are simply empty.
  const struct {
    std::string Places;
    std::string Expected;
  } cases[] = {
      {Places(wide.GetCellsInRow(1)), "01 11 21"},
      {Places(wide.GetCellsInColumn(2)), "20 21"},
      {Places(wide.GetCellsInRow(2)), ""},
      {Places(wide.GetCellsInColumn(-1)), ""},
      {Places(wide.GetFilteredCells(wide[4], false)), "00 10 20 01 21"},
      {Places(wide.GetFilteredCells(wide[4], true)), "00 10 20 01 11 21"},
      {Places(board.GetAdjacentCells(board[0], 1, false)), "01 10 11"},
      {Places(board.GetAdjacentCells(board[{1, 1}], 1, true)), "00 01 02 10 11 12 20 21 22"},
      {Places(board.GetAdjacentCells(board[{2, 1}], 1, false)), "10 11 12 20 22"},
      {Places(board.GetAdjacentCells(board[0], 0, false)), "00 10 20 01 11 21 02 12 22"},
      {Places(board.GetAdjacentCells(board[0], 1'000'000'000, false)), "01 02 10 11 12 20 21 22"},
      {Places(board.GetAdjacentCells(relic, 1, true)), ""},
      {Places(board.GetAdjacentCells(relic, 0, true)), ""},
  };
  for (const auto& [places, expected] : cases) EXPECT_EQ(places, expected);
}

TEST_F(BoardTest, FindsEntitiesInCellsAndThenRelics) {
  Board board({2, 2}, 1);
  // Filled in the opposite order to the cells, to show that the place counts and not the time of
  // placing.
  board.SetEntityInCell(MakeEntity(1), board[3]);
  board.SetEntityInCell(MakeEntity(2), board[1]);
  board.AddEquipment(MakeEntity(3));
  EXPECT_THAT(Ids(board.CurrentEntities()), testing::ElementsAre(2, 1, 3));
  EXPECT_THAT(Ids(board.CurrentSymbols()), testing::ElementsAre(2, 1));
  EXPECT_THAT(Ids(board.GetAdjacentEntities(board[0], 1, false)), testing::ElementsAre(2, 1));
  EXPECT_EQ(board.TryGetEntityWithInstanceId(3)->Container.Get(), board.Relics()[0]);
  // A relic is found as an entity but not as a cell.
  EXPECT_FALSE(board.TryGetCellWithInstanceId(3));
  EXPECT_EQ(board.TryGetCellWithInstanceId(1).Get(), &board[3]);
}

TEST_F(BoardTest, CountsTheStepsBetweenEntities) {
  Board board({4, 1}, 1);
  const Ref<TestEntity> near = MakeEntity(1), far = MakeEntity(2), relic = MakeEntity(3);
  board.SetEntityInCell(near, board[0]);
  board.SetEntityInCell(far, board[3]);
  board.AddEquipment(relic);
  EXPECT_EQ(near->GetDistance(*far), 3);
  // A relic has no position, so there is no distance to count and the result is -1.
  EXPECT_EQ(near->GetDistance(*relic), -1);
}

TEST_F(BoardTest, GrowsUnderWalks) {
  Board board({2, 2}, 1);
  board.SetEntityInCell(MakeEntity(1), board[{1, 1}]);
  const auto grow = [&board](std::int32_t size) {
    // Does nothing once the size is reached, so the loops can call it in each round and grow the
    // board only once.
    if (board.Size().x < size) board.GrowBoard({size, size});
  };
  std::string places;
  for (const Cell& cell : board.GetCellsInRow(1)) {
    grow(3);
    // The cell is read after the board has grown, so the reference must have survived that.
    places += Places(std::span(&cell, 1));
  }
  // The row had two cells when the walk began. The new cell 21 is not visited.
  EXPECT_EQ(places, "0111");
  // The entity is still at x 1, y 1, although the index of that cell has gone from 3 to 4.
  EXPECT_EQ(Ids(board.GetAdjacentEntities(board[0], 1, false)), std::vector{1});

  // If the board grows during the loop, the loop also visits the new neighbours.
  places.clear();
  for (const Cell& cell : board.GetAdjacentCells(board[{2, 2}], 1, false)) {
    grow(4);
    places += Places(std::span(&cell, 1)) + " ";
  }
  // Without the growth, only 11, 12 and 21 would be neighbours of the corner.
  EXPECT_EQ(places, "11 12 13 21 23 31 32 33 ");

  board.AddEquipment(MakeEntity(2));
  board.AddEquipment(MakeEntity(3));
  std::vector<std::int32_t> ids;
  for (const IEntityDecorator& entity : board.CurrentEntities()) {
    ids.push_back(entity.WrappedEntity().InstanceId);
    // Entity 2 is the first relic, so the board grows when the walk has already left the cells.
    // The second relic must still follow, and nothing may come twice.
    if (ids.back() == 2) grow(5);
  }
  EXPECT_THAT(ids, testing::ElementsAre(1, 2, 3));
}

TEST_F(BoardTest, RefusesPlacesAndSizesThatItCannotHave) {
  Board board({2, 2}, 1);
  EXPECT_ANY_THROW(board[4]);
  EXPECT_ANY_THROW(board[-1]);
  // Wider but lower: a board may not shrink in either direction, and the refused call leaves the
  // size alone.
  EXPECT_ANY_THROW(board.GrowBoard({3, 1}));
  EXPECT_EQ(board.Size(), (SimpleVector2Int{2, 2}));
  // Both products mislead: -1 times -1 is 1, and 65536 times 65536 is 2^32, which does not fit
  // into 32 bits.
  EXPECT_ANY_THROW(Board({-1, -1}, 1));
  EXPECT_ANY_THROW(Board({65536, 65536}, 1));
}

TEST_F(BoardTest, PlacesAnEntityOnlyIntoAnEmptyCell) {
  Board board({1, 1}, 1);
  Cell& cell = board[0];
  const auto first = MakeEntity(1);
  const auto second = MakeEntity(2);
  board.SetEntityInCell(first, cell);
  EXPECT_THROW(board.SetEntityInCell(second, cell), platform::Exception);
  // The refused entity leaves no trace: the cell keeps the first one, and the second has no
  // container.
  EXPECT_EQ(cell.Entity, first);
  EXPECT_FALSE(second->Container);

  board.SetEntityInCell(nullptr, cell);
  EXPECT_FALSE(cell.Entity);
  EXPECT_EQ(first->Container.Get(), &cell);  // still the cell where it was
  // Emptying the cell did not clear the entity's side of the link. Passing no cell does.
  board.SetEntityInCell(first, nullptr);
  EXPECT_FALSE(first->Container);
}

TEST_F(BoardTest, ListsWildCardsAsOftenAsTheyArePlaced) {
  const TestSymbol wild("Joker", Components<IdentifierWildCardComponent>());
  Board board({2, 1}, 1);
  const auto joker = Make<TestEntity>(1, wild);
  board.SetEntityInCell(MakeEntity(2), board[0]);
  board.SetEntityInCell(joker, board[1]);
  // Emptying the cell does not take the joker off the list, and placing it again adds it a second
  // time.
  board.SetEntityInCell(nullptr, board[1]);
  board.SetEntityInCell(joker, board[1]);
  EXPECT_THAT(board.GetAllIdentityWildCards(), testing::ElementsAre(joker, joker));
}

TEST(CellGains, RoundsUpAndStopsAtALimit) {
  // 3 times 1.5 is 4.5 and becomes 5. A base of -5 stays as it is in spite of its multiplier. The
  // upper limit is that of 32 bits, the lower one that of 64 bits.
  const struct {
    CellGains Gains;
    std::int64_t Expected;
  } cases[] = {
      {{3, 1.5f}, 5},
      {{10, 0.25f}, 3},
      {{1, 0.5f}, 1},
      {{0, 5}, 0},
      {{-5, 3}, -5},
      {{2'000'000'000, 2}, 2'147'483'647},
      {{1, std::numeric_limits<float>::infinity()}, 2'147'483'647},
      {{1, -1e30f}, std::numeric_limits<std::int64_t>::min()},
  };
  for (const auto& [gains, expected] : cases) EXPECT_EQ(gains.CalculatedResult(), expected) << gains.ToString();
}

TEST_F(BoardTest, IsAllAdjacentWithinTheLargestRadius) {
  Board board({3, 3}, 1);
  // Adding this radius to the coordinate 1 would overflow, yet the result has to be the 8
  // neighbours of the centre.
  auto cells = board.GetAdjacentCells(board[4], std::numeric_limits<std::int32_t>::max(), false);
  EXPECT_EQ(std::ranges::distance(cells.begin(), cells.end()), 8);
}

TEST_F(BoardTest, AddsUpWhatCellsAndRelicsEarned) {
  constexpr std::int64_t largest = std::numeric_limits<std::int64_t>::max();
  constexpr std::int64_t lowest = std::numeric_limits<std::int64_t>::min();
  // 5, 7 and 3 make 15, and 15 times 1.5 is 22.5, which becomes 23. A base of 2'000'000'000 is
  // below the limit of a single cell, so only the board's multiplier takes the total out of range.
  // The limits here are those of 64 bits, and a negative total is multiplied too.
  const struct {
    std::int64_t Cell;
    std::int64_t OtherCell;
    std::int64_t Relic;
    float BoardMultiplier;
    std::int64_t Expected;
  } cases[] = {
      {0, 0, 0, 1, 0},
      {5, 7, 3, 1.5f, 23},
      {(1 << 24) + 1, 0, 0, 1, 1 << 24},  // passes through single precision
      {lowest, -1, 0, 0, largest},        // leaves the range, and no multiplier counts any more
      {2'000'000'000, 0, 0, 1e20f, largest},
      {-2'000'000'000, 0, 0, 1e20f, lowest},
  };
  for (const auto& [cell, otherCell, relic, boardMultiplier, expected] : cases) {
    Board board({2, 1}, 1);
    board.AddEquipment(MakeEntity(1));
    board[0].Gains.BaseValue = cell;
    board[1].Gains.BaseValue = otherCell;
    board.Relics()[0]->Gains.BaseValue = relic;
    board.EntireBoardMultiplier = boardMultiplier;
    EXPECT_EQ(board.CalculateTotalGain(), expected) << cell;
  }
}

}  // namespace

}  // namespace engine
