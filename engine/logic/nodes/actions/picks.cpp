/*
 * Shapes coming symbol choices in three ways: a finished picker goes onto the run's input queue, a
 * picker builder goes to the symbol picker queue, or forced boosters and rarities are appended to
 * the run's SymbolPickData. The two picker actions turn their optional PickMetadata into a builder
 * through the helpers below, so it must hold a value by the time they run. The forced lists are
 * only filled here, by loops that add at most one entry in each pass.
 */
#include "engine/logic/nodes/actions/picks.h"

#include <algorithm>

#include "engine/contracts/entity_picks.h"
#include "engine/foundations/game_container.h"
#include "engine/logic/pickers/pick_builders.h"
#include "engine/logic/pickers/pick_flow.h"
#include "engine/model/run/game.h"
#include "engine/model/run/input_states.h"
#include "platform/core/description.h"

namespace engine {

using platform::Description;
using platform::Object;
using platform::Ptr;

namespace {

// Gives a pointer into the optional without taking ownership, so it must not outlive the action
// that holds it. An empty optional becomes null, which lets AssertSetupValidity pass a missing
// picker to the assert tool.
Ptr<const EntityPickMetadataEditorProxy> Borrow(const std::optional<EntityPickMetadataEditorProxy>& picker) {
  return picker ? &*picker : nullptr;
}

// The optional must hold a value, because the pointer from Borrow is dereferenced here.
SymbolPickEventMetadataBuilder BuilderFor(const std::optional<EntityPickMetadataEditorProxy>& picker,
                                          const IGameContext& context) {
  return EntityPickEventMetadataBuilderFactory::FromProxy(*Borrow(picker), context);
}

}  // namespace

bool AddEntityPickerAction::TryExecuteInternal(const IGameContext& context, SourceType sourceType) const {
  // Built on the spot and marked with the source type of this call, so the input state is created
  // from a finished picker.
  const auto picker = BuilderFor(PickMetadata, context).WithSourceType(sourceType).Build(context);
  const auto state = context.Container().GetInstance<IEntityPickInputStateFactory>().Create(context, picker);
  context.Game()->InputQueue.AddNewInputState(state, /*isFirst=*/false);
  return true;
}

void AddEntityPickerAction::AssertSetupValidity(IAssertTool& assert, IGameContainer&, Ptr<const Object> source) const {
  assert.AssertIntegrity(Borrow(PickMetadata), source, false);
}

void AddEntityPickerAction::Describe(Description<AddEntityPickerAction>& type) {
  type.Named("Varnhold.GameLogic.Logic.Nodes.Actions.AddEntityPickerAction", "Varnhold.GameLogic")
      .Member<&AddEntityPickerAction::PickMetadata>("PickMetadata");
}

bool QueueSymbolPickerAction::TryExecuteInternal(const IGameContext& context, SourceType) const {
  // Hands over the builder itself: unlike AddEntityPickerAction, this one does not call Build, and
  // it does not pass on the source type.
  context.Container().GetInstance<ISymbolPickerQueue>().Enqueue(context, BuilderFor(PickMetadata, context));
  return true;
}

void QueueSymbolPickerAction::AssertSetupValidity(IAssertTool& assert, IGameContainer&,
                                                  Ptr<const Object> source) const {
  assert.AssertIntegrity(Borrow(PickMetadata), source, false);
}

void QueueSymbolPickerAction::Describe(Description<QueueSymbolPickerAction>& type) {
  type.Named("Varnhold.GameLogic.Logic.Nodes.Actions.QueueSymbolPickerAction", "Varnhold.GameLogic")
      .Member<&QueueSymbolPickerAction::PickMetadata>("PickMetadata");
}

bool AddForcedBoostedSymbolPickerAction::TryExecuteInternal(const IGameContext& context, SourceType) const {
  // Read once, so even a random amount fixes the number of passes up front. Zero or a negative
  // amount gives no passes, and the action still reports success.
  const std::int32_t amount = AmountToAdd->Get(context);
  const Repetition repetition;
  for (std::int32_t i = 0; i < amount; ++i) {
    repetition.Count();
    const platform::Guid booster = BoosterToAdd->Get(context);
    // An empty id is skipped but still uses up its pass: with an amount of 3 and one empty answer,
    // two boosters are added.
    if (booster != platform::Guid()) context.Game()->SymbolPickData.ForcedBoosterIds.push_back(booster);
  }
  return true;
}

void AddForcedBoostedSymbolPickerAction::AssertSetupValidity(IAssertTool& assert, IGameContainer&,
                                                             Ptr<const Object> source) const {
  assert.IsNotNull(BoosterToAdd, "", source);
  assert.IsNotNull(AmountToAdd, "", source);
  assert.AssertIntegrity(BoosterToAdd, source, false);
  assert.AssertIntegrity(AmountToAdd, source, false);
}

void AddForcedBoostedSymbolPickerAction::Describe(Description<AddForcedBoostedSymbolPickerAction>& type) {
  type.Named("Varnhold.GameLogic.Logic.Nodes.Actions.AddForcedBoostedSymbolPickerAction", "Varnhold.GameLogic")
      .Member<&AddForcedBoostedSymbolPickerAction::BoosterToAdd>("BoosterToAdd")
      .Member<&AddForcedBoostedSymbolPickerAction::AmountToAdd>("AmountToAdd");
}

bool AddForcedRaritySymbolPickAction::TryExecuteInternal(const IGameContext& context, SourceType) const {
  const Repetition repetition;
  // The amount is part of the loop condition, so it is evaluated before each pass and once more
  // for the test that ends the loop. A random amount can therefore end the loop sooner or later
  // than its first value suggests.
  for (std::int32_t i = 0; i < ToRepetitions(AmountToAdd->Get(context)); ++i) {
    repetition.Count();
    // Appended at the end, so rarities that were forced earlier keep their place in front, and
    // repeated ones are kept.
    context.Game()->SymbolPickData.ForcedRarities.push_back(RarityToAdd->Get(context));
  }
  return true;
}

void AddForcedRaritySymbolPickAction::AssertSetupValidity(IAssertTool& assert, IGameContainer&,
                                                          Ptr<const Object> source) const {
  assert.IsNotNull(RarityToAdd, "", source);
  assert.IsNotNull(AmountToAdd, "", source);
  assert.AssertIntegrity(RarityToAdd, source, false);
  assert.AssertIntegrity(AmountToAdd, source, false);
}

void AddForcedRaritySymbolPickAction::Describe(Description<AddForcedRaritySymbolPickAction>& type) {
  type.Named("Varnhold.GameLogic.Logic.Nodes.Actions.AddForcedRaritySymbolPickAction", "Varnhold.GameLogic")
      .Member<&AddForcedRaritySymbolPickAction::RarityToAdd>("RarityToAdd")
      .Member<&AddForcedRaritySymbolPickAction::AmountToAdd>("AmountToAdd");
}

}  // namespace engine
