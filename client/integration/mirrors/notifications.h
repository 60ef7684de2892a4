// Where the notifications of the engine's answers, and the client's own, wait until somebody has a moment to show them.
// It only stores and announces: an entry stays until its handler removes it, which a handler may do while it is being
// told of the addition. One for the application; nothing is saved.
#pragma once

#include <vector>

#include "engine/model/notifications/notification.h"
#include "platform/async/task.h"
#include "platform/reactive/collection.h"
#include "platform/reactive/dictionary.h"

namespace engine {
class IGameInputState;
}

namespace client {

class ScenesController;

// Something to show as soon as the run allows.
class IImmediateNotification : public platform::Object {
 public:
  using InputState = platform::ReadOnlyReactiveProperty<platform::Ref<engine::IGameInputState>>;

  // False if it cannot be shown yet, and is to stay for a later pass.
  virtual platform::Task<bool> Handle(ScenesController& scenesController, InputState nextInputState) = 0;
};

// Every stage of the run's world has been cleared.
class AllStagesClearedClientNotification final : public engine::INotification {};

class EngineNotificationsContainer {
 public:
  using Plain = platform::ReactiveCollection<platform::Ref<engine::INotification>>;
  using Claimable = platform::ReactiveDictionary<platform::Guid, platform::Ref<engine::IClaimableNotification>>;
  using Immediate = platform::ReactiveCollection<platform::Ref<IImmediateNotification>>;

  // Once for each batch that isn't empty, when all of it is in place.
  const platform::Observable<>& OnNotificationsAdded() const { return _onNotificationsAdded; }
  const Plain& Notifications() const { return _notifications; }
  // By their ids; a later one replaces an earlier.
  const Claimable& ClaimableNotifications() const { return _claimableNotifications; }
  const Immediate& ImmediateNotifications() const { return _immediateNotifications; }

  void AddNotifications(const std::vector<platform::Ref<engine::INotification>>& notifications);
  void AddImmediateNotification(platform::Ref<IImmediateNotification> notification);
  // Removing what isn't there changes nothing.
  void RemoveNotification(platform::Ref<engine::INotification> notification);
  void RemoveNotification(platform::Guid id);
  void RemoveImmediateNotification(platform::Ref<IImmediateNotification> notification);
  // When another player or save takes over. Whatever can be claimed comes with each answer of the engine.
  void Clear();

 private:
  platform::Subject<> _onNotificationsAdded;
  Plain _notifications;
  Claimable _claimableNotifications;
  Immediate _immediateNotifications;
};

}  // namespace client
