/*
 * Fills the shop's scene from a model and turns button clicks into events for its owner. Each new
 * model fills the slots, renews the subscriptions and prepares the blind. Between models, changes
 * in the inventory, the marks and the gems redraw just the parts that depend on them. A tap on the
 * blind starts the opening, which may show the prices before the discount for a while.
 */
#include "client/screens/mid_run_shop/shop_view.h"

#include "client/contracts/client_reward_data.h"
#include "client/contracts/screens/consecutive_login.h"
#include "client/infra/content/resource_provider.h"
#include "client/integration/mirrors/game_data.h"
#include "client/integration/mirrors/player_data.h"
#include "client/screens/inventory/remove_tokens.h"
#include "client/screens/mid_run_shop/offer_view.h"
#include "client/screens/mid_run_shop/price.h"
#include "client/state/bars/top_bar_requests.h"
#include "client/state/quests/consecutive_login_context.h"
#include "client/state/tutorial/tutorial_global_events.h"
#include "client/ui/text/terms/term.h"
#include "client/ui/text/terms/words.h"
#include "client/ui/text/text.h"
#include "client/utils/animation/awaitable_state.h"
#include "engine/model/enumerations/run_types.h"
#include "platform/motion/animator.h"
#include "platform/scene/component_type.h"
#include "platform/ui/input/button.h"

namespace client {

using namespace platform;

void MidRunShopView::Describe(Description<MidRunShopView>& type) {
  using Self = MidRunShopView;
  type.Members<&Self::_symbolSlots, &Self::_boosterSlots, &Self::_upgradeSlot, &Self::_exitShopButton,
               &Self::_rerollButton, &Self::_inventoryButton, &Self::_tapToContinueButton,
               &Self::_openMidRunShopAnimator, &Self::_midRunShopCurrencyAmountText, &Self::_rerollCostText>();
}

Event<>& MidRunShopView::ExitShopAction() const { return _exitShopButton->Clicked; }
Event<>& MidRunShopView::RerollAction() const { return _rerollButton->Clicked; }
Event<>& MidRunShopView::InventoryAction() const { return _inventoryButton->Clicked; }

void MidRunShopView::FirstSetDataInternal() {
  // Requested once for the view's whole life and not for each model.
  _needs->TopBar.ShowResourcesOnly(*this, {TopBarItemType::Gem}, SettingsIcon::Shown).AddTo(UntilDestroyed());
}

void MidRunShopView::HandleDataInternal() {
  const MidRunShopModel& shop = GetModel();
  DisposalList& untilNextModel = UntilHandleDataDisposable();
  ShowOffers(_symbolSlots, shop.SymbolsOffer);
  ShowOffers(_boosterSlots, shop.BoosterPackOffer);
  ListenTo(*_upgradeSlot);

  // Updates offers that are for symbols, because the player may remove these symbols in the satchel while the shop is
  // open.
  const auto showWhatIsForSymbols = [this] {
    const MidRunShopModel& model = GetModel();
    // The upgrade slot gets its offer only through this subscription; ShowOffers fills the symbol
    // and booster slots.
    _upgradeSlot->Show(model.UpToDate(model.UpgradeSymbol));
    for (std::size_t i = 0; i < std::min(_boosterSlots.size(), model.BoosterPackOffer.size()); ++i)
      _boosterSlots[i]->Show(model.UpToDate(model.BoosterPackOffer[i]));
  };
  const auto showMarks = [this](std::int64_t marks) { _midRunShopCurrencyAmountText->SetParams(marks); };
  _needs->GameData.Inventory().Subscribe(showWhatIsForSymbols).AddTo(untilNextModel);
  _needs->RemoveTokens.SymbolRemoved.Add([this](auto, auto) { ReckonAnew(); }).AddTo(untilNextModel);
  _needs->GameData.MidRunShopCurrency().Visual().Subscribe(showMarks).AddTo(untilNextModel);
  _needs->PlayerData.HardCurrency()
      .Data()
      .Subscribe([this](std::int64_t gems) { SyncRerollPrice(gems); })
      .AddTo(untilNextModel);

  _openMidRunShopAnimator->SetBool("IsReopenFromMidRunShop", shop.IsReopenFromMidRunShop);
  _tapToContinueButton->Clicked.Add([this] { OpenMidRunShop().Forget(); }).AddTo(untilNextModel);
}

void MidRunShopView::ShowOffers(const Slots& slots, std::span<const MidRunShopOfferModel> offers) {
  for (std::size_t i = 0; i < slots.size(); ++i) {
    // With 3 slots and 2 offers, the third slot is hidden and gets no listener. Offers beyond the
    // last slot aren't shown.
    slots[i]->GetNode().SetActive(i < offers.size());
    if (i >= offers.size()) continue;
    slots[i]->Show(offers[i]);
    ListenTo(*slots[i]);
  }
}

// Updates the worth of the symbols on offer, because it may depend on the symbols in the run.
void MidRunShopView::ReckonAnew() const {
  const std::vector<MidRunShopOfferModel>& symbols = GetModel().SymbolsOffer;
  for (std::size_t i = 0; i < std::min(_symbolSlots.size(), symbols.size()); ++i) {
    // Leaves purchased offers out, because showing one on a slot that holds a symbol would start
    // the flight to the satchel.
    if (!symbols[i].IsPurchased()) _symbolSlots[i]->Show(symbols[i]);
  }
}

// The subscription belongs to the current model. HandleDataInternal calls this again for each
// model, and if old subscriptions stayed, one tap would raise the purchase more than once.
void MidRunShopView::ListenTo(MidRunShopOfferView& slot) {
  slot.OnPurchase()
      .Subscribe([this](const MidRunShopOfferModel& offer) { PurchaseAction.Invoke(offer); })
      .AddTo(UntilHandleDataDisposable());
}

// Runs again when the gem balance changes. With a whole cost of 10, split into 4 marks and 6 gems,
// a balance of 5 passes false to ToText and a balance of 6 passes true. Without a gem cost, ToText
// ignores the flag. A whole cost of 0 reads as free.
void MidRunShopView::SyncRerollPrice(std::int64_t gems) const {
  const MidRunShopModel& shop = GetModel();
  const MidRunShopPrice reroll{shop.WholeRerollCostInMidRunShopCurrency, shop.RerollCostInMidRunShopCurrency,
                               shop.RerollCostInHardCurrency};
  _rerollCostText->SetParams(reroll.Whole == 0 ? ScriptLocalization::Code::Free()
                                               : reroll.ToText(gems >= reroll.Gems.value_or(0)));
}

// When the player gets the discount for consecutive days for the first time, shows how the prices fall.
Task<> MidRunShopView::OpenMidRunShop() {
  // Blocks further taps, so that a second one can't start the opening again.
  _tapToContinueButton->SetInteractable(false);
  _openMidRunShopAnimator->SetTrigger("Tapped");
  _needs->TutorialEvents.OnMidRunShopOpened(GetModel());
  constexpr auto Effect = ConsecutiveLoginEffectType::MidRunShopDiscount;
  const auto& discounts = GetModel().DiscountData;
  // A discount from another source isn't enough; the effect is only for the one from consecutive
  // logins.
  if (!discounts || !discounts->PriceDiscounts.Contains(engine::SourceType::ConsecutiveLogins)) co_return;
  if (!IsConsecutiveLoginEffectDue(Effect)) co_return;

  // Keeps the symbol and booster slots at their original prices until this coroutine ends. An
  // offer cut from 10 to 7 reads 10 while the blind opens and the effect is shown, then 7.
  DisposalList originalPrices;
  for (const Slots* slots : {&_symbolSlots, &_boosterSlots}) {
    for (const Weak<MidRunShopOfferView>& slot : *slots) originalPrices.Add(slot->ShowOriginalOfferAndHoldView());
  }
  co_await GetAwaitableExitState(*_openMidRunShopAnimator)->GetTaskPostLastUpdate();
  co_await ShowConsecutiveLoginEffectIfDue(_needs->Scenes, Effect);
}

}  // namespace client
