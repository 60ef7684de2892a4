// The possible results of showing an advert.
#pragma once

#include <cstdint>

#include "platform/core/enumeration.h"
#include "platform/services/ad_mediation.h"

namespace client {

enum class AdShowResult : std::int32_t { Unknown, Completed, Failed };
constexpr auto ValuesOf(AdShowResult) {
  using enum AdShowResult;
  return platform::Enumeration<Unknown, Completed, Failed>;
}

using platform::AdImpression;

}  // namespace client
