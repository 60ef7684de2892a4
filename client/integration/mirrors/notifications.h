// Keeps the notifications of the engine's answers, and some of the client's own, until they can be shown. It only
// stores them and announces new ones. Each stays until its handler removes it. The handler may do that while it is
// called for a new one. The application has one container. Nothing is saved.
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

// Something to show as soon as the run allows it.
class IImmediateNotification : public platform::Object {
 public:
  using InputState = platform::ReadOnlyReactiveProperty<platform::Ref<engine::IGameInputState>>;

  // Returns false if it can't be shown yet. Then it stays, and is tried again later.
  virtual platform::Task<bool> Handle(ScenesController& scenesController, InputState nextInputState) = 0;
};

// Every stage of the run's world has been cleared.
class AllStagesClearedClientNotification final : public engine::INotification {};

class EngineNotificationsContainer {
 public:
  using Plain = platform::ReactiveCollection<platform::Ref<engine::INotification>>;
  using Claimable = platform::ReactiveDictionary<platform::Guid, platform::Ref<engine::IClaimableNotification>>;
  using Immediate = platform::ReactiveCollection<platform::Ref<IImmediateNotification>>;

  // Raised once for all notifications of an answer, after they have been added.
  const platform::Observable<>& OnNotificationsAdded() const { return _onNotificationsAdded; }
  const Plain& Notifications() const { return _notifications; }
  // Ordered by id. A new notification replaces an older one with the same id.
  const Claimable& ClaimableNotifications() const { return _claimableNotifications; }
  const Immediate& ImmediateNotifications() const { return _immediateNotifications; }

  void AddNotifications(const std::vector<platform::Ref<engine::INotification>>& notifications);
  void AddImmediateNotification(platform::Ref<IImmediateNotification> notification);
  // Does nothing if the notification isn't there.
  void RemoveNotification(platform::Ref<engine::INotification> notification);
  void RemoveNotification(platform::Guid id);
  void RemoveImmediateNotification(platform::Ref<IImmediateNotification> notification);
  // To be called when the player or the save changes. Rewards that can be claimed come again with each answer of the
  // engine.
  void Clear();

 private:
  platform::Subject<> _onNotificationsAdded;
  Plain _notifications;
  Claimable _claimableNotifications;
  Immediate _immediateNotifications;
};

}  // namespace client
