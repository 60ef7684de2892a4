// Starts analytics, and sends its events. Some it sends when it notices something in the game, others when its
// functions are called. Nothing here throws, so a failure of analytics can't break the game.
//
// Events about a run are sent through the provider that the caller gives. That is the one of the caller's scope, which
// adds the run's context.
#pragma once

#include <cstdint>
#include <optional>
#include <span>

#include "client/analytics/analytics_handlers.h"
#include "client/reporting/legacy_events.h"
#include "platform/async/task.h"
#include "platform/container/container.h"

namespace engine {
struct InGameShopInputState;
}

namespace platform {
class IAttribution;
class SignalBus;
}  // namespace platform

namespace client {

class AdsManager;
class AnalyticsController;
class AnalyticsDataManagerV2;
class AnalyticsProvider;
class AnalyticsSessionManagerV2;
class EngineHost;
class IAPManager;
class PlayerDataController;
class PlayerIdentity;
class UserCardAnalyticContext;
struct InAppPurchaseEvent;
struct NewGameStartedSignal;
struct ServiceSettings;

// The stage's balance divided by its toll. Events call this MissingCoinPercentage.
float StageRatio(GameDataController& gameData);

class AnalyticsManager final : public AnalyticsHandlers,
                               public LegacyAnalytics,
                               public platform::IInitializable,
                               public platform::IDisposable {
 public:
  struct Needs {
    platform::IAttribution& Attribution;
    const ServiceSettings& Settings;
    AnalyticsDataManagerV2& AnalyticsData;
    AnalyticsSessionManagerV2& Session;
    UserCardAnalyticContext& UserCard;
    PlayerIdentity& Identity;
    PlayerDataController& PlayerData;
    EngineHost& Engine;
    platform::SignalBus& Signals;
    std::span<AnalyticsProvider* const> Adapters;
    AdsManager& Ads;
    IAPManager& Store;
  };

  using Provider = engine::IAnalyticsEventProvider;

  AnalyticsManager(Provider& provider, platform::IGameAnalytics& gameAnalytics,
                   const VarnholdResourceProvider& resourceProvider)
      : AnalyticsHandlers({provider}), LegacyAnalytics(gameAnalytics, resourceProvider) {}
  // Injected after construction, because adverts and the store need the engine's bridge, which notifies this class.
  void Inject(const Needs& needs) { _needs = needs; }
  void Initialize() override;
  void Dispose() override { _hooks.Dispose(); }

  void OnPlayerLevelUp(bool didTakeDoubleReward);

  void OnMidRunShopOpen(Provider& provider, platform::Guid shopID, const engine::InGameShopInputState& shop);
  void OnRevive(Provider& provider, float missingCurrency, std::optional<std::int32_t> gemsRevivedCost, bool adWatched);
  void OnReviveFromSpecialOffer(Provider& provider, GameDataController& gameData);
  void OnAllStagesFinished(Provider& provider);
  void OnGameEnded(Provider& provider, GameDataController& gameData, bool didFinishAllStages, bool fromMenu);

 private:
  platform::Task<> Start();
  std::int32_t SavedPlayerLevel() const;
  platform::Task<> UpdateAttributionId();
  void ListenToPurchases();
  void OnPlayerIdentityChange();
  void OnSessionStart();
  void OnNewGameStarted(const NewGameStartedSignal& signal);
  void OnInAppPurchase(const InAppPurchaseEvent& purchase);
  void SendFirstTimeStageClearEvents(std::int32_t playerLevelIndex);

  platform::Late<Needs> _needs;
  platform::Ref<AnalyticsController> _analyticsController;
  platform::DisposalList _hooks;
};

}  // namespace client
