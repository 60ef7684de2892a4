#include "client/notifications/achievements.h"

#include <algorithm>

#include "client/contracts/screens/quests.h"
#include "client/infra/content/assets/progress_assets.h"
#include "client/infra/content/resource_provider.h"
#include "client/integration/mirrors/game_data.h"
#include "client/state/quests/achievement_context.h"
#include "client/ui/toasts/progress_toasts.h"
#include "engine/model/run/input_states.h"

namespace client {

using namespace platform;

namespace {

class AchievementCompletedImmediateNotificationHandler final : public IImmediateNotification {
 public:
  AchievementCompletedImmediateNotificationHandler(Guid id, const EngineNotificationsContainer& notifications,
                                                   const AchievementContext& achievements,
                                                   const VarnholdResourceProvider& resourceProvider,
                                                   ToastProvider& toasts)
      : _id(id),
        _notifications(notifications),
        _achievements(achievements),
        _resourceProvider(resourceProvider),
        _toasts(toasts) {}

  Task<bool> Handle(ScenesController& scenes, InputState next) override {
    if (!_achievements.IsFeatureUnlocked().Value()) co_return true;  // they count from the first day on
    // It would lie over a choice, or over the head of the board while that is read. Before a stage's first spin there
    // is time for it.
    const Ptr<GameDataController> run = GameDataController::Instance().Value();
    const bool isSpinNext = Is<engine::PreSpinInputState>(next.Value());
    if (run && (!isSpinNext || run->SpinsAmountDoneInThisStage().Value() > 0)) co_return false;

    // A tap on the toast shows all, so the last of several speaks for the others.
    const auto isOfThese = [](const Ref<IImmediateNotification>& waiting) {
      return Is<AchievementCompletedImmediateNotificationHandler>(waiting);
    };
    if (std::ranges::count_if(_notifications.ImmediateNotifications(), isOfThese) > 1) co_return true;

    const Ptr<const AchievementAsset> asset = _resourceProvider.GetAchievementAsset(_id);
    const auto entry = _achievements.AchievementDtos().Find(_id);
    if (!asset || !entry) throw Exception("The player has no achievement " + _id.ToString());
    // Not the next to be claimed: who leaves the first unclaimed would be told of it again with each that follows.
    ToastModel toast = CreateAchievementCompletedToast(*asset, entry->Dto.CurrentLevelIndex);
    toast.OnClick = [&scenes] { ShowAchievements(scenes).Forget(); };
    _toasts.RequestToShowToast(std::move(toast));
    co_return true;
  }

 private:
  Guid _id;
  const EngineNotificationsContainer& _notifications;
  const AchievementContext& _achievements;
  const VarnholdResourceProvider& _resourceProvider;
  ToastProvider& _toasts;
};

}  // namespace

void AchievementCompletedNotificationHandler::Inject(EngineNotificationsContainer& notifications,
                                                     const AchievementContext& achievements,
                                                     const VarnholdResourceProvider& resourceProvider,
                                                     ToastProvider& toasts) {
  NotificationHandlerBase::Inject(notifications);
  _notifications = notifications;
  _achievements = achievements;
  _resourceProvider = resourceProvider;
  _toasts = toasts;
}

Task<> AchievementCompletedNotificationHandler::HandleNotificationInternal(
    Ref<engine::AchievementCompletedNotification> completed) {
  _notifications->AddImmediateNotification(Make<AchievementCompletedImmediateNotificationHandler>(
      completed->Id, *_notifications, *_achievements, *_resourceProvider, *_toasts));
  co_return;
}

}  // namespace client
