// Answers to purchases between runs. Changes to the player's relics may affect the player's current run, so those
// answers contain it. It is absent if there is none.
#pragma once

#include <cstdint>
#include <optional>

#include "engine/contracts/rewards.h"
#include "engine/dto/responses/response.h"
#include "engine/model/enumerations/reward_types.h"
#include "engine/model/player/relic_meta_instance_id.h"

namespace engine {

struct GameDTO;

struct BuyPremiumBundleResponse final : BaseNonGameResponse {
  ConcreteRewards Rewards;
};

struct PremiumStoreResponse final : BaseNonGameResponse {};

struct RefillEnergyResponse final : BaseNonGameResponse {};

struct BuyPiggyBankResponse final : BaseNonGameResponse {
  std::int32_t HardCurrencyGiven = 0;
};

struct OpenEquipmentChestResponse : BaseNonGameResponse {
  ConcreteRewards Rewards;
  platform::Ref<const GameDTO> GameDto;
};

// A chest that the player buys is opened at once.
struct BuyEquipmentChestResponse final : OpenEquipmentChestResponse {
  std::optional<std::int32_t> NextPrice;
};

struct BuyEquipmentResponse final : BaseNonGameResponse {
  platform::Ref<const GameDTO> GameDto;
};

struct ChangeEquipmentStateResponse final : BaseNonGameResponse {
  platform::Ref<const GameDTO> GameDto;
};

struct PlaceEquipmentInSlotResponse final : BaseNonGameResponse {};

struct MergeEquipmentsResponse final : BaseNonGameResponse {
  RelicMetaInstanceId NewMetaInstanceId;
};

// The cost of a reset, and what the player would get back.
struct GetEquipmentResetInfoResponse final : BaseNonGameResponse {
  std::int64_t HardCurrencyCostAmount = 0;
  MetaGameResourceType ResourceType{};
  std::int64_t PotentialGainAmount = 0;
};

struct ResetEquipmentResponse final : BaseNonGameResponse {
  MetaGameResourceType ResourceType{};
  std::int64_t Amount = 0;
};

struct RefreshIndividualEquipmentsInShopResponse final : BaseNonGameResponse {};

}  // namespace engine
