/*
 * Checks which parts of a mapped cell are fixed and which stay connected to it. The gains are
 * those of the moment of mapping, while the history is shared, so a row added later still appears.
 */
#include "engine/model/board/cell_dto.h"

#include "engine/model/board/cell.h"
#include "engine/model/board/cell_history.h"
#include "engine/model/entity/entity_dto.h"
#include "tests/support/test_content.h"
#include "tests/support/test_entity.h"

namespace engine {

namespace {

TEST(CellDTO, KeepsTheGainsOfItsMomentAndGetsLaterHistory) {
  const TestSymbol lantern("Lantern");
  Cell cell({2, 1});
  cell.Entity = platform::Make<TestEntity>(7, lantern);
  cell.Gains = {3, 1.5f};
  const CellDTO shown = CellDTO::Map(cell);
  cell.Gains.BaseValue = 100;
  cell.History()->Add(HistoryRowDTO::Map(CellHistoryRow::CreateMultiply(nullptr, 2, cell.Entity)));

  EXPECT_EQ(shown.Item->InstanceId, 7);
  EXPECT_EQ(shown.Positon, (SimpleVector2Int{2, 1}));
  // The new BaseValue of 100 does not show. 3 times 1.5 is 4.5, rounded up to 5.
  EXPECT_EQ(shown.Gains.ToString(), "3 * 1.5 = 5");
  ASSERT_EQ(shown.History->History().size(), 1u);
  const HistoryRowDTO& row = shown.History->History()[0];
  EXPECT_EQ(row.Type, CellHistoryRow::RowType::Multiplier);
  // The row was created without an actor, which is shown as the empty id.
  EXPECT_EQ(row.Actor, InstanceId::EmptyId);
  EXPECT_EQ(row.Target, 7);
  EXPECT_EQ(row.Value, 2);

  BaseEntityContainer empty;
  EXPECT_FALSE(CellDTO::Map(empty).Item);
  EXPECT_FALSE(CellDTO::Map(empty).Positon);
}

}  // namespace

}  // namespace engine
