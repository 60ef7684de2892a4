// All banners in the order in which they were added, and the number that the player hasn't seen. They depend on the
// inbox's messages and on the features that the player has unlocked. Nothing is stored.
#pragma once

#include <cstdint>
#include <map>

#include "client/screens/objectives/banner_model.h"
#include "platform/container/container.h"
#include "platform/core/described.h"
#include "platform/reactive/collection.h"

namespace client {

class ConsecutiveLoginContext;
class FacebookIdManager;
class IKinoaMessagesController;
class PlayerDataController;
class RetentionMilestoneRewardContext;

// assets/data/objectives.yaml
struct ObjectiveCenterConfig final : platform::Object {
  std::int32_t UnlockFeatureLevelIndex = 0;

  static void Describe(platform::Description<ObjectiveCenterConfig>& type);
};

class ObjectiveCenterContext final : public platform::IInitializable, public platform::IDisposable {
 public:
  struct Needs {
    const IKinoaMessagesController& Messages;
    const ObjectiveBannerModelFactory& BannerModels;
    PlayerDataController& PlayerData;
    const RetentionMilestoneRewardContext& Retention;
    const ConsecutiveLoginContext& ConsecutiveLogin;
    const FacebookIdManager& SocialId;
  };

  using Banner = platform::Ref<const ObjectiveBannerModel>;

  explicit ObjectiveCenterContext(const Needs& needs) : _needs(needs) {}
  void Initialize() override;
  void Dispose() override;

  platform::ReadOnlyReactiveProperty<bool> IsFeatureUnlocked() const { return _isFeatureUnlocked; }
  const platform::ReactiveCollection<Banner>& ActiveBanners() const { return _activeBanners; }
  // 0 when the player has looked at the banners. When another is added, all of them count again.
  platform::ReadOnlyReactiveProperty<std::int32_t> BannersNotificationsAmount() const { return _notificationsAmount; }
  void SetSeenObjectiveCenter();

 private:
  struct Visibility {
    bool IsShown = false;
    platform::Subscription Following;
  };

  void FollowInbox();
  void AddBannerWhen(const platform::Observable<bool>& isDue, ObjectiveBannerType type);
  void TryAddObjectiveBanner(const platform::Ref<KinoaMessageWrapper>& message);
  void AddBanner(const Banner& banner);
  void RemoveObjectiveBanner(const std::string& messageUuid);
  void Recount();

  const Needs _needs;

  platform::ReactiveCollection<Banner> _activeBanners;
  std::map<const ObjectiveBannerModel*, Visibility> _visibilities;
  platform::ReactiveProperty<bool> _isFeatureUnlocked;
  platform::ReactiveProperty<std::int32_t> _notificationsAmount;
  bool _seenObjectiveCenter = false;
  platform::DisposalList _subscriptions;
};

}  // namespace client
