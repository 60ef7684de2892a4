/*
 * Walks, searches and edits a small inventory that holds an empty symbol slot, an inactive relic
 * and an id used twice. Separate tests follow the id counter through saving and cloning and read
 * lists containing null.
 */
#include "engine/model/run/inventory.h"

#include "platform/core/exception.h"
#include "platform/core/json.h"

namespace engine {

namespace {

using platform::Make;
using platform::Ref;
using testing::ElementsAre;

template <class T>
Ref<T> WithId(std::int32_t id) {
  auto entity = Make<T>();
  entity->InstanceId = id;
  return entity;
}

// Reads ids through the walk itself, so the result shows both which entities it yields and in what
// order.
template <class Walk>
std::vector<std::int32_t> IdsOf(const Walk& walk) {
  std::vector<std::int32_t> ids;
  for (const auto& entity : walk) ids.push_back(entity.InstanceId);
  return ids;
}

class RunInventory : public testing::Test {
 protected:
  RunInventory() {
    Owned.Symbols() = {WithId<Symbol>(1), nullptr, WithId<Symbol>(2)};
    // Relic 2 shares its id with a symbol, so a lookup by id reveals which list is searched first.
    Owned.Relics() = {WithId<Relic>(3), WithId<Relic>(4), WithId<Relic>(2)};
    Owned.Relics()[1]->InEffect = false;
  }
  Inventory Owned;
};

TEST_F(RunInventory, PassesOverEmptySlotsAndRelicsOutOfEffect) {
  EXPECT_THAT(IdsOf(Owned.GetSymbols()), ElementsAre(1, 2));
  EXPECT_THAT(IdsOf(Owned.GetRelics()), ElementsAre(3, 2));
  EXPECT_THAT(IdsOf(Owned.GetAllEntities(/*checkForInEffect=*/false)), ElementsAre(1, 2, 3, 4, 2));
  EXPECT_THAT(IdsOf(Owned.GetAllEntities(/*checkForInEffect=*/true)), ElementsAre(1, 2, 3, 2));
}

TEST_F(RunInventory, CanChangeDuringAWalk) {
  std::vector<std::int32_t> visited;
  for (const BaseEntity& entity : Owned.GetAllEntities(false)) {
    // The id is read before the erase below, which may release the entity.
    visited.push_back(entity.InstanceId);
    if (visited.size() == 1) Owned.Symbols().erase(Owned.Symbols().begin());
    // The new symbol is visited before the relics, so the walk must read the list's current size
    // instead of one taken at the start.
    if (visited.size() == 2) Owned.Symbols().push_back(WithId<Symbol>(9));
  }
  EXPECT_THAT(visited, ElementsAre(1, 2, 9, 3, 4, 2)) << "the empty slot moved up and was passed over";
}

TEST_F(RunInventory, FindsEntitiesByTheirNumbers) {
  // Relic 4 is out of effect, yet a lookup by id still finds it.
  EXPECT_EQ(Owned.GetRelic(4), Owned.Relics()[1]);
  EXPECT_EQ(Owned.GetEntityByInstanceId(3), Owned.Relics()[0]);
  EXPECT_EQ(Owned.GetEntityByInstanceId(2), Owned.Symbols()[2]) << "symbols first";
  EXPECT_FALSE(Owned.GetEntityByInstanceId(5));
}

TEST_F(RunInventory, ClosesUpWhereASymbolIsRemoved) {
  // Holding the symbol here keeps it alive after its removal, so the second call can still refer
  // to it.
  const Ref<Symbol> first = Owned.Symbols()[0];
  EXPECT_TRUE(Owned.RemoveSymbol(*first));
  EXPECT_FALSE(Owned.RemoveSymbol(*first));
  EXPECT_EQ(Owned.Symbols().size(), 2u);
  // Null is an error and must not be taken as a request to remove the empty slot.
  EXPECT_THROW(Owned.RemoveSymbol(nullptr), platform::Exception);
}

TEST(Inventory, NeverHandsOutANumberTwice) {
  Inventory inventory;
  EXPECT_EQ(inventory.GenerateNextInstanceId(), 1);
  EXPECT_EQ(inventory.GenerateNextInstanceId(), 2);
  Inventory read;
  // The counter is part of the save. Restarting it at 1 would give new entities ids that loaded
  // ones already carry.
  platform::ReadJson(platform::WriteJson(inventory), read);
  EXPECT_EQ(read.GenerateNextInstanceId(), 3);
  EXPECT_EQ(inventory.Clone().GenerateNextInstanceId(), 3);
}

TEST(Inventory, DropsARelicThatASaveHasLost) {
  Inventory read;
  // Null means different things in the two lists: a symbol slot may be empty and keeps its
  // position, while a relic entry without a relic is dropped.
  platform::ReadJson(R"({"_relics": [null], "_symbols": [null]})", read);
  EXPECT_TRUE(read.Relics().empty());
  EXPECT_EQ(read.Symbols().size(), 1u) << "an empty slot";
}

}  // namespace

}  // namespace engine
