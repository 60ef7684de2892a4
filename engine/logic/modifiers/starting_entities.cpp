/*
 * Gives a run extra symbols in two ways. A listed group is created as soon as its modifier joins,
 * while random draws wait for the signal that a new game has started. Both end in the entity
 * factory, one call for each symbol, and neither handler keeps track of what it has created.
 */
#include "engine/logic/modifiers/starting_entities.h"

#include <fmt/format.h>

#include <algorithm>

#include "engine/logic/nodes/values/groups.h"
#include "engine/logic/pickers/entity_picker.h"
#include "engine/logic/pickers/pick_builders.h"
#include "engine/logic/spin/entity_factory.h"
#include "platform/core/description.h"

namespace engine {

using platform::Description;
using platform::Guid;
using platform::Make;
using platform::Object;
using platform::Ptr;
using platform::Ref;

bool BaseStartingEntitiesModifier::IsEligibleForPicking(std::span<const Ref<const IGameModifier>> selectedModifiers,
                                                        const IGameContext&) const {
  // Looks for the common base and not for the exact type, as UniqueGameModifier does, so a chosen
  // random deck also rules out a listed group, and the other way round. An empty selection rules
  // out nothing.
  return std::ranges::none_of(
      selectedModifiers, [](const auto& selected) { return platform::Is<BaseStartingEntitiesModifier>(selected); });
}

void BaseStartingEntitiesModifier::Describe(Description<BaseStartingEntitiesModifier>& type) {
  // UniqueGameModifier has no fields to describe, so the description goes straight on to
  // IGameModifier.
  type.Base<IGameModifier>().Member<&BaseStartingEntitiesModifier::NewEntities>("NewEntities");
}

void AddEntitiesOnGameStartModifier::AssertSetupValidity(IAssertTool& assert, IGameContainer&,
                                                         Ptr<const Object> source) const {
  assert.AssertIntegrity(NewEntities, source, false);
}

void AddEntitiesOnGameStartModifier::Describe(Description<AddEntitiesOnGameStartModifier>& type) {
  type.Named("Varnhold.GameLogic.Logic.Modifiers.AddEntitiesOnGameStartModifier", "Varnhold.GameLogic")
      .Base<BaseStartingEntitiesModifier>();
}

void AddEntitiesOnGameStartModifierHandler::OnModifierAdded(const IGameContext& context,
                                                            const AddEntitiesOnGameStartModifier& modifier) {
  const auto group = modifier.NewEntities->Get(context);
  for (const Guid& id : group->GetAllEntityIds()) {
    // The try is inside the loop, so that an entity which can't be created costs only itself: if
    // the second of three ids fails, it is logged and the third still gets its turn.
    try {
      _entityFactory.Create(context, SymbolMetadataReferences(id));
    } catch (const std::exception& failure) {
      _debug.Log(fmt::format("[AddEntitiesModifier] can't create entity with id{0} from group: {1}, traceback:\n {2}",
                             id.ToString(), group->Id.ToString(), failure.what()),
                 DebugMessageType::Error);
    }
  }
}

void AddEntitiesOnGameStartModifierHandler::OnModifierRemoved(const IGameContext&,
                                                              const AddEntitiesOnGameStartModifier&) {
  // No instance ids were kept when the symbols were created, so there is no list to undo. The
  // exception makes that plain to a caller who expects a removal.
  throw platform::Exception("The symbols that a run began with cannot be taken back");
}

// The base brings the field along, so it gets an inline provider instead of staying unset,
// although the handler of this modifier doesn't read it.
StartWithRandomDeckModifier::StartWithRandomDeckModifier() { NewEntities = Make<InlineEntityGroupProvider>(); }

void StartWithRandomDeckModifier::AssertSetupValidity(IAssertTool& assert, IGameContainer&,
                                                      Ptr<const Object> source) const {
  // The amount is the number of passes through the handler's loop, each with a picker of its own.
  // Zero is allowed and adds nothing.
  assert.IsTrue(AmountOfRandomEntities <= 1000, "AmountOfRandomEntities <= 1000", source);
}

void StartWithRandomDeckModifier::Describe(Description<StartWithRandomDeckModifier>& type) {
  type.Named("Varnhold.GameLogic.Logic.Modifiers.StartWithRandomDeckModifier", "Varnhold.GameLogic")
      .Base<BaseStartingEntitiesModifier>()
      .Member<&StartWithRandomDeckModifier::AmountOfRandomEntities>("AmountOfRandomEntities");
}

void StartWithRandomDeckModifierHandler::OnSignalReceived(const NewGameStartedSignal& signal) {
  const IGameContext& context = signal.Context;
  // Each modifier has its own draws, so amounts add up: 3 and 2 make 5 symbols.
  for (const StartWithRandomDeckModifier& modifier : GetAllRelevantModifiers(*context.Game())) {
    for (std::int32_t i = 0; i < modifier.AmountOfRandomEntities; ++i) {
      // One picker with a single option for each symbol, built inside the loop, so that a draw
      // comes after the previous symbol has been created. One picker with many options would make
      // all its picks before any of them joined.
      const auto picker = EntityPickEventMetadataBuilderFactory::CreateSymbolPicker(1).Build(context);
      _entityFactory.Create(context, *_picker.GeneratePicks(context, *picker).at(0));
    }
  }
}

}  // namespace engine
