// The picker for relics. It can't be skipped. A reroll costs gems or sometimes an advert, and is possible only if the
// player has enough other relics. Players with too few relics see how many are missing. Players with too few gems are
// offered some. Rerolls and picks give luck, which is shown before the picker returns its answer.
#pragma once

#include "client/screens/picker/base_picker.h"

namespace platform {
class Image;
class Label;
}  // namespace platform

namespace client {

class IEquipmentContext;
class PickerRelicLuckController;
class RelicPanelController;
class TapAwayNotice;

class RelicPicker final : public BasePicker {
 public:
  struct Needs : BasePicker::Needs {
    const VarnholdResourceProvider& Resources;
    const PickerDataFactory& Offers;
    const IEquipmentContext& Equipment;
    IAPManager& Store;
  };
  void Inject(const Needs& needs) { _needs = needs; }

  static void Describe(platform::Description<RelicPicker>& type);

 private:
  void DisplayInternal(platform::DisposalList& display) override;
  void ShowWords() override;
  void RefreshRerollButton() override;
  void OnClickedReroll() override;
  platform::Task<> OnClickedRerollInternal() override;
  platform::Task<> HandlePickInternal() override;

  void RefreshRelicRerollOption();
  void OnClickedRerollWithRv();

  platform::Late<Needs> _needs;

  platform::Weak<platform::Label> _title;
  platform::Weak<platform::Image> _relicHeroImage;
  platform::Weak<RelicPanelController> _relicPanelController;  // replaces the run's own panel, which is covered
  platform::Weak<PickerRelicLuckController> _pickerRelicLuckController;
  platform::Weak<VxTextTemplate> _relicLuckRerollTextTemplate;
  platform::Weak<platform::Node> _rvRelicRerollButton;
  platform::Weak<VxTextTemplate> _relicsAmountTemplate;  // its parent is the badge, which is hidden with it
  platform::Weak<TapAwayNotice> _notEnoughRelicsTooltip;
  platform::Weak<VxTextTemplate> _notEnoughRelicsTooltipText;
};

}  // namespace client
