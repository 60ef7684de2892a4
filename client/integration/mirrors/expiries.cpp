/*
 * Turns expiry times from the player data into running countdowns. For both the booster and the
 * piggy bank, OnNewPlayer stores the plain value first and then calls Restart, which compares the
 * expiry with the client clock's UTC time. Watchers of the time left can therefore read a value
 * from the same answer.
 */
#include "client/integration/mirrors/expiries.h"

#include <algorithm>
#include <limits>

#include "client/infra/content/assets/config_assets.h"
#include "client/infra/content/resource_provider.h"
#include "client/infra/time/client_time_provider.h"
#include "engine/config/game_config.h"
#include "engine/config/rewards/reward_booster.h"
#include "engine/config/shop/premium_shop.h"
#include "engine/dto/player_dto.h"

namespace client {

void ExpiryCountdown::Restart(std::optional<platform::DateTime> expiry, platform::DateTime now) {
  // The old timer must stop first, or its callbacks would overwrite the new time left.
  _timer.Dispose();
  if (!expiry || *expiry <= now) return _timeLeft.Set(std::nullopt);

  const platform::TimeSpan left = *expiry - now;
  _timeLeft.Set(left);
  // Limits the time to what the timer's 32-bit count can hold, about 68 years, because casting a
  // larger double would be undefined.
  const double seconds = std::min<double>(left.TotalSeconds(), std::numeric_limits<std::int32_t>::max());
  _timer = Timer::StartNewTimer(
      static_cast<std::int32_t>(seconds),
      [this](std::int32_t remaining) { _timeLeft.Set(platform::TimeSpan::FromSeconds(remaining)); },
      /*ignoreTimescale=*/true, [this] { _timeLeft.Set(std::nullopt); });
}

std::int32_t BoosterClientData::BoosterStrength() const {
  if (!_boosterStrength) throw platform::Exception("BoosterStrength Data is not yet ready");
  return *_boosterStrength;
}

void BoosterClientData::OnNewPlayer(const engine::PlayerDTO& player) {
  // Must come before Restart, whose event may lead a watcher to BoosterStrength, which throws
  // while this is empty.
  _boosterStrength = _needs.Resources.GetGameConfig().Data().InGameBoosterConfig->Multiplier;
  _countdown.Restart(player.HasInGameRewardBoostUntil, _needs.Clock.GetCurrentUtcDateTime());
}

std::int32_t PiggyBankClientData::PiggyBankMaxCollectableCurrency() const {
  return _needs.Resources.GetGameConfig().Data().PiggyBankConfig->SavingLimit;
}

void PiggyBankClientData::OnNewPlayer(const engine::PlayerDTO& player) {
  const std::optional<engine::PiggyBankDto>& piggyBank = player.PremiumShopDTO.PiggyBank;
  _piggyBankCollectedCurrency.Set(piggyBank ? piggyBank->CurrentAmount : 0);
  // Without a piggy bank the expiry is absent, which also ends a countdown from an earlier answer.
  _countdown.Restart(piggyBank ? std::optional(piggyBank->ExpirationTimeUtc) : std::nullopt,
                     _needs.Clock.GetCurrentUtcDateTime());
}

}  // namespace client
