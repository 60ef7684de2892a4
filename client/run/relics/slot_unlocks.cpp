#include "client/run/relics/slot_unlocks.h"

#include "client/infra/content/assets/world_assets.h"
#include "client/infra/content/resource_provider.h"
#include "client/integration/mirrors/game_data.h"
#include "client/run/relics/relic_game_context.h"
#include "client/run/relics/relic_panel.h"
#include "client/utils/animation/awaitable_state.h"
#include "engine/model/run/input_states.h"
#include "platform/motion/animator.h"
#include "platform/scene/component_type.h"
#include "platform/ui/image.h"

namespace client {

using namespace platform;

void UnlockRelicSlotsDelayedNotification::Describe(Description<UnlockRelicSlotsDelayedNotification>& type) {
  type.Member<&UnlockRelicSlotsDelayedNotification::HeroTypeRelicSlot>("HeroTypeRelicSlot")
      .Member<&UnlockRelicSlotsDelayedNotification::RelicSlotsUnlockedIndexes>("RelicSlotsUnlockedIndexes");
}

void UnlockRelicSlotDelayedNotificationContainer::Describe(
    Description<UnlockRelicSlotDelayedNotificationContainer>& type) {
  using Self = UnlockRelicSlotDelayedNotificationContainer;
  type.Member<&Self::_genericRelicSlotsUnlockNotification>("_genericRelicSlotsUnlockNotification")
      .Member<&Self::_heroesRelicSlotsUnlockedNotifications>("_heroesRelicSlotsUnlockedNotifications");
}

UnlockRelicSlotsDelayedNotification& UnlockRelicSlotDelayedNotificationContainer::Of(HeroKey hero) {
  if (!hero) return _genericRelicSlotsUnlockNotification;
  if (!_heroesRelicSlotsUnlockedNotifications.Contains(*hero))
    _heroesRelicSlotsUnlockedNotifications.Set(*hero, {hero});
  return *_heroesRelicSlotsUnlockedNotifications.Find(*hero);
}

void UnlockRelicSlotNotificationAnimation::Describe(Description<UnlockRelicSlotNotificationAnimation>& type) {
  type.Members<&UnlockRelicSlotNotificationAnimation::_animator, &UnlockRelicSlotNotificationAnimation::_heroImage>();
}

Task<> UnlockRelicSlotNotificationAnimation::Play(std::optional<std::string> heroPicture) {
  if (heroPicture) _heroImage->SetPicture(*heroPicture);
  GetNode().SetActive(true);
  _animator->SetBool("IsHeroSlotUnlocked", heroPicture.has_value());
  co_await *GetAwaitableExitState(*_animator);
  if (!IsDestroyed()) GetNode().SetActive(false);
}

class UnlockRelicSlotCoordinator::UnlockRelicSlotNotification final : public IImmediateNotification {
 public:
  UnlockRelicSlotNotification(UnlockRelicSlotCoordinator& coordinator, HeroKey hero)
      : Coordinator(&coordinator), Hero(hero) {}

  Task<bool> Handle(ScenesController&, InputState nextInputState) override {
    const Ref<engine::IGameInputState> state = nextInputState.Value();
    if (!state.As<engine::PreSpinInputState>() && !state.As<engine::EntityPickInputState>() &&
        !state.As<engine::PreRelicPickInputState>()) {
      co_return false;
    }
    Coordinator->_waiting.erase(Hero);
    co_await Coordinator->Announce(RelicSlotsUnlockedIndexes, Hero.has_value());
    co_return true;
  }

  UnlockRelicSlotCoordinator* Coordinator;  // belongs to the open run
  const HeroKey Hero;
  std::vector<std::int32_t> RelicSlotsUnlockedIndexes;
};

UnlockRelicSlotCoordinator::UnlockRelicSlotCoordinator(const Needs& needs)
    : _needs(needs),
      _hero(needs.GameData.CurrentHero()),
      _unlockRelicSlotsField(
          UnlockRelicSlotKey, [] { return Make<UnlockRelicSlotDelayedNotificationContainer>(); },
          JsonLayout::Indented) {}

void UnlockRelicSlotCoordinator::Initialize() {
  // Takes over the slots that the last run couldn't announce before its end. They are for all heroes.
  for (const Ref<IImmediateNotification>& one : _needs.Notifications.ImmediateNotifications()) {
    if (const auto slot = one.As<UnlockRelicSlotNotification>()) {
      slot->Coordinator = this;
      _waiting[slot->Hero] = slot;
    }
  }
  const OrderedSet<std::int32_t> missed = _unlockRelicSlotsField.Value()->Of(_hero).RelicSlotsUnlockedIndexes;
  for (const std::int32_t position : missed) OnRelicSlotUnlocked(position, _hero);
  _unlocks = _needs.Slots.RelicSlotUnlocked().Subscribe(
      [this](const RelicMetaContext::Unlocked& slot) { OnRelicSlotUnlocked(slot.Position, slot.Hero); });
}

void UnlockRelicSlotCoordinator::Dispose() {
  _unlocks.Dispose();
  // Withdraws the slots of single heroes, because the next run may be another hero's. They are stored, and announced in
  // their hero's next run.
  for (const Ref<IImmediateNotification>& one : std::vector(_needs.Notifications.ImmediateNotifications().begin(),
                                                            _needs.Notifications.ImmediateNotifications().end())) {
    const auto slot = one.As<UnlockRelicSlotNotification>();
    if (slot && slot->Hero) _needs.Notifications.RemoveImmediateNotification(one);
  }
}

void UnlockRelicSlotCoordinator::OnRelicSlotUnlocked(std::int32_t position, HeroKey hero) {
  _unlockRelicSlotsField.Value()->Of(hero).RelicSlotsUnlockedIndexes.Add(position);
  Store();
  if ((hero && hero != _hero) || !_needs.RelicContext.HasSlot(position)) return;
  const auto [waiting, isNew] = _waiting.try_emplace(hero);
  Ref<UnlockRelicSlotNotification>& notification = waiting->second;
  if (isNew) notification = Make<UnlockRelicSlotNotification>(*this, hero);
  notification->RelicSlotsUnlockedIndexes.push_back(position);
  if (isNew) _needs.Notifications.AddImmediateNotification(notification);
}

Task<> UnlockRelicSlotCoordinator::Announce(std::vector<std::int32_t> positions, bool isHeroSlotUnlocked) {
  _unlockRelicSlotsField.Value()->Of(_hero).RelicSlotsUnlockedIndexes = {};
  Store();
  _needs.RelicPanel.PlayUnlockAnimations(std::move(positions)).Forget();
  co_await _needs.Banner.Play(isHeroSlotUnlocked ? std::optional(_needs.Resources.GetHero(_hero).Sprite())
                                                 : std::nullopt);
}

}  // namespace client
