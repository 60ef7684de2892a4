// The view of the shop: its offers, the player's marks and the price for new offers. At the beginning of a visit its
// blind is raised.
#pragma once

#include "client/screens/mid_run_shop/model.h"
#include "client/ui/controllers/view.h"
#include "platform/reactive/event.h"

namespace platform {
class Animator;
class Button;
}  // namespace platform

namespace client {

class GameDataController;
class MidRunShopOfferView;
class PlayerDataController;
class RemoveTokenController;
class ScenesController;
class TopBarRequestsQueueController;
class TutorialGlobalEvents;
class VxTextTemplate;

class MidRunShopView final : public View<MidRunShopModel> {
 public:
  struct Needs {
    GameDataController& GameData;
    PlayerDataController& PlayerData;
    TutorialGlobalEvents& TutorialEvents;
    ScenesController& Scenes;
    TopBarRequestsQueueController& TopBar;
    RemoveTokenController& RemoveTokens;
  };
  void Inject(const Needs& needs) { _needs = needs; }

  // Raised with the offer of the tapped slot. A listener that needs the offer after the call must
  // copy it, because it comes by reference.
  platform::Event<const MidRunShopOfferModel&> PurchaseAction;
  // Hands out the button's own click event, so listeners get its clicks directly.
  platform::Event<>& ExitShopAction() const;
  platform::Event<>& RerollAction() const;
  platform::Event<>& InventoryAction() const;

  static void Describe(platform::Description<MidRunShopView>& type);

 private:
  using Slots = std::vector<platform::Weak<MidRunShopOfferView>>;

  bool DisableOnCreate() const override { return false; }
  bool ControlObjectSetActive() const override { return false; }
  void FirstSetDataInternal() override;
  // Runs for each model, so what it subscribes must end with UntilHandleDataDisposable and not
  // with the view.
  void HandleDataInternal() override;
  void ShowOffers(const Slots& slots, std::span<const MidRunShopOfferModel> offers);
  // Draws the symbols that aren't purchased again from the current model, without new listeners.
  void ReckonAnew() const;
  void ListenTo(MidRunShopOfferView& slot);
  // Takes the player's gem balance, not the price.
  void SyncRerollPrice(std::int64_t gems) const;
  platform::Task<> OpenMidRunShop();

  // Both data hooks read it, so Inject has to come before the first SetData.
  platform::Late<Needs> _needs;

  // Slot i shows offer i of SymbolsOffer; _boosterSlots pairs with BoosterPackOffer in the same
  // way.
  Slots _symbolSlots;
  Slots _boosterSlots;
  // A single slot, because the model has just one UpgradeSymbol.
  platform::Weak<MidRunShopOfferView> _upgradeSlot;
  platform::Weak<platform::Button> _exitShopButton;
  platform::Weak<platform::Button> _rerollButton;
  platform::Weak<platform::Button> _inventoryButton;
  platform::Weak<platform::Button> _tapToContinueButton;  // covers the blind
  platform::Weak<platform::Animator> _openMidRunShopAnimator;
  platform::Weak<VxTextTemplate> _midRunShopCurrencyAmountText;
  platform::Weak<VxTextTemplate> _rerollCostText;
};

}  // namespace client
