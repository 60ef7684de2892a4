// Decides when the player must watch an advert between stages. This begins when the first hero has come far enough and
// the shop is unlocked. After that, an advert is due whenever a countdown has ended. The countdown runs only while the
// game has the focus. Changes by live operations are stored on the device, except for the products: at the next start
// these come from the content again.
#pragma once

#include "client/contracts/interstitial_ads.h"
#include "client/infra/time/player_pref_countdown.h"
#include "client/integration/mirrors/player_observer.h"
#include "client/state/interstitials/ads_config.h"
#include "client/utils/data/json_pref_fields.h"
#include "platform/container/container.h"
#include "platform/reactive/subject.h"

namespace client {

class AdsManager;
class AnalyticsHandlers;
class HeroesData;
class IAPManager;
class ShopContext;
class VarnholdResourceProvider;

class InterstitialAdsContext final : public IInterstitialAdsContext,
                                     public IPlayerObserver,
                                     public platform::IInitializable,
                                     public platform::IDisposable {
 public:
  struct Needs {
    const VarnholdResourceProvider& Resources;
    AnalyticsHandlers& Analytics;
    AdsManager& Ads;
    IAPManager& Store;
    HeroesData& Heroes;
    ShopContext& Shop;
  };

  using Flag = platform::ReadOnlyReactiveProperty<bool>;

  InterstitialAdsContext();
  // Injected after construction, because the store and the adverts ask this class what has been bought.
  void Inject(const Needs& needs) { _needs = needs; }
  void Initialize() override { Start().Forget(); }
  void Dispose() override { _focus.Dispose(); }

  void OnNewPlayer(const engine::PlayerDTO& player) override;
  Flag RemoveBothPurchased() const override { return _removeBothPurchased; }
  Flag RemoveInterstitialWasPurchased() const override { return _removeInterstitialWasPurchased; }
  Flag RemoveAdsWasPurchased() const override { return _removeAdsWasPurchased; }
  void OldRemoveAdsPurchased() override;

  platform::ReadOnlyReactiveProperty<std::optional<std::int32_t>> TimeUntilInterstitialAds() const override {
    return _countdown.RemainingTimeInSecondsToComplete();
  }
  platform::Task<> TryShowInterstitialAds(ScenesController& scenes, bool isInTutorial) override;
  void ResetAndStartNewTimer() override { Restart(InterstitialTimeSpan()); }
  bool ShouldShowHowToRemoveAds() override;
  void InterstitialWatched(bool showedRemoveAd) override;

  ProductOption GetAdsProductOption(RemoveAdsType type) override { return OptionField(type).Value(); }
  std::int32_t RemoveAdsGemAmount() override;
  std::string RemoveAdsBundleText() override;
  platform::Task<> SetInterstitialDataFromKinoa(InterstitialOverride data) override;
  platform::Observable<> OnNewBundleIDReceivedFromKinoa() const override { return _overridden; }

 private:
  platform::Task<> Start();
  void ResetOptionsUnlessTheyAreOfThisVersion();
  ProductOption OptionOfContent(RemoveAdsType type) const;
  StructPlayerPrefField<ProductOption>& OptionField(RemoveAdsType type);
  platform::Task<> TryOverride(RemoveAdsType type, ProductOption option);
  platform::Task<bool> TryCacheProductId(std::string productId);

  platform::TimeSpan InterstitialTimeSpan();
  void Restart(platform::TimeSpan time);
  void StartFirstCountdown();
  void KeepSessionMinimum();
  bool HasComeFarEnough() const;
  bool IsTimeToWatchAd(bool isInTutorial);

  platform::Late<Needs> _needs;
  const platform::Ref<const AdsConfig> _config;

  platform::ReactiveProperty<bool> _removeBothPurchased;
  platform::ReactiveProperty<bool> _removeInterstitialWasPurchased;
  platform::ReactiveProperty<bool> _removeAdsWasPurchased;
  platform::Subject<> _overridden;
  platform::Subscription _focus;

  PlayerPrefCountdown _countdown{OfDevice("LastTimeSawAd")};
  StructPlayerPrefField<std::int32_t> _nextRemoveAd{
      OfPlayer("NextRemoveAd")};  // how many adverts come before the next offer
  BooleanPlayerPrefField _isFirstInterstitial{OfPlayer("FirstInterstitialAdKey"), [] { return true; }};
  BooleanPlayerPrefField _oldRemoveAdsWasPurchased{OfDevice("OldInterstitialWasPurchasedKey")};
  StructPlayerPrefField<platform::TimeSpan> _interstitialTimeOverride{OfPlayer("InterstitialTimeOverrideKey")};
  StructPlayerPrefField<std::int32_t> _gemAmountOverride{OfPlayer("KinoaRemoveAdsGemAmount"), [] { return -1; }};
  StringPlayerPrefField _bundleTextOverride{OfPlayer("KinoaRemoveAdsBundleText")};
  StringPlayerPrefField _lastKnownVersion{OfDevice("InterstitialAdsContext_LastKnownVersion")};
  StructPlayerPrefField<ProductOption> _removeInterstitialOption;
  StructPlayerPrefField<ProductOption> _removeAdsOption;
  StructPlayerPrefField<ProductOption> _removeBothOption;
};

}  // namespace client
