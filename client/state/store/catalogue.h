// The products that the game sells for money, according to the content.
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

// Lists each product once. Promotions and products that remove adverts can be bought only once, all others repeatedly.
std::vector<platform::ProductDefinition> ListProducts(const VarnholdResourceProvider& resourceProvider);

// Empty if the bundle costs gems.
std::string StoreIdOf(const PremiumBundleAsset& bundle);
platform::Ptr<const PremiumBundleAsset> FindBundleOfProduct(const VarnholdResourceProvider& resourceProvider,
                                                            const std::string& productId);
bool RemovesAdverts(const PremiumBundleAsset& bundle);
// True if the bundle removes a kind of adverts that isn't removed in the player's save.
bool IsRemovalOfAdvertsMissing(const PremiumBundleAsset& bundle, const engine::PremiumShopDTO& save);
// Whether the content says what the product gives. For other products, only the message that sold them said so.
bool IsInContent(const VarnholdResourceProvider& resourceProvider, const std::string& productId);
// Whether only the order says what the player has bought: what a message offered, or how much the piggy bank held.
bool IsKnownOnlyByOrder(const VarnholdResourceProvider& resourceProvider, const std::string& productId);
// Whether the content sells the product together with spins for catching a goblin.
bool IsSoldWithChase(const VarnholdResourceProvider& resourceProvider, const std::string& productId);
bool IsPromotion(const VarnholdResourceProvider& resourceProvider, const std::string& productId);

}  // namespace client
