/*
 * Keeps the list of banners and the number of unseen ones in step with the inbox and the unlocked
 * features. Banners of messages and banners of features both end up in AddBanner, which follows
 * their visibility. Changes of visibility, removals and a look by the player all lead to Recount,
 * the one place that sets the amount. _activeBanners and _visibilities describe the same banners,
 * so an addition or removal has to touch both.
 */
#include "client/screens/objectives/objective_center_context.h"

#include "client/infra/identity/external_ids.h"
#include "client/integration/mirrors/player_data.h"
#include "client/state/liveops/contracts.h"
#include "client/state/liveops/message_wrapper.h"
#include "client/state/liveops/rewards_model.h"
#include "client/state/quests/consecutive_login_context.h"
#include "client/state/quests/retention_milestones.h"
#include "client/utils/logs/crashlytics_bridge.h"
#include "platform/core/description.h"
#include "platform/drawing/picture.h"
#include "platform/reactive/await.h"
#include "platform/scene/assets.h"

namespace client {

using namespace platform;

void ObjectiveCenterConfig::Describe(Description<ObjectiveCenterConfig>& type) {
  type.Member<&ObjectiveCenterConfig::UnlockFeatureLevelIndex>("UnlockFeatureLevelIndex");
}

void ObjectiveCenterContext::Initialize() {
  FollowInbox();
  const std::int32_t unlockLevel = LoadAsset<ObjectiveCenterConfig>("objectives")->UnlockFeatureLevelIndex;
  // The comparison includes the limit itself: with an unlock level of 5, level 4 leaves the
  // feature locked and level 5 unlocks it.
  _needs.PlayerData.PlayerLevelIndex()
      .Visual()
      .Subscribe([this, unlockLevel](std::int32_t level) { _isFeatureUnlocked.Set(level >= unlockLevel); })
      .AddTo(_subscriptions);

  AddBannerWhen(_needs.Retention.IsFeatureUnlocked(), ObjectiveBannerType::RetentionMilestoneReward);
  AddBannerWhen(_needs.ConsecutiveLogin.IsFeatureUnlocked(), ObjectiveBannerType::ConsecutiveLoginBonus);
  // An absent id means nothing until authentication has finished, so both are checked. Otherwise
  // the login would be offered to a player whose id is still on its way.
  const auto shouldShowLoginOptionToPlayer = [](bool isFinished, const std::optional<std::string>& id) {
    return isFinished && !id;
  };
  AddBannerWhen(CombineLatest(shouldShowLoginOptionToPlayer, _needs.SocialId.AuthFinished(), _needs.SocialId.Id()),
                ObjectiveBannerType::FacebookLogin);
}

void ObjectiveCenterContext::Dispose() {
  _subscriptions.Dispose();
  _visibilities.clear();
}

void ObjectiveCenterContext::FollowInbox() {
  const IKinoaMessagesController::Inbox& inbox = _needs.Messages.InboxMessages();
  inbox.ObserveAdd().Subscribe([this](const auto& added) { TryAddObjectiveBanner(added.Value); }).AddTo(_subscriptions);
  inbox.ObserveRemove().Subscribe([this](const auto& gone) { RemoveObjectiveBanner(gone.Key); }).AddTo(_subscriptions);
  // A replaced message gets a new banner at the end of the list, and the amount counts as unseen
  // again. If the new version has no banner, the old one is just removed.
  inbox.ObserveReplace()
      .Subscribe([this](const auto& replaced) {
        RemoveObjectiveBanner(replaced.Key);
        TryAddObjectiveBanner(replaced.NewValue);
      })
      .AddTo(_subscriptions);
}

// Adds the banner once, and hides it while it isn't due.
void ObjectiveCenterContext::AddBannerWhen(const Observable<bool>& isDue, ObjectiveBannerType type) {
  const auto banner = Make<ObjectiveBannerModel>(type);
  banner->IsClientVerified = isDue;
  WhenTrue(isDue, [this, banner] { AddBanner(banner); }).AddTo(_subscriptions);
}

// An exception costs only the banner of this message: it is logged here and doesn't reach the
// inbox's subscription.
void ObjectiveCenterContext::TryAddObjectiveBanner(const Ref<KinoaMessageWrapper>& message) {
  try {
    if (const Banner banner = _needs.BannerModels.Create(message)) AddBanner(banner);
  } catch (const std::exception& error) {
    CrashlyticsBridge::LogException(error, "TryAddObjectiveBanner: ");
  }
}

void ObjectiveCenterContext::AddBanner(const Banner& banner) {
  // This has to come before the banner is added to _activeBanners. An open window answers that
  // addition with SetSeenObjectiveCenter, which a later reset would undo.
  _seenObjectiveCenter = false;
  // The callback keeps a reference to this entry. That works because a std::map doesn't move its
  // entries when others are inserted or erased.
  Visibility& visibility = _visibilities[banner.Get()];
  visibility.Following = banner->IsClientVerified.Subscribe([this, &visibility](bool isShown) {
    visibility.IsShown = isShown;
    Recount();
  });
  _activeBanners.Add(banner);
}

void ObjectiveCenterContext::RemoveObjectiveBanner(const std::string& messageUuid) {
  const auto found = std::ranges::find_if(_activeBanners, [&](const Banner& banner) {
    return banner->KinoaMessageWrapper && banner->KinoaMessageWrapper->Uuid() == messageUuid;
  });
  if (found == _activeBanners.end()) return;
  // The copy keeps the banner alive and its address valid as a key, since Remove takes away the
  // element that the iterator points to.
  const Banner banner = *found;
  _visibilities.erase(banner.Get());
  _activeBanners.Remove(banner);
  Recount();
}

void ObjectiveCenterContext::SetSeenObjectiveCenter() {
  _seenObjectiveCenter = true;
  Recount();
}

// Hidden banners don't count: of three banners with one hidden, the amount is 2. After the player
// has looked it stays 0, even if the hidden one appears, until AddBanner clears the flag.
void ObjectiveCenterContext::Recount() {
  const auto shown = std::ranges::count_if(_visibilities, [](const auto& entry) { return entry.second.IsShown; });
  _notificationsAmount.Set(_seenObjectiveCenter ? 0 : static_cast<std::int32_t>(shown));
}

}  // namespace client
