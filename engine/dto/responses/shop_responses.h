// The answers to purchases between runs. What happens to the player's relics may change the run that the player is in,
// so those answers carry it; it is absent where there is none.
#pragma once

#include <cstdint>
#include <optional>

#include "engine/contracts/rewards.h"
#include "engine/dto/responses/response.h"

namespace engine {

struct GameDTO;

struct BuyPremiumBundleResponse final : BaseNonGameResponse {
  ConcreteRewards Rewards;
};

struct BuyPiggyBankResponse final : BaseNonGameResponse {
  std::int32_t HardCurrencyGiven = 0;
};

struct OpenEquipmentChestResponse : BaseNonGameResponse {
  ConcreteRewards Rewards;
  platform::Ref<const GameDTO> GameDto;
};

// A chest that is bought is opened at once.
struct BuyEquipmentChestResponse final : OpenEquipmentChestResponse {
  std::optional<std::int32_t> NextPrice;
};

struct BuyEquipmentResponse final : BaseNonGameResponse {
  platform::Ref<const GameDTO> GameDto;
};

struct ChangeEquipmentStateResponse final : BaseNonGameResponse {
  platform::Ref<const GameDTO> GameDto;
};

struct RefreshIndividualEquipmentsInShopResponse final : BaseNonGameResponse {};

}  // namespace engine
