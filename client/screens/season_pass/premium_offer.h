// The season's premium pass: whether it can be bought, the popup that sells it, and the shop's tile that opens the
// popup.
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

// Ends when the player has bought the pass or closed the popup. Ends at once if the popup is open already.
platform::Task<> ShowPremiumPassDeal(ScenesController& scenes);

// If the store is available but doesn't have the product, that is reported.
class PremiumPassSale {
 public:
  struct Needs {
    const SeasonPassContext& SeasonPass;
    const IAPManager& Store;
    const ClientTimeProvider& Clock;
  };
  explicit PremiumPassSale(const Needs& needs) : _needs(needs) {}

  platform::ReadOnlyReactiveProperty<bool> IsStoreOpen() const;
  // True if the pass hasn't been bought in this season, and the season isn't about to end.
  bool AllowedToBuyPremiumSeasonPass() const;
  // The price as the store writes it. Empty if the store doesn't have the product.
  std::string Price() const;

 private:
  const Needs _needs;
};

class SeasonPassPremiumDynamicRewardView final : public platform::Component {
 public:
  struct Needs {
    const IEquipmentContext& Equipment;
    const RewardItemDisplayPrefabsProvider& RewardTiles;
  };
  void Inject(const Needs& needs) { _needs = needs; }
  // May be called only once.
  void Show(const SeasonPassPremiumDynamicRewardModel& model) const;

  static void Describe(platform::Description<SeasonPassPremiumDynamicRewardView>& type);

 private:
  platform::Weak<platform::Node> _rewardsHolder;
  std::int32_t _minMilestonesForDisplay = 0;

  platform::Late<Needs> _needs;
};

// Stays open if a purchase fails, and closes when the season ends.
class SeasonPassPremiumController final : public ChoicePopup {
 public:
  struct Needs {
    const SeasonPassContext& SeasonPass;
    const PremiumPassSale& Sale;
    IAPManager& Store;
    const HasInternetCached& Internet;
    const VarnholdResourceProvider& Resources;
    engine::IAnalyticsEventProvider& Analytics;
  };
  void Inject(const Needs& needs) { _needs = needs; }
  platform::Task<> Converse();

  static void Describe(platform::Description<SeasonPassPremiumController>& type);

 private:
  platform::Task<> EndOfShownSeason() const;
  void ShowBenefits() const;
  void ShowPrice() const;

  platform::Weak<SeasonPassPremiumDynamicRewardView> _dynamicRewards;
  platform::Weak<VxTextTemplate> _bonusEnergyText;
  platform::Weak<platform::Button> _purchaseButton;
  platform::Weak<AlreadyLocalizedVxText> _priceText;
  platform::Weak<platform::Node> _whenNotOnSale;

  platform::Late<Needs> _needs;
};

// Visible during a season if the player doesn't have its pass.
class SeasonPassPremiumShopOfferController final : public platform::Component {
 public:
  struct Needs {
    const SeasonPassContext& SeasonPass;
    ScenesController& Scenes;
  };
  void Inject(const Needs& needs) { _needs = needs; }

  static void Describe(platform::Description<SeasonPassPremiumShopOfferController>& type);

 private:
  void Start() override;

  platform::Weak<platform::Button> _showOfferButton;

  platform::Late<Needs> _needs;
};

}  // namespace client
