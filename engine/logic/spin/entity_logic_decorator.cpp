/*
 * Guards how an entity's components are run. TryActivate drops calls for destroyed entities and
 * catches errors, while Activate filters out repeats: Other runs once per target, and the other
 * phases once in total. In the Self phase, a symbol in a container first gets its base value, and
 * then its components run. The record of what has run lives in the decorator, not in the wrapped
 * entity.
 */
#include "engine/logic/spin/entity_logic_decorator.h"

#include <fmt/format.h>

#include "engine/config/entities/symbol_metadata.h"
#include "engine/foundations/debug.h"
#include "engine/logic/spin/game_logic.h"
#include "engine/logic/spin/nesting.h"
#include "engine/model/board/cell_history.h"
#include "engine/model/context/spin_context.h"

namespace engine {

EntityLogicDecorator::EntityLogicDecorator(BaseEntity& toWrap, const IEntityMetadataReferences& references,
                                           IGameMetadataController& content)
    : IEntityDecorator(toWrap, references.FindRecord(content), references.GetComponents(content)) {}

void EntityLogicDecorator::TryActivate(ComponentLifecycleType lifecycle, IGameSpinContext& context) {
  // OnDestroyed must therefore run before the state is set to Destroyed, or it is dropped here.
  if (State == SymbolStateType::Destroyed) return;
  try {
    Activate(lifecycle, context);
  } catch (...) {
    LogFailure(lifecycle, context);
  }
}

void EntityLogicDecorator::LogFailure(ComponentLifecycleType lifecycle, const IGameSpinContext& context) const {
  context.Container().GetInstance<IDebug>().Log(
      fmt::format("[EntityLogicDecorator] Exception while trying to activate {0} with lifecycle {1}: {2}",
                  WrappedEntity().ToString(), platform::NameOf(lifecycle), platform::DescribeCurrentException()),
      DebugMessageType::Exception);
}

void EntityLogicDecorator::Activate(ComponentLifecycleType lifecycle, IGameSpinContext& context) {
  if (lifecycle == ComponentLifecycleType::Other) {
    // Without a container, as for a relic, meetings are not recorded, and a repeated call acts on
    // the same target again.
    if (Container && !IsFirstMeeting(context.Target()->InstanceId())) return;
  } else {
    if (_resolvedCycles & MaskOf(lifecycle)) return;
    // Marked before anything runs, so a nested call for the same phase returns at once, and a
    // phase that throws is not retried.
    _resolvedCycles |= MaskOf(lifecycle);
    if (Container && lifecycle == ComponentLifecycleType::Self) ResolveSelf(context);
  }
  // OnDestroyed always executes, because it also changes the active component of the destroyer's context.
  auto& systems = context.Container().GetInstance<IGameSystemsController>();
  if (!Components().ActsIn(lifecycle, systems) && lifecycle != ComponentLifecycleType::OnDestroyed) return;
  const Nesting nesting;
  Components().Execute(lifecycle, context, systems);
}

bool EntityLogicDecorator::IsFirstMeeting(engine::InstanceId target) {
  // Id 511 is the last one with a bit, and 512 goes to the list. A negative id becomes a huge
  // number in the cast, so it goes to the list too.
  if (const auto number = static_cast<std::size_t>(target.Id); number < _resolvedLowNumbers.size()) {
    if (_resolvedLowNumbers[number]) return false;
    _resolvedLowNumbers[number] = true;
    return true;
  }
  if (std::ranges::find(_resolvedOtherSymbols, target) != _resolvedOtherSymbols.end()) return false;
  _resolvedOtherSymbols.push_back(target);
  return true;
}

void EntityLogicDecorator::ResolveSelf(IGameSpinContext& context) {
  const auto symbol = platform::As<const Symbol>(WrappedEntity());
  const auto metadata = platform::As<const SymbolEntityMetadata>(FindMetadata());
  if (!symbol || !metadata) return;
  const std::int32_t value = metadata->GetBaseValue(symbol->References.IsUpgraded()).Get(context);
  IGameLogicController& logic = context.Logic();
  logic.AddValueGain(context, *Container, value, /*logInHistory=*/false);
  // The value has been added in any case; only the history row depends on whether events are
  // written.
  if (!logic.WritesEvents()) return;
  if (const auto row = CellHistoryRow::CreateBaseWorth(context.Target(), value)) logic.RegisterHistoryRow(*row);
}

std::string EntityLogicDecorator::ToString() const {
  return fmt::format("{0}: {1}, Type: {2}", "InstanceId", InstanceId().ToString(),
                     FindMetadata() ? EntityMetadata().Name : "");
}

std::optional<SimpleVector2Int> PositionOf(platform::Ptr<const IEntityDecorator> entity) {
  return entity && entity->Container ? entity->Container->Position() : std::nullopt;
}

IEntityDecorator& GetEntityOrEmpty(IBoardContainer& container, const IGameContext& context) {
  if (container.Entity) return *container.Entity;
  const auto nothing = platform::Make<Symbol>();
  nothing->InstanceId = InstanceId::EmptyId;
  IGameContainer& services = context.Container();
  IEntityDecorator& standIn = services.GetInstance<GameSpinContextProvider>().Keep(
      platform::Make<EntityLogicDecorator>(*nothing, services.GetInstance<IGameMetadataController>()));
  standIn.Container = container;
  return standIn;
}

}  // namespace engine
