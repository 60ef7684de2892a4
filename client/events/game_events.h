// The events of the EventBus.
#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <vector>

#include "client/events/event_bus.h"
#include "engine/model/enumerations/entity_types.h"
#include "engine/model/primitives/vector2.h"
#include "platform/core/enumeration.h"
#include "platform/core/guid.h"

namespace engine {
class IConcreteRewardData;
}

namespace client {

class BaseItem;
class RelicChestAsset;
struct SlotSpinResult;

// Scenes

struct GameSceneLoaded : IEventBusEvent {};
// Raised before the scenes of the run are unloaded.
struct GameSceneUnLoaded : IEventBusEvent {};
struct LobbySceneLoaded : IEventBusEvent {};
struct NewGameStartingEvent : IEventBusEvent {};

// The store

// Raised only if the player has started the purchase since the application started.
struct InAppPurchaseEvent : IEventBusEvent {
  std::string ProductId;
  std::string OrderId;
  std::string Currency;  // ISO code
  float CurrencyValue = 0;
};

struct InAppPurchaseFailEvent : IEventBusEvent {
  std::string PurchaseFailureReason;
  std::string ProductId;
  std::string OrderId;
  std::optional<std::string> Currency;  // absent if the store doesn't know the product
  float CurrencyValue = 0;
};

struct StarterPackBoughtEvent : IEventBusEvent {
  std::string ProductId;
  std::int32_t GemReward = 0;
  std::int32_t ChestReward = 0;  // the number of the chest's RarityType
};

// Chests and rewards

// Also raised for a chest that the player owned already. Its cost is 0 then.
struct ChestPurchasedEvent : IEventBusEvent {
  platform::Ptr<const RelicChestAsset> Chest;
  std::int32_t Cost = 0;  // gems
  std::int32_t GemBalancePreBuy = 0;
  std::vector<platform::Ref<engine::IConcreteRewardData>> Rewards = {};
};

struct FreeChestDataChanged : IEventBusEvent {};

// No code raises these events yet.

struct NewGameStartedEvent : IEventBusEvent {};
struct LeaderboardStatusChanged : IEventBusEvent {};
struct DailyBonusClaimed : IEventBusEvent {};

struct GemPackBoughtEvent : IEventBusEvent {
  std::string ProductId;
  std::int32_t GemReward = 0;
};

struct PermaItemDisableStatusChanged : IEventBusEvent {
  platform::Guid ItemId;
  bool IsDisabled = false;
};

struct QuestClaimedEvent : IEventBusEvent {
  platform::Guid QuestId;
  std::int32_t Reward = 0;  // gems
};

struct GiveGemActionResolvedEvent : IEventBusEvent {
  platform::Guid RootItem;
  platform::Guid CurrentExecutedItem;
  std::int32_t Gems = 0;
};

struct SkippedAdWithGemsEvent : IEventBusEvent {
  std::int32_t GemCost = 0;
};

struct EnergyRefillEvent : IEventBusEvent {
  enum class Type : std::int32_t { Gems, Rv };

  std::int32_t GemCost = 0;
  std::int32_t GemBalance = 0;
  Type RefillType = Type::Gems;
};

constexpr auto ValuesOf(EnergyRefillEvent::Type) {
  return platform::Enumeration<EnergyRefillEvent::Type::Gems, EnergyRefillEvent::Type::Rv>;
}

struct GameFeatureSetEvent : IEventBusEvent {
  enum class FeatureType : std::int32_t { Reroll, Remove };

  FeatureType Type = FeatureType::Reroll;
  bool IsActive = false;
};

struct LevelPaidEvent : IEventBusEvent {
  std::int32_t Level = 0;
};

struct LevelSpinCapSet : IEventBusEvent {
  std::int32_t LevelCap = 0;
};

struct LevelCostModifierSet : IEventBusEvent {
  float Modifier = 0;
};

struct MinimumRaritySetEvent : IEventBusEvent {
  engine::RarityType Rarity{};
};

struct ItemPoolLimitedEvent : IEventBusEvent {
  std::vector<platform::Ptr<const BaseItem>> Items;  // all items that can still be picked
};

struct RemoveItemsFromPickPoolEvent : IEventBusEvent {
  std::vector<platform::Ptr<const BaseItem>> Items;
};

struct MaxSlotSizeModifiedEvent : IEventBusEvent {
  engine::SimpleVector2Int MaxSize;
};

struct SlotSizeModifiedEvent : IEventBusEvent {
  engine::SimpleVector2Int Size;
};

struct ItemResolvedSelfEvent : IEventBusEvent {
  platform::Ptr<const BaseItem> Item;
  platform::Ref<const SlotSpinResult> Result;  // the result of the spin in which it happened
};

}  // namespace client
