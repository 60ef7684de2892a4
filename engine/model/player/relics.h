// The relics that the player keeps between runs. Older saves call them perma items.
#pragma once

#include <cstdint>
#include <vector>

#include "engine/model/enumerations/entity_types.h"
#include "platform/core/described.h"
#include "platform/core/guid.h"
#include "platform/core/ordered_map.h"

namespace engine {

class IDebug;

struct PlayerRelicData {
  platform::Guid TypeId;
  bool IsInEffect = true;
  std::int64_t ReplicasAmount = 0;  // spare copies, which pay for levels
  std::int32_t Level = 0;

  // Merges the relics of another save into `current`. New relics are added. If both have a relic, the one with the
  // higher level is kept, and at equal levels the one with more copies. Returns true if a relic that was there already
  // has improved.
  static bool MergePermaItemsData(platform::OrderedMap<platform::Guid, PlayerRelicData>& current,
                                  const platform::OrderedMap<platform::Guid, PlayerRelicData>& toMerge);

  static void Describe(platform::Description<PlayerRelicData>& type);
};

struct RelicPlayerData {
  platform::OrderedMap<platform::Guid, PlayerRelicData> Relics;

  static void Describe(platform::Description<RelicPlayerData>& type);
};

struct PlayerPermaItemsDiscountData {
  float DiscountProportion = 0;  // from 0 to 1

  static void Describe(platform::Description<PlayerPermaItemsDiscountData>& type);
};

// The discounts on the player's next upgrades of certain relics.
class PlayerRelicsData {
 public:
  float GetDiscountProportion(const platform::Guid& guid) const;
  // A proportion outside of 0 to 1 is logged and ignored.
  void SetDiscountProportion(const platform::Guid& guid, float discountPercentage, IDebug& debug);

  static void Describe(platform::Description<PlayerRelicsData>& type);

 private:
  platform::OrderedMap<platform::Guid, PlayerPermaItemsDiscountData> _discounts;
};

// Relics that are missing in today's content. They are kept here, because later content may contain them again.
class PlayerInvalidMetaDataReferences {
 public:
  // If there is a record of the relic already, the better one is kept: the one with the higher level, or else with more
  // copies.
  void AddPermaItem(const PlayerRelicData& playerRelicData, IDebug& debug);
  void RemovePermaItem(const platform::Guid& typeId);
  const platform::OrderedMap<platform::Guid, PlayerRelicData>& InvalidPermaItems() const { return _invalidPermaItems; }

  static void Describe(platform::Description<PlayerInvalidMetaDataReferences>& type);

 private:
  platform::OrderedMap<platform::Guid, PlayerRelicData> _invalidPermaItems;
};

// Equipment from old saves. The player gets something else in return for it when such a save is converted.
struct RelicMetaInstanceData {
  platform::Guid TypeId;
  RarityType Rarity{};
  std::int32_t Level = 0;

  static void Describe(platform::Description<RelicMetaInstanceData>& type);
};

}  // namespace engine
