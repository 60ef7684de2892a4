// Countdowns for two things that expire, in whole seconds. They continue while the game's time stands still. The
// remaining time is absent if there is nothing that expires, or if it has expired.
#pragma once

#include <cstdint>
#include <optional>

#include "client/integration/mirrors/player_observer.h"
#include "client/utils/time/timer.h"
#include "platform/core/date_time.h"
#include "platform/reactive/property.h"

namespace client {

class ClientTimeProvider;
class VarnholdResourceProvider;

class ExpiryCountdown {
 public:
  using TimeLeft = platform::ReadOnlyReactiveProperty<std::optional<platform::TimeSpan>>;

  const TimeLeft& Left() const { return _timeLeft; }
  void Restart(std::optional<platform::DateTime> expiry, platform::DateTime now);

 private:
  platform::ReactiveProperty<std::optional<platform::TimeSpan>> _timeLeft;
  Timer _timer;
};

// The booster that multiplies the currencies from runs.
class BoosterClientData final : public IPlayerObserver {
 public:
  struct Needs {
    const VarnholdResourceProvider& Resources;
    const ClientTimeProvider& Clock;
  };
  explicit BoosterClientData(const Needs& needs) : _needs(needs) {}

  const ExpiryCountdown::TimeLeft& BoosterTimeLeft() const { return _countdown.Left(); }
  // Throws before the engine's first answer.
  std::int32_t BoosterStrength() const;

  void OnNewPlayer(const engine::PlayerDTO& player) override;

 private:
  const Needs _needs;
  ExpiryCountdown _countdown;
  std::optional<std::int32_t> _boosterStrength;
};

class PiggyBankClientData final : public IPlayerObserver {
 public:
  struct Needs {
    const VarnholdResourceProvider& Resources;
    const ClientTimeProvider& Clock;
  };
  explicit PiggyBankClientData(const Needs& needs) : _needs(needs) {}

  const ExpiryCountdown::TimeLeft& PiggyBankTimeLeft() const { return _countdown.Left(); }
  // Also set after the piggy bank has expired.
  const platform::ReadOnlyReactiveProperty<std::int32_t>& PiggyBankCollectedCurrency() const {
    return _piggyBankCollectedCurrency;
  }
  std::int32_t PiggyBankMaxCollectableCurrency() const;

  void OnNewPlayer(const engine::PlayerDTO& player) override;

 private:
  const Needs _needs;
  ExpiryCountdown _countdown;
  platform::ReactiveProperty<std::int32_t> _piggyBankCollectedCurrency;
};

}  // namespace client
