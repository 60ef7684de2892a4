/*
 * Runs the popup that offers an upgrade or a booster for an advert. ShowPickerRVOffer loads the
 * scene, waits for the controller's answer and unloads the scene again. Inside, the two buttons
 * feed a single answer: confirming starts the advert, and cancelling declines.
 */
#include "client/screens/picker/offer/rv_offer.h"

#include "client/screens/picker/fly/fly_handler.h"
#include "client/state/adverts/ads_manager.h"
#include "client/ui/information/entity_information.h"
#include "client/ui/scenes/show_scene_as.h"
#include "platform/scene/component_type.h"

namespace client {

namespace SceneConsts {
constexpr SceneName PickerRVOffer = "PickerRVOffer";
}

using namespace platform;

Task<bool> ShowPickerRVOffer(ScenesController& scenes, PickerRVOfferModel model) {
  const auto popup = co_await ShowSceneAs<PickerRVOfferController>(scenes, SceneConsts::PickerRVOffer);
  const bool didWatchAd = co_await popup->ShowAndWaitForResponse(std::move(model));
  // The scene may go only after the answer is in, because the controller that gives it lives
  // there.
  co_await scenes.UnloadScene(SceneConsts::PickerRVOffer);
  co_return didWatchAd;
}

void PickerRVOfferController::Describe(Description<PickerRVOfferController>& type) {
  type.Base<SceneController>()
      .Members<&PickerRVOfferController::_showEntityInformationController,
               &PickerRVOfferController::_upgradeOfferTitleText, &PickerRVOfferController::_boostOfferTitleText,
               &PickerRVOfferController::_flyingPosition>();
}

Task<bool> PickerRVOfferController::ShowAndWaitForResponse(PickerRVOfferModel model) {
  const bool isUpgrade = model.PickerRVOfferType == PickerRVOfferType::Upgrade;
  _upgradeOfferTitleText->SetActive(isUpgrade);
  _boostOfferTitleText->SetActive(!isUpgrade);

  ShowEntityInformationModel symbol =
      _needs->Information.Create(EntityUIOptionModel{OptionalEntityInstance(model.SymbolInstance)},
                                 isUpgrade ? std::optional(true) : std::nullopt);
  symbol.SelectionScreenContextType = isUpgrade ? ShowConfirmationType::Upgrade : ShowConfirmationType::Boost;
  co_await _showEntityInformationController->SetData(std::move(symbol), /*andActivate=*/true);

  const char* const placement = isUpgrade ? AdsManager::PickerSymbolUpgrade : AdsManager::PickerSymbolBoost;
  // Both subscriptions are locals of this coroutine, so the buttons are connected just while it
  // waits for the answer.
  const Subscription confirming = _showEntityInformationController->ConfirmAction().Subscribe(
      [this, placement] { WatchVideo(placement).Forget(); });
  const Subscription passing = _showEntityInformationController->CancelAction().Subscribe([this] {
    // While the advert runs, cancelling is ignored. Otherwise a decline could settle the offer
    // before the advert has ended.
    if (!_isWatching) _answer.Give(false);
  });
  const bool didWatchAd = co_await _answer.Wait();
  // Done for both answers, and before the caller unloads the scene to which this node belongs.
  _needs->Flights.SetLastPickedItemScreenPosition(_flyingPosition->WorldRect().Center());
  co_return didWatchAd;
}

Task<> PickerRVOfferController::WatchVideo(std::string placement) {
  // A second tap during an advert ends here. The hold below comes after this check, so that such a
  // tap can't clear the flag of the advert that is still running.
  if (std::exchange(_isWatching, true)) co_return;
  const Hold watching([this] { _isWatching = false; });
  // If the advert fails or is broken off, no answer is given. The popup stays open, and the player
  // can confirm again or decline.
  if (co_await _needs->Ads.TryShowAd(std::move(placement))) _answer.Give(true);
}

}  // namespace client
