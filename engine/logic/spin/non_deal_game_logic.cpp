/*
 * Carries out item effects while no spin runs, behind the same interface that systems call during
 * one. CreateScratchContext wraps a game context in a spin context that has the shared controller
 * as its logic, so effects started with that context end up in these overrides. Value gains,
 * history rows and resolving others are refused, while the other effects reach through the context
 * to the game. TransformEntity calls CreateScratchContext again to run the OnCreated phase of the
 * new wrapper.
 */
#include "engine/logic/spin/non_deal_game_logic.h"

#include "engine/logic/spin/entity_factory.h"
#include "engine/logic/spin/game_board_controller.h"
#include "engine/model/board/entity_decorator.h"
#include "engine/model/context/spin_context.h"
#include "engine/model/events/game_events.h"
#include "engine/model/run/game.h"
#include "platform/core/exception.h"

namespace engine {

using platform::Ptr;

namespace {

// The default argument is evaluated at the call, so the exception names the override that refused
// and not this helper.
[[noreturn]] void Refuse(std::source_location where = std::source_location::current()) {
  throw platform::Exception("This effect needs a spin", where);
}

}  // namespace

IGameLogicController& NonDealGameLogicController::Instance() {
  static NonDealGameLogicController instance;
  return instance;
}

// Drops the event instead of refusing it, so an effect that registers one without asking
// WritesEvents first can still go on.
void NonDealGameLogicController::RegisterEvent(IGameSpinContext&, platform::Ref<const IGameEvent>) {}
void NonDealGameLogicController::RegisterHistoryRow(const CellHistoryRow&) { Refuse(); }
void NonDealGameLogicController::AddValueGain(IGameSpinContext&, IBoardContainer&, std::int64_t, bool) { Refuse(); }
void NonDealGameLogicController::MultiplyGain(IGameSpinContext&, IBoardContainer&, float) { Refuse(); }
void NonDealGameLogicController::TryResolveOthers(IGameSpinContext&, IEntityDecorator&) { Refuse(); }

void NonDealGameLogicController::AddToEntityCounter(IGameSpinContext& context, std::int32_t toAdd, bool) {
  context.Target()->WrappedEntity().AddToCounter(toAdd);
}

void NonDealGameLogicController::IncreaseLuck(IGameSpinContext& context, float amount) {
  context.Game()->PickerLuckData.IncreaseLuck(amount);
}

// The spawn position is ignored, since the new entity is put in no cell here.
Ptr<IEntityDecorator> NonDealGameLogicController::CreateEntity(IGameSpinContext& context,
                                                               const SymbolMetadataReferences& references,
                                                               const std::optional<SimpleVector2Int>&) {
  return context.Container().GetInstance<EntityFactory>().Create(context, references);
}

// Returns null without a target, and the unchanged target if the inventory has no symbol with its
// instance id. Otherwise the inventory's symbol gets the new id in place and a new wrapper is
// returned.
Ptr<IEntityDecorator> NonDealGameLogicController::TransformEntity(IGameSpinContext& context,
                                                                  const platform::Guid& newMetadataId) {
  const Ptr<IEntityDecorator> target = context.Target();
  if (!target) return nullptr;
  const Ptr<Symbol> symbol = context.Game()->Inventory.GetSymbolByInstanceId(target->InstanceId());
  if (!symbol) return target;
  symbol->References.SetEntityId(newMetadataId);
  IEntityDecorator& transformed = context.Container().GetInstance<EntityFactory>().Wrap(*symbol);
  // Linked before OnCreated runs, so effects of that phase can already get from the old wrapper to
  // the new one.
  target->Successor = transformed;
  transformed.TryActivate(ComponentLifecycleType::OnCreated,
                          CreateScratchContext(context).CreateNewContext(transformed, transformed));
  return transformed;
}

void NonDealGameLogicController::Destroy(IGameSpinContext& context, Ptr<IEntityDecorator> toDestroy) {
  // Entities that are not a Symbol are left alone without an error. The argument itself must not
  // be null.
  if (const auto symbol = platform::As<const Symbol>(toDestroy->WrappedEntity())) {
    context.Container().GetInstance<GameBoardController>().RemoveSymbol(context, *symbol);
  }
}

IGameSpinContext& CreateScratchContext(const IGameContext& context) {
  return context.Container().GetInstance<GameSpinContextProvider>().CreateFromGameContext(
      context, NonDealGameLogicController::Instance());
}

// The entity becomes both source and target, so its effects act on itself unless they choose
// another target.
IGameSpinContext& CreateScratchContext(const IGameContext& context, BaseEntity& entity) {
  IEntityDecorator& inPlay = context.Container().GetInstance<EntityFactory>().Wrap(entity);
  return CreateScratchContext(context).CreateNewContext(inPlay, inPlay);
}

}  // namespace engine
