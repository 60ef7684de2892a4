// The lockers for the features of a run and for the tabs of the client.
#pragma once

#include "engine/model/enumerations/run_types.h"
#include "engine/model/lockers/content_locker.h"

namespace engine {

// Two configuration records hold one locker for each run feature or client tab. Each locker starts
// as the shared UnlockedContentLocker, so a feature or tab is open unless a different locker is
// set. Run features are looked up by FeatureType through GetInGameFeatureContentLocker, while the
// tabs have no such lookup. These classes only hold and check lockers; whether a player satisfies
// one is decided by ContentLockerHandler.
class InGameFeaturesContentLockersConfig final : public platform::Object, public IGameIntegrityTestable {
 public:
  platform::Ref<const IContentLocker> ItemPickersContentLocker = UnlockedContentLocker::Instance();
  platform::Ref<const IContentLocker> RemoveEntityContentLocker = UnlockedContentLocker::Instance();
  platform::Ref<const IContentLocker> RerollEntityContentLocker = UnlockedContentLocker::Instance();
  platform::Ref<const IContentLocker> LuckEntitiesContentLocker = UnlockedContentLocker::Instance();
  platform::Ref<const IContentLocker> InGameShopContentLocker = UnlockedContentLocker::Instance();
  platform::Ref<const IContentLocker> EntityBoostersContentLocker = UnlockedContentLocker::Instance();

  // Given when the feature is unlocked during a run.
  std::int32_t RemoveTokensGiftedOnFirstTimeUnlocked = 0;
  // Must not be negative, which AssertSetupValidity checks for both token counts.
  std::int32_t RerollTokensGiftedOnFirstTimeUnlocked = 0;

  // A feature without its own locker is always unlocked.
  platform::Ptr<const IContentLocker> GetInGameFeatureContentLocker(FeatureType featureType) const;

  // The source is the record to blame in a failure, which needn't be this object. The container
  // isn't used by this check.
  void AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                           platform::Ptr<const platform::Object> source) const override;
  static void Describe(platform::Description<InGameFeaturesContentLockersConfig>& type);
};

// Has lockers only, with no token counts, so its check consists of the checks of its lockers.
class ClientOnlyNavBarContentLockersConfig final : public platform::Object, public IGameIntegrityTestable {
 public:
  platform::Ref<const IContentLocker> ShopTabContentLocker = UnlockedContentLocker::Instance();
  platform::Ref<const IContentLocker> RelicsTabContentLocker = UnlockedContentLocker::Instance();
  platform::Ref<const IContentLocker> LibraryTabContentLocker = UnlockedContentLocker::Instance();
  platform::Ref<const IContentLocker> HeroCenterTabContentLocker = UnlockedContentLocker::Instance();
  platform::Ref<const IContentLocker> TournamentTabContentLocker = UnlockedContentLocker::Instance();

  void AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                           platform::Ptr<const platform::Object> source) const override;
  static void Describe(platform::Description<ClientOnlyNavBarContentLockersConfig>& type);
};

}  // namespace engine
