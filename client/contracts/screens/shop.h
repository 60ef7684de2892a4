#pragma once

#include <cstdint>
#include <optional>

#include "platform/async/task.h"
#include "platform/core/enumeration.h"

namespace client {

class ScenesController;
enum class AnalyticsOffersExposureSourceType : std::int32_t;

enum class ShopSectionType : std::int32_t { Regular, Gems, Soft, Chests, PermaItems, RemoveAds };
constexpr auto ValuesOf(ShopSectionType) {
  using enum ShopSectionType;
  return platform::Enumeration<Regular, Gems, Soft, Chests, PermaItems, RemoveAds>;
}

bool IsShopOpen();

// The other tabs close. A shop that is open already only moves to the section, which takes
// `overrideSpeed` seconds.
platform::Task<> ShowShopAndCloseNavBarScenes(ScenesController& scenes, AnalyticsOffersExposureSourceType source,
                                              ShopSectionType section = ShopSectionType::Regular,
                                              std::optional<float> overrideSpeed = {});

}  // namespace client
