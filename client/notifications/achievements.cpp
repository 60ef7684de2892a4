#include "client/notifications/achievements.h"

#include "client/contracts/screens/quests.h"
#include "client/infra/content/assets/progress_assets.h"
#include "client/infra/content/resource_provider.h"
#include "client/notifications/progress_news.h"
#include "client/screens/rewards/new_features.h"
#include "client/state/quests/achievement_context.h"
#include "client/ui/toasts/progress_toasts.h"

namespace client {

using namespace platform;

namespace {

class AchievementNews final : public ProgressNews {
 public:
  AchievementNews(Guid id, const EngineNotificationsContainer& notifications, ToastProvider& toasts,
                  const AchievementContext& achievements, const VarnholdResourceProvider& resourceProvider)
      : ProgressNews(notifications, toasts),
        _id(id),
        _achievements(achievements),
        _resourceProvider(resourceProvider) {}

 private:
  std::optional<ToastModel> Toast(ScenesController& scenes) const override {
    if (!NewFeaturesGreeter::HasToldOf(UnlockFeaturesType::Achievements)) return std::nullopt;
    const Ptr<const AchievementAsset> asset = _resourceProvider.GetAchievementAsset(_id);
    const auto entry = _achievements.AchievementDtos().Find(_id);
    if (!asset || !entry) throw Exception("The player has no achievement " + _id.ToString());
    const engine::AchievementDTO& achievement = entry->Dto;
    if (achievement.UnclaimedLevelIndex >= achievement.CurrentLevelIndex) return std::nullopt;  // claimed meanwhile
    // Not the next to be claimed: who leaves the first unclaimed would be told of it again with each that follows.
    ToastModel toast = CreateAchievementCompletedToast(*asset, achievement.CurrentLevelIndex);
    toast.OnClick = [&scenes] { ShowAchievements(scenes).Forget(); };
    return toast;
  }

  Guid _id;
  const AchievementContext& _achievements;
  const VarnholdResourceProvider& _resourceProvider;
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
  _notifications->AddImmediateNotification(
      Make<AchievementNews>(completed->Id, *_notifications, *_toasts, *_achievements, *_resourceProvider));
  co_return;
}

}  // namespace client
