// Counts down to the shop's next free chest, and then has the engine grant it, which it does only when it is asked for
// something.
#pragma once

#include <optional>

#include "client/utils/time/timer.h"
#include "platform/async/task.h"
#include "platform/container/container.h"
#include "platform/reactive/property.h"
#include "platform/reactive/subject.h"

namespace engine {
struct FreeRelicChestConfig;
struct PremiumShopDTO;
}  // namespace engine

namespace client {

class ClientTimeProvider;
class IMetaEngineBridge;
class PlayerDataController;
struct ChestPurchasedEvent;

class FreeChestController final : public platform::IInitializable, public platform::IDisposable {
 public:
  FreeChestController(PlayerDataController& playerData, IMetaEngineBridge& metaEngineBridge,
                      const ClientTimeProvider& timeProvider)
      : _playerData(playerData), _metaEngineBridge(metaEngineBridge), _timeProvider(timeProvider) {}
  void Initialize() override;
  void Dispose() override;

  // In seconds, rounded up. Empty when no chest is on its way.
  platform::ReadOnlyReactiveProperty<std::optional<std::int32_t>> FreeChestCooldown() const { return _cooldown; }
  // After each answer of the engine.
  platform::Observable<> RefreshNeeded() const { return _refreshNeeded; }
  // Asks the engine, unless the stock is full.
  void RefreshEngineData() { CheckIfPlayerNeedToReceiveFreeChest().Forget(); }

 private:
  const engine::PremiumShopDTO& Shop() const;
  const engine::FreeRelicChestConfig& Config() const;
  void StartCountdown();
  void OnChestPurchased(const ChestPurchasedEvent& purchase);
  platform::Task<> CheckIfPlayerNeedToReceiveFreeChest();

  PlayerDataController& _playerData;
  IMetaEngineBridge& _metaEngineBridge;
  const ClientTimeProvider& _timeProvider;
  platform::ReactiveProperty<std::optional<std::int32_t>> _cooldown;
  platform::Subject<> _refreshNeeded;
  Timer _timer;
  platform::DisposalList _subscriptions;
};

}  // namespace client
