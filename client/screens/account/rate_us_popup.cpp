/*
 * Runs the rating popup as a conversation of one or two questions, acts on the last answer and
 * reports it to analytics. The handler decides whether the popup opens at all.
 */
#include "client/screens/account/rate_us_popup.h"

#include "client/analytics/analytics_handlers.h"
#include "client/contracts/service_settings.h"
#include "client/integration/mirrors/player_data.h"
#include "client/utils/data/player_pref_field.h"
#include "engine/dto/progress_dto.h"
#include "platform/scene/component_type.h"
#include "platform/services/app_review.h"
#include "platform/services/link_opener.h"

namespace client {

void RateUsPopup::Describe(platform::Description<RateUsPopup>& type) {
  type.Base<ChoicePopup>()
      .Members<&RateUsPopup::_mainPage, &RateUsPopup::_howToImprovePage, &RateUsPopup::_howToImproveButton>();
}

platform::Task<> RateUsPopup::Converse() {
  _howToImproveButton->SetActive(!_needs->Settings.SupportEmail.empty());
  // The button's number is cast straight to Choice, so the enum and the scene's buttons must keep
  // the same order.
  auto choice = static_cast<Choice>(co_await NextChoice());
  if (choice == Choice::HowToImprove) {
    _mainPage->SetActive(false);
    _howToImprovePage->SetActive(true);
    // The second page's answer replaces the first, so the lines below see only the final one.
    choice = static_cast<Choice>(co_await NextChoice());
  }
  if (choice == Choice::Rate) _needs->Review.RequestReview();
  if (choice == Choice::Write) _needs->Links.Open("mailto:" + _needs->Settings.SupportEmail);
  _needs->Analytics.OnRateUsShown(/*returnToGame=*/choice == Choice::Close, /*openMailSupport=*/choice == Choice::Write,
                                  /*openRateUsInStore=*/choice == Choice::Rate);
}

platform::Task<> RateUsHandler::TryShow() {
  constexpr std::int32_t PlayerLevelToShowNumber = 6;
  BooleanPlayerPrefField didShow(OfDevice("RateUsView::_didShowRateUs"));
  // The level must match exactly: a LevelIndex of 5 opens the popup, while 4 and 6 don't.
  if (didShow || _needs.PlayerData.Progress().Value()->PlayerXpData.LevelIndex + 1 != PlayerLevelToShowNumber)
    co_return;
  // Stored before the popup opens, so that closing the game while it is open doesn't bring the
  // question back.
  didShow.Set(true);
  co_await ShowChoicePopup<RateUsPopup>(_needs.Scenes, "RateUsPopUp");
}

}  // namespace client
