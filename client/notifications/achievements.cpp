#include "client/notifications/achievements.h"

#include "client/contracts/screens/quests.h"
#include "client/infra/content/assets/progress_assets.h"
#include "client/infra/content/resource_provider.h"
#include "client/state/quests/achievement_context.h"
#include "client/ui/toasts/progress_toasts.h"
#include "client/ui/toasts/toast_provider.h"

namespace client {

using namespace platform;

namespace {

class AchievementCompletedImmediateNotificationHandler final : public IImmediateNotification {
 public:
  AchievementCompletedImmediateNotificationHandler(Guid id, const AchievementContext& achievements,
                                                   const VarnholdResourceProvider& resourceProvider,
                                                   ToastProvider& toasts)
      : _id(id), _achievements(achievements), _resourceProvider(resourceProvider), _toasts(toasts) {}

  Task<bool> Handle(ScenesController& scenes, InputState) override {
    const Ptr<const AchievementAsset> asset = _resourceProvider.GetAchievementAsset(_id);
    const auto entry = _achievements.AchievementDtos().Find(_id);
    if (!asset || !entry) throw Exception("The player has no achievement " + _id.ToString());
    // Shows the tier that has just been completed, and not the next one that can be claimed. Otherwise a player who
    // doesn't claim the first tier would see it again with each later one.
    ToastModel toast = CreateAchievementCompletedToast(*asset, entry->Dto.CurrentLevelIndex);
    toast.OnClick = [&scenes] { ShowAchievements(scenes).Forget(); };
    _toasts.RequestToShowToast(std::move(toast));
    co_return true;
  }

 private:
  Guid _id;
  const AchievementContext& _achievements;
  const VarnholdResourceProvider& _resourceProvider;
  ToastProvider& _toasts;
};

}  // namespace

Task<> AchievementCompletedNotificationHandler::HandleNotificationInternal(
    Ref<engine::AchievementCompletedNotification> completed) {
  _needs->Notifications.AddImmediateNotification(Make<AchievementCompletedImmediateNotificationHandler>(
      completed->Id, _needs->Achievements, _needs->Resources, _needs->Toasts));
  co_return;
}

}  // namespace client
