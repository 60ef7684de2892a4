/*
 * Tells the player what the next stage costs and what comes with it. ShowNextGamePaymentPopup
 * opens the popup with the stage's data, and Converse fills the texts before it waits. Which
 * choice is made doesn't matter: the first one ends the conversation.
 */
#include "client/screens/stage_pay/next_payment.h"

#include "client/run/stage/stage_completed_data.h"
#include "client/ui/text/terms/run.h"
#include "client/ui/text/text.h"
#include "platform/scene/component_type.h"
#include "platform/ui/label.h"

namespace client {

using namespace platform;

Task<> ShowNextGamePaymentPopup(ScenesController& scenes, Ref<const StageCompletedData> data) {
  return ShowChoicePopup<NextPaymentPopupController>(scenes, SceneConsts::NextStagePaymentPopup, std::move(data));
}

void NextPaymentPopupController::Describe(Description<NextPaymentPopupController>& type) {
  using This = NextPaymentPopupController;
  // These names are given as text, so renaming a field doesn't change them.
  type.Base<ChoicePopup>()
      .Member<&This::_nextPaymentText>("_nextPaymentText")
      .Member<&This::_removeTokenGainText>("_removeTokenGainText")
      .Member<&This::_rerollTokenGainText>("_rerollTokenGainText")
      .Member<&This::_slotSizeText>("_slotSizeText");
}

Task<> NextPaymentPopupController::Converse(Ref<const StageCompletedData> data) {
  ShowNextStageInformation(*data);
  co_await NextChoice();
}

void NextPaymentPopupController::ShowNextStageInformation(const StageCompletedData& data) {
  namespace Terms = ScriptLocalization::Code_NextStagePaymentViewUi;
  const auto showGain = [](VxTextTemplate& text, std::int32_t tokens) {
    // A count of 0 hides the text, so the player never reads about a gain of nothing.
    text.GetNode().SetActive(tokens > 0);
    text.SetParams(tokens);
  };
  _nextPaymentText->SetText(Terms::NextSpinTemplate(data.NextStageCost, data.NextStageSpinsCount));
  showGain(*_removeTokenGainText, data.RemoveSymbolTokenRewardCount);
  showGain(*_rerollTokenGainText, data.RerollTokenRewardCount);

  const auto& size = data.NewBoardSize;
  // The new size is optional. A board of 6 by 5 puts a line with 6X5 above the text for the
  // largest size; without a new size, that text stands alone.
  const std::string growth = size ? Terms::SlotSizeIncreasedFormat(Format("{0}X{1}", size->x, size->y)) + "\n" : "";
  _slotSizeText->SetText(growth + Terms::MaxSlotSizeText());
}

}  // namespace client
