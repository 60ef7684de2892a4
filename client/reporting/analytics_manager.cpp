#include "client/reporting/analytics_manager.h"

#include "client/analytics/analytics_controller.h"
#include "client/analytics/analytics_data.h"
#include "client/analytics/events/milestones.h"
#include "client/analytics/events/player.h"
#include "client/analytics/events/purchases.h"
#include "client/analytics/events/run.h"
#include "client/analytics/events/sessions.h"
#include "client/contracts/service_settings.h"
#include "client/events/signals.h"
#include "client/infra/content/assets/shop_assets.h"
#include "client/infra/identity/player_identity.h"
#include "client/integration/engine_host/engine_host.h"
#include "client/integration/mirrors/game_data.h"
#include "client/integration/mirrors/player_data.h"
#include "client/integration/store/player_prefs_game_access.h"
#include "client/reporting/session_manager.h"
#include "client/state/adverts/ads_manager.h"
#include "client/state/store/iap_manager.h"
#include "client/utils/data/build_info_asset.h"
#include "engine/model/entity/metadata_references.h"
#include "engine/model/player/player.h"
#include "engine/model/run/in_game_shop.h"
#include "platform/async/application.h"
#include "platform/reactive/await.h"
#include "platform/reactive/signal_bus.h"
#include "platform/services/attribution.h"
#include "platform/services/game_analytics.h"

namespace client {

using platform::Task;
using Saved = AnalyticsSavedDataV2;

float StageRatio(GameDataController& gameData) {
  const std::int64_t cost = gameData.StageCost().Data().Value();
  return cost == 0 ? 1 : static_cast<float>(gameData.StageCurrency().Data().Value()) / static_cast<float>(cost);
}

// ---- Starting

void AnalyticsManager::Initialize() {
  _hooks.Add(_needs->Signals.GetStream<NewGameStartedSignal>().Subscribe(
      [this](const NewGameStartedSignal& signal) { OnNewGameStarted(signal); }));
  _hooks.Add(_needs->Signals.GetStream<StartedDailyChallengeSignal>().Subscribe([this] { OnDailyChallengeStarted(); }));
  _hooks.Add(_needs->Identity.PlayerIdentityChange().Subscribe([this] { OnPlayerIdentityChange(); }));
  _hooks.Add(_needs->Session.SessionStarted.Add([this] { OnSessionStart(); }));
  _hooks.Add(_needs->Session.SessionEnding.Add([this](std::int64_t spins, std::int64_t tournamentSpins) {
    Send(SessionEnd{SessionEndGameState::MainMenu, spins, tournamentSpins});
  }));
  Start().Forget();
}

Task<> AnalyticsManager::Start() {
  // Waits until the adapters have been initialised.
  co_await platform::Application::Loop().Yield(platform::FramePhase::Start);
  _analyticsController =
      platform::Make<AnalyticsController>(std::vector(_needs->Adapters.begin(), _needs->Adapters.end()));
  SafeSendAnalytics([this] { GameAnalytics.Initialize(_needs->Settings.Dev2DevKey, SavedPlayerLevel()); });
  UpdateAttributionId().Forget();
  Send(PreloaderFunnel{FunnelType::AnalyticsFinishInit});
  _analyticsController->Publish();

  // Adverts start after the login, so the player is known when the first session begins.
  co_await platform::WhenTrue(_needs->Ads.HasStarted());
  ListenToPurchases();
  _hooks.Add(ListenToEventBus());
  OnSessionStart();
}

// Reads the save, because the player logs in only later.
std::int32_t AnalyticsManager::SavedPlayerLevel() const {
  const platform::Ref<engine::Player> player = _needs->Engine.Store().GetPlayerState();
  return (player ? player->Progress.XpData.Level : 0) + 1;
}

Task<> AnalyticsManager::UpdateAttributionId() {
  co_await platform::Application::Loop().WaitUntil([this] { return _needs->Attribution.InstallationId().has_value(); });
  _needs->UserCard.AddToUserCard(UserCardInfoType::ad_tracker_id, _needs->Attribution.InstallationId());
}

void AnalyticsManager::ListenToPurchases() {
  _hooks.Add(
      _needs->Store.PurchaseSuccess.Add([this](const platform::StoreProduct& bought) { OnPurchaseSuccess(bought); }));
  _hooks.Add(EventBus::Subscribe<InAppPurchaseEvent>([this](const auto& purchase) { OnInAppPurchase(purchase); }));
  _hooks.Add(EventBus::Subscribe<InAppPurchaseFailEvent>([this](const auto& failure) {
    Send(InAppPurchaseFailAnalyticsEvent{failure.OrderId, failure.ProductId, failure.Currency, failure.CurrencyValue,
                                         failure.PurchaseFailureReason});
  }));
  _hooks.Add(EventBus::Subscribe<ChestPurchasedEvent>([this](const auto& purchase) {
    Send(ChestPurchasedAnalyticsEvent{purchase.Chest->NonLocalizedName(), purchase.Cost, purchase.GemBalancePreBuy});
  }));
  _hooks.Add(EventBus::Subscribe<EnergyRefillEvent>([this](const auto& refill) {
    Send(RefillEnergyAnalyticsEvent{refill.GemCost, refill.GemBalance, refill.RefillType});
  }));
}

// ---- The player

// PlayerIdentity has written both ids to the user card already.
void AnalyticsManager::OnPlayerIdentityChange() {
  if (_needs->Identity.DidGetRealUserFromServer().Value())
    _needs->AnalyticsData.OnEngineIdChanged(_needs->Identity.RealPlayerId());
}

void AnalyticsManager::OnSessionStart() {
  SafeSendAnalytics([this] {
    Send(NewSessionStart{.AppOpenId = _needs->AnalyticsData.AppOpenId(),
                         .ABTestId = _needs->AnalyticsData.ABTestId(),
                         .DeviceId = _needs->Identity.DeviceId(),
                         .AppVersion = BuildInfoAsset::Instance()->Version,
                         .RetentionDay = _needs->Session.Retention(),
                         .GemBalance = _needs->PlayerData.HardCurrency().Data().Value(),
                         .CoinBalance = _needs->PlayerData.SoftCurrency().Data().Value()});
  });
}

void AnalyticsManager::OnInAppPurchase(const InAppPurchaseEvent& purchase) {
  if (_needs->AnalyticsData.IsFirstTime(&Saved::SentFirstPurchase)) Send(FirstPurchaseEventV2{purchase.ProductId});
  Send(InAppPurchaseAnalyticsEvent{IapStatus::Completed, purchase.OrderId, purchase.ProductId, purchase.Currency,
                                   purchase.CurrencyValue});
}

void AnalyticsManager::OnPlayerLevelUp(bool didTakeDoubleReward) {
  const std::int32_t levelIndex = _needs->PlayerData.PlayerLevelIndex().Data().Value();
  Send(PlayerLevelUpAnalyticsEvent{levelIndex, didTakeDoubleReward});
  SendFirstTimeStageClearEvents(levelIndex);
}

// The events' names are from a time when each level was a world.
void AnalyticsManager::SendFirstTimeStageClearEvents(std::int32_t playerLevelIndex) {
  const auto isFirstAt = [&](std::int32_t index, bool Saved::* sent) {
    return playerLevelIndex == index && _needs->AnalyticsData.IsFirstTime(sent);
  };
  if (isFirstAt(1, &Saved::SentFirstWorld2Cleared)) Send(FirstWorldCleared2EventV2{});
  if (isFirstAt(2, &Saved::SentFirstWorld3Cleared)) Send(FirstWorldCleared3EventV2{});
  if (isFirstAt(3, &Saved::SentFirstWorld4Cleared)) Send(FirstWorldCleared4EventV2{});
}

// ---- The run

void AnalyticsManager::OnNewGameStarted(const NewGameStartedSignal& signal) {
  _needs->AnalyticsData.OnNewGameStarted(signal.HeroRunNumber);
  if (_needs->AnalyticsData.IsFirstTime(&Saved::SentFirstGameStarted)) Send(FirstNewGameStartedEventV2{});
  Send(NewGameStartedEventV2{.WorldIndex = signal.WorldIndex,
                             .IsChallenge = signal.IsChallenge,
                             .WorldId = signal.WorldId.value_or(platform::Guid()),
                             .HeroTypeName = signal.HeroType.value_or(engine::HeroType::StartingHero),
                             .DidCompleteWorld = signal.DidCompleteWorld,
                             .IsEndingPreviousGame = signal.IsEndingPreviousGame});
}

void AnalyticsManager::OnMidRunShopOpen(Provider& provider, platform::Guid shopID,
                                        const engine::InGameShopInputState& shop) {
  SafeSendAnalytics([&] {
    MidRunShopStartAnalyticsEvent event{
        shopID, _needs->PlayerData.HardCurrency().Data().Value(), shop.RerollCounter, {}, {}, {}, {}};
    for (const auto& slot : shop.Symbols) {
      const auto offer = platform::As<const engine::InGameEntityShopOffer>(slot);
      if (!offer) continue;
      event.Symbols.push_back(offer->GetMetaDataId().ToString());
      event.Boosters.push_back(TextOrEmpty(offer->MetadataReferences->ToDTO().EntityBoosterId));
    }
    for (const auto& slot : shop.Items) {
      if (platform::Is<engine::InGameEntityShopOffer>(slot)) event.Items.push_back(slot->GetMetaDataId().ToString());
    }
    for (const auto& slot : shop.BoosterPacks) {
      if (platform::Is<engine::InGameBoosterPackShopOffer>(slot))
        event.BoosterPacks.push_back(slot->GetMetaDataId().ToString());
    }
    SendAnalytics(provider, std::move(event));
  });
}

void AnalyticsManager::OnRevive(Provider& provider, float missingCurrency, std::optional<std::int32_t> gemsRevivedCost,
                                bool adWatched) {
  SendAnalytics(provider, ReviveAnalyticsEvent{missingCurrency, gemsRevivedCost.value_or(0), adWatched});
}

void AnalyticsManager::OnReviveFromSpecialOffer(Provider& provider, GameDataController& gameData) {
  SendAnalytics(provider,
                ReviveAnalyticsEvent{.MissingCoinPercentage = StageRatio(gameData), .BoughtReviveSpecialOffer = true});
}

void AnalyticsManager::OnAllStagesFinished(Provider& provider) {
  SendAnalytics(provider, WorldClearedAnalyticsEvent{});
}

void AnalyticsManager::OnGameEnded(Provider& provider, GameDataController& gameData, bool didFinishAllStages,
                                   bool fromMenu) {
  if (gameData.IsInChallenge()) return OnDailyChallengeEnded(gameData);
  if (!didFinishAllStages) SendAnalytics(provider, WorldFailedAnalyticsEvent{StageRatio(gameData), fromMenu});
}

}  // namespace client
