// Moments that lie in the past by what they mean: the last gift, the start of a season. A device's clock that was ahead
// for a while may have noted one that is yet to come, and whoever waits for the time since then would wait for as long.
#pragma once

#include <optional>
#include <string_view>

#include "platform/core/date_time.h"
#include "platform/core/ref.h"

namespace engine {

// A DateTime or DateTimeOffset. Dates of a save that are no Past are ends, and stay as they are.
template <class Moment>
struct Past : Moment {
  constexpr Past() = default;
  constexpr Past(Moment moment) : Moment(moment) {}

  static std::optional<Past> Parse(std::string_view text) { return Moment::Parse(text); }
};

// All that are later than that, in the object and in whatever it holds, become that.
void EndFutureOfPast(platform::Object& root, platform::DateTime startOfFuture);

}  // namespace engine
