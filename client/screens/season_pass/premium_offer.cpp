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
#include "platform/scene/component_type.h"
#include "platform/text/localization.h"
#include "platform/ui/input/button.h"

namespace client {

namespace SceneConsts {
constexpr SceneName SeasonPassPremiumOffer = "SeasonPassPremiumOffer";
}

using namespace platform;

namespace {

IAPManager::Product FindPremiumPass(const IAPManager& store) {
  return store.GetExistingProduct(ProductID_SeasonPassPremium, /*logError=*/store.CanPurchase().Value());
}

}  // namespace

Task<> ShowPremiumPassDeal(ScenesController& scenes) {
  if (scenes.GetLoadedSceneController(SceneConsts::SeasonPassPremiumOffer)) co_return;
  co_await ShowChoicePopup<SeasonPassPremiumController>(scenes, SceneConsts::SeasonPassPremiumOffer);
}

ReadOnlyReactiveProperty<bool> PremiumPassSale::IsStoreOpen() const { return _store.CanPurchase(); }

bool PremiumPassSale::AllowedToBuyPremiumSeasonPass() const {
  const SeasonPassContext::Season season = _seasonPassContext.SeasonPassDTOWithoutMilestones().Value();
  return FindPremiumPass(_store) && season && !season->DidPay &&
         season->LastAllowedTimeToPurchaseUtc >= _timeProvider.GetCurrentUtcDateTime();
}

std::string PremiumPassSale::Price() const {
  const IAPManager::Product pass = FindPremiumPass(_store);
  return pass ? pass->Metadata->PriceText : "";
}

// ---- The popup

void SeasonPassPremiumDynamicRewardView::Inject(const IEquipmentContext& equipmentContext,
                                                const RewardItemDisplayPrefabsProvider& tileProvider) {
  _equipmentContext = equipmentContext;
  _tileProvider = tileProvider;
}

void SeasonPassPremiumDynamicRewardView::Show(const SeasonPassPremiumDynamicRewardModel& model) const {
  if (model.CurrentMilestones < _minMilestonesForDisplay || model.Rewards.empty()) return;
  GetNode().SetActive(true);
  for (const ClientRewardData& reward : model.Rewards) {
    const bool isOwned = reward.TypeId && _equipmentContext->HasEquipment(*reward.TypeId);
    _tileProvider->CreateRewardItem(reward, *_rewardsHolder, RewardShowOptions{.AlreadySetInData = isOwned})
        ->LetterForVellum();
  }
}

void SeasonPassPremiumDynamicRewardView::Describe(Description<SeasonPassPremiumDynamicRewardView>& type) {
  type.Members<&SeasonPassPremiumDynamicRewardView::_rewardsHolder,
               &SeasonPassPremiumDynamicRewardView::_minMilestonesForDisplay>();
}

void SeasonPassPremiumController::Inject(const SeasonPassContext& seasonPassContext, const PremiumPassSale& sale,
                                         IAPManager& store, const HasInternetCached& internet,
                                         const VarnholdResourceProvider& resourceProvider,
                                         engine::IAnalyticsEventProvider& analytics) {
  _seasonPassContext = seasonPassContext;
  _sale = sale;
  _store = store;
  _internet = internet;
  _resourceProvider = resourceProvider;
  _analytics = analytics;
}

Task<> SeasonPassPremiumController::Converse() {
  constexpr std::size_t Purchase = 0;
  ShowBenefits();
  const auto exposure = Make<AnalyticsOffersExposurePrepare>(
      *_analytics, AnalyticsOffersExposureEvent(AnalyticsOffersExposureSourceType::SeasonPass, /*offerId=*/""));
  const Hold exposed([exposure] { exposure->Dispose(); });
  while (!IsDestroyed()) {
    ShowPrice();
    if (co_await NextChoice() != Purchase || co_await _store->TryBuySeasonPassPremium(exposure)) break;
  }
}

void SeasonPassPremiumController::ShowBenefits() const {
  const std::int32_t energy = _resourceProvider->GetSeasonPassConfig().Data().AdditionalMaxEnergyForPremiumUsers;
  _bonusEnergyText->GetNode().SetActive(energy > 0);
  _bonusEnergyText->SetParams(energy);
  if (const SeasonPassContext::Season season = _seasonPassContext->SeasonPassDTOWithoutMilestones().Value()) {
    _dynamicRewards->Show(SeasonPassPremiumDynamicRewardModel::Create(*_resourceProvider, *season,
                                                                      _seasonPassContext->MilestoneDTOs().Items()));
  }
}

void SeasonPassPremiumController::ShowPrice() const {
  const bool isOnline = _internet->HasInternetConnection().Value();
  const bool isOnSale = _sale->AllowedToBuyPremiumSeasonPass();
  _purchaseButton->SetInteractable(isOnline && isOnSale);
  _priceText->SetText(isOnline ? _sale->Price() : TheLocalization().Translate("Code/No Internet"));
  _whenNotOnSale->SetActive(isOnline && !isOnSale);
}

void SeasonPassPremiumController::Describe(Description<SeasonPassPremiumController>& type) {
  using Self = SeasonPassPremiumController;
  type.Base<ChoicePopup>()
      .Members<&Self::_dynamicRewards, &Self::_bonusEnergyText, &Self::_purchaseButton, &Self::_priceText,
               &Self::_whenNotOnSale>();
}

// ---- The shop's tile

void SeasonPassPremiumShopOfferController::Inject(const SeasonPassContext& seasonPassContext,
                                                  ScenesController& scenes) {
  _seasonPassContext = seasonPassContext;
  _scenes = scenes;
}

void SeasonPassPremiumShopOfferController::Start() {
  _showOfferButton->Clicked.Add([this] { ShowPremiumPassDeal(*_scenes).Forget(); }).AddTo(UntilDestroyed());
  _seasonPassContext->SeasonPassDTOWithoutMilestones()
      .Subscribe([this](const SeasonPassContext::Season& season) { GetNode().SetActive(season && !season->DidPay); })
      .AddTo(UntilDestroyed());
}

void SeasonPassPremiumShopOfferController::Describe(Description<SeasonPassPremiumShopOfferController>& type) {
  type.Members<&SeasonPassPremiumShopOfferController::_showOfferButton>();
}

}  // namespace client
