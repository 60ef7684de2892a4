/*
 * Sells the season's premium pass. PremiumPassSale combines the season, the store's product and
 * the clock into one answer on whether the pass can be bought now. The popup asks for that answer
 * in each round of its loop, leaves the purchase itself to the store, and ends after a purchase,
 * another choice or a change of season. The shop's tile only opens the popup, through
 * ShowPremiumPassDeal, and follows the season's data to show or hide itself.
 */
#include "client/screens/season_pass/premium_offer.h"

#include "client/analytics/events/offers_exposure.h"
#include "client/infra/connectivity/has_internet_cached.h"
#include "client/infra/content/assets/config_assets.h"
#include "client/infra/content/resource_provider.h"
#include "client/infra/time/client_time_provider.h"
#include "client/integration/mirrors/owned_equipment.h"
#include "client/state/quests/season_pass_context.h"
#include "client/state/store/iap_manager.h"
#include "client/state/store/products.h"
#include "client/ui/rewards/reward_item_display.h"
#include "client/ui/text/text.h"
#include "engine/config/progress/season_pass.h"
#include "platform/reactive/await.h"
#include "platform/scene/component_type.h"
#include "platform/text/localization.h"
#include "platform/ui/input/button.h"

namespace client {

namespace SceneConsts {
constexpr SceneName SeasonPassPremiumOffer = "SeasonPassPremiumOffer";
}

using namespace platform;

namespace {

// The result can be empty, so both callers test it before they rely on it. While purchases aren't
// possible, a missing product isn't logged.
IAPManager::Product FindPremiumPass(const IAPManager& store) {
  return store.GetExistingProduct(ProductID_SeasonPassPremium, /*logError=*/store.CanPurchase().Value());
}

}  // namespace

Task<> ShowPremiumPassDeal(ScenesController& scenes) {
  // The check and the opening below must use the same scene name. Otherwise a second click on the
  // shop's tile could open a second popup over the first.
  if (scenes.GetLoadedSceneController(SceneConsts::SeasonPassPremiumOffer)) co_return;
  co_await ShowChoicePopup<SeasonPassPremiumController>(scenes, SceneConsts::SeasonPassPremiumOffer);
}

ReadOnlyReactiveProperty<bool> PremiumPassSale::IsStoreOpen() const { return _needs.Store.CanPurchase(); }

bool PremiumPassSale::AllowedToBuyPremiumSeasonPass() const {
  // There may be no season, so it is tested before its fields are read. The limit itself still
  // counts: if the last allowed time is 12:00:00, a purchase at 12:00:00 is allowed and one at
  // 12:00:01 isn't.
  const SeasonPassContext::Season season = _needs.SeasonPass.SeasonPassDTOWithoutMilestones().Value();
  return FindPremiumPass(_needs.Store) && season && !season->DidPay &&
         season->LastAllowedTimeToPurchaseUtc >= _needs.Clock.GetCurrentUtcDateTime();
}

std::string PremiumPassSale::Price() const {
  const IAPManager::Product pass = FindPremiumPass(_needs.Store);
  return pass ? pass->Metadata->PriceText : "";
}

// ---- The popup

void SeasonPassPremiumDynamicRewardView::Show(const SeasonPassPremiumDynamicRewardModel& model) const {
  // Returning here leaves the node as it is, so it has to be inactive in the scene to stay hidden.
  // With a minimum of 3, a player at milestone index 1 has CurrentMilestones 2 and sees nothing;
  // from index 2 on, the rewards are shown if there are any.
  if (model.CurrentMilestones < _minMilestonesForDisplay || model.Rewards.empty()) return;
  GetNode().SetActive(true);
  // Tiles are added to the holder and none is removed, so a second call would show the rewards
  // twice.
  for (const ClientRewardData& reward : model.Rewards) {
    // A reward without a TypeId can't be looked up in the equipment and counts as not owned.
    const bool isOwned = reward.TypeId && _needs->Equipment.HasEquipment(*reward.TypeId);
    _needs->RewardTiles.CreateRewardItem(reward, *_rewardsHolder, RewardShowOptions{.AlreadySetInData = isOwned})
        ->LetterForVellum();
  }
}

void SeasonPassPremiumDynamicRewardView::Describe(Description<SeasonPassPremiumDynamicRewardView>& type) {
  type.Members<&SeasonPassPremiumDynamicRewardView::_rewardsHolder,
               &SeasonPassPremiumDynamicRewardView::_minMilestonesForDisplay>();
}

Task<> SeasonPassPremiumController::Converse() {
  constexpr std::size_t Purchase = 0;
  ShowBenefits();
  const auto exposure = Make<AnalyticsOffersExposurePrepare>(
      _needs->Analytics, AnalyticsOffersExposureEvent(AnalyticsOffersExposureSourceType::SeasonPass, /*offerId=*/""));
  // Ties the disposal to this scope, so that it covers each way out of the loop below.
  const Hold exposed([exposure] { exposure->Dispose(); });
  // Started once, before the loop, so that every round compares with the season whose rewards are
  // on show and not with a later one.
  const Task<> seasonHasEnded = EndOfShownSeason();
  while (!IsDestroyed() && !seasonHasEnded.IsCompleted()) {
    ShowPrice();
    const Task<std::size_t> choice = NextChoice();
    // WhenAny gives 0 if the season has ended. The loop is then left without awaiting the choice,
    // which might never come. Otherwise the choice is ready: 0 means purchase, and any other
    // number closes the popup.
    if (co_await WhenAny({seasonHasEnded, choice}) == 0 || co_await choice != Purchase) break;
    // A purchase that doesn't succeed leads to another round with the same exposure, and the price
    // and button are brought up to date first.
    if (co_await _needs->Store.TryBuySeasonPassPremium(exposure)) break;
  }
}

// The popup closes then, because the next season's pass doesn't bring the rewards that it shows.
Task<> SeasonPassPremiumController::EndOfShownSeason() const {
  // Without a season the end is nullopt, so a season that disappears also counts as a change. An
  // update that keeps the end date, such as one with more medals, doesn't.
  const auto endOf = [](const SeasonPassContext::Season& season) {
    return season ? std::optional(season->EndDateInUtc) : std::nullopt;
  };
  const auto& season = _needs->SeasonPass.SeasonPassDTOWithoutMilestones();
  // The filter keeps copies of endOf and of the end date, because it is still called after this
  // function has returned and its locals are gone.
  return AwaitFirstValue(season.Where(
      [endOf, shown = endOf(season.Value())](const SeasonPassContext::Season& next) { return endOf(next) != shown; }));
}

void SeasonPassPremiumController::ShowBenefits() const {
  const std::int32_t energy = _needs->Resources.GetSeasonPassConfig().Data().AdditionalMaxEnergyForPremiumUsers;
  // An amount of zero hides the whole text, so the popup never advertises a bonus of 0.
  _bonusEnergyText->GetNode().SetActive(energy > 0);
  _bonusEnergyText->SetParams(energy);
  if (const SeasonPassContext::Season season = _needs->SeasonPass.SeasonPassDTOWithoutMilestones().Value()) {
    _dynamicRewards->Show(SeasonPassPremiumDynamicRewardModel::Create(_needs->Resources, *season,
                                                                      _needs->SeasonPass.MilestoneDTOs().Items()));
  }
}

// Chooses between three states. Offline, the button is disabled and the price gives way to a
// message. Online but not on sale, the price stays, the button is disabled and _whenNotOnSale
// appears. Online and on sale, only the price and an enabled button are left. The values are those
// of the moment, so Converse calls this again in each round.
void SeasonPassPremiumController::ShowPrice() const {
  const bool isOnline = _needs->Internet.HasInternetConnection().Value();
  const bool isOnSale = _needs->Sale.AllowedToBuyPremiumSeasonPass();
  _purchaseButton->SetInteractable(isOnline && isOnSale);
  _priceText->SetText(isOnline ? _needs->Sale.Price() : TheLocalization().Translate("Code/No Internet"));
  _whenNotOnSale->SetActive(isOnline && !isOnSale);
}

void SeasonPassPremiumController::Describe(Description<SeasonPassPremiumController>& type) {
  using Self = SeasonPassPremiumController;
  type.Base<ChoicePopup>()
      .Members<&Self::_dynamicRewards, &Self::_bonusEnergyText, &Self::_purchaseButton, &Self::_priceText,
               &Self::_whenNotOnSale>();
}

// ---- The shop's tile

void SeasonPassPremiumShopOfferController::Start() {
  // The click handler can't wait for the popup, so the task is started and let go.
  _showOfferButton->Clicked.Add([this] { ShowPremiumPassDeal(_needs->Scenes).Forget(); }).AddTo(UntilDestroyed());
  // Lasts until the tile is destroyed, not until it is disabled: the handler switches off its own
  // node and must still be called to switch it on again for the next season.
  _needs->SeasonPass.SeasonPassDTOWithoutMilestones()
      .Subscribe([this](const SeasonPassContext::Season& season) { GetNode().SetActive(season && !season->DidPay); })
      .AddTo(UntilDestroyed());
}

void SeasonPassPremiumShopOfferController::Describe(Description<SeasonPassPremiumShopOfferController>& type) {
  type.Members<&SeasonPassPremiumShopOfferController::_showOfferButton>();
}

}  // namespace client
