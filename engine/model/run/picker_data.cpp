#include "engine/model/run/picker_data.h"

#include "engine/model/run/entity_pick.h"
#include "platform/core/description.h"

namespace engine {

void EntityPickerGameData::NoteOffer(const platform::Guid& symbol) {
  // Also what was taken: if only what is refused stayed away, luck would hand out what is best.
  std::vector<platform::Guid>& offered = SymbolsOfferedLately;
  std::erase(offered, symbol);
  offered.push_back(symbol);
  if (offered.size() > OffersRemembered) offered.erase(offered.begin());
}

void EntityPickerGameData::Describe(platform::Description<EntityPickerGameData>& type) {
  type.Named("Varnhold.Core.Data.Game.EntityPickerGameData", "Varnhold.Core.Data")
      .Member<&EntityPickerGameData::ReservedByPickersEntityIds>("ReservedByPickersEntityIds")
      .Member<&EntityPickerGameData::ConsumedEntityIds>("ConsumedEntityIds")
      .Member<&EntityPickerGameData::ExcludedFromEntityPool>("ExcludedFromEntityPool")
      .Member<&EntityPickerGameData::MetaResourceEntitiesPicksLeft>("MetaResourceEntitiesPicksLeft")
      .Member<&EntityPickerGameData::SymbolsOfferedLately>("SymbolsOfferedLately")
      .Member<&EntityPickerGameData::LastHopesOffered>("LastHopesOffered");
}

void SymbolPickData::Promise(RarityType rarity, const platform::Guid& giver) {
  RarityGivers.resize(ForcedRarities.size());
  RarityGivers.push_back(giver);
  ForcedRarities.push_back(rarity);
}

void SymbolPickData::PromiseBooster(const platform::Guid& booster, const platform::Guid& giver) {
  BoosterGivers.resize(ForcedBoosterIds.size());
  BoosterGivers.push_back(giver);
  ForcedBoosterIds.push_back(booster);
}

void SymbolPickData::Describe(platform::Description<SymbolPickData>& type) {
  type.Named("Varnhold.Core.Data.Game.SymbolPickData", "Varnhold.Core.Data")
      .Member<&SymbolPickData::ForcedBoosterIds>("ForcedBoosterIds")
      .Member<&SymbolPickData::ForcedRarities>("ForcedRarities")
      .Member<&SymbolPickData::QueuedPickers>("QueuedPickers")
      .Member<&SymbolPickData::MinimalRarity>("MinimalRarity")
      .Member<&SymbolPickData::TroublesToAnswer>("TroublesToAnswer")
      .Member<&SymbolPickData::BoosterGivers>("BoosterGivers")
      .Member<&SymbolPickData::RarityGivers>("RarityGivers");
}

void PickerLuckData::Describe(platform::Description<PickerLuckData>& type) {
  type.Named("Varnhold.Core.Data.Game.PickerLuckData", "Varnhold.Core.Data")
      .Member<&PickerLuckData::BaseLuckBonus>("BaseLuckBonus")
      .Member<&PickerLuckData::SkipCounter>("SkipCounter")
      .Member<&PickerLuckData::AutoSkipCounter>("AutoSkipCounter")
      .Member<&PickerLuckData::SkipLuckBonus>("SkipLuckBonus")
      .Member<&PickerLuckData::AutoSkipLuckBonus>("AutoSkipLuckBonus");
}

void GameLuckData::Describe(platform::Description<GameLuckData>& type) {
  type.Named("Varnhold.Core.Data.Game.GameLuckData", "Varnhold.Core.Data")
      .Member<&GameLuckData::RarityPityCounters>("RarityPityCounters")
      .Member<&GameLuckData::BoosterPityCounter>("BoosterPityCounter")
      .Member<&GameLuckData::RelicPickerLuckLevelIndex>("RelicPickerLuckLevelIndex")
      .Member<&GameLuckData::RelicPickerLuckPoints>("RelicPickerLuckPoints");
}

}  // namespace engine
