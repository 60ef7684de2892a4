/*
 * Counts a shared property down with a timer that nobody has to hold.
 */
#include "client/utils/spare/count_down.h"

#include <memory>

#include "platform/reactive/timing.h"

namespace client {

platform::ReadOnlyReactiveProperty<std::int32_t> CreateCountDown(std::int32_t seconds) {
  const auto left = std::make_shared<platform::ReactiveProperty<std::int32_t>>(seconds);
  // The lambda's shared pointer keeps the property alive after this function returns.
  platform::Interval(std::chrono::seconds(1))
      .Take(seconds)
      .Subscribe([left] { left->Set(left->Value() - 1); })
      .Detach();
  return *left;
}

}  // namespace client
