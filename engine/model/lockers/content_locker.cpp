/*
 * Checks the setup of lockers, reads a numeric locker's progress from the player and describes the
 * locker types. A numeric locker only reports its progress here; the comparison with Target
 * happens outside it. Types whose Describe calls Base take over the members that the base
 * describes, so Target is listed once for all numeric lockers.
 */
#include "engine/model/lockers/content_locker.h"

#include "engine/model/player/player.h"
#include "platform/core/description.h"

namespace engine {

using platform::Ptr;

platform::Ref<const IContentLocker> UnlockedContentLocker::Instance() {
  static const auto instance = platform::Make<const UnlockedContentLocker>();
  // The locker has no data, so one const object can be shared by everything that uses it.
  return instance;
}

void CompoundContentLocker::AssertSetupValidity(IAssertTool& assert, IGameContainer&,
                                                Ptr<const platform::Object> source) const {
  // Without an inner locker there is nothing to combine, so an empty list is rejected.
  assert.IsNotNullOrEmpty(ContentLockers, "ContentLockers cannot be null or empty", source);
  assert.AssertIntegrity(ContentLockers, source, false);
}

void NumericContentLocker::AssertSetupValidity(IAssertTool& assert, IGameContainer&,
                                               Ptr<const platform::Object> source) const {
  // Target starts at 0, so a locker whose content leaves it out fails here.
  assert.IsTrue(Target >= 1, "Target has to be >= 1", source);
}

std::int64_t PlayerLevelContentLocker::GetCurrentProgress(const Player& player, const IGameMetadataController&) const {
  // The stored level counts from 0: a stored 4 gives 5. Widening to 64 bits before the addition
  // keeps the sum from overflowing.
  return std::int64_t{player.Progress.XpData.Level} + 1;
}

std::int64_t DaysSinceInstallContentLocker::GetCurrentProgress(const Player& player,
                                                               const IGameMetadataController&) const {
  // The result is a time, so it can't be compared with Target directly.
  return player.CreationTime;
}

void UnlockedContentLocker::Describe(platform::Description<UnlockedContentLocker>& type) {
  type.Named("Varnhold.Core.Data.ECS.Components.MetaComponents.ContentLock.UnlockedContentLocker",
             "Varnhold.Core.Data");
}

// CompoundContentLocker has no Describe, so the And and Or lockers each list the inherited
// ContentLockers themselves.
void AndContentLocker::Describe(platform::Description<AndContentLocker>& type) {
  type.Named("Varnhold.Core.Data.ECS.Components.MetaComponents.ContentLock.AndContentLocker", "Varnhold.Core.Data")
      .Member<&AndContentLocker::ContentLockers>("ContentLockers");
}

void OrContentLocker::Describe(platform::Description<OrContentLocker>& type) {
  type.Named("Varnhold.Core.Data.ECS.Components.MetaComponents.ContentLock.OrContentLocker", "Varnhold.Core.Data")
      .Member<&OrContentLocker::ContentLockers>("ContentLockers");
}

void NumericContentLocker::Describe(platform::Description<NumericContentLocker>& type) {
  type.Member<&NumericContentLocker::Target>("Target");
}

void PlayerLevelContentLocker::Describe(platform::Description<PlayerLevelContentLocker>& type) {
  type.Named("Varnhold.Core.Data.ECS.Components.MetaComponents.ContentLock.Core.PlayerLevelContentLocker",
             "Varnhold.Core.Data")
      .Base<NumericContentLocker>();
}

void DaysSinceInstallContentLocker::Describe(platform::Description<DaysSinceInstallContentLocker>& type) {
  type.Named("Varnhold.Core.Data.ECS.Components.MetaComponents.ContentLock.DaysSinceInstallContentLocker",
             "Varnhold.Core.Data")
      .Base<NumericContentLocker>();
}

}  // namespace engine
