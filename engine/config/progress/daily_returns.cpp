/*
 * Holds the rules for daily rewards, login streak modifiers, login milestones and the daily
 * challenge, together with their content checks. The runtime queries are const and take the
 * player's reward data, the streak length or the clock service as arguments, so no progress is
 * kept here. For streaks, the feature lock and the login thresholds are separate questions: the
 * two threshold queries never look at the locker, so a caller that cares about it has to ask
 * IsFeatureEnabled as well. The Describe functions bind each member to the name it has in the
 * content data.
 */
#include "engine/config/progress/daily_returns.h"

#include "engine/config/lockers/content_locker_handler.h"
#include "engine/config/worlds/world.h"
#include "engine/model/player/daily.h"
#include "engine/model/run/modifiers.h"
#include "platform/core/description.h"
#include "platform/core/exception.h"

namespace engine {

using platform::Ptr;

std::optional<platform::TimeSpan> DailyRewardMetadata::GetNextRewardCooldown(
    const std::optional<PlayerDailyRewardData>& rewardData, const ITimeUtils& timeUtils) const {
  // Without reward data there is no cooldown to compute. The empty result differs from a zero time
  // span, which means that a reward is ready now.
  if (!rewardData) return std::nullopt;
  const platform::DateTime now = timeUtils.GetCurrentUtcDateTime();
  // Compares against the start of the current UTC day, not against 24 hours. A claim at 23:59
  // therefore allows the next one a minute later, at 00:00.
  if (rewardData->LastRewardClaimedDateUtc < now.Date()) return platform::TimeSpan();
  // The time left until the next UTC midnight: after a claim at 08:00, a call at 21:30 gives 2
  // hours 30 minutes. A claim date in the future gets the same answer, so the wait is never longer
  // than one day.
  return now.Date().AddDays(1) - now;
}

void DailyRewardMetadata::AssertSetupValidity(IAssertTool& assert, IGameContainer&,
                                              Ptr<const platform::Object> source) const {
  assert.IsNotNullOrEmpty(Rewards, "daily rewards can not be null", source);
  // Unlike the lockers of the streak and milestone configs, this one has no unlocked default, so
  // content must always set it.
  assert.IsNotNull(ContentLocker, "[DailyRewardMetadata] ContentLocker can not be null", source);
}

platform::OrderedMap<platform::Guid, platform::Ref<const IGameModifier>>
ConsecutiveLogInModifiersConfig::GetActiveModifiers(std::int32_t amountOfConsecutiveLogins) const {
  platform::OrderedMap<platform::Guid, platform::Ref<const IGameModifier>> active;
  for (const auto& [logins, metadata] : ModifiersByLogins) {
    // Thresholds are inclusive and add up: with entries at 2, 5 and 7 logins, a streak of 5 gives
    // the modifiers of 2 and 5. Skipping instead of stopping keeps the result independent of the
    // order of the entries.
    if (amountOfConsecutiveLogins < logins) continue;
    // The result is keyed by metadata id, so a second modifier with the same id can't be stored.
    // Only entries that have been reached are compared: an id used at both 3 and 7 logins throws
    // from a streak of 7 on, not before.
    if (!active.TryAdd(metadata->Id, metadata->CreateModifier(SourceType::ConsecutiveLogins))) {
      throw platform::Exception("Two modifiers for consecutive logins have the id " + metadata->Id.ToString());
    }
  }
  return active;
}

bool ConsecutiveLogInModifiersConfig::IsFeatureEnabled(const ContentLockerHandler& contentLockerHandler,
                                                       const Player& player) const {
  return contentLockerHandler.IsUnlocked(ContentLocker, player);
}

bool ConsecutiveLogInModifiersConfig::IsModifierEnabled(std::int32_t consecutiveLogIns,
                                                        const platform::Guid& modifierId) const {
  for (const auto& [logins, metadata] : ModifiersByLogins) {
    // Uses the same inclusive threshold as GetActiveModifiers, so both must change together. The
    // first entry with the id decides, and no modifier is created. An id that isn't in the config
    // counts as not enabled.
    if (metadata->Id == modifierId) return consecutiveLogIns >= logins;
  }
  return false;
}

void ConsecutiveLogInModifiersConfig::AssertSetupValidity(IAssertTool& assert, IGameContainer&,
                                                          Ptr<const platform::Object> source) const {
  assert.AssertIntegrity(ContentLocker, source, false);
  for (const auto& [logins, metadata] : ModifiersByLogins) assert.AssertIntegrity(metadata, source, false);
}

void RetentionMilestoneRewardConfig::AssertSetupValidity(IAssertTool& assert, IGameContainer&,
                                                         Ptr<const platform::Object> source) const {
  assert.IsNotNull(Reward, "[RetentionMilestoneRewardConfig] Reward is null", source);
  // Zero is allowed and makes the reward available without waiting for a further day.
  assert.IsTrue(RequiredLoginDays >= 0,
                "[RetentionMilestoneRewardConfig] RequiredLoginDays must be greater or equal to 0", source);
  assert.AssertIntegrity(Reward, source, false);
}

void RetentionMilestonesConfig::AssertSetupValidity(IAssertTool& assert, IGameContainer&,
                                                    Ptr<const platform::Object> source) const {
  for (const auto& [id, milestone] : Milestones) assert.AssertIntegrity(milestone, source, false);
  assert.AssertIntegrity(ContentLocker, source, false);
}

void DailyChallengeMetadata::AssertSetupValidity(IAssertTool& assert, IGameContainer&,
                                                 Ptr<const platform::Object> source) const {
  assert.IsTrue(AmountOfModifiers > 0, "AmountOfModifiers > 0", source);
  assert.IsNotNullOrEmpty(AvailableModifiers, "DailyChallengeMetadata: AvailableModifiers are empty", source);
  assert.AssertIntegrity(AvailableModifiers, source, false);
  assert.AssertIntegrity(ContentLocker, source, false);
  assert.AssertIntegrity(WorldConfig, source, false);
}

void DailyRewardMetadata::Describe(platform::Description<DailyRewardMetadata>& type) {
  type.Named("Varnhold.Core.Data.Metadata.DailyRewardMetadata", "Varnhold.Core.Data")
      .Member<&DailyRewardMetadata::Rewards>("Rewards")
      .Member<&DailyRewardMetadata::ContentLocker>("ContentLocker");
}

// The registered names differ from the C++ members, so renaming a member must leave these strings
// as they are.
void ConsecutiveLogInModifiersConfig::Describe(platform::Description<ConsecutiveLogInModifiersConfig>& type) {
  type.Named("Varnhold.Core.Data.Metadata.ConsecutiveLogInModifiersConfig", "Varnhold.Core.Data")
      .Member<&ConsecutiveLogInModifiersConfig::ModifiersByLogins>("_consecutiveLogicModifiers")
      .Member<&ConsecutiveLogInModifiersConfig::ContentLocker>("_contentLocker");
}

void RetentionMilestoneRewardConfig::Describe(platform::Description<RetentionMilestoneRewardConfig>& type) {
  type.Named("Varnhold.Core.Data.Metadata.RetentionMilestoneRewardConfig", "Varnhold.Core.Data")
      .Member<&RetentionMilestoneRewardConfig::RequiredLoginDays>("RequiredLoginDays")
      .Member<&RetentionMilestoneRewardConfig::Reward>("Reward");
}

void RetentionMilestonesConfig::Describe(platform::Description<RetentionMilestonesConfig>& type) {
  type.Named("Varnhold.Core.Data.Metadata.RetentionMilestonesConfig", "Varnhold.Core.Data")
      .Member<&RetentionMilestonesConfig::Milestones>("Milestones")
      .Member<&RetentionMilestonesConfig::ContentLocker>("ContentLocker");
}

void DailyChallengeMetadata::Describe(platform::Description<DailyChallengeMetadata>& type) {
  type.Named("Varnhold.Core.Data.Metadata.DailyChallengeMetadata", "Varnhold.Core.Data")
      .Member<&DailyChallengeMetadata::AmountOfModifiers>("AmountOfModifiers")
      .Member<&DailyChallengeMetadata::ContentLocker>("ContentLocker")
      .Member<&DailyChallengeMetadata::AvailableModifiers>("AvailableModifiers")
      .Member<&DailyChallengeMetadata::WorldConfig>("WorldConfig");
}

}  // namespace engine
