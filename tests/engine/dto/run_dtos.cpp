/*
 * Checks how the relics and symbols of a run are mapped for display, from the inventory and from
 * the board. The fixture gives both tests the same three relics, of which just the last is known
 * to content and owned by the player. The inventory leaves the other two out, while the board
 * keeps their places as nulls, since there a position has a meaning.
 */
#include "engine/dto/board_dto.h"
#include "engine/dto/inventory_dto.h"
#include "engine/model/board/board.h"
#include "tests/support/relic_bench.h"
#include "tests/support/test_entity.h"

namespace engine {

namespace {

using platform::Guid;
using platform::Make;

// The run has three relics. The player owns the last two, and content no longer has the second.
struct RunDtos : testing::Test, RelicBench {
  RunDtos() {
    const auto power = Make<IntRelicParameter>();
    power->Id = "Power";
    power->Options = {10, 20, 30};
    RelicEntityMetadata& known = AddRelic(HeroType::Knight);
    known.RelicParameters = {power};
    const Guid unowned = AddRelic(HeroType::Knight).Id, lost = Guid::New();
    Own(lost, 0);
    Own(known.Id, 1);
    // The usable relic comes last, so skipping the others by mistake would shift it on the board.
    for (const Guid& id : {unowned, lost, known.Id}) {
      Relics.emplace_back(Make<Relic>(RelicMetadataReferences(id)))->InstanceId =
          Game->Inventory.GenerateNextInstanceId();
    }
  }

  void ExpectTheLastRelic(const InGameEquipmentEntityDTO& dto) {
    EXPECT_EQ(dto.InstanceId, Relics.back()->InstanceId);
    // The player owns the relic at level 1, and levels count from 0, so the second of 10, 20 and
    // 30 applies.
    EXPECT_EQ(dto.Parameters.At("Power"), platform::Value(20));
  }

  std::vector<platform::Ref<Relic>>& Relics = Game->Inventory.Relics();
};

TEST_F(RunDtos, TheInventoryKeepsEmptySlotsAndLeavesUnknownRelicsOut) {
  // An empty slot becomes a null entry, which keeps the symbol after it at index 1.
  Game->Inventory.AddEmptySymbol();
  const InstanceId symbol = OwnNewSymbol().InstanceId;

  const InventoryDTO dto = InventoryDTO::Create(Game->Inventory, Player, Get<GameMetadataController>());

  ASSERT_EQ(dto.Symbols.size(), 2u);
  EXPECT_FALSE(dto.Symbols[0]);
  EXPECT_EQ(dto.Symbols[1]->InstanceId, symbol);
  ASSERT_EQ(dto.ActiveEquipment.size(), 1u);
  ExpectTheLastRelic(*dto.ActiveEquipment[0]);
}

TEST_F(RunDtos, TheBoardKeepsThePlacesOfCellsAndRelics) {
  Board board({3, 2}, 4);
  // Cells are listed row by row, so in a board 3 wide this one has index 1 * 3 + 2 = 5.
  board[{2, 1}].Gains.BaseValue = 5;
  for (const auto& relic : Relics) {
    board.AddEquipment(Make<TestEntity>(*relic, nullptr, EntityGameComponentController::Empty()));
  }
  board.Relics().back()->Gains = {3, 2};
  board.AddEquipment(Make<TestEntity>(*Relics.back(), nullptr, EntityGameComponentController::Empty()));
  // Empties the fourth place again. It has to stay in the list as a null, though its relic was a
  // usable one.
  board.SetEntityInCell(nullptr, board.Relics().back());

  const BoardDTO dto = BoardDTO::Create(board, Player, Get<GameMetadataController>());

  ASSERT_EQ(dto.Cells.size(), 6u);
  EXPECT_EQ(dto.Cells[5].Gains.CalculatedResult, 5);
  EXPECT_EQ(dto.SpinAmountInvested, 4);
  using testing::IsFalse;
  ASSERT_THAT(dto.Equipment, testing::ElementsAre(IsFalse(), IsFalse(), testing::IsTrue(), IsFalse()));
  const RelicCellDTO& relic = *dto.Equipment[2];
  ExpectTheLastRelic(*relic.EquipmentData);
  // Both members must point to one object, not to two equal ones.
  EXPECT_EQ(relic.Item.Get(), relic.EquipmentData.Get());
  EXPECT_EQ(relic.Gains.CalculatedResult, 6);
}

}  // namespace

}  // namespace engine
