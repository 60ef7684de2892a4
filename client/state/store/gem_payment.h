// For dialogs that offer something for gems or for an advert.
#pragma once

#include <cstdint>

#include "platform/async/task.h"

namespace client {

class AnalyticsOffersExposurePrepare;
class IAPManager;
class IToastProvider;
class PlayerDataController;

enum class PayWithGemsOrWatchAdResult : std::int32_t { Closed, GemsPayed, AdWatched, AdCanceled };

// Returns whether the player has enough gems. If some are missing, the player can buy a pack first. The caller has to
// spend the gems. The services must belong to the application. `toastProvider` and the exposure may be absent.
platform::Task<bool> HandlePayWithGems(PlayerDataController& playerData, IAPManager& store, std::int32_t gemCost,
                                       platform::Ptr<IToastProvider> toastProvider,
                                       platform::Ref<AnalyticsOffersExposurePrepare> exposure);

}  // namespace client
