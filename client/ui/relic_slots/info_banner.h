// Shows how many more relics unlock the next slot, with a button for the shop: `use: relic_slots/banner`.
#pragma once

#include "client/ui/progress/progress_bar_model.h"
#include "client/ui/relic_slots/relic_slot.h"
#include "platform/drawing/color.h"

namespace client {

class HeroAsset;

// Returns "Relics" or "Hero Relics".
std::string RelicKindName(bool isHeroSpecific);

struct RelicSlotInfoBannerModel {
  static RelicSlotInfoBannerModel Create(const RelicMetaContext& slots, HeroKey hero,
                                         const VarnholdResourceProvider& resourceProvider,
                                         const RelicSlotMetaData& slot, bool canGoToShop);

  platform::Ptr<const RelicSlotMetaData> Metadata;
  std::int32_t CurrentAmount = 0;
  std::int32_t MaxAmount = 0;
  platform::Ptr<const HeroAsset> Hero;
  bool CanGoToShop = false;
};

class RelicSlotInfoBannerView final : public View<RelicSlotInfoBannerModel> {
 public:
  platform::Observable<> CTAButtonClicked() const { return _ctaButtonClicked; }
  void SetDescriptionText(std::int32_t amount);

  platform::Task<> Activate() override;
  static void Describe(platform::Description<RelicSlotInfoBannerView>& type);

 private:
  void HandleDataInternal() override;

  platform::Weak<platform::Button> _ctaButton;
  platform::Weak<AlreadyLocalizedVxText> _descriptionText;
  platform::Color _heroRelicNeededAmountTextColor;
  platform::Color _neededAmountTextColor;
  ReactiveAction _ctaButtonClicked;
};

class RelicSlotInfoBannerController final : public MonoController<RelicSlotInfoBannerModel, RelicSlotInfoBannerView> {
 public:
  platform::Observable<> CTAButtonClicked() const { return GetView().CTAButtonClicked(); }
  platform::Task<> ContinueTo(std::int32_t endProgressEnd, std::int32_t levelToMax, platform::CancellationToken token);
  // Counts from the number of relics before a chest to the number after it, one slot after the other.
  platform::Task<> PlayRelicSlotInfoBannerSequence(platform::Ptr<const HeroAsset> hero, const RelicSlotMetaData& slot,
                                                   ProgressBarModel progress, platform::CancellationToken token);

  static void Describe(platform::Description<RelicSlotInfoBannerController>& type);

 private:
  platform::Task<> HandleDataInternal() override;

  platform::Weak<RelicSlotItemController> _relicSlotItemController;
};

}  // namespace client
