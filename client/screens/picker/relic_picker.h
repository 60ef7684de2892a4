// The picker that fills a relic's slot. It cannot be skipped. A reroll costs gems, and takes enough other relics to
// draw from; now and then an advert pays for one. Whoever lacks relics is told how many, and whoever lacks gems is
// offered some. Rerolls and the pick itself earn luck, which is shown before they answer.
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
  void Inject(const VarnholdResourceProvider& resourceProvider, const PickerDataFactory& dataFactory,
              const IEquipmentContext& equipmentContext, IAPManager& store);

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

  platform::Ptr<const VarnholdResourceProvider> _resourceProvider;
  platform::Ptr<const PickerDataFactory> _dataFactory;
  platform::Ptr<const IEquipmentContext> _equipmentContext;
  platform::Ptr<IAPManager> _store;

  platform::Weak<platform::Label> _title;
  platform::Weak<platform::Image> _relicHeroImage;
  platform::Weak<RelicPanelController> _relicPanelController;  // the run's own is covered
  platform::Weak<PickerRelicLuckController> _pickerRelicLuckController;
  platform::Weak<VxTextTemplate> _relicLuckRerollTextTemplate;
  platform::Weak<platform::Node> _rvRelicRerollButton;
  platform::Weak<VxTextTemplate> _relicsAmountTemplate;  // hidden together with its parent, which is its tag
  platform::Weak<TapAwayNotice> _notEnoughRelicsTooltip;
  platform::Weak<VxTextTemplate> _notEnoughRelicsTooltipText;
};

}  // namespace client
