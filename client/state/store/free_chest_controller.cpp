/*
 * Keeps the countdown to the next free chest in step with the player's shop data. Each shop that
 * arrives restarts the countdown and then signals that a refresh is needed. When the timer runs
 * out, the engine is asked for new player data, unless the stock is full. Shop() and Config() need
 * a shop that has already arrived.
 */
#include "client/state/store/free_chest_controller.h"

#include <cmath>

#include "client/contracts/meta_engine_bridge.h"
#include "client/events/game_events.h"
#include "client/infra/content/assets/shop_assets.h"
#include "client/infra/requests/response_validity.h"
#include "client/infra/time/client_time_provider.h"
#include "client/integration/mirrors/player_data.h"
#include "engine/config/shop/relic_shop.h"
#include "engine/dto/premium_shop_dto.h"
#include "engine/dto/responses/account_responses.h"

namespace client {

void FreeChestController::Initialize() {
  _subscriptions.Add(_needs.PlayerData.PremiumShopDto().Subscribe([this](const auto& shop) {
    if (!shop) return;
    StartCountdown();
    _refreshNeeded.OnNext();
  }));
  _subscriptions.Add(
      EventBus::Subscribe<ChestPurchasedEvent>([this](const auto& purchase) { OnChestPurchased(purchase); }));
}

void FreeChestController::Dispose() {
  _timer.Dispose();
  _subscriptions.Dispose();
}

const engine::PremiumShopDTO& FreeChestController::Shop() const { return *_needs.PlayerData.PremiumShopDto().Value(); }

const engine::FreeRelicChestConfig& FreeChestController::Config() const {
  return Shop().Metadata->FreeRelicChestConfig;
}

void FreeChestController::StartCountdown() {
  // If 1.5 seconds are left, the timer gets 2. If exactly 0 are left, it gets 1, so it still runs
  // out and asks the engine.
  const double seconds =
      (Shop().LastFreeChestRefresh + Config().CoolDown - _needs.Clock.GetCurrentUtcDateTime()).TotalSeconds();
  // Comes before the early return, because a timer that is still running would set the cooldown
  // again.
  _timer.Dispose();
  if (seconds < 0) return _cooldown.Set(std::nullopt);
  _timer = Timer::StartNewTimer(
      static_cast<std::int32_t>(std::clamp<double>(std::ceil(seconds), 1, INT32_MAX)),
      [this](std::int32_t left) { _cooldown.Set(std::max(left, 0)); }, /*ignoreTimescale=*/true,
      [this] {
        _cooldown.Set(0);
        RefreshEngineData();
      });
}

platform::Task<> FreeChestController::CheckIfPlayerNeedToReceiveFreeChest() {
  if (Shop().FreeChestsAmount >= Config().MaxStockAmount) co_return;
  const auto response = co_await _needs.MetaBridge.RefreshPlayerData();
  if (IsValidResponse(response->Result)) EventBus::Raise(FreeChestDataChanged{});
}

void FreeChestController::OnChestPurchased(const ChestPurchasedEvent& purchase) {
  // With a maximum of 3, a stock of 2 at this moment raises nothing.
  if (purchase.Chest->Id() == Config().ChestId && Shop().FreeChestsAmount != Config().MaxStockAmount - 1)
    EventBus::Raise(FreeChestDataChanged{});
}

}  // namespace client
