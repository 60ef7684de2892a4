// The shop's state for all screens: whether it is unlocked, its chests, and the gifts and chests that wait there. The
// numbers are absent while the shop is locked.
#pragma once

#include <cstdint>
#include <optional>
#include <vector>

#include "client/state/store/purchasable_chest.h"
#include "client/utils/data/json_pref_fields.h"
#include "engine/model/enumerations/entity_types.h"
#include "platform/container/container.h"
#include "platform/core/ordered_map.h"
#include "platform/reactive/property.h"

namespace engine {
struct PremiumShopDTO;
}

namespace client {

class IMetaEngineBridge;
class PlayerDataController;
class TutorialGlobalEvents;
class VarnholdResourceProvider;

class ShopContext final : public platform::IInitializable, public platform::IDisposable {
 public:
  struct Needs {
    TutorialGlobalEvents& TutorialEvents;
    PlayerDataController& PlayerData;
    IMetaEngineBridge& MetaBridge;
    const VarnholdResourceProvider& Resources;
  };

  template <class T>
  using Property = platform::ReadOnlyReactiveProperty<T>;
  template <class TKey>
  using Chests = platform::OrderedMap<TKey, PurchasableChestModel>;

  explicit ShopContext(const Needs& needs) : _needs(needs) {}
  void Initialize() override;
  void Dispose() override { _compositeDisposable.Dispose(); }

  Property<bool> IsFeatureUnlocked() const { return _isFeatureUnlocked; }
  // The number of unopened chests. A new hero's gift chest isn't counted, because the hero's introduction offers it.
  Property<std::optional<std::int32_t>> TotalClaimableChestsAmount() const { return _totalClaimableChestsAmount; }
  Property<std::optional<std::int32_t>> HourlyGiftsAmount() const { return _hourlyGiftsAmount; }
  // Whether the player has visited the shop since that number changed.
  Property<bool> HasOpenedRvGift() const { return _hourlyGiftsSeen; }
  void SetHourlyGiftsSeen() { _hourlyGiftsSeen.Set(true); }
  // True until the player has taken the first gift, which needs no advert.
  Property<bool> IsFirstTimeOpeningRvGift() const { return _isFirstTimeOpeningRvGift; }

  // These are filled when the content has been loaded. The free chest is only in the maps. If two chests have the same
  // rarity, the map by rarity has the later one.
  platform::Guid FreeChestGuid() const;
  const std::vector<PurchasableChestModel>& ShopOrderedPurchasableChestModels() const { return _shopOrderedChests; }
  const Chests<platform::Guid>& ChestIdToPurchasableChestModels() const { return _chestsById; }
  const Chests<engine::RarityType>& FakeRarityToPurchasableChestModels() const { return _chestsByRarity; }

 private:
  bool IsShopTabUnlocked() const;
  void ListChests();
  void AddPurchasableChest(const PurchasableChestModel& model);
  std::int32_t ChestsToOpen(const engine::PremiumShopDTO& shop) const;
  void Refresh(const engine::PremiumShopDTO& shop);
  void OpenedFreeRvGift();

  const Needs _needs;

  BooleanPlayerPrefField _didClaimedRvGift{OfPlayer("HasOpenedRvGiftKey")};
  platform::ReactiveProperty<bool> _isFeatureUnlocked;
  platform::ReactiveProperty<bool> _isFirstTimeOpeningRvGift;
  platform::ReactiveProperty<std::optional<std::int32_t>> _totalClaimableChestsAmount;
  platform::ReactiveProperty<std::optional<std::int32_t>> _hourlyGiftsAmount;
  platform::ReactiveProperty<bool> _hourlyGiftsSeen;
  std::vector<PurchasableChestModel> _shopOrderedChests;
  Chests<platform::Guid> _chestsById;
  Chests<engine::RarityType> _chestsByRarity;
  platform::DisposalList _compositeDisposable;
};

}  // namespace client
