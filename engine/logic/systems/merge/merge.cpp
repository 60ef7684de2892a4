/*
 * Turns a series of matching symbols into one new symbol during the turn of the symbol that
 * carries the component. TryActivateOnSelf first rules out a merge without a permitted result,
 * then fetches a series, has ValidateResult check it and hands it to Merge. The symbols' State
 * links these steps: only Regular symbols may start or join a merge, and Merge marks each member
 * as Merging before activating it. Activations, the event and the signal come first, destruction
 * and creation last.
 */
#include "engine/logic/systems/merge/merge.h"

#include <fmt/format.h>

#include <optional>

#include "engine/config/entities/symbol_metadata.h"
#include "engine/config/game_metadata_controller.h"
#include "engine/config/lockers/content_locker_handler.h"
#include "engine/contracts/signals.h"
#include "engine/foundations/debug.h"
#include "engine/foundations/signals.h"
#include "engine/logic/spin/entity_factory.h"
#include "engine/logic/spin/game_logic.h"
#include "engine/logic/systems/base/component_events.h"
#include "engine/model/board/cell.h"
#include "engine/model/board/entity_decorator.h"
#include "engine/model/player/player.h"
#include "platform/core/description.h"

namespace engine {

using platform::Ptr;

namespace {

bool IsRegular(Ptr<IEntityDecorator> symbol) { return symbol && symbol->State == SymbolStateType::Regular; }

// Other items may destroy or transform a symbol during its merge. Its state must not be overwritten then, or it would
// be removed twice.
void MarkAsMerging(IEntityDecorator& symbol) {
  if (IsRegular(symbol)) symbol.State = SymbolStateType::Merging;
}

// A wild symbol counts with its MergeSize and any other member with 1, so a wild of size 2 beside
// two plain symbols gives 1 + 1 + 2 = 4.
std::int32_t GetMergeSize(const IGameSpinContext& context, const SymbolSeries& series) {
  std::int32_t size = 0;
  for (const Ptr<IEntityDecorator> member : series) {
    const auto wild = member->Components().Get<WildSymbolMergableComponent>(true);
    size += wild ? wild->MergeSize->Get(context) : 1;
  }
  return size;
}

}  // namespace

void MergeSystem::TryActivateOnSelf(IGameSpinContext& context, const MergeComponent& component) {
  IEntityDecorator& symbol = *context.Source();
  if (!IsRegular(symbol) || !HasValidTarget(context, *component.MergeToProvider)) return;

  const bool allowWild = component.AllowWildSymbols && component.AllowWildSymbols->Get(context);
  const std::int32_t amount = component.MergeAmount->Get(context);
  const SymbolSeries series = component.IsAdjacencyRequired(symbol)
                                  ? _series.GetSeriesForSymbol(context, symbol, amount, allowWild)
                                  : _series.GetSeriesForSymbolNoAdjacency(context, symbol, amount, allowWild);
  // An empty series is the ordinary case of no match, so it ends here and is not reported as an
  // error by ValidateResult.
  if (!series.empty() && ValidateResult(context, allowWild, series, amount)) Merge(context, component, series);
}

// One permitted candidate is enough: if two of three possible results are locked, the merge may
// still go on. An empty list is logged, and any_of then returns false.
bool MergeSystem::HasValidTarget(const IGameSpinContext& context, const IEntityProvider& results) const {
  const auto ids = results.GetAllPossibleEntities(context);
  if (ids.empty()) _debug.Log("No valid merge targets found", DebugMessageType::Error);
  return std::ranges::any_of(ids, [&](const platform::Guid& id) { return IsValidTargetForMerge(context, id); });
}

// A result with OnePerGameComponent drops out once it was consumed, even if the player has
// unlocked it. The id must belong to a known symbol, because the lookup is dereferenced directly.
bool MergeSystem::IsValidTargetForMerge(const IGameSpinContext& context, const platform::Guid& entityId) const {
  const SymbolEntityMetadata& result = *_content.GetSymbolById(entityId);
  if (result.Components->Has<OnePerGameComponent>(true) && OnePerGameComponent::WasConsumed(context, entityId)) {
    return false;
  }
  return _lockers.IsUnlocked(result, *context.Player());
}

// Without wild symbols the count must match exactly; with them the merge size may exceed the
// target. For a target of 3, four plain symbols fail if wilds are off, but a size of 4 passes if
// they are on.
bool MergeSystem::ValidateResult(const IGameSpinContext& context, bool allowWildSymbol, const SymbolSeries& series,
                                 std::int32_t targetDepth) const {
  std::string fault;
  if (!std::ranges::all_of(series, IsRegular)) {
    fault = "Tried to merge a series with invalid state symbols";
  } else if (allowWildSymbol) {
    if (const std::int32_t size = GetMergeSize(context, series); size < targetDepth) {
      fault = fmt::format("Merged an invalid series (wildSymbol on), with a total merge size of {0}, expected {1}.",
                          size, targetDepth);
    }
  } else if (std::ssize(series) != targetDepth) {
    fault = fmt::format("Merged a \"series\" of {0}. Expected {1}.", series.size(), targetDepth);
  }
  if (!fault.empty()) _debug.Log(fault, DebugMessageType::Error);
  return fault.empty();
}

void MergeSystem::Merge(IGameSpinContext& context, const MergeComponent& component, const SymbolSeries& series) {
  IEntityDecorator& symbol = *context.Source();
  IGameLogicController& logic = context.Logic();

  // The members still earn everything that the spin would have given them.
  for (const Ptr<IEntityDecorator> member : series) {
    // The mark must precede the activation: if that reaches the member's own MergeComponent,
    // TryActivateOnSelf stops at its IsRegular check instead of starting a second merge.
    MarkAsMerging(*member);
    member->TryActivate(ComponentLifecycleType::Self, context.CreateNewContext(member, member));
  }
  // Read while the symbol still has its cell, because the result is created there after the
  // members have been destroyed.
  const std::optional<SimpleVector2Int> position = symbol.Container->Position();
  for (const Ptr<IEntityDecorator> member : series) {
    logic.TryResolveOthers(context.CreateNewContext(symbol, member), *member);
  }

  RegisterComponentEvent(context, component, series);
  _signals.SendSignal(EntitiesMergedSignal{context, series});
  MarkAsMerging(symbol);  // if adjacency is not required, the series may not contain it

  for (const Ptr<IEntityDecorator> member : series) {
    member->TryActivate(ComponentLifecycleType::OnMerged, context.CreateNewContext(symbol, member));
  }
  for (const Ptr<IEntityDecorator> member : series) logic.Destroy(context.CreateNewContext(symbol, member), member);
  logic.CreateEntity(context, component.MergeToProvider->Get(context), position);
}

// A MergeToProvider that is already set wins over the older id. The exchange clears the id in
// either case, so a second call changes nothing.
void MergeComponent::ConvertOlderResult() {
  const platform::Guid id = std::exchange(_toMergeTo, {});
  if (id != platform::Guid() && !MergeToProvider) MergeToProvider = platform::Make<ConstantEntityProvider>(id);
}

// MergeToProvider must be set because merging dereferences it unchecked, whereas a null
// AllowWildSymbols would merely count as false there.
void MergeComponent::AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                                         Ptr<const Object> source) const {
  BaseAdjacencyOptionalComponent::AssertSetupValidity(assert, container, source);
  assert.IsNotNull(AllowWildSymbols, "", nullptr);
  assert.AssertIntegrity(AllowWildSymbols, source, false);
  assert.AssertIntegrity(MergeAmount, source, false);
  assert.IsNotNull(MergeToProvider, "MergeToProvider must be set.", source);
  assert.AssertIntegrity(MergeToProvider, source, false);
}

void MergeComponent::Describe(platform::Description<MergeComponent>& type) {
  type.Named("Varnhold.GameLogic.Logic.Components.MergeComponent", "Varnhold.GameLogic")
      .Base<BaseAdjacencyOptionalComponent>()
      .Base<IMergingComponent>()
      .Member<&MergeComponent::AllowWildSymbols>("AllowWildSymbols")
      .Member<&MergeComponent::MergeAmount>("MergeAmount")
      .Member<&MergeComponent::MergeToProvider>("MergeToProvider")
      .Member<&MergeComponent::_toMergeTo>("_toMergeTo")
      .CompletedBy<&MergeComponent::ConvertOlderResult>();
}

}  // namespace engine
