// The shop between runs, and the piggy bank, which fills while the player plays.
#pragma once

#include <cstdint>
#include <optional>
#include <vector>

#include "engine/foundations/assert_tool.h"
#include "platform/core/date_time.h"
#include "platform/core/described.h"
#include "platform/core/guid.h"

namespace engine {

class IContentLocker;
class RelicShopConfig;
template <class TValue>
class IValueProvider;

// Gems for watching an advert.
struct FreeGemsConfig final : IGameIntegrityTestable {
  std::int32_t GemsPerAdView = 20;
  platform::TimeSpan CooldownBetweenClaims = platform::TimeSpan::FromMinutes(30);

  void AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                           platform::Ptr<const platform::Object> source) const override;
  static void Describe(platform::Description<FreeGemsConfig>& type);
};

struct PremiumShopSpecialOffersConfig final : IGameIntegrityTestable {
  platform::TimeSpan TimeBufferBetweenOffers;
  platform::Ref<const IContentLocker> SpecialOfferContentLocker;
  // Ids of bundles.
  std::vector<platform::Guid> SpecialOffers;
  platform::Guid DefaultSpecialOffer;

  void AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                           platform::Ptr<const platform::Object> source) const override;
  static void Describe(platform::Description<PremiumShopSpecialOffersConfig>& type);
};

class PremiumShopConfig final : public platform::Object, public IGameIntegrityTestable {
 public:
  PremiumShopConfig();

  platform::Ref<const engine::RelicShopConfig> RelicShopConfig;
  PremiumShopSpecialOffersConfig SpecialOffersConfig;
  // Opening chests raises the shop's level, which improves the contents of chests. Entry i is the experience from level
  // i to the next.
  std::vector<std::int32_t> XpToLevelUp;
  engine::FreeGemsConfig FreeGemsConfig;

  // Returns nothing at the highest level.
  std::optional<std::int32_t> GetXpToLevelUp(std::int32_t level) const;
  std::int32_t GetAmountOfUpgrades() const { return static_cast<std::int32_t>(XpToLevelUp.size()); }

  void AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                           platform::Ptr<const platform::Object> source) const override;
  static void Describe(platform::Description<PremiumShopConfig>& type);
};

class PiggyBankConfig final : public platform::Object, public IGameIntegrityTestable {
 public:
  platform::Ref<const IContentLocker> ContentLocker;
  platform::TimeSpan ExpirationTime;
  platform::TimeSpan CoolDown;
  std::int32_t StartingValue = 0;
  std::int32_t SavingLimit = 0;
  platform::Ref<const IValueProvider<std::int32_t>> EndOfStageRewardAmount;
  float RewardMultiplierForCompletedWorlds = 0;  // from 0 to 1

  void AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                           platform::Ptr<const platform::Object> source) const override;
  static void Describe(platform::Description<PiggyBankConfig>& type);
};

}  // namespace engine
