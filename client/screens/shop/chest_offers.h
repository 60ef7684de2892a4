// The chest that comes for free, those that wait to be opened, which takes a tap, and below them those that gems buy.
#pragma once

#include "client/screens/shop/shop_section.h"
#include "client/state/store/purchasable_chest.h"

namespace client {

class ChestConfirmPopup;
class FreeChestController;
class INotificationPermission;
class ScenesController;
class ShopContext;
class TutorialGlobalEvents;
class VxTextTemplate;

class ChestsSection final : public ShopSection {
 public:
  void Inject(const ShopContext& shopContext, const FreeChestController& freeChest, AdsManager& ads,
              TutorialGlobalEvents& tutorialEvents, ScenesController& scenes,
              INotificationPermission& notificationPermission);

  static void Describe(platform::Description<ChestsSection>& type);

 private:
  void Start() override;
  void Refresh() override;
  // A first chest that has yet to be opened takes the place of its like.
  std::vector<PurchasableChestModel> GetShopPurchaseableChests() const;
  // All that costs nothing, but for a boss's treasure.
  std::vector<platform::Guid> OpenedTogether(const std::vector<PurchasableChestModel>& waiting) const;
  std::int64_t AmountOf(const platform::Guid& chest) const;
  void BindChest(ShopItemUi& tile, const PurchasableChestModel& chest);
  void BindFreeChest(ShopItemUi& tile);
  void ShowFreeChestCountdown() const;
  platform::Task<> AskAndOpen(PurchasableChestModel chest);
  platform::Task<> Open(platform::Guid chest);
  platform::Task<> OpenAll();

  platform::Weak<ShopShelf> _shelf;           // of what can be opened now
  platform::Weak<platform::Button> _openAll;  // from two on
  platform::Weak<VxTextTemplate> _openAllLabel;
  platform::Weak<ShopShelf> _shelfForSale;
  platform::Weak<ChestConfirmPopup> _chestConfirmation;

  platform::Ptr<const ShopContext> _shopContext;
  platform::Ptr<const FreeChestController> _freeChest;
  platform::Ptr<INotificationPermission> _notificationPermission;
  platform::Ptr<AdsManager> _ads;
  platform::Ptr<TutorialGlobalEvents> _tutorialEvents;
  platform::Ptr<ScenesController> _scenes;
  platform::Weak<ShopItemUi> _freeChestTile;
  std::vector<platform::Guid> _together;
  bool _busy = false;
};

}  // namespace client
