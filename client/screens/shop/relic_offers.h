// The relics of the day. A relic that has been bought keeps its place until new ones are drawn, at midnight or for an
// advert.
#pragma once

#include "client/screens/shop/shop_section.h"
#include "client/utils/time/timer.h"

namespace client {

class ClientTimeProvider;
class DescriptionParser;
class EquipmentAsset;
class IEquipmentContext;
class ShopConfirmPopUpController;
class VxTextTemplate;

class RelicOffersSection final : public ShopSection {
 public:
  // Derives from the base's Needs, so an object of this type can also be passed to
  // ShopSection::Inject.
  struct Needs : ShopSection::Needs {
    const IEquipmentContext& Equipment;
    const ClientTimeProvider& Clock;
    AdsManager& Ads;
    DescriptionParser& Descriptions;
  };
  // Fills this class's own `_needs`, which hides the member of the same name in ShopSection. The
  // base's methods read theirs, which ShopSection::Inject fills.
  void Inject(const Needs& needs) { _needs = needs; }

  static void Describe(platform::Description<RelicOffersSection>& type);

 private:
  using Relics = std::vector<platform::Ptr<const EquipmentAsset>>;

  // ShopSection::Start is what subscribes Refresh to the player's data, so this override has to
  // call it to keep that subscription.
  void Start() override;
  void Refresh() override;
  Relics RelicsOfTheDay() const;
  void Fill(ShopShelf& shelf, const Relics& relics);
  void Bind(ShopItemUi& tile, const EquipmentAsset& relic);
  std::string TextOf(const EquipmentAsset& relic) const;
  // Takes both arguments by value, because a reference could dangle while the task is suspended.
  // The tile is weak, as it may be destroyed in the meantime.
  platform::Task<> Buy(platform::Weak<ShopItemUi> tile, engine::IndividualEquipmentDTO offer);
  void RefreshRerollState() const;
  // Returns at once, without waiting for the answer.
  void Reroll() { _needs->Purchases.RerollEquipmentOffers().Forget(); }
  void StartNewTicker();
  platform::Task<> OnDailyRefreshTime();

  platform::Weak<ShopConfirmPopUpController> _confirmation;
  platform::Weak<ShopShelf> _genericShelf;
  platform::Weak<ShopShelf> _heroShelf;
  platform::Weak<VxTextTemplate> _dailyShopTimerText;
  platform::Weak<platform::Button> _rerollItems;
  platform::Weak<platform::Label> _rerollItemText;

  platform::Late<Needs> _needs;
  Timer _timer;
};

}  // namespace client
