#include "engine/logic/modifiers/temporal_symbols.h"

#include "engine/logic/spin/entity_factory.h"
#include "engine/logic/spin/game_board_controller.h"
#include "engine/model/entity/entity_decorator.h"
#include "engine/model/events/event_container.h"
#include "engine/model/events/game_events.h"
#include "engine/model/logic_states.h"
#include "platform/core/description.h"

namespace engine {

using platform::Guid;
using platform::Make;
using platform::Object;
using platform::Ptr;

TemporalSymbolsGameModifier::TemporalSymbolsGameModifier(const Guid& id, SourceType sourceType,
                                                         std::vector<Guid> symbolsToAdd)
    : SymbolsToAdd(std::move(symbolsToAdd)) {
  Id = id;
  Source = sourceType;
}

void TemporalSymbolsGameModifier::AssertSetupValidity(IAssertTool& assert, IGameContainer&,
                                                      Ptr<const Object> source) const {
  assert.IsNotNullOrEmpty(SymbolsToAdd, " SymbolsToAdd is null or empty", source);
}

void TemporalSymbolsGameModifier::Describe(platform::Description<TemporalSymbolsGameModifier>& type) {
  type.Named("Varnhold.GameLogic.Logic.Modifiers.TemporalSymbolsGameModifier", "Varnhold.GameLogic")
      .Base<IGameModifier>()
      .Member<&TemporalSymbolsGameModifier::SymbolsToAdd>("SymbolsToAdd")
      .Member<&TemporalSymbolsGameModifier::AddedSymbolsInstanceIds>("AddedSymbolsInstanceIds")
      .Tagged(LogicStateAttribute{GameLogicStateType::OutOfSpin});
}

void TemporalSymbolsGameModifierHandler::ActivateModifierInternal(const IGameContext& context,
                                                                  const TemporalSymbolsGameModifier& modifier) {
  // The modifier may be content, which other runs share.
  const auto activated = Make<TemporalSymbolsGameModifier>(modifier);
  context.Game()->ActiveModifiers.Replace(modifier, activated);

  for (const Guid& id : activated->SymbolsToAdd) {
    const Ptr<IEntityDecorator> symbol = _entityFactory.Create(context, SymbolMetadataReferences(id));
    if (!symbol) continue;
    activated->AddedSymbolsInstanceIds.push_back(symbol->InstanceId());
    if (const auto events = context.EventsContainer()) {
      events->Events.Add(Make<EntityCreatedEvent>(ModifierEventSourceContext{activated->Id, activated->Source},
                                                  symbol->WrappedEntity(), std::nullopt));
    }
  }
}

void TemporalSymbolsGameModifierHandler::DeactivateModifierInternal(const IGameContext& context,
                                                                    const TemporalSymbolsGameModifier& modifier) {
  for (const InstanceId id : modifier.AddedSymbolsInstanceIds) _boardController.RemoveSymbol(context, id);
}

}  // namespace engine
