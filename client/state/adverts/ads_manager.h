// The client's door to adverts. Showing one is a wait with a clear result, during which the game is silent and a guard
// lets the player leave a wait that the service never ends. If it then reports the reward all the same, or the game is
// closed before the reward has been given, the next show of that placement succeeds at once, as all do for a player who
// has paid to be rid of that kind of advert. Failures are told to the player by a toast.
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
  static constexpr const char* DefaultInterstitial = "DefaultInterstitial_s21";
  // All others are rewarded videos.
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

  AdsManager(platform::IAdMediation& service, const ServiceSettings& settings, IToastProvider& toastProvider,
             AnalyticsHandlers& analytics, OrderBook& orders);
  // Not by constructor, since the interstitials ask whether their placement is ready.
  void Inject(IInterstitialAdsContext& interstitialAdsContext) { _interstitialAdsContext = interstitialAdsContext; }
  void SetCancelGuard(AdsCancelClickGuard& guard);

  // Starts the service. Once, when the player has logged in.
  void Start();
  platform::ReadOnlyReactiveProperty<bool> HasStarted() const { return _hasStarted; }
  void Dispose() override;

  // Whether TryShowAd would succeed now, for the placements above: there is one to play, or it is free.
  const platform::ReactiveDictionary<std::string, bool>& PlacementsReadyState() const { return _placementsReadyState; }
  // The same for one of them: at once, and then whenever it is looked at anew.
  platform::Observable<bool> ObserveReady(const std::string& placementId) const;
  bool IsAdAvailableForRevive() const { return _placementsReadyState.At(LastChanceSpinPlacement); }
  bool IsFreeAd(const std::string& placementId) const;
  void SyncRewardedVideoPlacementStates();

  // True when it was watched to the end, or free.
  platform::Task<bool> TryShowAd(std::string placementId);
  // The same for a placement that live operations have named.
  bool CanShowDynamicAd(const std::string& placementId) const;
  platform::Task<bool> ShowDynamicRewardedVideoAd(std::string placementId);
  // Doesn't ask whether it is ready.
  platform::Task<AdOutcome> ShowAd(std::string placementId, std::optional<platform::AdType> adType = {});
  // True likewise. One that has been watched before counts first, and one that fails is logged as an error.
  platform::Task<bool> ShowAdForReward(std::string placementId);
  void SendFreeAdAnalyticEvent(const std::string& placementId);

  // After each that wasn't free, whatever came of it.
  platform::Event<const AdOutcome&> AdShown;

 private:
  void OnInitializationCompleted();
  void OnShowCompleted(platform::AdType type, const AdImpression& details);
  void OnShowFailed(const platform::AdError& error, const AdImpression& details);
  void EndPendingShow(AdOutcome outcome);
  // For the next show, unless somebody waits for this one and has its reward.
  void WriteDown(const Voucher& watchedAdvert);
  void ReportFailedShow(const std::string& placementId, const AdOutcome& outcome);
  void ShowNoAdToast();

  platform::IAdMediation& _service;
  const ServiceSettings& _settings;
  IToastProvider& _toastProvider;
  AnalyticsHandlers& _analytics;
  OrderBook& _orders;
  platform::Ptr<IInterstitialAdsContext> _interstitialAdsContext;
  platform::Weak<AdsCancelClickGuard> _adsCancelClickGuard;
  platform::ReactiveDictionary<std::string, bool> _placementsReadyState;
  std::optional<platform::TaskSource<AdOutcome>> _currentAd;
  std::string _lastAdPlacement;
  platform::ReactiveProperty<bool> _hasStarted;
  platform::DisposalList _subscriptions;
  platform::DisposalList _notifications;
};

}  // namespace client
