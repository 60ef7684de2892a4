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
#include "client/state/shop/currency_uses.h"
#include "client/state/tutorial/tutorial_global_events.h"
#include "client/ui/text/terms/term.h"
#include "client/ui/text/terms/words.h"
#include "client/ui/text/text.h"
#include "client/utils/animation/awaitable_state.h"
#include "client/utils/async/handles_and_taps.h"
#include "engine/model/enumerations/run_types.h"
#include "platform/motion/animator.h"
#include "platform/scene/component_type.h"
#include "platform/ui/input/button.h"

namespace client {

using namespace platform;

namespace {
constexpr float SecondsBehindTheBlind = 0.6f;
}  // namespace

void MidRunShopView::Describe(Description<MidRunShopView>& type) {
  using Self = MidRunShopView;
  type.Members<&Self::_symbolSlots, &Self::_boosterSlots, &Self::_upgradeSlot, &Self::_exitShopButton,
               &Self::_rerollButton, &Self::_inventoryButton, &Self::_openMidRunShopAnimator,
               &Self::_midRunShopCurrencyAmountText, &Self::_rerollCostText, &Self::_takesGems>();
}

void MidRunShopView::Inject(GameDataController& gameData, PlayerDataController& playerData,
                            TutorialGlobalEvents& tutorialEvents, ScenesController& scenes,
                            TopBarRequestsQueueController& topBar, const CurrencyUses& currencyUses,
                            RemoveTokenController& removeTokens) {
  _gameData = gameData;
  _playerData = playerData;
  _tutorialGlobalEvents = tutorialEvents;
  _scenesController = scenes;
  _topBar = topBar;
  _currencyUses = currencyUses;
  _removeTokens = removeTokens;
}

Event<>& MidRunShopView::ExitShopAction() const { return _exitShopButton->Clicked; }
Event<>& MidRunShopView::RerollAction() const { return _rerollButton->Clicked; }
Event<>& MidRunShopView::InventoryAction() const { return _inventoryButton->Clicked; }

void MidRunShopView::FirstSetDataInternal() {
  (_takesGems ? _topBar->ShowResourcesOnly(*this, {TopBarItemType::Gem}, SettingsIcon::Shown)
              : _topBar->ShowSettingsOnly(*this))
      .AddTo(UntilDestroyed());
}

void MidRunShopView::HandleDataInternal() {
  const MidRunShopModel& shop = GetModel();
  DisposalList& untilNextModel = UntilHandleDataDisposable();
  ShowOffers(_symbolSlots, shop.SymbolsOffer);
  ShowOffers(_boosterSlots, shop.BoosterPackOffer);
  ListenTo(*_upgradeSlot);

  // The satchel can be opened over the shop, and takes away symbols that these two are for.
  const auto showWhatIsForSymbols = [this] {
    const MidRunShopModel& model = GetModel();
    _upgradeSlot->Show(model.UpToDate(model.UpgradeSymbol));
    for (std::size_t i = 0; i < std::min(_boosterSlots.size(), model.BoosterPackOffer.size()); ++i)
      _boosterSlots[i]->Show(model.UpToDate(model.BoosterPackOffer[i]));
  };
  const auto showMarks = [this](std::int64_t marks) { _midRunShopCurrencyAmountText->SetParams(marks); };
  _gameData->Inventory().Subscribe(showWhatIsForSymbols).AddTo(untilNextModel);
  _removeTokens->SymbolRemoved.Add([this](auto, auto) { ReckonAnew(); }).AddTo(untilNextModel);
  _gameData->MidRunShopCurrency().Visual().Subscribe(showMarks).AddTo(untilNextModel);
  const bool takesGems = _takesGems && _currencyUses->AreOffersOpen().Value();
  _playerData->HardCurrency()
      .Data()
      .Subscribe([=, this](std::int64_t gems) { SyncPrices(takesGems ? std::optional(gems) : std::nullopt); })
      .AddTo(untilNextModel);

  _openMidRunShopAnimator->SetBool("IsReopenFromMidRunShop", shop.IsReopenFromMidRunShop);
  if (!shop.IsReopenFromMidRunShop) OpenMidRunShop().Forget();
}

void MidRunShopView::ShowOffers(const Slots& slots, std::span<const MidRunShopOfferModel> offers) {
  for (std::size_t i = 0; i < slots.size(); ++i) {
    slots[i]->GetNode().SetActive(i < offers.size());
    if (i >= offers.size()) continue;
    slots[i]->Show(offers[i]);
    ListenTo(*slots[i]);
  }
}

// With a symbol less, the others pay differently.
void MidRunShopView::ReckonAnew() const {
  const std::vector<MidRunShopOfferModel>& symbols = GetModel().SymbolsOffer;
  for (std::size_t i = 0; i < std::min(_symbolSlots.size(), symbols.size()); ++i) {
    if (!symbols[i].IsPurchased()) _symbolSlots[i]->Show(symbols[i]);
  }
}

void MidRunShopView::ListenTo(MidRunShopOfferView& slot) {
  slot.OnPurchase()
      .Subscribe([this](const MidRunShopOfferModel& offer) { PurchaseAction.Invoke(offer); })
      .AddTo(UntilHandleDataDisposable());
}

void MidRunShopView::SyncPrices(std::optional<std::int64_t> gems) const {
  for (const Ptr<MidRunShopOfferView> slot : GetNode().GetAllInChildren<MidRunShopOfferView>()) slot->SetGems(gems);

  ShowReroll(gems);
}

void MidRunShopView::ShowReroll(std::optional<std::int64_t> gems) const {
  const MidRunShopModel& shop = GetModel();
  const MidRunShopPrice reroll{shop.WholeRerollCostInMidRunShopCurrency, shop.RerollCostInMidRunShopCurrency,
                               shop.RerollCostInHardCurrency};
  _rerollButton->SetInteractable(gems || _gameData->MidRunShopCurrency().Data().Value() >= reroll.Whole);
  const std::string price = reroll.Whole == 0 ? ScriptLocalization::Code::Free() : reroll.ToText(gems);
  _rerollCostText->SetParams(reroll.Gems ? "<style=MissingCurrency>" + price + "</style>" : price);
}

// The first discount for the player's streak of days is taken off before their eyes.
Task<> MidRunShopView::OpenMidRunShop() {
  co_await PauseUnlessTapped(SecondsBehindTheBlind);
  _openMidRunShopAnimator->SetTrigger("Tapped");
  constexpr auto Effect = ConsecutiveLoginEffectType::MidRunShopDiscount;
  const auto& discounts = GetModel().DiscountData;
  const bool hasNewDiscount = discounts && discounts->PriceDiscounts.Contains(engine::SourceType::ConsecutiveLogins) &&
                              IsConsecutiveLoginEffectDue(Effect);
  DisposalList originalPrices;
  if (hasNewDiscount) {
    for (const Slots* slots : {&_symbolSlots, &_boosterSlots}) {
      for (const Weak<MidRunShopOfferView>& slot : *slots) originalPrices.Add(slot->ShowOriginalOfferAndHoldView());
    }
  }
  co_await GetAwaitableExitState(*_openMidRunShopAnimator)->GetTaskPostLastUpdate();
  _tutorialGlobalEvents->OnMidRunShopOpened(GetModel());
  if (hasNewDiscount) co_await ShowConsecutiveLoginEffectIfDue(*_scenesController, Effect);
}

}  // namespace client
