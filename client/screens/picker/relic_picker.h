// The picker that fills a relic's slot. It cannot be skipped. A reroll costs gems, and is offered while there are
// enough other relics to draw from; now and then an advert pays for one. Rerolls and the pick itself earn luck, which
// is shown before they answer.
#pragma once

#include "client/screens/picker/base_picker.h"

namespace platform {
class Image;
class Label;
}  // namespace platform

namespace client {

class CurrencyUses;
class IAPManager;
class IEquipmentContext;
class PickerRelicLuckController;
class RelicPanelController;

class RelicPicker final : public BasePicker {
 public:
  void Inject(const VarnholdResourceProvider& resourceProvider, const PickerDataFactory& dataFactory,
              const IEquipmentContext& equipmentContext, const CurrencyUses& currencyUses, IAPManager& store);

  static void Describe(platform::Description<RelicPicker>& type);

 private:
  void DisplayInternal(platform::DisposalList& display) override;
  void RefreshRerollButton() override;
  void OnClickedReroll() override;
  platform::Task<> OnClickedRerollInternal() override;
  platform::Task<> HandlePickInternal() override;

  void RefreshRelicRerollOption();
  void OfferMissingGems();
  void OnClickedRerollWithRv();

  platform::Ptr<const VarnholdResourceProvider> _resourceProvider;
  platform::Ptr<const PickerDataFactory> _dataFactory;
  platform::Ptr<const IEquipmentContext> _equipmentContext;
  platform::Ptr<const CurrencyUses> _currencyUses;
  platform::Ptr<IAPManager> _store;

  platform::Weak<platform::Label> _title;
  platform::Weak<platform::Image> _relicHeroImage;
  platform::Weak<RelicPanelController> _relicPanelController;  // the run's own is covered
  platform::Weak<PickerRelicLuckController> _pickerRelicLuckController;
  platform::Weak<VxTextTemplate> _relicLuckRerollTextTemplate;
  platform::Weak<platform::Node> _rvRelicRerollButton;
};

}  // namespace client
