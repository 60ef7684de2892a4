/*
 * Builds two of the input states and describes the fields of all of them to the platform layer. A
 * state is plain data: it is filled once with what the question needs and then waits in the queue
 * of the run. The names are given as strings, so renaming a C++ member does not change its
 * described name. A new field needs its own entry in the Describe method of its type, because
 * nothing here finds fields by itself.
 */
#include "engine/model/run/input_states.h"

#include "engine/model/entity/metadata_references.h"
#include "engine/model/run/entity_pick.h"
#include "engine/model/run/game.h"
#include "platform/core/description.h"

namespace engine {

// The enumeration is written with its namespace because the field of the same name hides it inside
// the class. The amount is taken as given and is not limited to the number of ids.
ReplaceSymbolsInputState::ReplaceSymbolsInputState(const std::vector<InstanceId>& supportedEntityIds,
                                                   std::int32_t amountToReplace,
                                                   engine::ReplacementStrategyType replacementStrategyType)
    : AmountToReplace(amountToReplace), ReplacementStrategyType(replacementStrategyType) {
  // The list becomes a set, so an id that occurs twice counts once: 4, 7, 4 leaves 4 and 7.
  for (const InstanceId id : supportedEntityIds) SupportedEntityIds.Add(id);
}

// Combines two sources: the goblin's rewards and ids come from the run, while the bundle and the
// number of spins come from the caller. The game is only read. The new state is returned and not
// queued, so the caller must add it to the queue and must expect null.
platform::Ref<LootGoblinEscapingInputState> LootGoblinEscapingInputState::TryCreateLootGoblinEscapingInputState(
    platform::Ptr<const Game> game, const platform::Guid& extendStageBundleId, std::int32_t amountOfSpinsToAdd) {
  // The game is tested first, because the second test reads through it.
  if (!game || !game->LootGoblinData) return nullptr;
  auto state = platform::Make<LootGoblinEscapingInputState>();
  // The state has no field for the game, so whatever the offer needs later must be put into it
  // here.
  state->Rewards = game->LootGoblinData->Rewards;
  state->AmountOfSpinsToAdd = amountOfSpinsToAdd;
  state->ExtendStageBundleId = extendStageBundleId;
  state->LootGoblinMetaId = game->LootGoblinData->LootGoblinMetaId;
  state->LootGoblinInstanceId = game->LootGoblinData->LootGoblinInstanceId;
  return state;
}

// This list is not empty by default but holds the single stake 1, unlike the other lists of ids
// and references in these states. It is also the one that is described with ReplacedMember instead
// of Member.
void PreSpinInputState::Describe(platform::Description<PreSpinInputState>& type) {
  type.Named("Varnhold.Core.Data.Game.InputStates.PreSpinInputState", "Varnhold.Core.Data")
      .ReplacedMember<&PreSpinInputState::SpinInvestmentOptions>("SpinInvestmentOptions");
}

// A forced game over sets only DidWin, so ReviveData stays absent there and the run cannot be
// revived.
void GameOverInputState::Describe(platform::Description<GameOverInputState>& type) {
  type.Named("Varnhold.Core.Data.Game.InputStates.GameOverInputState", "Varnhold.Core.Data")
      .Member<&GameOverInputState::DidWin>("DidWin")
      .Member<&GameOverInputState::ReviveData>("ReviveData");
}

// The optional itself is described, so "no hero" stays different from a hero whose enumeration
// value is zero.
void PreRelicPickInputState::Describe(platform::Description<PreRelicPickInputState>& type) {
  type.Named("Varnhold.Core.Data.Game.InputStates.PreRelicPickInputState", "Varnhold.Core.Data")
      .Member<&PreRelicPickInputState::RelicPickHeroType>("RelicPickHeroType");
}

// RerollPrice is optional because an absent price is not the same as a price of 0. HasRvReroll is
// separate from it, so either can be set without the other.
void EntityPickInputState::Describe(platform::Description<EntityPickInputState>& type) {
  type.Named("Varnhold.Core.Data.Game.InputStates.Events.EntityPickInputState", "Varnhold.Core.Data")
      .Member<&EntityPickInputState::PickMetadata>("PickMetadata")
      .Member<&EntityPickInputState::EntityMetadataReferencesList>("EntityMetadataReferencesList")
      .Member<&EntityPickInputState::RerollCounter>("RerollCounter")
      .Member<&EntityPickInputState::RerollPrice>("RerollPrice")
      .Member<&EntityPickInputState::HasRvReroll>("HasRvReroll")
      .Member<&EntityPickInputState::NewPicks>("NewPicks");
}

// There is no Named call here, because the two derived offers carry the names. They take in this
// description through Base, so a field that is added to the base class is described once, here.
void BasePostPickerRvOfferInputState::Describe(platform::Description<BasePostPickerRvOfferInputState>& type) {
  type.Member<&BasePostPickerRvOfferInputState::TargetSymbolInstanceId>("TargetSymbolInstanceId");
}

// TargetSymbolInstanceId comes in through Base, so only the field that this offer adds is listed.
void PostPickerBoostRvOfferInputState::Describe(platform::Description<PostPickerBoostRvOfferInputState>& type) {
  type.Named("Varnhold.Core.Data.Game.InputStates.Events.Rv.PostPickerBoostRvOfferInputState", "Varnhold.Core.Data")
      .Base<BasePostPickerRvOfferInputState>()
      .Member<&PostPickerBoostRvOfferInputState::PickedBoosterId>("PickedBoosterId");
}

// This offer has no field of its own. Only its class tells it apart from a boost offer for the
// same symbol.
void PostPickerUpgradeRvOfferInputState::Describe(platform::Description<PostPickerUpgradeRvOfferInputState>& type) {
  type.Named("Varnhold.Core.Data.Game.InputStates.Events.Rv.PostPickerUpgradeRvOfferInputState", "Varnhold.Core.Data")
      .Base<BasePostPickerRvOfferInputState>();
}

// AmountToBoost does not show who picks the symbols. That depends on whether BoostRandomSymbols is
// empty, so an empty list is a meaningful value here.
void BoostSymbolInstancesInputState::Describe(platform::Description<BoostSymbolInstancesInputState>& type) {
  type.Named("Varnhold.Core.Data.Game.InputStates.Systems.BoostSymbolInstancesInputState", "Varnhold.Core.Data")
      .Member<&BoostSymbolInstancesInputState::AmountToBoost>("AmountToBoost")
      .Member<&BoostSymbolInstancesInputState::BoosterIds>("BoosterIds")
      .Member<&BoostSymbolInstancesInputState::BoostRandomSymbols>("BoostRandomSymbols");
}

// A plain list, so it keeps order and repeated ids, unlike the set in ReplaceSymbolsInputState.
void DuplicateSymbolInstanceInputState::Describe(platform::Description<DuplicateSymbolInstanceInputState>& type) {
  type.Named("Varnhold.Core.Data.Game.InputStates.Systems.DuplicateSymbolInstanceInputState", "Varnhold.Core.Data")
      .Member<&DuplicateSymbolInstanceInputState::EntityIds>("EntityIds");
}

void ReplaceSymbolsInputState::Describe(platform::Description<ReplaceSymbolsInputState>& type) {
  type.Named("Varnhold.Core.Data.Game.InputStates.Systems.ReplaceSymbolWithRandomSymbol.ReplaceSymbolsInputState",
             "Varnhold.Core.Data")
      .Member<&ReplaceSymbolsInputState::SupportedEntityIds>("SupportedEntityIds")
      .Member<&ReplaceSymbolsInputState::AmountToReplace>("AmountToReplace")
      .Member<&ReplaceSymbolsInputState::ReplacementStrategyType>("ReplacementStrategyType");
}

// Holds only the id of the metadata, whereas EntityPickInputState refers to the metadata object
// itself. Code that handles this state has to look the object up.
void QuestionMarkInputState::Describe(platform::Description<QuestionMarkInputState>& type) {
  type.Named("Varnhold.Core.Data.Game.InputStates.Events.QuestionMark.QuestionMarkInputState", "Varnhold.Core.Data")
      .Member<&QuestionMarkInputState::QuestionMarkMetadataId>("QuestionMarkMetadataId")
      .Member<&QuestionMarkInputState::HasRvOption>("HasRvOption");
}

// These are the same five fields that the factory method fills. A new field must be added in both
// places, or it keeps its default value.
void LootGoblinEscapingInputState::Describe(platform::Description<LootGoblinEscapingInputState>& type) {
  type.Named("Varnhold.Core.Data.Game.InputStates.Events.LootGoblinEscapingInputState", "Varnhold.Core.Data")
      .Member<&LootGoblinEscapingInputState::Rewards>("Rewards")
      .Member<&LootGoblinEscapingInputState::AmountOfSpinsToAdd>("AmountOfSpinsToAdd")
      .Member<&LootGoblinEscapingInputState::ExtendStageBundleId>("ExtendStageBundleId")
      .Member<&LootGoblinEscapingInputState::LootGoblinMetaId>("LootGoblinMetaId")
      .Member<&LootGoblinEscapingInputState::LootGoblinInstanceId>("LootGoblinInstanceId");
}

// The amount is part of the offer itself. BoosterPackIAPOfferInputState, in contrast, names its
// content only by an id.
void InGameShopTokensRvInputState::Describe(platform::Description<InGameShopTokensRvInputState>& type) {
  type.Named("Varnhold.Core.Data.Game.InputStates.Events.Rv.InGameShopTokensRvInputState", "Varnhold.Core.Data")
      .Member<&InGameShopTokensRvInputState::ClientOfferId>("ClientOfferId")
      .Member<&InGameShopTokensRvInputState::AmountOfInGameCurrency>("AmountOfInGameCurrency");
}

// Both fields are Guids, so the compiler does not notice if they are exchanged.
void BoosterPackIAPOfferInputState::Describe(platform::Description<BoosterPackIAPOfferInputState>& type) {
  type.Named("Varnhold.Core.Data.Game.InputStates.Events.BoosterPacks.BoosterPackIAPOfferInputState",
             "Varnhold.Core.Data")
      .Member<&BoosterPackIAPOfferInputState::ClientOfferId>("ClientOfferId")
      .Member<&BoosterPackIAPOfferInputState::PackId>("PackId");
}

}  // namespace engine
