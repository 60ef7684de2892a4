/*
 * Takes symbols out of the run at three scopes: the spin's target, the members of an entity group,
 * or the whole symbol list of the inventory. Destroying on the board goes through the spin's game
 * logic, while group members still found in the inventory afterwards go through
 * GameBoardController. The last action clears the list directly and involves neither.
 */
#include "engine/logic/nodes/actions/destroy.h"

#include "engine/foundations/game_container.h"
#include "engine/logic/spin/game_board_controller.h"
#include "engine/logic/spin/game_logic.h"
#include "engine/model/board/board.h"
#include "engine/model/board/entity_decorator.h"
#include "engine/model/run/game.h"
#include "platform/core/description.h"

namespace engine {

using platform::Description;
using platform::Object;
using platform::Ptr;

bool DestroyAction::TryExecuteInternal(IGameSpinContext& context) const {
  context.Logic().Destroy(context, context.Target());
  return true;
}

void DestroyAction::Describe(Description<DestroyAction>& type) {
  type.Named("Varnhold.GameLogic.Logic.Nodes.Actions.DestroyAction", "Varnhold.GameLogic").Base<BaseSpinAction>();
}

bool DestroyAllEntitiesOfTypeAction::TryExecuteInternal(const IGameContext& context, SourceType) const {
  IGameSpinContext& spin = SpinContextOf(context);
  // Evaluated once, before anything is destroyed, so both passes below work on the same group even
  // if the provider's answer would change as symbols disappear.
  const platform::Ref<const EntityGroup> doomed = EntityTypesProvider->Get(context);
  bool didAct = false;
  for (IEntityDecorator& entity : spin.Board()->CurrentEntities()) {
    if (!doomed->Contains(entity.TypeId())) continue;
    spin.Logic().Destroy(spin, entity);
    didAct = true;
  }

  // Looks at the inventory only after the board pass, to find the members that are still there.
  // Their ids are gathered first because RemoveSymbol changes the inventory that this loop walks.
  platform::ScratchList<InstanceId> remaining;
  for (const BaseEntity& entity : context.Game()->Inventory.GetAllEntities(/*checkForInEffect=*/false)) {
    if (doomed->Contains(entity.TypeId())) remaining.push_back(entity.InstanceId);
  }
  for (const InstanceId id : remaining) {
    context.Container().GetInstance<GameBoardController>().RemoveSymbol(context, id);
  }
  // False only if the group matched nothing on the board and nothing in the inventory; one match
  // in either place is enough.
  return didAct || !remaining.empty();
}

void DestroyAllEntitiesOfTypeAction::AssertSetupValidity(IAssertTool& assert, IGameContainer&,
                                                         Ptr<const Object> source) const {
  assert.IsNotNull(EntityTypesProvider, "", source);
}

void DestroyAllEntitiesOfTypeAction::Describe(Description<DestroyAllEntitiesOfTypeAction>& type) {
  type.Named("Varnhold.GameLogic.Logic.Nodes.DestroyAllEntitiesOfTypeAction", "Varnhold.GameLogic")
      .Member<&DestroyAllEntitiesOfTypeAction::EntityTypesProvider>("EntityTypesProvider");
}

bool DestroyAllSymbolsFromInventory::TryExecuteInternal(const IGameContext& context, SourceType) const {
  context.Game()->Inventory.Symbols().clear();
  return true;
}

void DestroyAllSymbolsFromInventory::AssertSetupValidity(IAssertTool& assert, IGameContainer&,
                                                         Ptr<const Object> source) const {
  // TryExecuteInternal does not look at the flag, so validation is where an unconfirmed action
  // gets reported.
  assert.IsTrue(_confirmAction,
                "ConfirmAction must be set to true; this action will destroy ALL SYMBOLS IN THE PLAYERS INVENTORY!",
                source);
}

void DestroyAllSymbolsFromInventory::Describe(Description<DestroyAllSymbolsFromInventory>& type) {
  type.Named("Varnhold.GameLogic.Logic.Nodes.DestroyAllSymbolsFromInventory", "Varnhold.GameLogic")
      .Member<&DestroyAllSymbolsFromInventory::_confirmAction>("_confirmAction");
}

}  // namespace engine
