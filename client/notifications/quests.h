// Shows toasts about the progress of quests, and opens the quests' window when the player can reach the end of their
// track. It leaves the notifications in the container, because other code reads them, too. One for the application.
#pragma once

#include <functional>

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
  struct Needs {
    EngineNotificationsContainer& Notifications;
    const PlayerDataController& PlayerData;
    QuestsContentController& Quests;
    const VarnholdResourceProvider& Resources;
    ToastProvider& Toasts;
    ScenesController& Scenes;
  };
  explicit QuestNotificationHandler(const Needs& needs) : _needs(needs) {}
  void Initialize() override;
  void Dispose() override { _subscriptions.Dispose(); }

 private:
  void OnNotificationAdded(const engine::INotification& notification);
  platform::Task<> AfterSpin(std::function<void()> act) const;
  void OnNewPlayer();
  void ShowProgress(platform::Guid questId) const;
  void ShowCompletion(platform::Guid questId) const;
  void SyncRenewedQuests() const;

  const Needs _needs;

  // Remembered until the player's data arrives, because an answer's notifications come before it, and only that has the
  // numbers.
  std::vector<platform::Guid> _progressed;
  bool _wereRenewed = false;
  platform::DisposalList _subscriptions;
};

}  // namespace client
