/*
 * Fills a popup with the price of the next stage and the gains of the finished one, then waits for
 * one choice. The free function passes the data to ShowChoicePopup together with the name of the
 * popup, and Converse writes the texts before it waits. The data is only read, and nothing is paid
 * or granted here.
 */
#include "client/screens/spare/next_payment.h"

#include "client/run/stage/stage_completed_data.h"
#include "client/ui/text/terms/run.h"
#include "client/ui/text/text.h"
#include "platform/scene/component_type.h"
#include "platform/text/characters.h"
#include "platform/ui/label.h"

namespace client {

using namespace platform;
namespace PaymentTerms = ScriptLocalization::Code_NextStagePaymentViewUi;

Task<> ShowNextGamePaymentPopup(ScenesController& scenes, Ref<const StageCompletedData> data) {
  return ShowChoicePopup<NextPaymentPopupController>(scenes, "NextStagePaymentPopup", std::move(data));
}

void NextPaymentPopupController::Describe(Description<NextPaymentPopupController>& type) {
  using This = NextPaymentPopupController;
  type.Base<ChoicePopup>()
      .Members<&This::_nextPaymentText, &This::_removeTokenGainText, &This::_rerollTokenGainText, &This::_slotSizeText,
               &This::_itemRarityText>();
}

Task<> NextPaymentPopupController::Converse(Ref<const StageCompletedData> data) {
  ShowNextStageInformation(*data);
  co_await NextChoice();
}

void NextPaymentPopupController::ShowNextStageInformation(const StageCompletedData& data) {
  // A gain of 0 hides the text's node, while a gain of 2 shows it with 2 as its parameter.
  const auto showGain = [](VxTextTemplate& text, std::int32_t tokens) {
    text.GetNode().SetActive(tokens > 0);
    text.SetParams(tokens);
  };
  _nextPaymentText->SetText(PaymentTerms::NextSpinTemplate(data.NextStageCost, data.NextStageSpinsCount));
  showGain(*_removeTokenGainText, data.RemoveSymbolTokenRewardCount);
  showGain(*_rerollTokenGainText, data.RerollTokenRewardCount);

  const auto& size = data.NewBoardSize;
  // A new board of 5 by 4 puts a line with 5X4 above the text about the maximum size. Without a
  // new size, that text stands alone.
  const std::string growth =
      size ? PaymentTerms::SlotSizeIncreasedFormat(Format("{0}X{1}", size->x, size->y)) + "\n" : "";
  _slotSizeText->SetText(growth + PaymentTerms::MaxSlotSizeText());
  UpdateItemText(data);
}

void NextPaymentPopupController::UpdateItemText(const StageCompletedData& data) {
  _itemRarityText->GetNode().SetActive(data.NextRarityInsurance.has_value());
  // The label is already hidden at this point, and the dereference below needs a value.
  if (!data.NextRarityInsurance) return;
  const std::string style = Lowered(platform::ToString(*data.NextRarityInsurance));
  // A count of 0 selects the text for a rarity that comes now, and a count of 3 the text that
  // names the 3.
  _itemRarityText->SetText(data.CountToNextRarity == 0
                               ? PaymentTerms::GetRarityItemNowFormat(style)
                               : PaymentTerms::GetRarityItemInFormat(style, data.CountToNextRarity));
}

}  // namespace client
