// Shows the next stage's toll and the completed stage's rewards. So far the game never opens it, because the
// announcement of the stage (screens/modifiers) shows the same.
#pragma once

#include "client/ui/windows/choice_popup.h"

namespace platform {
class Label;
}

namespace client {

class VxTextTemplate;
struct StageCompletedData;

platform::Task<> ShowNextGamePaymentPopup(ScenesController& scenes, platform::Ref<const StageCompletedData> data);

class NextPaymentPopupController final : public ChoicePopup {
 public:
  platform::Task<> Converse(platform::Ref<const StageCompletedData> data);

  static void Describe(platform::Description<NextPaymentPopupController>& type);

 private:
  void ShowNextStageInformation(const StageCompletedData& data);
  void UpdateItemText(const StageCompletedData& data);

  platform::Weak<platform::Label> _nextPaymentText;
  platform::Weak<VxTextTemplate> _removeTokenGainText;
  platform::Weak<VxTextTemplate> _rerollTokenGainText;
  platform::Weak<platform::Label> _slotSizeText;
  platform::Weak<platform::Label> _itemRarityText;
};

}  // namespace client
