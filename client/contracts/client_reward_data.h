// A reward, in the form in which screens show, add and animate it.
#pragma once

#include <cstdint>
#include <optional>

#include "engine/contracts/rewards.h"
#include "engine/model/enumerations/entity_types.h"
#include "platform/core/date_time.h"
#include "platform/core/enumeration.h"
#include "platform/core/guid.h"

namespace client {

enum class ClientRewardType : std::int32_t {
  HardCurrency,
  Entity,
  EntityPick,
  SoftCurrency,
  EquipmentChest,
  Equipment,
  SeasonPassCurrency,
  InGameResourceGainBooster,
  PiggyBankCurrency,
  MidRunShopCurrency = 10,
  Experience,
  RemoveInterstitialAds = 14,
  RemoveRewardAds,
  RemoveToken,
  RerollToken,
  SpinToken,
  GuaranteedPicker = 20,
};
constexpr auto ValuesOf(ClientRewardType) {
  using enum ClientRewardType;
  return platform::Enumeration<HardCurrency, Entity, EntityPick, SoftCurrency, EquipmentChest, Equipment,
                               SeasonPassCurrency, InGameResourceGainBooster, PiggyBankCurrency, MidRunShopCurrency,
                               Experience, RemoveInterstitialAds, RemoveRewardAds, RemoveToken, RerollToken, SpinToken,
                               GuaranteedPicker>;
}

struct ClientRewardData {
  client::ClientRewardType ClientRewardType{};
  std::int64_t Amount = 0;                                                   // negative if it was spent
  std::optional<platform::Guid> TypeId = {};                                 // the relic's id
  std::optional<platform::Guid> ChestId = {};                                // the chest's id
  std::optional<engine::RarityType> Rarity = {};                             // of a chest or a guaranteed picker
  platform::Ref<const engine::IConcreteRewardData> ConcreteRewardData = {};  // set if the engine has created the reward
  std::optional<platform::TimeSpan> Duration = {};                           // of a booster
};

}  // namespace client
