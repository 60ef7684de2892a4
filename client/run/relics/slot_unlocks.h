// Slots can be unlocked anywhere in the game, but are announced only in a run, while that waits for the player. A slot
// that the run doesn't have, because it belongs to another hero or the run is a race, is announced in the next that has
// it.
#pragma once

#include "client/integration/mirrors/notifications.h"
#include "client/state/equipment/relic_slots.h"
#include "client/utils/data/json_pref_fields.h"
#include "platform/core/ordered_map.h"
#include "platform/scene/component.h"

namespace platform {
class Animator;
class Image;
}  // namespace platform

namespace client {

class GameDataController;
class RelicGameContext;
class RelicPanelController;

struct UnlockRelicSlotsDelayedNotification {
  HeroKey HeroTypeRelicSlot;
  platform::OrderedSet<std::int32_t> RelicSlotsUnlockedIndexes = {};

  static void Describe(platform::Description<UnlockRelicSlotsDelayedNotification>& type);
};

struct UnlockRelicSlotDelayedNotificationContainer final : platform::Object {
  UnlockRelicSlotsDelayedNotification& Of(HeroKey hero);
  static void Describe(platform::Description<UnlockRelicSlotDelayedNotificationContainer>& type);

 private:
  UnlockRelicSlotsDelayedNotification _genericRelicSlotsUnlockNotification;
  platform::OrderedMap<engine::HeroType, UnlockRelicSlotsDelayedNotification> _heroesRelicSlotsUnlockedNotifications;
};

// The banner over the board that announces a slot.
class UnlockRelicSlotNotificationAnimation final : public platform::Component {
 public:
  // Shows the hero's portrait, if the slot is only for that hero.
  platform::Task<> Play(std::optional<std::string> heroPicture);
  static void Describe(platform::Description<UnlockRelicSlotNotificationAnimation>& type);

 private:
  platform::Weak<platform::Animator> _animator;
  platform::Weak<platform::Image> _heroImage;
};

class UnlockRelicSlotCoordinator final : public platform::IInitializable, public platform::IDisposable {
 public:
  struct Needs {
    RelicPanelController& RelicPanel;
    UnlockRelicSlotNotificationAnimation& Banner;
    const RelicMetaContext& Slots;
    const RelicGameContext& RelicContext;
    EngineNotificationsContainer& Notifications;
    const GameDataController& GameData;
    const VarnholdResourceProvider& Resources;
  };

  static constexpr StoredKey UnlockRelicSlotKey = OfPlayer("UnlockRelicSlotsKey");

  explicit UnlockRelicSlotCoordinator(const Needs& needs);
  void Initialize() override;
  void Dispose() override;

  // Ends when the banner has gone.
  platform::Task<> Announce(std::vector<std::int32_t> positions, bool isHeroSlotUnlocked);

 private:
  class UnlockRelicSlotNotification;

  void OnRelicSlotUnlocked(std::int32_t position, HeroKey hero);
  void Store() { _unlockRelicSlotsField.Set(_unlockRelicSlotsField.Value()); }

  const Needs _needs;
  const engine::HeroType _hero;

  ClassPlayerPrefField<UnlockRelicSlotDelayedNotificationContainer> _unlockRelicSlotsField;
  std::map<HeroKey, platform::Ref<UnlockRelicSlotNotification>> _waiting;
  platform::Subscription _unlocks;
};

}  // namespace client
