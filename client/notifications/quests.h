// Shows toasts about the progress of quests, and opens the quests' window when the player can reach the end of their
// track. It leaves the notifications in the container, because other code reads them, too. One for the application.
#pragma once

#include "client/integration/mirrors/notifications.h"
#include "platform/container/container.h"

namespace client {

class PlayerDataController;
class QuestsContentController;
class ScenesController;
class ToastProvider;
class VarnholdResourceProvider;

class QuestNotificationHandler final : public platform::IInitializable, public platform::IDisposable {
 public:
  QuestNotificationHandler(EngineNotificationsContainer& notifications, const PlayerDataController& playerData,
                           QuestsContentController& quests, const VarnholdResourceProvider& resourceProvider,
                           ToastProvider& toasts, ScenesController& scenes)
      : _notifications(notifications),
        _playerData(playerData),
        _quests(quests),
        _resourceProvider(resourceProvider),
        _toasts(toasts),
        _scenes(scenes) {}
  void Initialize() override;
  void Dispose() override { _subscriptions.Dispose(); }

 private:
  void OnNotificationAdded(const engine::INotification& notification);
  void OnNewPlayer();
  void ShowProgress(platform::Guid questId) const;
  void ShowCompletion(platform::Guid questId) const;
  void SyncRenewedQuests() const;

  EngineNotificationsContainer& _notifications;
  const PlayerDataController& _playerData;
  QuestsContentController& _quests;
  const VarnholdResourceProvider& _resourceProvider;
  ToastProvider& _toasts;
  ScenesController& _scenes;

  // Remembered until the player's data arrives, because an answer's notifications come before it, and only that has the
  // numbers.
  std::vector<platform::Guid> _progressed;
  bool _wereRenewed = false;
  platform::DisposalList _subscriptions;
};

}  // namespace client
