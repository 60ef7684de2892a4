#include "client/notifications/achievements.h"

#include <algorithm>

#include "client/contracts/screens/quests.h"
#include "client/infra/content/assets/progress_assets.h"
#include "client/infra/content/resource_provider.h"
#include "client/state/quests/achievement_context.h"
#include "client/state/quests/quests_content.h"
#include "client/ui/toasts/progress_toasts.h"
#include "client/ui/toasts/toast_provider.h"

namespace client {

using namespace platform;

namespace {

class AchievementCompletedImmediateNotificationHandler final : public IImmediateNotification {
 public:
  using Needs = AchievementCompletedNotificationHandler::Needs;

  AchievementCompletedImmediateNotificationHandler(Guid id, const Needs& needs) : Id(id), _needs(needs) {}

  Task<bool> Handle(ScenesController& scenes, InputState) override {
    if (_needs.Quests.IsBlocked().Value()) co_return false;  // the toast would tell a spin's result before its end
    const Ptr<const AchievementAsset> asset = _needs.Resources.GetAchievementAsset(Id);
    const auto entry = _needs.Achievements.AchievementDtos().Find(Id);
    if (!asset || !entry) throw Exception("The player has no achievement " + Id.ToString());
    // Shows the tier that has just been completed, and not the next one that can be claimed. Otherwise a player who
    // doesn't claim the first tier would see it again with each later one.
    ToastModel toast = CreateAchievementCompletedToast(*asset, entry->Dto.CurrentLevelIndex);
    toast.OnClick = [&scenes] { ShowAchievements(scenes).Forget(); };
    _needs.Toasts.RequestToShowToast(std::move(toast));
    co_return true;
  }

  const Guid Id;

 private:
  const Needs _needs;
};

}  // namespace

Task<> AchievementCompletedNotificationHandler::HandleNotificationInternal(
    Ref<engine::AchievementCompletedNotification> completed) {
  using Toast = AchievementCompletedImmediateNotificationHandler;
  const auto isOfTheSame = [&](const Ref<IImmediateNotification>& waiting) {
    const auto toast = waiting.As<Toast>();
    return toast && toast->Id == completed->Id;
  };
  // A toast that still waits will show the new tier.
  if (std::ranges::any_of(_needs->Notifications.ImmediateNotifications(), isOfTheSame)) co_return;
  _needs->Notifications.AddImmediateNotification(Make<Toast>(completed->Id, *_needs));
}

}  // namespace client
