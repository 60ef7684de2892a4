/*
 * Picks the gem packs out of the shop's bundles and sorts them by size. The content decides which
 * bundles are meant to be gem packs, and the bundle's own data has to confirm it. One that fails
 * this check goes to the crash log instead of the list.
 */
#include "client/state/store/gem_packs.h"

#include <fmt/format.h>
#include <fmt/ranges.h>

#include "client/infra/content/assets/shop_assets.h"
#include "client/infra/content/resource_provider.h"
#include "client/utils/logs/crashlytics_bridge.h"
#include "engine/model/enumerations/reward_types.h"

namespace client {

namespace {

bool IsGemPack(const engine::PremiumShopBundleDTO& bundle) {
  const auto isGems = [](const auto& reward) { return reward->Type() == engine::RewardType::HardCurrency; };
  // The test for emptiness is needed, because all_of is true for an empty list.
  return !bundle.Rewards.empty() && std::ranges::all_of(bundle.Rewards, isGems) && !bundle.IapId.value_or("").empty();
}

void ReportMisplaced(const engine::PremiumShopBundleDTO& bundle) {
  std::vector<std::string> rewards;
  for (const auto& reward : bundle.Rewards) rewards.push_back(platform::ToString(reward->Type()));
  CrashlyticsBridge::LogException(fmt::format("premium bundle is GemShop but meta is invalid. {0} {1} {2}",
                                              bundle.Id.ToString(), rewards, bundle.IapId.value_or("")));
}

}  // namespace

std::int64_t SizeOfGemPack(const engine::PremiumShopBundleDTO& pack) {
  std::int64_t gems = 0;
  for (const auto& reward : pack.Rewards) gems += reward->Amount();
  return gems;
}

std::vector<engine::PremiumShopBundleDTO> GemPacksOf(const engine::PremiumShopDTO& shop,
                                                     const VarnholdResourceProvider& resourceProvider) {
  std::vector<engine::PremiumShopBundleDTO> packs;
  for (const engine::PremiumShopBundleDTO& bundle : shop.BundleDtos) {
    const auto asset = resourceProvider.GetPremiumBundle(bundle.Id);
    // A bundle without an asset, or placed elsewhere, is skipped without a report.
    if (!asset || asset->ClientPlacement() != PremiumBundleAssetClientPlacement::GemShop) continue;
    IsGemPack(bundle) ? packs.push_back(bundle) : ReportMisplaced(bundle);
  }
  // Packs of the same size keep the order that they have in the shop.
  std::ranges::stable_sort(packs, {}, SizeOfGemPack);
  return packs;
}

}  // namespace client
