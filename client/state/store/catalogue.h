// What the game sells for money, as content has it.
#pragma once

#include <string>
#include <vector>

#include "platform/core/ref.h"
#include "platform/services/store.h"

namespace engine {
struct PremiumShopDTO;
}

namespace client {

class PremiumBundleAsset;
class VarnholdResourceProvider;

// Each once. Promotions and whatever removes adverts are bought for good, all else again and again.
std::vector<platform::ProductDefinition> ListProducts(const VarnholdResourceProvider& resourceProvider);

// Empty for a bundle that costs gems.
std::string StoreIdOf(const PremiumBundleAsset& bundle);
platform::Ptr<const PremiumBundleAsset> FindBundleOfProduct(const VarnholdResourceProvider& resourceProvider,
                                                            const std::string& productId);
bool RemovesAdverts(const PremiumBundleAsset& bundle);
// It removes adverts of a kind that the player's save still has.
bool IsRemovalOfAdvertsMissing(const PremiumBundleAsset& bundle, const engine::PremiumShopDTO& save);
// Content says what it brings. For all others that was in the message that sold them.
bool IsInContent(const VarnholdResourceProvider& resourceProvider, const std::string& productId);
bool IsPromotion(const VarnholdResourceProvider& resourceProvider, const std::string& productId);

}  // namespace client
