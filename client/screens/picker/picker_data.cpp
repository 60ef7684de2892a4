/*
 * Builds the snapshot of an offer that the pickers display. Create copies the cards and luck from
 * the engine's state and the mirrored run, then lets the type of the rules decide between relics
 * and symbols. Each kind has its own step for the reroll, with its own currency and source of the
 * price. Nothing is updated later, so a caller that needs fresh values calls Create again with the
 * same state.
 */
#include "client/screens/picker/picker_data.h"

#include "client/infra/content/assets/config_assets.h"
#include "client/infra/content/assets/equipment_asset.h"
#include "client/infra/content/resource_provider.h"
#include "client/integration/mirrors/entity_instances.h"
#include "client/integration/mirrors/game_data.h"
#include "client/integration/mirrors/owned_equipment.h"
#include "client/integration/mirrors/player_data.h"
#include "client/utils/logs/crashlytics_bridge.h"
#include "engine/config/game_config.h"
#include "engine/config/pickers/relic_picker.h"
#include "engine/model/entity/metadata_references.h"
#include "engine/model/run/input_states.h"

namespace client {

// Needs EntityPickInputState, which is why Create sets the state before it asks for the rules.
const engine::EntityPickEventMetadata& PickerData::Rules() const { return *EntityPickInputState->PickMetadata; }

PickerData PickerDataFactory::Create(platform::Ref<const engine::EntityPickInputState> state) const {
  PickerData data;
  data.EntityPickInputState = state;
  for (const auto& option : state->EntityMetadataReferencesList) data.Entities.push_back(option->ToDTO());
  data.EntityType = data.Rules().EntityType();
  // The bonus is added to 1, so a bonus of 0.5 gives a modifier of 1.5. Without a snapshot the
  // modifier stays 1.
  if (const auto& luck = data.Rules().LuckModifierSnapshot) data.LuckModifier = luck->LuckBonus() + 1;

  const engine::GameLuckDTO& relicLuck = _needs.GameData.LastGameDto().Value()->GameLuckDto;
  data.RelicLuckLevelIndex = relicLuck.RelicPickerLuckLevelIndex;
  data.RelicLuckStepIndex = relicLuck.RelicPickerLuckPoints;

  // Symbol offers keep the default PickerStateType, which is Symbols. For relics the type must be
  // set before AddRelicReroll, which reads it.
  if (const auto relics = platform::As<const engine::RelicPickEventMetadata>(data.Rules())) {
    data.PickerStateType = relics->IsHeroRelicPicker ? PickerStateType::HeroRelics : PickerStateType::Relics;
    AddRelicReroll(data);
  } else {
    AddSymbolReroll(data);
  }
  return data;
}

void PickerDataFactory::AddSymbolReroll(PickerData& data) const {
  data.IsRerollable = data.Rules().IsRerollable;
  data.RerollCurrency = VisualResourceType::RerollToken;
  data.RerollCost = data.EntityPickInputState->RerollPrice;
  data.RerollCurrencyOwned = _needs.GameData.Inventory().Value().RerollTokens;
}

// Unlike for symbols, the price and the permission come from the relic config, which weighs the
// relics owned, those in the run, the gems and the number of rerolls so far.
void PickerDataFactory::AddRelicReroll(PickerData& data) const {
  data.RerollCurrency = VisualResourceType::HardCurrency;
  data.RerollCurrencyOwned = _needs.PlayerData.HardCurrency().Data().Value();

  engine::RelicPoolQuery pool;
  pool.IsHeroPicker = data.PickerStateType == PickerStateType::HeroRelics;
  pool.HeroTypeInGame = _needs.GameData.CurrentHero();
  for (const auto& [id, relic] : _needs.Equipment.Owned()) pool.PlayerOwnedRelics.emplace_back(relic->Asset.Data());
  for (const auto& relic : _needs.GameData.Inventory().Value().ActiveEquipment) {
    pool.InGameRelics.Add(relic->MetadataReferences.EntityId);
  }

  const engine::EntityPickInputState& state = *data.EntityPickInputState;
  const auto reason = _needs.Resources.GetGameConfig().Data().RelicPickerConfig->CanRerollWithReason(
      pool, data.RerollCurrencyOwned, state.RerollCounter, _needs.Debug);
  // The offer then keeps its defaults: not rerollable, without a price and without relic data.
  if (!reason) return CrashlyticsBridge::LogException("Reroll status is null for GetEquipmentPickerData");
  data.IsRerollable = reason->CanReroll();
  data.RerollCost = reason->HardCurrencyNeededToReroll;
  data.RelicsRerollData = {reason->AmountOfRelics, reason->RelicsNeededToReroll.value_or(0), state.HasRvReroll};
}

}  // namespace client
