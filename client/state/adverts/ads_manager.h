// Shows adverts. The caller waits for a clear result. Meanwhile the game is silent, and a guard lets the player end the
// wait if the service never does. If the service reports a reward only after that, or the game is closed before the
// reward has been given, the next show of that placement succeeds at once. The same is true for players who have paid
// to remove that kind of advert. Failures are shown as toasts.
#pragma once

#include <optional>
#include <string>

#include "client/contracts/advert_results.h"
#include "platform/async/task.h"
#include "platform/container/container.h"
#include "platform/core/weak.h"
#include "platform/reactive/dictionary.h"
#include "platform/services/ad_mediation.h"

namespace client {

class AdsCancelClickGuard;
class AnalyticsHandlers;
class IInterstitialAdsContext;
class IToastProvider;
class OrderBook;
struct ServiceSettings;
struct Voucher;

struct AdOutcome {
  AdShowResult Result = AdShowResult::Unknown;
  std::optional<std::string> Info = {};  // why it failed
  std::optional<AdImpression> Details = {};
};

class AdsManager final : public platform::IDisposable {
 public:
  struct Needs {
    platform::IAdMediation& Service;
    const ServiceSettings& Settings;
    IToastProvider& Toasts;
    AnalyticsHandlers& Analytics;
    OrderBook& Orders;
    IInterstitialAdsContext& Interstitials;
  };

  static constexpr const char* DefaultInterstitial = "DefaultInterstitial_s21";
  // All other placements are rewarded videos.
  static constexpr const char* RewardedVideoPlacement = "DefaultRewardedVideo_s21";
  static constexpr const char* LastChanceSpinPlacement = "LastChanceSpin";
  static constexpr const char* OutOfEnergyPlacement = "OutOfEnergy";
  static constexpr const char* PickerRerollPlacement = "PickerReroll";
  static constexpr const char* RemoveSymbolPlacement = "RemoveSymbol";
  static constexpr const char* RefreshPremaItems = "RefreshPremaItems";
  static constexpr const char* ExtraPickerAdPlacement = "ExtraPickerAdPlacement_s21";
  static constexpr const char* MidRunShopGetMRSTPlacement = "MidRunShopGetMRSTPlacement";
  static constexpr const char* ObjectiveCenterRewardVideoPlacement = "ObjectiveCenter_s21";
  static constexpr const char* PickerSymbolBoost = "Picker_symbol_boost";
  static constexpr const char* PickerSymbolUpgrade = "Picker_symbol_upgrade";
  static constexpr const char* LevelUpRewardsMultiplayer = "Level_up_rewards_multiplayer";
  static constexpr const char* WorldClearRewardsMultiplayer = "World_clear_rewards_multiplayer";
  static constexpr const char* RelicPickerRerollPlacement = "Relics_reroll";
  static constexpr const char* FreeGemRvPlacement = "Gems_shop";
  static constexpr const char* QuestionMarkClaimAllPlacement = "QM_claim_all";
  static constexpr const char* QuestionMarkDoublePlacement = "QM_double";
  static constexpr const char* QuestStreakSave = "Quest_Streak_Save";

  AdsManager();
  // Injected after construction, because IInterstitialAdsContext asks this class whether its placement is ready.
  void Inject(const Needs& needs) { _needs = needs; }
  void SetCancelGuard(AdsCancelClickGuard& guard);

  // Starts the service. To be called once, after the login.
  void Start();
  platform::ReadOnlyReactiveProperty<bool> HasStarted() const { return _hasStarted; }
  void Dispose() override;

  // Whether TryShowAd would succeed now, because an advert is ready or the reward is free. For the placements above.
  const platform::ReactiveDictionary<std::string, bool>& PlacementsReadyState() const { return _placementsReadyState; }
  // The same for one placement. Raised at once, and then after each check.
  platform::Observable<bool> ObserveReady(const std::string& placementId) const;
  bool IsAdAvailableForRevive() const { return _placementsReadyState.At(LastChanceSpinPlacement); }
  bool IsFreeAd(const std::string& placementId) const;
  void SyncRewardedVideoPlacementStates();
  // To be called if an advert is due between two stages and none is ready, because its loading may have failed.
  void LoadInterstitialAgain();

  // Returns true if the advert was watched to the end, or if the reward is free.
  platform::Task<bool> TryShowAd(std::string placementId);
  // The same for placements whose names come from live operations.
  bool CanShowDynamicAd(const std::string& placementId) const;
  platform::Task<bool> ShowDynamicRewardedVideoAd(std::string placementId);
  // Doesn't check whether an advert is ready.
  platform::Task<AdOutcome> ShowAd(std::string placementId, std::optional<platform::AdType> adType = {});
  // Returns true in the same cases. If an earlier advert was watched without a reward, that one is used first. A
  // failure is logged as an error.
  platform::Task<bool> ShowAdForReward(std::string placementId);
  void SendFreeAdAnalyticEvent(const std::string& placementId);

  // Raised after each advert that wasn't free, with any result.
  platform::Event<const AdOutcome&> AdShown;

 private:
  void OnInitializationCompleted();
  void OnShowCompleted(platform::AdType type, const AdImpression& details);
  void OnShowFailed(const platform::AdError& error, const AdImpression& details);
  void EndPendingShow(AdOutcome outcome);
  // Saves a voucher for the next show, unless code still waits for this one and gives the reward.
  void WriteDown(const Voucher& watchedAdvert);
  void ReportFailedShow(const std::string& placementId, const AdOutcome& outcome);
  void ShowNoAdToast();

  platform::Late<Needs> _needs;
  platform::Weak<AdsCancelClickGuard> _adsCancelClickGuard;
  platform::ReactiveDictionary<std::string, bool> _placementsReadyState;
  std::optional<platform::TaskSource<AdOutcome>> _currentAd;
  std::string _lastAdPlacement;
  platform::ReactiveProperty<bool> _hasStarted;
  platform::DisposalList _subscriptions;
  platform::DisposalList _notifications;
};

}  // namespace client
