// For a dialog that offers something for gems or for an advert.
#pragma once

#include <cstdint>

#include "platform/async/task.h"

namespace client {

class AnalyticsOffersExposurePrepare;
class IAPManager;
class IToastProvider;
class PlayerDataController;

enum class PayWithGemsOrWatchAdResult : std::int32_t { Closed, GemsPayed, AdWatched, AdCanceled };

// Whether the player has the gems, if need be after buying a pack. Spending them is left to the caller. The services
// are the application's; the toasts and the exposure may be absent.
platform::Task<bool> HandlePayWithGems(PlayerDataController& playerData, IAPManager& store, std::int32_t gemCost,
                                       platform::Ptr<IToastProvider> toastProvider,
                                       platform::Ref<AnalyticsOffersExposurePrepare> exposure);

}  // namespace client
