// Base class for amounts that refill over time. The engine adds to them only when it gets a request. The game has no
// such amount yet.
#pragma once

#include <cstdint>
#include <optional>

#include "platform/async/task.h"
#include "platform/container/container.h"
#include "platform/core/date_time.h"
#include "platform/reactive/property.h"

namespace client {

class ClientTimeProvider;
class IMetaEngineBridge;
class PlayerDataController;

class EngineTimeCountable : public platform::IInitializable, public platform::IDisposable {
 public:
  EngineTimeCountable(PlayerDataController& playerData, IMetaEngineBridge& metaEngineBridge,
                      const ClientTimeProvider& timeProvider)
      : _playerData(playerData), _metaEngineBridge(metaEngineBridge), _timeProvider(timeProvider) {}
  void Initialize() override;
  void Dispose() override { _answers.Dispose(); }

  platform::ReadOnlyReactiveProperty<std::int32_t> Amount() const { return _amount; }
  // The time until the amount rises next. Absent if it is full. First asks the engine for what is due.
  platform::Task<std::optional<platform::TimeSpan>> GetRemainingTimeToNext();

 protected:
  virtual std::int32_t MaxAmount() const = 0;
  // The time at which the present period began.
  virtual platform::DateTime GetLastEngineUsedUtc() const = 0;
  virtual platform::TimeSpan CoolDown() const = 0;
  // Called for each answer of the engine.
  virtual void SetInternalAmountFromPlayerData() = 0;

  platform::Task<bool> HasCountDown();

  PlayerDataController& _playerData;
  platform::ReactiveProperty<std::int32_t> _amount;

 private:
  platform::TimeSpan RemainingTime() const;
  platform::Task<> RequestEngineRefresh();

  IMetaEngineBridge& _metaEngineBridge;
  const ClientTimeProvider& _timeProvider;
  platform::Subscription _answers;
};

}  // namespace client
