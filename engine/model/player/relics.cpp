/*
 * Merges relic records, keeps upgrade discounts and stores records of relics that the content
 * lacks. Merging and storing follow the same order: the level decides, and the number of copies
 * only breaks a tie. Copies are never added together, so taking in the same record twice doesn't
 * increase anything. The Describe functions at the end give each type and its fields their text
 * names, and a new field needs an entry there too.
 */
#include "engine/model/player/relics.h"

#include <fmt/format.h>

#include "engine/foundations/debug.h"
#include "platform/core/description.h"

namespace engine {

bool PlayerRelicData::MergePermaItemsData(platform::OrderedMap<platform::Guid, PlayerRelicData>& current,
                                          const platform::OrderedMap<platform::Guid, PlayerRelicData>& toMerge) {
  bool hasChanged = false;
  for (const auto& [id, incoming] : toMerge) {
    // An added relic doesn't set the flag, so a merge that only adds relics returns false although
    // the map has grown.
    if (current.TryAdd(id, incoming)) continue;
    PlayerRelicData& stored = current.At(id);
    if (incoming.Level > stored.Level) {
      // Replaces the whole record, including IsInEffect and the copies. Level 3 with 0 copies
      // beats level 2 with 50, and those 50 are dropped.
      stored = incoming;
      hasChanged = true;
    } else if (incoming.Level == stored.Level && incoming.ReplicasAmount > stored.ReplicasAmount) {
      // Takes over the count alone, so the stored IsInEffect stays. With 5 stored and 8 incoming
      // copies the result is 8, not 13.
      stored.ReplicasAmount = incoming.ReplicasAmount;
      hasChanged = true;
    }
  }
  return hasChanged;
}

float PlayerRelicsData::GetDiscountProportion(const platform::Guid& guid) const {
  const PlayerPermaItemsDiscountData* const discount = _discounts.Find(guid);
  // A relic without a record has no discount, so callers can't tell it from one whose discount was
  // set to 0.
  return discount ? discount->DiscountProportion : 0;
}

void PlayerRelicsData::SetDiscountProportion(const platform::Guid& guid, float discountPercentage, IDebug& debug) {
  // The negated form also rejects NaN, for which both comparisons are false. Despite the
  // parameter's name, the value is a proportion: 0.25 passes and 25 is rejected.
  if (!(discountPercentage >= 0 && discountPercentage <= 1)) {
    debug.Log(fmt::format("[SetDiscountProportion] discountPercentage {0} is not in range [0,1]", discountPercentage),
              DebugMessageType::Error);
    return;
  }
  _discounts.Set(guid, {discountPercentage});
}

void PlayerInvalidMetaDataReferences::AddPermaItem(const PlayerRelicData& playerRelicData, IDebug& debug) {
  if (_invalidPermaItems.TryAdd(playerRelicData.TypeId, playerRelicData)) return;
  // The warning is logged for every repeated relic, even if the stored record turns out to be the
  // better one.
  debug.Log(fmt::format("PlayerInvalidMetaDataReferences.AddPermaItem: PermaItemData with typeId {0} already exists",
                        playerRelicData.TypeId.ToString()),
            DebugMessageType::Warning);
  PlayerRelicData& stored = _invalidPermaItems.At(playerRelicData.TypeId);
  // Pairs compare their first elements and look at the second only if these are equal, so (3, 0)
  // is greater than (2, 50). An equal record changes nothing.
  if (std::pair(playerRelicData.Level, playerRelicData.ReplicasAmount) >
      std::pair(stored.Level, stored.ReplicasAmount)) {
    stored = playerRelicData;
  }
}

void PlayerInvalidMetaDataReferences::RemovePermaItem(const platform::Guid& typeId) {
  _invalidPermaItems.Remove(typeId);
}

void PlayerRelicData::Describe(platform::Description<PlayerRelicData>& type) {
  type.Named("Varnhold.Core.Data.Game.Meta.Data.PlayerRelicData", "Varnhold.Core.Data")
      .Member<&PlayerRelicData::TypeId>("TypeId")
      .Member<&PlayerRelicData::IsInEffect>("IsInEffect")
      .Member<&PlayerRelicData::ReplicasAmount>("ReplicasAmount")
      .Member<&PlayerRelicData::Level>("Level");
}

void RelicPlayerData::Describe(platform::Description<RelicPlayerData>& type) {
  type.Named("Varnhold.Core.Data.Game.Meta.Data.RelicPlayerData", "Varnhold.Core.Data")
      .Member<&RelicPlayerData::Relics>("Relics");
}

void PlayerPermaItemsDiscountData::Describe(platform::Description<PlayerPermaItemsDiscountData>& type) {
  type.Named("Varnhold.Core.Data.Game.Meta.Data.PlayerPermaItemsDiscountData", "Varnhold.Core.Data")
      .Member<&PlayerPermaItemsDiscountData::DiscountProportion>("DiscountProportion");
}

void PlayerRelicsData::Describe(platform::Description<PlayerRelicsData>& type) {
  type.Named("Varnhold.Core.Data.Game.Meta.Data.PlayerRelicsData", "Varnhold.Core.Data")
      .Member<&PlayerRelicsData::_discounts>("_discounts");
}

void PlayerInvalidMetaDataReferences::Describe(platform::Description<PlayerInvalidMetaDataReferences>& type) {
  type.Named("Varnhold.Core.Data.Game.Meta.Data.PlayerInvalidMetaDataReferences", "Varnhold.Core.Data")
      .Member<&PlayerInvalidMetaDataReferences::_invalidPermaItems>("_invalidPermaItems");
}

void RelicMetaInstanceData::Describe(platform::Description<RelicMetaInstanceData>& type) {
  type.Named("Varnhold.Core.Data.Game.Meta.Data.RelicMetaInstanceData", "Varnhold.Core.Data")
      .Member<&RelicMetaInstanceData::TypeId>("TypeId")
      .Member<&RelicMetaInstanceData::Rarity>("Rarity")
      .Member<&RelicMetaInstanceData::Level>("Level");
}

}  // namespace engine
