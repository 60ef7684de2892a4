// The relics that the player owns between runs. Older saves call them perma items.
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
  std::int64_t ReplicasAmount = 0;  // spare copies, the price of levels
  std::int32_t Level = 0;

  // Brings the relics of another save in: unknown ones are added, of two the higher level counts, and at equal levels
  // the larger number of replicas. True when a relic that was there already gained by it.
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

// What the player's next upgrades of single relics cost less.
class PlayerRelicsData {
 public:
  float GetDiscountProportion(const platform::Guid& guid) const;
  // A proportion outside 0 to 1 is logged and changes nothing.
  void SetDiscountProportion(const platform::Guid& guid, float discountPercentage, IDebug& debug);

  static void Describe(platform::Description<PlayerRelicsData>& type);

 private:
  platform::OrderedMap<platform::Guid, PlayerPermaItemsDiscountData> _discounts;
};

// Relics that today's content doesn't have. They wait here, should it have them again.
class PlayerInvalidMetaDataReferences {
 public:
  // Of two records of one relic the better one is kept: the higher level, then more replicas.
  void AddPermaItem(const PlayerRelicData& playerRelicData, IDebug& debug);
  void RemovePermaItem(const platform::Guid& typeId);
  const platform::OrderedMap<platform::Guid, PlayerRelicData>& InvalidPermaItems() const { return _invalidPermaItems; }

  static void Describe(platform::Description<PlayerInvalidMetaDataReferences>& type);

 private:
  platform::OrderedMap<platform::Guid, PlayerRelicData> _invalidPermaItems;
};

// Equipment of old saves, which is paid back when such a save is brought up to date.
struct RelicMetaInstanceData {
  platform::Guid TypeId;
  RarityType Rarity{};
  std::int32_t Level = 0;

  static void Describe(platform::Description<RelicMetaInstanceData>& type);
};

}  // namespace engine
