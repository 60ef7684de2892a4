// The only event that the engine itself sends to analytics. The client sends all others.
#pragma once

#include <cstdint>
#include <string_view>

#include "engine/foundations/analytics.h"

namespace engine {

struct SeasonPassEndedAnalyticsParams {
  static constexpr std::string_view SeasonPassIdKey = "season_id";
  static constexpr std::string_view StartDateKey = "start_date";
  static constexpr std::string_view EndDateKey = "end_date";
  static constexpr std::string_view LevelKey = "season_reached_lvl";
  static constexpr std::string_view IsFreeKey = "IsFreeTier";
  static constexpr std::string_view StarsAmountKey = "stars_cumulated";
  static constexpr std::string_view SeasonPassCompletionNumberKey = "season_lifetime_number";

  platform::Guid SeasonPassId;
  platform::DateTime StartDate;
  platform::DateTime EndDate;
  std::int32_t Level = 0;           // the number of completed milestones
  bool IsFree = false;              // true if the player has not paid for the season
  std::int64_t CumulatedStars = 0;  // all of the season's currency that was earned, including what was spent
  std::int64_t SeasonPassCompletionNumber = 0;
};

class SeasonPassEndedAnalyticsEvent final : public IAnalyticsEventV2 {
 public:
  explicit SeasonPassEndedAnalyticsEvent(const SeasonPassEndedAnalyticsParams& args) : _args(args) {}

  std::string Name() const override { return "season_end"; }
  AnalyticsParameters ToDictionary() const override;

 private:
  SeasonPassEndedAnalyticsParams _args;
};

}  // namespace engine
