// Rewarded adverts in a run. If a limit is absent, there is no limit.
#pragma once

#include <cstdint>
#include <optional>

#include "engine/foundations/assert_tool.h"
#include "platform/core/described.h"

namespace engine {

// Enough for holding a reference; the source file includes the full type.
class IContentLocker;

// Holds the limit for a day; a token config adds the limit for a run and the conditions.
struct RvConfig : IGameIntegrityTestable {
  // Absent and 0 are opposites: absent never stops the adverts, 0 stops them from the start.
  std::optional<std::int32_t> MaxRvsInADay;

  // True from the limit onwards: with a limit of 3, a count of 2 gives false, and 3 or 4 gives
  // true. The test for presence comes first, so an empty limit is not read.
  bool DidWatchMaxRvsInADay(std::int32_t currentRvsWatched) const {
    return MaxRvsInADay && currentRvsWatched >= *MaxRvsInADay;
  }

  void AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                           platform::Ptr<const platform::Object> source) const override;
  static void Describe(platform::Description<RvConfig>& type);
};

// For players who have no tokens of a kind left.
struct TokenRvConfig final : RvConfig {
  // Must be set whenever the daily limit is set, and must not exceed it.
  std::optional<std::int32_t> MaxRvsInARun;
  platform::Ref<const IContentLocker> ContentLocker;
  // Both are counted in this run.
  std::int32_t MinStagesCompletedForEligibility = 0;
  std::int32_t MinTokensUsedForEligibility = 0;
  // The default of 0 fails the setup check; the smallest valid amount is 1.
  std::int32_t TokensRewardAmount = 0;

  // Works like the daily test but needs the count for the current run. The config keeps no
  // counters, so the caller has to hold both and pass the right one.
  bool DidWatchMaxRvsInARun(std::int32_t currentRvsWatched) const {
    return MaxRvsInARun && currentRvsWatched >= *MaxRvsInARun;
  }

  void AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                           platform::Ptr<const platform::Object> source) const override;
  static void Describe(platform::Description<TokenRvConfig>& type);
};

// Holds both token configs by value, so neither can be null, only left at its defaults. No rule
// ties the limits of one to those of the other.
class InGameRvConfig final : public platform::Object, public IGameIntegrityTestable {
 public:
  TokenRvConfig RemoveTokenRvConfig;
  TokenRvConfig RerollTokenRvConfig;

  void AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                           platform::Ptr<const platform::Object> source) const override;
  static void Describe(platform::Description<InGameRvConfig>& type);
};

}  // namespace engine
