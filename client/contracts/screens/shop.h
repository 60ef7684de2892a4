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

// Closes the other tabs. If the shop is open already, it only scrolls to the section, in `overrideSpeed` seconds.
platform::Task<> ShowShopAndCloseNavBarScenes(ScenesController& scenes, AnalyticsOffersExposureSourceType source,
                                              ShopSectionType section = ShopSectionType::Regular,
                                              std::optional<float> overrideSpeed = {});

}  // namespace client
