// One picker for both symbols and relics: `use: picker/single`. The game doesn't use it, because the two other pickers
// have replaced it. In this one, a reroll for an advert gives no luck and isn't reported as a pick.
#pragma once

#include "client/screens/picker/base_picker.h"

namespace client {

class IAPManager;
class IToastProvider;
class PickerRelicLuckController;
class TapAwayNotice;

class ItemPickerUi final : public BasePicker {
 public:
  struct Needs : BasePicker::Needs {
    IAPManager& Store;
    IToastProvider& Toasts;
  };
  void Inject(const Needs& needs) { _needs = needs; }

  static void Describe(platform::Description<ItemPickerUi>& type);

 private:
  void DisplayInternal(platform::DisposalList& display) override;
  void OnClickedReroll() override;
  platform::Task<> OnClickedRerollInternal() override;
  platform::Task<> OnClickedWatchAd();
  void OnSkipClick();

  platform::Late<Needs> _needs;

  platform::Weak<TapAwayNotice> _rerollButtonTooltips;
  platform::Weak<VxTextTemplate> _notEnoughRelicsText;
  platform::Weak<PickerRelicLuckController> _pickerRelicLuckController;  // may be absent
};

}  // namespace client
