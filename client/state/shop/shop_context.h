// What all screens need to know of the shop: whether it is open to the player, its chests, and what waits there to be
// fetched. The counts are empty while it is locked.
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
  template <class T>
  using Property = platform::ReadOnlyReactiveProperty<T>;
  template <class TKey>
  using Chests = platform::OrderedMap<TKey, PurchasableChestModel>;

  ShopContext(TutorialGlobalEvents& tutorialEvents, PlayerDataController& playerData,
              IMetaEngineBridge& metaEngineBridge, const VarnholdResourceProvider& resourceProvider)
      : _tutorialEvents(tutorialEvents),
        _playerData(playerData),
        _metaEngineBridge(metaEngineBridge),
        _resourceProvider(resourceProvider) {}
  void Initialize() override;
  void Dispose() override { _compositeDisposable.Dispose(); }

  Property<bool> IsFeatureUnlocked() const { return _isFeatureUnlocked; }
  // Those that the player owns and has yet to open. A hero's gift is none of them: it opens as they first set sail.
  Property<std::optional<std::int32_t>> TotalClaimableChestsAmount() const { return _totalClaimableChestsAmount; }
  Property<std::optional<std::int32_t>> HourlyGiftsAmount() const { return _hourlyGiftsAmount; }
  // The player has been to the shop since that number last changed.
  Property<bool> HasOpenedRvGift() const { return _hourlyGiftsSeen; }
  void SetHourlyGiftsSeen() { _hourlyGiftsSeen.Set(true); }
  // The first gift ever needs no advert.
  Property<bool> IsFirstTimeOpeningRvGift() const { return _isFirstTimeOpeningRvGift; }

  // These are filled once content is loaded. Only the maps have the free chest, and of two of a rarity the later.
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

  TutorialGlobalEvents& _tutorialEvents;
  PlayerDataController& _playerData;
  IMetaEngineBridge& _metaEngineBridge;
  const VarnholdResourceProvider& _resourceProvider;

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
