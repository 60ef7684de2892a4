// What the premium shop sells for gems or for money.
#pragma once

#include <cstdint>
#include <optional>

#include "engine/contracts/rewards.h"
#include "engine/foundations/identifiable.h"
#include "engine/model/primitives/product_id.h"
#include "platform/core/date_time.h"
#include "platform/core/described.h"

namespace engine {

// What all bundles share: an id and the rewards. Bundles are referred to by id elsewhere, and the
// check of the special offers tests the concrete type of the bundle it finds, so the choice of
// subclass matters and not just the data.
class IPremiumShopBundle : public platform::Object, public IUniqueIdentifiable, public IGameIntegrityTestable {
 public:
  // Read by the gem bundle's check, which goes through the reward types inside it.
  platform::Ref<const IPlayerReward> RewardsContainer;

  void AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                           platform::Ptr<const platform::Object> source) const override;
  static void Describe(platform::Description<IPremiumShopBundle>& type);

 protected:
  // Protected, so that a bundle can be created only as one of the subclasses.
  IPremiumShopBundle() = default;
};

// Paid for with gems, which is why its rewards may not contain gems.
class PremiumShopHardCurrencyBundleMetadata final : public IPremiumShopBundle {
 public:
  // Has to be configured, as the setup check rejects 0.
  std::int32_t Price = 0;

  void AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                           platform::Ptr<const platform::Object> source) const override;
  static void Describe(platform::Description<PremiumShopHardCurrencyBundleMetadata>& type);
};

// Sold through the device's store.
class PremiumShopIAPBundleMetadata : public IPremiumShopBundle {
 public:
  // Identifies the product to the store; its own integrity check runs after that of the rewards.
  ProductId StoreId;

  void AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                           platform::Ptr<const platform::Object> source) const override;
  static void Describe(platform::Description<PremiumShopIAPBundleMetadata>& type);
};

// Offered only from time to time. If a limit is absent, there is no limit.
class PremiumShopSpecialOfferIAPBundleMetadata final : public PremiumShopIAPBundleMetadata {
 public:
  // If present, at least 1.
  std::optional<std::int32_t> AppearancesLimit;
  // May be zero but not negative.
  platform::TimeSpan AppearancesCooldown;
  platform::TimeSpan ExpirationTime;
  // If present, at least 1. It is separate from the limit on appearances, and
  // DidReachMaxAppearances does not look at it.
  std::optional<std::int32_t> PurchaseLimit;

  // With a limit of 3, a count of 2 gives false and 3 gives true; without a limit it is false for
  // any count. The cooldown plays no part, so callers have to test that separately.
  bool DidReachMaxAppearances(std::int32_t currentAppearances) const {
    return AppearancesLimit && currentAppearances >= *AppearancesLimit;
  }

  void AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                           platform::Ptr<const platform::Object> source) const override;
  static void Describe(platform::Description<PremiumShopSpecialOfferIAPBundleMetadata>& type);
};

}  // namespace engine
