// A type for times that must lie in the past, such as the last gift or the start of a run. If the device's clock was
// ahead for a while, the stored time may be in the future. Then everything that depends on the time since then would
// wait too long.
#pragma once

#include <optional>
#include <string_view>

#include "platform/core/date_time.h"
#include "platform/core/ref.h"

namespace engine {

// `Moment` is DateTime or DateTimeOffset. Other dates in a save may be in the future, or must not be moved: with an
// earlier start, a season that was paid for would end too soon.
template <class Moment>
struct Past : Moment {
  constexpr Past() = default;
  constexpr Past(Moment moment) : Moment(moment) {}

  static std::optional<Past> Parse(std::string_view text) { return Moment::Parse(text); }
};

// Changes all such times that are later than `startOfFuture` to that time, in the object and in everything inside it.
void EndFutureOfPast(platform::Object& root, platform::DateTime startOfFuture);

}  // namespace engine
