#include "client/state/spare/engine_time_countable.h"

#include "client/contracts/meta_engine_bridge.h"
#include "client/infra/time/client_time_provider.h"
#include "client/integration/mirrors/player_data.h"
#include "client/utils/logs/crashlytics_bridge.h"
#include "engine/dto/responses/account_responses.h"

namespace client {

using platform::Task;
using platform::TimeSpan;

void EngineTimeCountable::Initialize() {
  _answers = _playerData.PremiumShopDto().Subscribe([this](const auto& shop) {
    if (shop) SetInternalAmountFromPlayerData();
  });
}

Task<std::optional<TimeSpan>> EngineTimeCountable::GetRemainingTimeToNext() {
  if (!co_await HasCountDown()) co_return std::nullopt;
  const TimeSpan remaining = RemainingTime();
  if (remaining >= TimeSpan()) co_return remaining;
  CrashlyticsBridge::Log("not suppose to GetTimeCount and receive value below Zero, remainingTime time is " +
                         remaining.ToString());
  co_return TimeSpan::FromSeconds(10);
}

Task<bool> EngineTimeCountable::HasCountDown() {
  if (_amount.Value() < MaxAmount() && RemainingTime() <= TimeSpan()) co_await RequestEngineRefresh();
  co_return _amount.Value() < MaxAmount();
}

TimeSpan EngineTimeCountable::RemainingTime() const {
  return GetLastEngineUsedUtc() + CoolDown() - _timeProvider.GetCurrentUtcDateTime();
}

Task<> EngineTimeCountable::RequestEngineRefresh() { co_await _metaEngineBridge.RefreshPlayerData(); }

}  // namespace client
