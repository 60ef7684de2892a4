// The free chest and the chests for gems. If the player owns an unopened one, a tap opens it.
#pragma once

#include "client/screens/shop/shop_section.h"
#include "client/state/store/purchasable_chest.h"

namespace client {

class ChestConfirmPopup;
class FreeChestController;
class INotificationPermission;
class ScenesController;
class ShopContext;
class TutorialGlobalData;
class TutorialGlobalEvents;

class ChestsSection final : public ShopSection {
 public:
  struct Needs : ShopSection::Needs {
    const ShopContext& Shop;
    const FreeChestController& FreeChest;
    AdsManager& Ads;
    TutorialGlobalEvents& TutorialEvents;
    ScenesController& Scenes;
    INotificationPermission& Permission;
    const TutorialGlobalData& Tutorial;
  };
  void Inject(const Needs& needs) { _needs = needs; }

  // The tile of the player's first chest, or else of the free one.
  platform::Node& TileOfTheLesson() const;

  static void Describe(platform::Description<ChestsSection>& type);

 private:
  void Start() override;
  void Refresh() override;
  // If the player owns a chest that the shop doesn't sell, it replaces a similar one.
  std::vector<PurchasableChestModel> GetShopPurchaseableChests() const;
  std::int64_t AmountOf(const platform::Guid& chest) const;
  void BindChest(ShopItemUi& tile, const PurchasableChestModel& chest);
  void BindFreeChest(ShopItemUi& tile);
  void ShowFreeChestCountdown() const;
  platform::Task<> AskAndOpen(PurchasableChestModel chest);
  platform::Task<> OpenOwned(platform::Guid chest);
  platform::Task<> Open(platform::Guid chest);
  bool IsAwaitedByTheLesson() const;
  platform::Guid ChestOfTheLesson(const platform::Guid& tapped) const;

  platform::Weak<ShopShelf> _shelf;
  platform::Weak<ChestConfirmPopup> _chestConfirmation;

  platform::Late<Needs> _needs;
  platform::Weak<ShopItemUi> _freeChestTile;
  platform::Weak<ShopItemUi> _firstChestTile;
  bool _busy = false;
};

}  // namespace client
