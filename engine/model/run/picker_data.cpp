/*
 * Describes the picker data of a run to the platform, field by field, under fixed names. The
 * structs are plain data, so these lists and the defaults in the header are all there is to keep
 * in step when a field is added. The header only declares EntityPickEventMetadata, and its full
 * definition is included here, where the queue that refers to it is described.
 */
#include "engine/model/run/picker_data.h"

#include "engine/model/run/entity_pick.h"
#include "platform/core/description.h"

namespace engine {

void EntityPickerGameData::Describe(platform::Description<EntityPickerGameData>& type) {
  type.Named("Varnhold.Core.Data.Game.EntityPickerGameData", "Varnhold.Core.Data")
      .Member<&EntityPickerGameData::ReservedByPickersEntityIds>("ReservedByPickersEntityIds")
      .Member<&EntityPickerGameData::ConsumedEntityIds>("ConsumedEntityIds")
      .Member<&EntityPickerGameData::ExcludedFromEntityPool>("ExcludedFromEntityPool")
      .Member<&EntityPickerGameData::MetaResourceEntitiesPicksLeft>("MetaResourceEntitiesPicksLeft");
}

// The three vectors are queues, so the order of their entries is part of the data and must survive
// along with the entries.
void SymbolPickData::Describe(platform::Description<SymbolPickData>& type) {
  type.Named("Varnhold.Core.Data.Game.SymbolPickData", "Varnhold.Core.Data")
      .Member<&SymbolPickData::ForcedBoosterIds>("ForcedBoosterIds")
      .Member<&SymbolPickData::ForcedRarities>("ForcedRarities")
      .Member<&SymbolPickData::QueuedPickers>("QueuedPickers")
      .Member<&SymbolPickData::MinimalRarity>("MinimalRarity");
}

// LuckBonus() is not listed because it is worked out from three fields that are: a base of 1 with
// skip bonuses of 0.5 and 0.25 gives 1.75.
void PickerLuckData::Describe(platform::Description<PickerLuckData>& type) {
  type.Named("Varnhold.Core.Data.Game.PickerLuckData", "Varnhold.Core.Data")
      .Member<&PickerLuckData::BaseLuckBonus>("BaseLuckBonus")
      .Member<&PickerLuckData::SkipCounter>("SkipCounter")
      .Member<&PickerLuckData::AutoSkipCounter>("AutoSkipCounter")
      .Member<&PickerLuckData::SkipLuckBonus>("SkipLuckBonus")
      .Member<&PickerLuckData::AutoSkipLuckBonus>("AutoSkipLuckBonus");
}

// The relic points count only towards the level in RelicPickerLuckLevelIndex, so the two fields
// belong together.
void GameLuckData::Describe(platform::Description<GameLuckData>& type) {
  type.Named("Varnhold.Core.Data.Game.GameLuckData", "Varnhold.Core.Data")
      .Member<&GameLuckData::RarityPityCounters>("RarityPityCounters")
      .Member<&GameLuckData::BoosterPityCounter>("BoosterPityCounter")
      .Member<&GameLuckData::RelicPickerLuckLevelIndex>("RelicPickerLuckLevelIndex")
      .Member<&GameLuckData::RelicPickerLuckPoints>("RelicPickerLuckPoints");
}

}  // namespace engine
