// The base of an amount that the engine refills over time, which it does only when it is asked for something. No amount
// of the game derives from it yet.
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
  // Empty when it is full. What is due is fetched first.
  platform::Task<std::optional<platform::TimeSpan>> GetRemainingTimeToNext();

 protected:
  virtual std::int32_t MaxAmount() const = 0;
  // When the running period began.
  virtual platform::DateTime GetLastEngineUsedUtc() const = 0;
  virtual platform::TimeSpan CoolDown() const = 0;
  // For each answer of the engine.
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
