/*
 * Changes symbols of the run: puts boosters on randomly drawn ones, upgrades the target, or turns
 * the source into another symbol. Each action works on the spin context it gets from
 * BaseSpinAction, finds services through that context's container, and returns false when it has
 * nothing to change. Boosts and upgrades go through the symbol's references together with the
 * signal controller, while a transformation is handed to the spin's logic. Setup checks cover the
 * providers that the bodies then use without a null test.
 */
#include "engine/logic/nodes/actions/change_entity.h"

#include <fmt/format.h>

#include <algorithm>
#include <functional>
#include <iterator>

#include "engine/config/entities/symbol_metadata.h"
#include "engine/config/game_metadata_controller.h"
#include "engine/config/lockers/content_locker_handler.h"
#include "engine/foundations/debug.h"
#include "engine/foundations/game_container.h"
#include "engine/foundations/random_provider.h"
#include "engine/foundations/signals.h"
#include "engine/logic/spin/entity_logic_decorator.h"
#include "engine/logic/spin/game_logic.h"
#include "engine/model/board/board.h"
#include "engine/model/board/entity_decorator.h"
#include "engine/model/events/game_events.h"
#include "engine/model/run/game.h"
#include "platform/core/description.h"

namespace engine {

using platform::Description;
using platform::Guid;
using platform::Object;
using platform::Ptr;
using platform::Ref;

namespace {

// The references keep the symbols alive, because boosting one symbol may remove the next one from the run.
platform::ScratchList<Ref<Symbol>> FindBoostable(const IGameSpinContext& context, bool requireAdjacency) {
  const auto& content = context.Container().GetInstance<GameMetadataController>();
  platform::ScratchList<Ref<Symbol>> boostable;
  const auto consider = [&](Ptr<Symbol> symbol) {
    // Neighbours that are not symbols arrive here as null. A symbol that already has a booster is
    // no candidate.
    if (!symbol || symbol->References.BoosterId()) return;
    const auto metadata = content.GetSymbolById(symbol->TypeId());
    if (metadata && metadata->IsBoostable) boostable.emplace_back(symbol.Get());
  };

  if (requireAdjacency) {
    const IEntityDecorator& source = *context.Source();
    if (platform::Is<Symbol>(source.WrappedEntity())) {
      // A source symbol without a container has no neighbours to offer, so the list stays empty
      // and nothing is boosted.
      if (!source.Container) return boostable;
      for (const IEntityDecorator& neighbour : context.Board()->GetAdjacentEntities(*source.Container, 1, false)) {
        consider(platform::As<Symbol>(neighbour.WrappedEntity()));
      }
      return boostable;
    }
    // After the message the search goes on to the whole inventory below, as it does without
    // RequireAdjacency.
    context.Container().GetInstance<IDebug>().Log(
        fmt::format("BoostRandomSymbolsAction: RequireAdjacency is set, but source is not a symbol (Source: {0})",
                    source.ToString()),
        DebugMessageType::Error);
  }
  for (Symbol& symbol : context.Game()->Inventory.GetSymbols()) consider(symbol);
  return boostable;
}

}  // namespace

bool BoostRandomSymbolsAction::TryExecuteInternal(IGameSpinContext& context) const {
  // Read once; zero or less ends the action before candidates are collected.
  const std::int32_t amount = SymbolsToBoost->Get(context);
  if (amount <= 0) return false;
  IGameContainer& services = context.Container();
  // The candidates are fixed before the first boost, so symbols that a boost adds to the run are
  // not drawn.
  const auto candidates = FindBoostable(context, RequireAdjacency);
  bool didAct = false;
  for (const Ref<Symbol>& symbol : services.GetInstance<IRandomProvider>().PickRandom(candidates, amount)) {
    const Guid booster = BoosterProvider->Get(context);
    // An empty id leaves this symbol as it is, and no other is drawn in its place. If three
    // symbols are picked and one gets such an id, two are boosted and the action still reports
    // success.
    if (booster == Guid()) continue;
    symbol->References.Boost(booster, context, services.GetInstance<GameSignalController>());
    didAct = true;
    // The boost above counts even when no event is written. The event is built from the source, so
    // it needs one.
    if (context.Source() && context.Logic().WritesEvents()) {
      context.Logic().RegisterEvent(
          context, platform::Make<SymbolBoostedEvent>(CreateEventSourceContext(context), symbol->InstanceId, booster));
    }
  }
  return didAct;
}

void BoostRandomSymbolsAction::AssertSetupValidity(IAssertTool& assert, IGameContainer&,
                                                   Ptr<const Object> source) const {
  assert.IsNotNull(BoosterProvider, "", source);
  assert.IsNotNull(SymbolsToBoost, "", source);
  assert.AssertIntegrity(BoosterProvider, source, false);
  assert.AssertIntegrity(SymbolsToBoost, source, false);
}

void BoostRandomSymbolsAction::Describe(Description<BoostRandomSymbolsAction>& type) {
  type.Named("Varnhold.GameLogic.Logic.Nodes.Actions.BoostRandomSymbolsAction", "Varnhold.GameLogic")
      .Base<BaseSpinAction>()
      .Member<&BoostRandomSymbolsAction::BoosterProvider>("BoosterProvider")
      .Member<&BoostRandomSymbolsAction::SymbolsToBoost>("SymbolsToBoost")
      .Member<&BoostRandomSymbolsAction::RequireAdjacency>("RequireAdjacency");
}

bool UpgradeSymbolAction::TryExecuteInternal(IGameSpinContext& context) const {
  const Ptr<IEntityDecorator> target = context.Target();
  if (!target || !target->FindMetadata()) return false;
  const Ptr<Symbol> symbol = platform::As<Symbol>(target->WrappedEntity());
  // An upgraded symbol counts as a failure, which lets a surrounding TryOrOtherwiseAction go on to
  // its alternative.
  if (!symbol || symbol->References.IsUpgraded()) return false;
  symbol->References.Upgrade(context, context.Container().GetInstance<GameSignalController>());
  return true;
}

void UpgradeSymbolAction::Describe(Description<UpgradeSymbolAction>& type) {
  type.Named("Varnhold.GameLogic.Logic.Nodes.Actions.UpgradeSymbolAction", "Varnhold.GameLogic").Base<BaseSpinAction>();
}

bool TransformSelfAction::TryExecuteInternal(IGameSpinContext& context) const {
  const Guid id = TransformTo->Get(context);
  IGameContainer& services = context.Container();
  const auto symbol = services.GetInstance<GameMetadataController>().GetSymbolById(id);
  // An id that belongs to no symbol fails here just like a locked symbol, before anything has
  // changed.
  if (!symbol || !services.GetInstance<ContentLockerHandler>().IsUnlocked(*symbol, *context.Player())) return false;
  // The new context has the source as its target, whatever target the action was called with.
  context.Logic().TransformEntity(context.CreateNewContext(nullptr, context.Source()), id);
  return true;
}

void TransformSelfAction::AssertSetupValidity(IAssertTool& assert, IGameContainer&, Ptr<const Object> source) const {
  assert.IsNotNull(TransformTo, "", source);
  assert.AssertIntegrity(TransformTo, source, false);
}

void TransformSelfAction::Describe(Description<TransformSelfAction>& type) {
  type.Named("Varnhold.GameLogic.Logic.Nodes.Actions.TransformSelfAction", "Varnhold.GameLogic")
      .Base<BaseSpinAction>()
      .Member<&TransformSelfAction::TransformTo>("TransformTo");
}

}  // namespace engine
