// What came of showing an advert.
#pragma once

#include <cstdint>
#include <optional>
#include <string>

#include "platform/core/enumeration.h"

namespace client {

enum class AdShowResult : std::int32_t { Unknown, Completed, Failed };
constexpr auto ValuesOf(AdShowResult) {
  using enum AdShowResult;
  return platform::Enumeration<Unknown, Completed, Failed>;
}

// The advert service may leave out any of the texts.
struct AdImpression {
  std::optional<std::string> AdUnit;
  double Revenue = 0;
  std::optional<std::string> Network;
  std::optional<std::string> Country;
  std::optional<std::string> Precision;
  std::optional<std::string> AB;
  std::optional<std::string> SegmentName;
  std::optional<std::string> InstanceName;
};

}  // namespace client
