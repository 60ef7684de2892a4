/*
 * Puts symbols into a run for one stage and afterwards removes just those. Metadata makes a
 * modifier that lists symbol ids; on activation the handler swaps it for a copy, creates the
 * symbols and notes their instance ids in that copy. Deactivation reads the ids back, so it
 * depends on being given the copy and not the modifier that was replaced.
 */
#include "engine/logic/modifiers/temporal_symbols.h"

#include <fmt/format.h>

#include "engine/config/entities/symbol_metadata.h"
#include "engine/config/game_metadata_controller.h"
#include "engine/logic/spin/entity_factory.h"
#include "engine/logic/spin/game_board_controller.h"
#include "engine/model/board/entity_decorator.h"
#include "engine/model/events/event_container.h"
#include "engine/model/events/game_events.h"
#include "engine/model/logic_states.h"
#include "platform/core/description.h"

namespace engine {

using platform::Description;
using platform::Guid;
using platform::Make;
using platform::Object;
using platform::Ptr;

namespace {

void AssertAreSymbols(const std::vector<Guid>& ids, IAssertTool& assert, IGameContainer& container,
                      Ptr<const Object> source) {
  const auto& content = container.GetInstance<GameMetadataController>();
  for (const Guid& id : ids) {
    // The message names the id, since the source alone doesn't tell which entry of the list is
    // unknown.
    assert.IsNotNull(content.GetSymbolById(id), fmt::format("Symbol with id {0} not found", id.ToString()), source);
  }
}

}  // namespace

TemporalSymbolsGameModifier::TemporalSymbolsGameModifier(const Guid& id, SourceType sourceType,
                                                         std::vector<Guid> symbolsToAdd)
    : ITemporalGameModifier(id, sourceType), SymbolsToAdd(std::move(symbolsToAdd)) {}

void TemporalSymbolsGameModifier::AssertSetupValidity(IAssertTool& assert, IGameContainer&,
                                                      Ptr<const Object> source) const {
  // Only emptiness matters here; whether the ids exist in content is checked by the metadata that
  // the modifier is made from.
  assert.IsNotNullOrEmpty(SymbolsToAdd, " SymbolsToAdd is null or empty", source);
}

void TemporalSymbolsGameModifier::Describe(Description<TemporalSymbolsGameModifier>& type) {
  type.Named("Varnhold.GameLogic.Logic.Modifiers.TemporalSymbolsGameModifier", "Varnhold.GameLogic")
      .Base<IGameModifier>()
      .Member<&TemporalSymbolsGameModifier::SymbolsToAdd>("SymbolsToAdd")
      .Member<&TemporalSymbolsGameModifier::AddedSymbolsInstanceIds>("AddedSymbolsInstanceIds")
      .Tagged(LogicStateAttribute{GameLogicStateType::OutOfSpin});
}

platform::Ref<const IGameModifier> TemporalSymbolsGameModifierMetadata::CreateModifier(SourceType sourceType) const {
  // The modifier gets its own copy of the list and starts without instance ids, so one metadata
  // object can make many modifiers.
  return Make<TemporalSymbolsGameModifier>(Id, sourceType, SymbolsToAdd);
}

void TemporalSymbolsGameModifierMetadata::AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                                                              Ptr<const Object> source) const {
  BaseGameModifierMetadata::AssertSetupValidity(assert, container, source);
  AssertAreSymbols(SymbolsToAdd, assert, container, source);
}

void TemporalSymbolsGameModifierMetadata::Describe(Description<TemporalSymbolsGameModifierMetadata>& type) {
  type.Named("Varnhold.GameLogic.Logic.Modifiers.TemporalSymbolsGameModifierMetadata", "Varnhold.GameLogic")
      .Base<BaseGameModifierMetadata>()
      .Member<&TemporalSymbolsGameModifierMetadata::SymbolsToAdd>("SymbolsToAdd");
}

void TemporalSymbolsGameModifierHandler::ActivateModifierInternal(const IGameContext& context,
                                                                  const TemporalSymbolsGameModifier& modifier) {
  // The modifier may belong to content, which other runs share, so the run gets a copy.
  const auto activated = Make<TemporalSymbolsGameModifier>(modifier);
  // Below this line only the copy is used, because the run may have held the last reference to the
  // original.
  context.Game()->ActiveModifiers.Replace(modifier, activated);

  for (const Guid& id : activated->SymbolsToAdd) {
    const Ptr<IEntityDecorator> symbol = _entityFactory.Create(context, SymbolMetadataReferences(id));
    // Without a symbol there is nothing to announce now or to remove later. If one of three ids
    // yields none, two instance ids are noted.
    if (!symbol) continue;
    activated->AddedSymbolsInstanceIds.push_back(symbol->InstanceId());
    // A context may come without an event container. The symbols are created there all the same,
    // but no event tells of them.
    if (const auto events = context.EventsContainer()) {
      events->Events.Add(Make<EntityCreatedEvent>(ModifierEventSourceContext{activated->Id, activated->Source},
                                                  symbol->WrappedEntity(), std::nullopt));
    }
  }
}

void TemporalSymbolsGameModifierHandler::DeactivateModifierInternal(const IGameContext& context,
                                                                    const TemporalSymbolsGameModifier& modifier) {
  // Goes by instance and not by symbol id, so equal symbols that the run got in another way stay.
  // A modifier that was never activated has an empty list, and nothing happens.
  for (const InstanceId id : modifier.AddedSymbolsInstanceIds) _boardController.RemoveSymbol(context, id);
}

}  // namespace engine
