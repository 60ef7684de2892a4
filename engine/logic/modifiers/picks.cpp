/*
 * Handles modifiers that act on picking: one duplicates a picked symbol, one queues extra pickers
 * when a new game starts, and one sets the lowest rarity of the symbol picker. The first two only
 * react to signals and change the run through the factories they were given. The third writes
 * SymbolPickData.MinimalRarity when it joins or leaves, and writes it again at the start of a new
 * game.
 */
#include "engine/logic/modifiers/picks.h"

#include "engine/contracts/entity_picks.h"
#include "engine/logic/pickers/pick_builders.h"
#include "engine/logic/spin/entity_factory.h"
#include "engine/model/board/entity_decorator.h"
#include "engine/model/entity/component_controller.h"
#include "engine/model/entity/meta_components.h"
#include "engine/model/run/input_states.h"
#include "platform/core/description.h"

namespace engine {

using platform::Description;
using platform::Object;
using platform::Ptr;

// Either component is enough to refuse the copy. The handler asks this only after it has found the
// symbol in the inventory.
bool DoubleAnyEntityPickedModifier::CanDouble(const EntityGameComponentController& picked) {
  return !picked.Has<NonDuplicatableComponent>(true) && !picked.Has<OnePerGameComponent>(true);
}

void DoubleAnyEntityPickedModifier::Describe(Description<DoubleAnyEntityPickedModifier>& type) {
  type.Named("Varnhold.GameLogic.Logic.Modifiers.DoubleAnyEntityPickedModifier", "Varnhold.GameLogic")
      .Base<IGameModifier>();
}

void DoubleAnyEntityPickedModifierHandler::OnSignalReceived(const EntityPickedSignal& signal) {
  const Game& game = *signal.Context.Game();
  const Ptr<IEntityDecorator> picked = signal.PickedEntity;
  // A signal without a picked entity ends here. Get is asked once and not looped over, so two
  // active modifiers still lead to a single copy.
  if (!picked || !game.ActiveModifiers.Get<DoubleAnyEntityPickedModifier>()) return;
  // The picked entity is not in the inventory if it is a relic, or a symbol that was collected or destroyed at once.
  if (!game.Inventory.GetSymbolByInstanceId(picked->InstanceId())) return;
  if (!DoubleAnyEntityPickedModifier::CanDouble(picked->Components())) return;
  // The copy is made from the instance id, so the symbol must still be in the inventory at this
  // point, which the lookup above has confirmed.
  _entityFactory.Duplicate(signal.Context, picked->InstanceId());
}

void StartWithEntityPickersModifier::AssertSetupValidity(IAssertTool& assert, IGameContainer&,
                                                         Ptr<const Object> source) const {
  // An empty list is reported as well as a missing one, because the modifier would then do
  // nothing.
  assert.IsNotNullOrEmpty(Pickers, "Cannot be null", source);
  assert.AssertIntegrity(Pickers, source, false);
}

void StartWithEntityPickersModifier::Describe(Description<StartWithEntityPickersModifier>& type) {
  type.Named("Varnhold.GameLogic.Logic.Modifiers.StartWithEntityPickersModifier", "Varnhold.GameLogic")
      .Base<IGameModifier>()
      .Member<&StartWithEntityPickersModifier::Pickers>("Pickers");
}

void StartWithEntityPickersModifierHandler::OnSignalReceived(const NewGameStartedSignal& signal) {
  const IGameContext& context = signal.Context;
  for (const StartWithEntityPickersModifier& modifier : GetAllRelevantModifiers(*context.Game())) {
    for (const EntityPickMetadataEditorProxy& description : modifier.Pickers) {
      // The proxy is turned into a picker only now, with the context of the new run, so one
      // modifier can serve many runs.
      const auto picker = EntityPickEventMetadataBuilderFactory::FromProxy(description, context).Build(context);
      // Each picker goes behind the input states already queued, which keeps the order of the
      // list: pickers A and B are queued as A, then B.
      context.Game()->InputQueue.AddNewInputState(_pickerFactory.Create(context, picker), /*isFirst=*/false);
    }
  }
}

void ChangeSymbolPickerMinimalRarityModifier::Describe(Description<ChangeSymbolPickerMinimalRarityModifier>& type) {
  type.Named("Varnhold.GameLogic.Logic.Modifiers.ChangeSymbolPickerMinimalRarityModifier", "Varnhold.GameLogic")
      .Base<IGameModifier>()
      .Member<&ChangeSymbolPickerMinimalRarityModifier::RarityType>("RarityType");
}

void ChangeSymbolPickerMinimalRarityModifierHandler::OnModifierAdded(
    const IGameContext& context, const ChangeSymbolPickerMinimalRarityModifier& modifier) {
  // This overwrites the earlier minimum and doesn't compare the two, so the modifier that joined
  // last decides, even if its rarity is lower.
  context.Game()->SymbolPickData.MinimalRarity = modifier.RarityType;
}

void ChangeSymbolPickerMinimalRarityModifierHandler::OnModifierRemoved(const IGameContext& context,
                                                                       const ChangeSymbolPickerMinimalRarityModifier&) {
  context.Game()->SymbolPickData.MinimalRarity = RarityType::Common;
}

// Sets the minimum again for modifiers that are already active when the game starts. With several
// of them, the last one in the list wins.
void ChangeSymbolPickerMinimalRarityModifierHandler::OnSignalReceived(const NewGameStartedSignal& signal) {
  for (const auto& modifier : GetAllRelevantModifiers(*signal.Context.Game()))
    OnModifierAdded(signal.Context, modifier);
}

}  // namespace engine
