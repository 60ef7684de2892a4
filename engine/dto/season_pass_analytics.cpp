/*
 * Turns the arguments stored in the event into named parameters for analytics. Ids, dates and
 * flags keep their own types here rather than becoming text.
 */
#include "engine/dto/season_pass_analytics.h"

namespace engine {

AnalyticsParameters SeasonPassEndedAnalyticsEvent::ToDictionary() const {
  using Params = SeasonPassEndedAnalyticsParams;
  AnalyticsParameters parameters;
  const auto add = [&](std::string_view key, AnalyticsValue value) {
    parameters.Set(std::string(key), std::move(value));
  };
  add(Params::SeasonPassIdKey, _args.SeasonPassId);
  add(Params::StartDateKey, _args.StartDate);
  add(Params::EndDateKey, _args.EndDate);
  // Whole numbers are held as 64 bits, so the 32-bit level is widened first.
  add(Params::LevelKey, std::int64_t{_args.Level});
  add(Params::IsFreeKey, _args.IsFree);
  add(Params::StarsAmountKey, _args.CumulatedStars);
  add(Params::SeasonPassCompletionNumberKey, _args.SeasonPassCompletionNumber);
  return parameters;
}

}  // namespace engine
