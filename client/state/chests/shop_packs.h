// The shop's packs of gems and florins, the smallest first. Each answer of the engine creates new lists, so copy a pack
// to keep it. Before the first answer the lists are empty.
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
  struct Needs {
    const VarnholdResourceProvider& Resources;
  };

  using Packs = std::vector<engine::PremiumShopBundleDTO>;

  explicit PermaItemShopController(const Needs& needs) : _needs(needs) {}

  // Packs for real money. If one of them contains anything except gems, that is reported, and the pack is left out.
  const Packs& GemPacks() const { return _gemPacks; }
  // Packs for gems.
  const Packs& SoftCurrencyPacks() const { return _softCurrencyPacks; }
  // Empty if there is no such index.
  std::optional<engine::PremiumShopBundleDTO> GetGemData(std::int32_t index) const;
  std::optional<engine::PremiumShopBundleDTO> GetSoftCurrencyData(std::int32_t index) const;

  void OnNewPlayer(const engine::PlayerDTO& player) override;

 private:
  bool IsGemPack(const engine::PremiumShopBundleDTO& bundle) const;

  const Needs _needs;
  Packs _gemPacks;
  Packs _softCurrencyPacks;
};

std::int64_t TotalAmountOf(const engine::PremiumShopBundleDTO& pack);

}  // namespace client
