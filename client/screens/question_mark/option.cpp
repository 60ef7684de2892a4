/*
 * Draws one option as a button and turns a click into a chosen option. The view shows the model's
 * status, text and price and passes clicks on. The controller then plays an advert if the option
 * asks for one, and raises OptionSelected with the option.
 */
#include "client/screens/question_mark/option.h"

#include "client/state/adverts/ads_manager.h"
#include "client/ui/flights/asks_for.h"
#include "client/ui/text/text.h"
#include "platform/scene/component_type.h"
#include "platform/ui/input/button.h"

namespace client {

using namespace platform;

void QuestionMarkEventOptionView::Describe(Description<QuestionMarkEventOptionView>& type) {
  type.Members<&QuestionMarkEventOptionView::_selectButton, &QuestionMarkEventOptionView::_alreadyLocalizedText,
               &QuestionMarkEventOptionView::_stateAnimator, &QuestionMarkEventOptionView::_price>()
      .Tagged(Optional{"_alreadyLocalizedText"})
      .Tagged(Optional{"_stateAnimator"})
      .Tagged(Optional{"_price"});
}

Task<> QuestionMarkEventOptionView::Activate() {
  // The link ends with each deactivation, so it has to be made again here.
  _buttonClickedAction.ExecuteWhenButtonClicked(*_selectButton).AddTo(UntilDeactivated());
  return View::Activate();
}

void QuestionMarkEventOptionView::HandleDataInternal() {
  // If only gems or florins are missing, the button stays active and leads to the shop.
  _selectButton->SetInteractable(GetModel().Status != QuestionMarkEventOptionType::UnAvailable);
  if (_stateAnimator) _stateAnimator->SetState(GetModel().Status);
  const std::string& whyLocked = GetModel().WhyLocked;
  const std::string remark = whyLocked.empty() ? "" : "\n<style=remark>" + whyLocked + "</style>";
  if (_alreadyLocalizedText) _alreadyLocalizedText->SetText(GetModel().TranslatedText + remark);
  if (_price) _price->SetCurrencies(GetModel().CurrenciesToPay);
}

Task<> QuestionMarkEventOptionController::ActivateInternal() {
  GetView().ButtonClickedAction().Subscribe([this] { Select().Forget(); }).AddTo(UntilDeactivated());
  return MonoController::ActivateInternal();
}

Task<> QuestionMarkEventOptionController::Select() {
  using enum engine::QuestionMarkRvOptionType;
  // Held as a local so that the option raised after the advert is the one that was clicked, even
  // if the button gets new data meanwhile.
  const QuestionMarkEventOptionModel option = Data();
  const auto advert = option.QuestionMarkRvOptionType;
  // Without an advert the right side isn't evaluated, so the option is raised at once. If the
  // advert isn't shown, nothing is raised.
  if (advert == None || co_await _needs->Ads.TryShowAd(advert == RvClaimAll ? "QM_claim_all" : "QM_double")) {
    _optionSelected.OnNext(option);
  }
}

}  // namespace client
