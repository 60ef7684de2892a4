// A game for which a test makes its own relics. Every rarity has three levels. They cost 3, 10 and 20 replicas for a
// hero's relic, and half as much again for a generic one.
#pragma once

#include "engine/config/entities/relic_metadata.h"
#include "engine/config/entities/relic_upgrades.h"
#include "engine/config/shop/premium_shop.h"
#include "engine/config/shop/relic_shop.h"
#include "tests/support/game_bench.h"

namespace engine {

struct RelicBench : GameBench {
  RelicBench() {
    for (const auto& [rarity, name] : platform::NamedValues<RarityType>()) {
      Upgrades.UpgradeCosts.Set(rarity, {{3, 101}, {10, 99}, {20, 500}});
      Upgrades.UpgradeCostMultiplierByRarityForGenericRelics.Set(rarity, 1.5f);
    }
    PremiumShop.RelicShopConfig = RelicShop;
  }

  RelicEntityMetadata& AddRelic(std::optional<HeroType> hero, RarityType rarity = RarityType::Common) {
    RelicEntityMetadata& relic = *Content.Relics.emplace_back(platform::Make<RelicEntityMetadata>());
    relic.Id = platform::Guid::New();
    relic.HeroType = hero;
    relic.Rarity = rarity;
    Load();
    return relic;
  }

  void Own(const platform::Guid& id, std::int32_t level, std::int64_t replicas = 0) {
    Player.RelicData.Relics.Set(id, {.TypeId = id, .ReplicasAmount = replicas, .Level = level});
  }

  RelicsUpgradeConfig& Upgrades = Configure(&GameConfigMetadata::RelicsUpgradeConfig);
  PremiumShopConfig& PremiumShop = Configure(&GameConfigMetadata::PremiumShopConfig);
  platform::Ref<RelicShopConfig> RelicShop = platform::Make<RelicShopConfig>(*PremiumShop.RelicShopConfig);
};

}  // namespace engine
