/*
 * Sorts the player's shop bundles into a list of gem packs and a list of soft currency packs, both
 * from the smallest amount to the largest. OnNewPlayer rebuilds both lists, and the getters read
 * them by position, so an index means a rank by size and not a place in the player's data. An
 * index outside the list gives no pack.
 */
#include "client/state/chests/shop_packs.h"

#include <fmt/format.h>

#include <algorithm>

#include "client/infra/content/assets/shop_assets.h"
#include "client/infra/content/resource_provider.h"
#include "client/utils/logs/crashlytics_bridge.h"
#include "engine/dto/player_dto.h"

namespace client {

using engine::PremiumShopBundleDTO;
using engine::RewardType;

namespace {

bool HoldsOnly(const PremiumShopBundleDTO& bundle, RewardType type) {
  return std::ranges::all_of(bundle.Rewards, [type](const auto& reward) { return reward->Type() == type; });
}

bool IsSoldInStore(const PremiumShopBundleDTO& bundle) { return bundle.IapId && !bundle.IapId->empty(); }

std::optional<PremiumShopBundleDTO> PackAt(const PermaItemShopController::Packs& packs, std::int32_t index) {
  return index >= 0 && index < std::ssize(packs) ? std::optional(packs[index]) : std::nullopt;
}

// Inserts the pack after all packs that aren't larger.
void InsertBySize(PermaItemShopController::Packs& packs, const PremiumShopBundleDTO& pack) {
  // Relies on the list being sorted already. If it holds packs of 100 and 500, another pack of 100
  // lands at index 1, so equal packs keep the order of the player's data.
  packs.insert(std::ranges::upper_bound(packs, TotalAmountOf(pack), {}, TotalAmountOf), pack);
}

void ReportFalseGemPack(const PremiumShopBundleDTO& bundle) {
  std::vector<std::string> rewards;
  for (const auto& reward : bundle.Rewards) rewards.push_back(platform::ToString(reward->Type()));
  CrashlyticsBridge::LogException(fmt::format("premium bundle is GemShop but meta is invalid. {0} [{1}] {2}",
                                              bundle.Id.ToString(), fmt::join(rewards, ","),
                                              bundle.IapId.value_or("")));
}

}  // namespace

std::optional<PremiumShopBundleDTO> PermaItemShopController::GetGemData(std::int32_t index) const {
  return PackAt(_gemPacks, index);
}

std::optional<PremiumShopBundleDTO> PermaItemShopController::GetSoftCurrencyData(std::int32_t index) const {
  return PackAt(_softCurrencyPacks, index);
}

void PermaItemShopController::OnNewPlayer(const engine::PlayerDTO& player) {
  // Without clearing, each new player state would add the same packs again.
  _gemPacks.clear();
  _softCurrencyPacks.clear();
  for (const PremiumShopBundleDTO& bundle : player.PremiumShopDTO.BundleDtos) {
    if (IsGemPack(bundle)) InsertBySize(_gemPacks, bundle);
    if (HoldsOnly(bundle, RewardType::SoftCurrency) && !IsSoldInStore(bundle)) InsertBySize(_softCurrencyPacks, bundle);
  }
}

bool PermaItemShopController::IsGemPack(const PremiumShopBundleDTO& bundle) const {
  const auto asset = _needs.Resources.GetPremiumBundle(bundle.Id);
  // Bundles without an asset or with another placement are ordinary cases and aren't reported.
  // After this line the asset claims a gem pack, so any mismatch is an error in the data.
  if (!asset || asset->ClientPlacement() != PremiumBundleAssetClientPlacement::GemShop) return false;
  // HoldsOnly is also true for a bundle without rewards, hence the separate test for an empty
  // list.
  if (!bundle.Rewards.empty() && HoldsOnly(bundle, RewardType::HardCurrency) && IsSoldInStore(bundle)) return true;
  ReportFalseGemPack(bundle);
  return false;
}

// Adds amounts whatever their type, so the sum is a useful size only for packs with a single type
// of reward.
std::int64_t TotalAmountOf(const PremiumShopBundleDTO& pack) {
  std::int64_t total = 0;
  for (const auto& reward : pack.Rewards) total += reward->Amount();
  return total;
}

}  // namespace client
