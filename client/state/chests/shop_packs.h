// The shop's packs of gems and of coins, smallest first. Every answer of the engine makes the lists anew, so copy what
// is to be kept. They are empty until the first.
#pragma once

#include <cstdint>
#include <optional>
#include <vector>

#include "client/integration/mirrors/player_observer.h"
#include "engine/dto/premium_shop_dto.h"

namespace client {

class VarnholdResourceProvider;

class PermaItemShopController final : public IPlayerObserver {
 public:
  using Packs = std::vector<engine::PremiumShopBundleDTO>;

  explicit PermaItemShopController(const VarnholdResourceProvider& resourceProvider)
      : _resourceProvider(resourceProvider) {}

  // For real money. One that is placed among them but holds anything else is reported and left out.
  const Packs& GemPacks() const { return _gemPacks; }
  // For gems.
  const Packs& SoftCurrencyPacks() const { return _softCurrencyPacks; }
  // Empty for a bad index.
  std::optional<engine::PremiumShopBundleDTO> GetGemData(std::int32_t index) const;
  std::optional<engine::PremiumShopBundleDTO> GetSoftCurrencyData(std::int32_t index) const;

  void OnNewPlayer(const engine::PlayerDTO& player) override;

 private:
  bool IsGemPack(const engine::PremiumShopBundleDTO& bundle) const;

  const VarnholdResourceProvider& _resourceProvider;
  Packs _gemPacks;
  Packs _softCurrencyPacks;
};

std::int64_t TotalAmountOf(const engine::PremiumShopBundleDTO& pack);

}  // namespace client
