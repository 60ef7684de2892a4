// The season's premium pass: whether it is on sale, the popup that sells it, and the shop's tile that leads there.
#pragma once

#include <string>

#include "client/screens/season_pass/season_models.h"
#include "client/ui/windows/choice_popup.h"

namespace engine {
class IAnalyticsEventProvider;
}

namespace client {

class AlreadyLocalizedVxText;
class ClientTimeProvider;
class HasInternetCached;
class IAPManager;
class IEquipmentContext;
class RewardItemDisplayPrefabsProvider;
class SeasonPassContext;
class VxTextTemplate;

// Ends when it has been bought or closed, or at once if it is open already.
platform::Task<> ShowPremiumPassDeal(ScenesController& scenes);

// A product that an open store lacks is reported.
class PremiumPassSale {
 public:
  PremiumPassSale(const SeasonPassContext& seasonPassContext, const IAPManager& store,
                  const ClientTimeProvider& timeProvider)
      : _seasonPassContext(seasonPassContext), _store(store), _timeProvider(timeProvider) {}

  platform::ReadOnlyReactiveProperty<bool> IsStoreOpen() const;
  // Once in a season, and not at its very end.
  bool AllowedToBuyPremiumSeasonPass() const;
  // In the store's words; empty if it has no such product.
  std::string Price() const;

 private:
  const SeasonPassContext& _seasonPassContext;
  const IAPManager& _store;
  const ClientTimeProvider& _timeProvider;
};

class SeasonPassPremiumDynamicRewardView final : public platform::Component {
 public:
  void Inject(const IEquipmentContext& equipmentContext, const RewardItemDisplayPrefabsProvider& tileProvider);
  // Once.
  void Show(const SeasonPassPremiumDynamicRewardModel& model) const;

  static void Describe(platform::Description<SeasonPassPremiumDynamicRewardView>& type);

 private:
  platform::Weak<platform::Node> _rewardsHolder;
  std::int32_t _minMilestonesForDisplay = 0;

  platform::Ptr<const IEquipmentContext> _equipmentContext;
  platform::Ptr<const RewardItemDisplayPrefabsProvider> _tileProvider;
};

// It stays open after a purchase that came to nothing.
class SeasonPassPremiumController final : public ChoicePopup {
 public:
  void Inject(const SeasonPassContext& seasonPassContext, const PremiumPassSale& sale, IAPManager& store,
              const HasInternetCached& internet, const VarnholdResourceProvider& resourceProvider,
              engine::IAnalyticsEventProvider& analytics);
  platform::Task<> Converse();

  static void Describe(platform::Description<SeasonPassPremiumController>& type);

 private:
  void ShowBenefits() const;
  void ShowPrice() const;

  platform::Weak<SeasonPassPremiumDynamicRewardView> _dynamicRewards;
  platform::Weak<VxTextTemplate> _bonusEnergyText;
  platform::Weak<platform::Button> _purchaseButton;
  platform::Weak<AlreadyLocalizedVxText> _priceText;
  platform::Weak<platform::Node> _whenNotOnSale;

  platform::Ptr<const SeasonPassContext> _seasonPassContext;
  platform::Ptr<const PremiumPassSale> _sale;
  platform::Ptr<IAPManager> _store;
  platform::Ptr<const HasInternetCached> _internet;
  platform::Ptr<const VarnholdResourceProvider> _resourceProvider;
  platform::Ptr<engine::IAnalyticsEventProvider> _analytics;
};

// It is there during a season whose pass the player lacks.
class SeasonPassPremiumShopOfferController final : public platform::Component {
 public:
  void Inject(const SeasonPassContext& seasonPassContext, ScenesController& scenes);

  static void Describe(platform::Description<SeasonPassPremiumShopOfferController>& type);

 private:
  void Start() override;

  platform::Weak<platform::Button> _showOfferButton;

  platform::Ptr<const SeasonPassContext> _seasonPassContext;
  platform::Ptr<ScenesController> _scenes;
};

}  // namespace client
