// Counts down to the shop's next free chest. Then sends a request to the engine, because that adds the chest only when
// it gets one.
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
  struct Needs {
    PlayerDataController& PlayerData;
    IMetaEngineBridge& MetaBridge;
    const ClientTimeProvider& Clock;
  };
  explicit FreeChestController(const Needs& needs) : _needs(needs) {}
  void Initialize() override;
  void Dispose() override;

  // Seconds, rounded up. Absent if no chest is due.
  platform::ReadOnlyReactiveProperty<std::optional<std::int32_t>> FreeChestCooldown() const { return _cooldown; }
  // Raised after each answer of the engine.
  platform::Observable<> RefreshNeeded() const { return _refreshNeeded; }
  // Sends a request to the engine, unless the player has the maximum of free chests.
  void RefreshEngineData() { CheckIfPlayerNeedToReceiveFreeChest().Forget(); }

 private:
  const engine::PremiumShopDTO& Shop() const;
  const engine::FreeRelicChestConfig& Config() const;
  void StartCountdown();
  void OnChestPurchased(const ChestPurchasedEvent& purchase);
  platform::Task<> CheckIfPlayerNeedToReceiveFreeChest();

  const Needs _needs;
  platform::ReactiveProperty<std::optional<std::int32_t>> _cooldown;
  platform::Subject<> _refreshNeeded;
  Timer _timer;
  platform::DisposalList _subscriptions;
};

}  // namespace client
