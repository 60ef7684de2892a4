/*
 * Tests the mirror of the symbols and relics on the board. The fixture subscribes to its changes
 * and writes each one down as a word and an instance id, with a mark if the symbol has a position
 * at that moment. Tests send answers or a new spin, take what was heard, and so check both what is
 * announced and what can still be looked up during the announcement.
 */
#include <fmt/core.h>

#include "engine/dto/board_dto.h"
#include "engine/model/events/game_events.h"
#include "tests/client/integration/mirrors/mirrors_bench.h"

namespace client {

using namespace platform;
using testing::ElementsAre;
using testing::IsEmpty;

struct BoardMirror : MirrorsBench {
  BoardMirror() {
    Hear("add", Board.Symbols().ObserveAdd());
    Hear("remove", Board.Symbols().ObserveRemove());
    Hear("replace", Board.Symbols().ObserveReplace());
    Hear("relic", Board.Equipments().ObserveReplace());
    Board.SymbolRemovedVisually().Subscribe([this](int id) { Note("visually", id); }).Detach();
    Board.SymbolRemovedCompletely().Subscribe([this](int id) { Note("completely", id); }).Detach();
    Board.Initialize();
  }

  template <class Change>
  void Hear(const char* what, const Observable<Change>& changes) {
    changes.Subscribe([this, what](const Change& change) { Note(what, change.Key); }).Detach();
  }
  void Note(const char* what, int id) {
    // Looks the position up during the notification, which is how a test can tell that a removed
    // symbol is still placed.
    Heard.push_back(fmt::format("{} {}{}", what, id, Board.GetSymbolPosition(id) ? " placed" : ""));
  }
  std::vector<std::string> TakeHeard() { return std::exchange(Heard, {}); }

  template <class T = engine::InGameEntityDTO>
  Ref<T> Entity(int id, std::string_view item, int counter = 0) const {
    const auto entity = Make<T>();
    entity->InstanceId = id;
    entity->MetadataReferences.EntityId = IdOf(item);
    entity->Counter = counter;
    entity->IsInEffect = true;
    return entity;
  }
  void Answer(const std::vector<Ref<engine::InGameEntityDTO>>& symbols) { Board.Update(symbols, {}); }
  void Own(std::string_view relic, int level) {
    engine::EquipmentMetaInstanceDTO meta;
    meta.TypeId = IdOf(relic);
    meta.Level = level;
    meta.ReplicasAmount = 5;
    // Each of the three levels costs 2 replicas and 30 coins, against the 5 replicas owned.
    meta.LevelUpCosts = {{2, 30}, {2, 30}, {2, 30}};
    Equipment.Relics.Set(meta.TypeId, EquipmentInstance::CreateForMetaInstance(meta, Content));
  }

  std::vector<std::string> Heard;
  SpinContext Board{{Content, Equipment}};
};

TEST_F(BoardMirror, TellsOnlyOfWhatHasChanged) {
  Answer({Entity(1, "duck"), nullptr, Entity(2, "frog")});
  EXPECT_THAT(TakeHeard(), ElementsAre("add 1", "add 2"));
  // New objects with the same content: the comparison goes by values, so nothing is announced.
  Answer({Entity(1, "duck"), Entity(2, "frog")});
  EXPECT_THAT(TakeHeard(), IsEmpty());

  const auto upgraded = Entity(2, "frog");
  upgraded->MetadataReferences.IsUpgraded = true;
  Answer({Entity(1, "duck", 3), upgraded});
  EXPECT_THAT(TakeHeard(), ElementsAre("replace 1", "replace 2"));
  EXPECT_EQ(Board.GetSymbol(1)->Counter, 3);
  EXPECT_TRUE(Board.GetSymbol(2)->IsUpgraded);
}

TEST_F(BoardMirror, RemembersAVanishedSymbolUntilTheNextSpin) {
  Board.AddSymbol(*Entity(1, "duck"), {{2, 0}});
  Board.AddSymbol(*Entity(-4, "frog"));
  // An empty answer removes symbol 1 but leaves -4, which goes with the next spin. Symbol 1 keeps
  // its position and can be found with withDestroyed until that spin announces its complete
  // removal.
  Answer({});
  EXPECT_THAT(TakeHeard(), ElementsAre("add 1 placed", "add -4", "remove 1 placed", "visually 1 placed"));
  EXPECT_FALSE(Board.GetSymbol(1));
  EXPECT_TRUE(Board.GetEntity(1, /*withDestroyed=*/true));

  Board.UpdateFromNewSpin({}, nullptr, nullptr, false, nullptr, 1);
  EXPECT_THAT(TakeHeard(), ElementsAre("remove -4", "completely 1 placed"));
  EXPECT_FALSE(Board.GetEntity(1, /*withDestroyed=*/true));
  EXPECT_FALSE(Board.GetSymbolPosition(1));
}

TEST_F(BoardMirror, TransformsASymbolOnceAndKeepsItsNewKind) {
  int transformations = 0;
  const Subscription playback = Board.SymbolTransformed().Subscribe([&](const auto& event) {
    ++transformations;
    // The handler swaps the kind itself. The repeated answer must then find the kind already right
    // and not announce it again; the counter of 2 comes from the answer.
    Board.ReplaceSymbolType(1,
                            Make<SymbolInstance>(1, 0, *Content.GetSymbol(event->NewMetadataId), std::nullopt, false));
  });
  Answer({Entity(1, "duck_egg")});
  Answer({Entity(1, "duck", 2)});
  Answer({Entity(1, "duck", 2)});
  EXPECT_EQ(transformations, 1);
  EXPECT_EQ(Board.GetSymbol(1)->Asset.FileStem(), "duck");
  EXPECT_EQ(Board.GetSymbol(1)->Counter, 2);
}

TEST_F(BoardMirror, FindsCellsOnlyOnTheLastSpinsBoard) {
  EXPECT_FALSE(Board.GetHistory({0, 0}));
  engine::BoardDTO board;
  board.Size = {3, 2};
  board.Cells.resize(6);
  // Cells lie row by row: x 1 and y 1 on a board 3 wide give index 1 * 3 + 1 = 4.
  board.Cells[4] = {Entity(7, "duck"), {}, nullptr, {{1, 1}}};
  board.Equipment.resize(1);
  engine::InventoryDTO inventory;
  inventory.Symbols = {board.Cells[4].Item};
  Board.UpdateFromNewSpin(inventory, board, board, false, nullptr, 2);

  EXPECT_THAT(TakeHeard(), ElementsAre("add 7 placed"));
  EXPECT_EQ(Board.GetHistory({1, 1})->Cell->Item, board.Cells[4].Item);
  EXPECT_EQ(Board.GetHistory({1, 1})->SpinAmountUsed, 2);
  // Each coordinate needs its own check. By index alone, {3, 0} would be 3 and {-1, 1} would be 2,
  // both real cells of another row, while {0, 2} would be 6, past the end.
  for (const engine::SimpleVector2Int outside : {engine::SimpleVector2Int{3, 0}, {0, 2}, {-1, 1}}) {
    EXPECT_FALSE(Board.GetHistory(outside)) << outside.ToString();
  }
}

TEST_F(BoardMirror, FollowsARelicThatIsUpgradedDuringTheRun) {
  Own("creel", 0);
  Own("pennant", 0);
  Board.Update({}, {Entity<engine::InGameEquipmentEntityDTO>(9, "creel", 4)});
  Own("creel", 1);
  // The pennant is owned but not in the run, so its upgrade is not heard. The creel is replaced at
  // level 1 and keeps its counter and its place in the panel.
  Own("pennant", 1);

  EXPECT_THAT(TakeHeard(), ElementsAre("relic 9"));
  const auto relic = Board.GetEquipment(9);
  EXPECT_EQ(relic->EquipmentLevelIndex(), 1);
  EXPECT_EQ(relic->Counter, 4);
  EXPECT_EQ(relic->RelicPanelIndex(), 0);
}

TEST_F(BoardMirror, CountsTheLevelsThatBothReplicasAndCoinsPayFor) {
  Own("creel", 0);
  const EquipmentInstance& relic = *Equipment.Relics.At(IdOf("creel"));
  EXPECT_EQ(relic.GetUpgradeAbleAmount(29), 0);
  EXPECT_EQ(relic.GetUpgradeAbleAmount(30), 1);
  // With 100 coins, 3 levels at 90 would be affordable, but 5 replicas pay for just 2. That gives
  // 2 * 2 = 4 replicas and 2 * 30 = 60 coins.
  EXPECT_EQ(relic.MaxLevelUpReplicaCost(100), 4);
  EXPECT_EQ(relic.MaxLevelUpSoftCurrencyCost(100), 60);
}

}  // namespace client
