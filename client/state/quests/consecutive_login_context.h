// The number of consecutive days on which the player has come, and the bonuses for it that are active. During the first
// days it requests its popup, at most once after each start of the game.
#pragma once

#include <cstdint>
#include <optional>

#include "client/contracts/client_reward_data.h"
#include "client/integration/mirrors/notifications.h"
#include "client/integration/mirrors/player_observer.h"
#include "client/utils/time/timer.h"
#include "platform/container/container.h"

namespace client {

class ClientTimeProvider;
class VarnholdResourceProvider;

enum class ConsecutiveLoginEffectType : std::int32_t {
  MidRunShopDiscount,
  ExpBonusInStageComplete,
  SpecialPick,
  ExpBonusInPermaItem,
  SeasonPassMultiplier,
};
constexpr auto ValuesOf(ConsecutiveLoginEffectType) {
  using enum ConsecutiveLoginEffectType;
  return platform::Enumeration<MidRunShopDiscount, ExpBonusInStageComplete, SpecialPick, ExpBonusInPermaItem,
                               SeasonPassMultiplier>;
}

class ConsecutiveLoginPopupImmediateNotification final : public IImmediateNotification {
 public:
  platform::Task<bool> Handle(ScenesController& scenesController, InputState nextInputState) override;
};

class ConsecutiveLoginContext final : public IPlayerObserver, public platform::IDisposable {
 public:
  struct Needs {
    const ClientTimeProvider& Clock;
    EngineNotificationsContainer& Notifications;
    const VarnholdResourceProvider& Resources;
  };
  explicit ConsecutiveLoginContext(const Needs& needs) : _needs(needs) {}
  void Dispose() override { _timer.Dispose(); }

  platform::ReadOnlyReactiveProperty<bool> IsFeatureUnlocked() const { return _isFeatureUnlocked; }
  // The number of consecutive days.
  platform::ReadOnlyReactiveProperty<std::int32_t> LoginIndex() const { return _loginIndex; }
  platform::ReadOnlyReactiveProperty<std::int32_t> NextLoginRewardInSeconds() const {
    return _nextLoginRewardInSeconds;
  }

  bool IsEffectActive(ConsecutiveLoginEffectType type) const;
  // The multiplier for such a reward. Only season-pass currency has one. For any other type, logs an error.
  std::optional<float> GetActiveEffect(ClientRewardType clientRewardType) const;

  void OnNewPlayer(const engine::PlayerDTO& player) override;

 private:
  template <class TModifier>
  platform::Ref<const TModifier> FindActiveModifier() const;
  void QueuePopup();

  const Needs _needs;
  platform::ReactiveProperty<bool> _isFeatureUnlocked;
  platform::ReactiveProperty<std::int32_t> _loginIndex;
  platform::ReactiveProperty<std::int32_t> _nextLoginRewardInSeconds;
  Timer _timer;
};

}  // namespace client
