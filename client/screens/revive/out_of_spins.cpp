/*
 * Loads the popup's scene, fills its panels and waits for a single answer, which travels back
 * through the scene controller to the caller. A panel's button leads to Buy, which runs that
 * panel's payment and gives the answer only when the payment returns true; the close button gives
 * a refusal. The panels share _buying, which admits one purchase at a time, and _answer, which
 * ends the wait. The scene is unloaded after the answer has come.
 */
#include "client/screens/revive/out_of_spins.h"

#include <algorithm>

#include "client/analytics/events/offers_exposure.h"
#include "client/contracts/notices.h"
#include "client/integration/mirrors/game_data.h"
#include "client/integration/mirrors/player_data.h"
#include "client/reporting/analytics_manager.h"
#include "client/state/adverts/ads_manager.h"
#include "client/state/bars/top_bar_requests.h"
#include "client/state/shop/shop_context.h"
#include "client/state/store/gem_payment.h"
#include "client/state/store/iap_manager.h"
#include "client/state/store/order_book.h"
#include "client/ui/fader/ui_fader.h"
#include "client/ui/scenes/show_scene_as.h"
#include "client/ui/text/terms/words.h"
#include "client/ui/text/text.h"
#include "client/ui/windows/rolling_popup.h"
#include "engine/dto/progress_dto.h"
#include "platform/reactive/await.h"
#include "platform/scene/component_type.h"
#include "platform/text/localization.h"
#include "platform/ui/input/button.h"
#include "platform/ui/label.h"

namespace client {

namespace SceneConsts {
constexpr SceneName OutOfSpins = "OutOfSpins";
}

using platform::Task;
using ExposureSource = AnalyticsOffersExposureSourceType;

Task<GameOverInputResultType> ShowOutOfSpinsPopup(ScenesController& scenes, GameOverData gameOverData) {
  const auto root = co_await ShowSceneAs<OutOfSpinsSceneController>(scenes, SceneConsts::OutOfSpins);
  const GameOverInputResultType result = co_await root->ShowUntilResult(std::move(gameOverData));
  // Not awaited, so the caller gets the answer without waiting for the scene to go.
  scenes.UnloadScene(SceneConsts::OutOfSpins).Forget();
  co_return result;
}

void OutOfSpinsSceneController::Describe(platform::Description<OutOfSpinsSceneController>& type) {
  type.Base<SceneController>().Members<&OutOfSpinsSceneController::_view>();
}

Task<GameOverInputResultType> OutOfSpinsSceneController::ShowUntilResult(GameOverData gameOverData) {
  using enum TopBarItemType;
  // A tournament's run has its own top bar already.
  const platform::Hold topBar =
      _needs->GameData.IsInTournament()
          ? platform::Hold()
          : _needs->TopBar.ShowPlayerLevelWithProgressBar(*this, {Gem, PlayerLevel}, SettingsIcon::Shown, false);
  // Awaited here so that topBar stays in this coroutine's frame, and the bar stays requested,
  // until the popup has its answer.
  co_return co_await _view->ShowGameOver(std::move(gameOverData));
}

void OutOfSpinsView::Describe(platform::Description<OutOfSpinsView>& type) {
  type.Members<&OutOfSpinsView::_fader, &OutOfSpinsView::_advertOffer, &OutOfSpinsView::_gemOffer,
               &OutOfSpinsView::_kinoaOffer, &OutOfSpinsView::_bestScoreArea, &OutOfSpinsView::_currentScoreText,
               &OutOfSpinsView::_missingCoinsText, &OutOfSpinsView::_closeButton>();
}

Task<GameOverInputResultType> OutOfSpinsView::ShowGameOver(GameOverData gameOverData) {
  // Runs however the coroutine ends, also by an exception. It is declared before advert and so
  // destroyed after it: the advert can't add an exposure once these are disposed.
  const platform::Hold reporting([this] {
    for (const Exposure& exposure : _exposures) exposure->Dispose();
  });
  _fader->DisplayImmediate();
  // Needs a gem cost in gameOverData, because value() throws on an empty optional.
  OfferGems(gameOverData);
  // Waits for adverts, because they may not have loaded yet when a run is opened at the start of the game.
  const auto isAdvertReady = _needs->Ads.ObserveReady(AdsManager::LastChanceSpinPlacement);
  // The callback refers to gameOverData, which lives in this coroutine's frame longer than the
  // subscription does. Without adverts the subscription is empty and that panel isn't offered.
  const platform::Subscription advert = gameOverData.AllowAds
                                            ? platform::WhenTrue(isAdvertReady, [&] { OfferAdvert(gameOverData); })
                                            : platform::Subscription();
  // Not awaited, because looking for an offer can take time, and the other panels and the close
  // button must work meanwhile.
  TryShowKinoaReviveOffer(gameOverData.ReviveOfferFromKinoa).Forget();
  SyncScore();
  _closeButton->Clicked.Add([this] { GameOver(); }).AddTo(UntilDestroyed());

  const GameOverInputResultType result = co_await _answer.Wait();
  // Finished before the result is returned, so the scene is still loaded while it rolls up.
  co_await RollUp(*_fader);
  co_return result;
}

OutOfSpinsView::Exposure OutOfSpinsView::Expose(AnalyticsOffersExposureEvent event) {
  // One reference stays in the list for the disposal at the end of ShowGameOver, and the caller
  // gets another to hand to its payment.
  return _exposures.emplace_back(
      platform::Make<AnalyticsOffersExposurePrepare>(_needs->RunAnalytics, std::move(event)));
}

// The result is what the popup will answer if pay succeeds. Call it once for each panel, because a
// second call would add another handler to the same button.
void OutOfSpinsView::Offer(ReviveOfferController& panel, const ReviveOfferViewModel& offer,
                           GameOverInputResultType result, Payment pay) {
  panel.Show(offer);
  panel.BuyButtonClicked().Add([this, result, pay] { Buy(result, pay).Forget(); }).AddTo(UntilDestroyed());
}

void OutOfSpinsView::OfferGems(const GameOverData& data) {
  const std::int32_t cost = data.GemsRevivedCost.value();
  const Exposure exposure = Expose(
      {ExposureSource::ReviveWithGems, "", platform::ToString(AnalyticsOffersExposureOfferType::HardCurrency), cost});
  // Captures the cost and the exposure by value, because the payment runs on a click, long after
  // this method has returned.
  Offer(*_gemOffer, {std::to_string(cost), GetRewards(data.ReviveOfferFromHardCurrency)},
        GameOverInputResultType::PayWithGemsRequest, [this, cost, exposure] {
          return HandlePayWithGems(_needs->PlayerData, _needs->Store, cost, _needs->Toasts, exposure);
        });
}

void OutOfSpinsView::OfferAdvert(const GameOverData& data) {
  Expose({ExposureSource::ReviveAd, "", AnalyticsOffersExposureOfferType::Ads});
  Offer(*_advertOffer, {ScriptLocalization::Code::Free(), GetRewards(data.ReviveOfferFromAds)},
        GameOverInputResultType::AdWatched, [this] { return WatchAdvert(); });
  // The price is a word here and not a number, so it must be set again whenever the language
  // changes.
  platform::TheLocalization()
      .Localized.Add([this] { _advertOffer->SetPrice(ScriptLocalization::Code::Free()); })
      .AddTo(UntilDestroyed());
}

Task<bool> OutOfSpinsView::WatchAdvert() {
  // False leaves the popup open without an answer, and nothing is reported to analytics.
  const bool didWatch = co_await _needs->Ads.TryShowAd(AdsManager::LastChanceSpinPlacement);
  if (didWatch) _needs->Analytics.OnLastSpinShownAd(_needs->GameData);
  co_return didWatch;
}

Task<> OutOfSpinsView::TryShowKinoaReviveOffer(std::vector<IKinoaMessagesController::Message> messages) {
  std::optional<KinoaReviveOfferViewModel> offer;
  // Tries the messages in order, one at a time, and stops at the first that gives an offer. If the
  // second of three does, the third is never tried.
  for (auto message = messages.begin(); !offer && message != messages.end(); ++message)
    offer = co_await KinoaReviveOfferViewModel::Create(_needs->Store, _needs->Shop, *message);
  // The player may have answered, or the view may be gone, while the offer was being created.
  // Checking before Expose keeps an offer that nobody saw out of the reports.
  if (!offer || _answer.IsGiven() || IsDestroyed()) co_return;
  const Exposure exposure = Expose({ExposureSource::ReviveOffer, offer->StoreProduct.Id});
  Offer(*_kinoaOffer, *offer, GameOverInputResultType::BoughtReviveSpecialOffer, [this, offer, exposure] {
    return _needs->Kinoa.TryBuyProduct(offer->StoreProduct, offer->KinoaRewardsModel, exposure);
  });
}

Task<> OutOfSpinsView::Buy(GameOverInputResultType result, Payment pay) {
  // A click on any panel is dropped while a purchase runs or after the answer. As _buying is set
  // before the first wait, a quick second click can't start a second payment.
  if (_buying || _answer.IsGiven()) co_return;
  _buying = result;
  // Also clears the mark when the payment fails or throws, so that the player can try again or
  // close the popup.
  const platform::Hold buying([this] { _buying.reset(); });
  if (co_await pay()) _answer.Give(result);
}

// Ignored during a purchase, because the player could otherwise pay for a run that has ended.
void OutOfSpinsView::GameOver() {
  // While an advert runs, _buying is AdWatched. Nothing has been paid then, so closing still ends
  // the run.
  if (!_buying || _buying == GameOverInputResultType::AdWatched) _answer.Give(GameOverInputResultType::GameOverRequest);
}

void OutOfSpinsView::SyncScore() {
  // The statistics contain completed stages, and include this run only when it has ended.
  const auto& heroes = _needs->PlayerData.Progress().Value()->StatisticsTracker.HeroStatistics;
  // Compares with the best of every hero, not just the one played, and a tie is no new best. With
  // bests of 4 and 7, completing 7 stages hides the area and 8 shows it. Without heroes it is
  // shown.
  const bool isNewBest = std::ranges::all_of(heroes, [this](const auto& hero) {
    return hero.second.WorldStatisticsTracker.BestStageNumber < _needs->GameData.StagesCompleted();
  });
  _bestScoreArea->SetActive(isNewBest);
  // The current stage is the one after those completed: after 4 the text says 5.
  _currentScoreText->SetParams(_needs->GameData.StagesCompleted() + 1, _needs->GameData.WorldStagesCount());
  _missingCoinsText->SetParams(_needs->GameData.StageCost().Data().Value() -
                               _needs->GameData.StageCurrency().Data().Value());
}

}  // namespace client
