/*
 * Checks the premium shop, its special offers, the gems for adverts and the piggy bank, and tells
 * how much experience a shop level needs. The shop's check passes its three parts on to the assert
 * tool and then tests its own list of experience; the piggy bank is not part of the shop and is
 * checked by itself. Special offers are stored as ids, so their check has to find each bundle in
 * the metadata to learn its type. The length of the experience list is also the number of
 * upgrades, so adding an entry adds a level.
 */
#include "engine/config/shop/premium_shop.h"

#include <fmt/format.h>

#include "engine/config/game_metadata_controller.h"
#include "engine/config/shop/bundles.h"
#include "engine/config/shop/relic_shop.h"
#include "engine/contracts/context.h"
#include "engine/foundations/game_container.h"
#include "engine/model/lockers/content_locker.h"
#include "platform/core/description.h"

namespace engine {

using platform::Description;
using platform::Guid;
using platform::Object;
using platform::Ptr;

// Starts with a default relic shop, so the reference is not null before it is configured. The type
// needs its namespace because the member of the same name hides it inside the class.
PremiumShopConfig::PremiumShopConfig() : RelicShopConfig(platform::Make<engine::RelicShopConfig>()) {}

std::optional<std::int32_t> PremiumShopConfig::GetXpToLevelUp(std::int32_t level) const {
  // With three entries, levels 0 to 2 have a requirement and level 3 is the highest, which gives
  // nothing. A negative level gives nothing as well; it has to be caught before the cast below,
  // which would turn it into a huge index. With an empty list, level 0 is already the highest.
  if (level < 0 || level >= GetAmountOfUpgrades()) return std::nullopt;
  return XpToLevelUp[static_cast<std::size_t>(level)];
}

void FreeGemsConfig::AssertSetupValidity(IAssertTool& assert, IGameContainer&, Ptr<const Object>) const {
  assert.IsTrue(GemsPerAdView > 0, "[FreeGemsConfig]: GemsPerAdView must be greater than 0", nullptr);
  // Zero fails, so there is always a wait between claims.
  assert.IsTrue(CooldownBetweenClaims.Ticks() > 0, "[FreeGemsConfig]: CooldownBetweenAds must be greater than 0",
                nullptr);
  // Exactly 24 hours fails. Together with the check above, the cooldown must lie between 0 and 24
  // hours with both ends excluded; the default of 30 minutes passes.
  assert.IsTrue(CooldownBetweenClaims.TotalHours() < 24,
                "[FreeGemsConfig]: CooldownBetweenAds must be less than 24 hours", nullptr);
}

void PremiumShopSpecialOffersConfig::AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                                                         Ptr<const Object> source) const {
  // Zero passes, so one offer may follow another without a gap.
  assert.IsTrue(TimeBufferBetweenOffers.Ticks() >= 0,
                "[PremiumShopSpecialOffersConfig] TimeBufferBetweenOffers.TotalSeconds >= 0", nullptr);
  assert.AssertIntegrity(SpecialOfferContentLocker, source, false);

  // Returns nothing despite its name; it asserts. An ordinary store bundle fails too, since it is
  // the parent of the special offer type and not one itself.
  const auto isSpecialOffer = [&](const Guid& id) {
    const auto bundle = container.GetInstance<GameMetadataController>().GetPremiumShopBundleById(id);
    assert.IsTrue(platform::Is<PremiumShopSpecialOfferIAPBundleMetadata>(bundle),
                  fmt::format("[PremiumShopSpecialOffersConfig][SpecialOffers] bundle with Id {} is not "
                              "PremiumShopSpecialOfferIAPBundleMetadata",
                              id.ToString()),
                  nullptr);
  };
  for (const Guid& id : SpecialOffers) isSpecialOffer(id);
  // The default offer has to be of the same type, but it need not be in the list, and the test for
  // duplicates below does not count it.
  isSpecialOffer(DefaultSpecialOffer);
  // Each id finds itself once, so a count of 1 means that it is unique. For the list A, B, A the
  // count for A is 2, and the assertion fails at both of its positions. The whole list is searched
  // for each id, so the work grows with the square of its length.
  for (const Guid& id : SpecialOffers) {
    assert.IsTrue(
        std::ranges::count(SpecialOffers, id) == 1,
        fmt::format("[PremiumShopSpecialOffersConfig][SpecialOffers] the id {} shows multiple times", id.ToString()),
        nullptr);
  }
}

void PremiumShopConfig::AssertSetupValidity(IAssertTool& assert, IGameContainer&, Ptr<const Object> source) const {
  assert.AssertIntegrity(RelicShopConfig, source, false);
  assert.AssertIntegrity(SpecialOffersConfig, source, false);
  assert.AssertIntegrity(FreeGemsConfig, source, false);
  // Starts at 1 so that each entry has one before it; a list with no entry or one entry passes
  // without a comparison. The values must rise strictly: 100, 250, 400 passes, but 100, 250, 250
  // fails at index 2, because equal neighbours are not allowed.
  for (std::size_t i = 1; i < XpToLevelUp.size(); ++i) {
    assert.IsTrue(
        XpToLevelUp[i - 1] < XpToLevelUp[i],
        fmt::format("the xp requirement at index {} ({}) should not be bigger then xp requirement at index {} ({})",
                    i - 1, XpToLevelUp[i - 1], i, XpToLevelUp[i]),
        nullptr);
  }
}

void PiggyBankConfig::AssertSetupValidity(IAssertTool& assert, IGameContainer&, Ptr<const Object> source) const {
  assert.AssertIntegrity(ContentLocker, source, false);
  assert.AssertIntegrity(EndOfStageRewardAmount, source, false);
  // Unlike the cooldown of the free gems, both of these times may be zero.
  assert.IsTrue(ExpirationTime.Ticks() >= 0, "ExpirationTime.TotalSeconds >= 0", nullptr);
  assert.IsTrue(CoolDown.Ticks() >= 0, "CoolDown.TotalSeconds >= 0", nullptr);
  assert.IsTrue(StartingValue >= 0, "StartingValue >= 0", nullptr);
  assert.IsTrue(SavingLimit >= 0, "SavingLimit >= 0", nullptr);
  // The bank may start full but not above its limit: with a limit of 500, a start of 500 passes
  // and 600 fails. Both default to 0, which passes.
  assert.IsTrue(SavingLimit >= StartingValue, "StartingValue <= SavingLimit", nullptr);
  // Both ends are allowed, so the multiplier can cut the reward to nothing or leave it whole, but
  // cannot raise it. NaN fails, as comparisons with it are false.
  assert.IsTrue(RewardMultiplierForCompletedWorlds >= 0 && RewardMultiplierForCompletedWorlds <= 1,
                " 0 <= FillAmountMultiplierForCompletedWorlds <= 1", nullptr);
}

void FreeGemsConfig::Describe(Description<FreeGemsConfig>& type) {
  type.Named("Varnhold.Core.Data.Metadata.FreeGemsConfig", "Varnhold.Core.Data")
      .Member<&FreeGemsConfig::GemsPerAdView>("GemsPerAdView")
      .Member<&FreeGemsConfig::CooldownBetweenClaims>("CooldownBetweenClaims");
}

void PremiumShopSpecialOffersConfig::Describe(Description<PremiumShopSpecialOffersConfig>& type) {
  type.Named("Varnhold.Core.Data.Metadata.PremiumShopSpecialOffersConfig", "Varnhold.Core.Data")
      .Member<&PremiumShopSpecialOffersConfig::TimeBufferBetweenOffers>("TimeBufferBetweenOffers")
      .Member<&PremiumShopSpecialOffersConfig::SpecialOfferContentLocker>("SpecialOfferContentLocker")
      .Member<&PremiumShopSpecialOffersConfig::SpecialOffers>("SpecialOffers")
      .Member<&PremiumShopSpecialOffersConfig::DefaultSpecialOffer>("DefaultSpecialOffer");
}

void PremiumShopConfig::Describe(Description<PremiumShopConfig>& type) {
  // Some members have the same name as their type; the pointers below refer to the members.
  type.Named("Varnhold.Core.Data.Metadata.PremiumShopConfig", "Varnhold.Core.Data")
      .Member<&PremiumShopConfig::RelicShopConfig>("RelicShopConfig")
      .Member<&PremiumShopConfig::SpecialOffersConfig>("SpecialOffersConfig")
      .Member<&PremiumShopConfig::XpToLevelUp>("XpToLevelUp")
      .Member<&PremiumShopConfig::FreeGemsConfig>("FreeGemsConfig");
}

void PiggyBankConfig::Describe(Description<PiggyBankConfig>& type) {
  // The names in quotes are separate from the C++ fields, so renaming a field leaves its described
  // name as it was unless the string is changed too.
  type.Named("Varnhold.Core.Data.Metadata.PiggyBankConfig", "Varnhold.Core.Data")
      .Member<&PiggyBankConfig::ContentLocker>("ContentLocker")
      .Member<&PiggyBankConfig::ExpirationTime>("ExpirationTime")
      .Member<&PiggyBankConfig::CoolDown>("CoolDown")
      .Member<&PiggyBankConfig::StartingValue>("StartingValue")
      .Member<&PiggyBankConfig::SavingLimit>("SavingLimit")
      .Member<&PiggyBankConfig::EndOfStageRewardAmount>("EndOfStageRewardAmount")
      .Member<&PiggyBankConfig::RewardMultiplierForCompletedWorlds>("RewardMultiplierForCompletedWorlds");
}

}  // namespace engine
