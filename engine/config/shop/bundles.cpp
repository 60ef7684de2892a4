/*
 * Checks the setup of the premium shop's bundles and describes them to the platform. The checks
 * follow the class hierarchy: each override calls its direct parent first, so a special offer goes
 * through the reward check, then the store id check, then its own limits. The descriptions are
 * chained in the same way through their bases, so a subclass lists only the members it adds.
 */
#include "engine/config/shop/bundles.h"

#include "engine/model/enumerations/reward_types.h"
#include "platform/core/description.h"

namespace engine {

using platform::Description;
using platform::Object;
using platform::Ptr;

void IPremiumShopBundle::AssertSetupValidity(IAssertTool& assert, IGameContainer&, Ptr<const Object> source) const {
  // Applies to every kind of bundle, because the subclasses call it. A new subclass that overrides
  // this method has to do the same.
  assert.AssertIntegrity(RewardsContainer, source, false);
}

void PremiumShopHardCurrencyBundleMetadata::AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                                                                Ptr<const Object> source) const {
  IPremiumShopBundle::AssertSetupValidity(assert, container, source);
  // The price is in gems and must be at least 1; the default of 0 fails.
  assert.IsTrue(Price > 0, "Price > 0", source);
  // Gems are what the player pays with here, so they cannot also be part of the reward. Each
  // reported type is tested, so one gem reward in a mixed bundle is enough to fail.
  for (const RewardType type : RewardsContainer->GetAllRewardTypes()) {
    assert.IsTrue(type != RewardType::HardCurrency, "reward type cannot be Gems", source);
  }
}

void PremiumShopIAPBundleMetadata::AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                                                       Ptr<const Object> source) const {
  IPremiumShopBundle::AssertSetupValidity(assert, container, source);
  // The class holds no price of its own, so the store id is the one thing it adds to the check.
  assert.AssertIntegrity(StoreId, source, false);
}

void PremiumShopSpecialOfferIAPBundleMetadata::AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                                                                   Ptr<const Object> source) const {
  PremiumShopIAPBundleMetadata::AssertSetupValidity(assert, container, source);
  // Compares ticks and not whole seconds, so even a negative time shorter than a second fails.
  // Zero passes.
  assert.IsTrue(ExpirationTime.Ticks() >= 0, "ExpirationTime.TotalSeconds >= 0", source);
  // An absent limit or a limit of 1 passes; 0 and negative numbers fail.
  assert.IsTrue(!PurchaseLimit || *PurchaseLimit > 0, "PurchaseLimit equals null or bigger then 1", source);
  // A limit of 0 would make DidReachMaxAppearances true before the offer had appeared even once.
  assert.IsTrue(!AppearancesLimit || *AppearancesLimit > 0, "AppearancesLimit equals null or bigger then 1", source);
  // Zero passes, so an offer may have no cooldown at all.
  assert.IsTrue(AppearancesCooldown.Ticks() >= 0, "Cooldown.TotalSeconds >= 0", source);
}

void IPremiumShopBundle::Describe(Description<IPremiumShopBundle>& type) {
  // Id is inherited and not declared in this class. Listing it here gives it to the description of
  // each bundle type. No type name is registered, since this base cannot be created by itself.
  type.Member<&IPremiumShopBundle::Id>("Id").Member<&IPremiumShopBundle::RewardsContainer>("RewardsContainer");
}

void PremiumShopHardCurrencyBundleMetadata::Describe(Description<PremiumShopHardCurrencyBundleMetadata>& type) {
  type.Named("Varnhold.Core.Data.Metadata.PremiumShopHardCurrencyBundleMetadata", "Varnhold.Core.Data")
      .Base<IPremiumShopBundle>()
      .Member<&PremiumShopHardCurrencyBundleMetadata::Price>("Price");
}

void PremiumShopIAPBundleMetadata::Describe(Description<PremiumShopIAPBundleMetadata>& type) {
  type.Named("Varnhold.Core.Data.Metadata.PremiumShopIAPBundleMetadata", "Varnhold.Core.Data")
      .Base<IPremiumShopBundle>()
      .Member<&PremiumShopIAPBundleMetadata::StoreId>("StoreId");
}

void PremiumShopSpecialOfferIAPBundleMetadata::Describe(Description<PremiumShopSpecialOfferIAPBundleMetadata>& type) {
  // The base is the store bundle and not the root, so the store id, the id and the rewards all
  // come in through the chain.
  type.Named("Varnhold.Core.Data.Metadata.PremiumShopSpecialOfferIAPBundleMetadata", "Varnhold.Core.Data")
      .Base<PremiumShopIAPBundleMetadata>()
      .Member<&PremiumShopSpecialOfferIAPBundleMetadata::AppearancesLimit>("AppearancesLimit")
      .Member<&PremiumShopSpecialOfferIAPBundleMetadata::AppearancesCooldown>("AppearancesCooldown")
      .Member<&PremiumShopSpecialOfferIAPBundleMetadata::ExpirationTime>("ExpirationTime")
      .Member<&PremiumShopSpecialOfferIAPBundleMetadata::PurchaseLimit>("PurchaseLimit");
}

}  // namespace engine
