#include "client/state/shop/shop_context.h"

#include "client/infra/content/assets/config_assets.h"
#include "client/infra/content/assets/shop_assets.h"
#include "client/infra/content/resource_provider.h"
#include "client/infra/requests/unlock_query.h"
#include "client/integration/mirrors/player_data.h"
#include "client/state/tutorial/tutorial_global_events.h"
#include "engine/config/game_config.h"
#include "engine/config/lockers/feature_lockers.h"
#include "engine/config/shop/premium_shop.h"
#include "engine/config/shop/relic_shop.h"
#include "engine/dto/player_dto.h"
#include "platform/reactive/await.h"

namespace client {
namespace {

const engine::RelicShopConfig& RelicShopOf(const VarnholdResourceProvider& content) {
  return *content.GetGameConfig().Data().PremiumShopConfig->RelicShopConfig;
}

}  // namespace

void ShopContext::Initialize() {
  platform::WhenTrue(_needs.Resources.IsInitialized(), [this] { ListChests(); }).AddTo(_compositeDisposable);
  _needs.PlayerData.LastPlayerDto()
      .Subscribe([this](const auto& player) {
        if (player) Refresh(player->PremiumShopDTO);
      })
      .AddTo(_compositeDisposable);
  _needs.TutorialEvents.ClaimedFreeRvGift().Subscribe([this] { OpenedFreeRvGift(); }).AddTo(_compositeDisposable);
  _isFirstTimeOpeningRvGift.Set(!_didClaimedRvGift.Value());
}

platform::Guid ShopContext::FreeChestGuid() const { return RelicShopOf(_needs.Resources).FreeRelicChestConfig.ChestId; }

void ShopContext::ListChests() {
  const auto assetOf = [this](const platform::Guid& id) {
    return platform::Ref(&*_needs.Resources.GetRelicChestAsset(id));
  };
  for (const engine::ChestShopWrapperConfig& wrapper : RelicShopOf(_needs.Resources).Chests) {
    _shopOrderedChests.push_back(PurchasableChestModel::Create(assetOf(wrapper.ChestId), wrapper, _needs.Resources));
    AddPurchasableChest(_shopOrderedChests.back());
  }
  AddPurchasableChest({assetOf(FreeChestGuid())});
}

void ShopContext::AddPurchasableChest(const PurchasableChestModel& model) {
  _chestsById.Set(model.ChestId(), model);
  _chestsByRarity.Set(model.ChestAsset->FakeClientRarity(), model);
}

bool ShopContext::IsShopTabUnlocked() const {
  const auto& tabs = *_needs.Resources.GetGameConfig().Data().ClientOnlyNavBarContentLockers;
  return IsUnlocked(_needs.MetaBridge, *tabs.ShopTabContentLocker, /*otherwise=*/_isFeatureUnlocked.Value());
}

void ShopContext::Refresh(const engine::PremiumShopDTO& shop) {
  _isFeatureUnlocked.Set(IsShopTabUnlocked());
  const auto ifUnlocked = [this](std::int64_t amount) {
    return _isFeatureUnlocked.Value() ? std::optional(static_cast<std::int32_t>(amount)) : std::nullopt;
  };

  const std::optional<std::int32_t> giftsBefore = _hourlyGiftsAmount.Value();
  _hourlyGiftsAmount.Set(ifUnlocked(shop.FreeChestsAmount));
  if (_hourlyGiftsAmount.Value() != giftsBefore) _hourlyGiftsSeen.Set(false);

  _totalClaimableChestsAmount.Set(ifUnlocked(ChestsToOpen(shop)));
}

std::int32_t ShopContext::ChestsToOpen(const engine::PremiumShopDTO& shop) const {
  std::int64_t chests = 0;
  for (const auto& [id, amount] : shop.ChestAmountByType) chests += _chestsById.Contains(id) ? amount : 0;
  return static_cast<std::int32_t>(chests);
}

void ShopContext::OpenedFreeRvGift() {
  _isFirstTimeOpeningRvGift.Set(false);
  _didClaimedRvGift.Set(true);
}

}  // namespace client
