/*
 * Selects the locker for a feature of a run, checks both locker configurations, and describes
 * their members by name. The checks pass the source on to each locker, so that a violation is
 * attributed to the record that holds it. A locker added to one of the classes needs a line in its
 * AssertSetupValidity and its Describe, and for a run feature also a case in the switch.
 */
#include "engine/config/lockers/feature_lockers.h"

#include "platform/core/description.h"

namespace engine {

using platform::Ptr;

// Features without a case, such as FilterLockedEntities, get the shared unlocked locker and not
// null. ContentLockerHandler would let a null pass too, but would log a warning each time.
Ptr<const IContentLocker> InGameFeaturesContentLockersConfig::GetInGameFeatureContentLocker(
    FeatureType featureType) const {
  switch (featureType) {
    case FeatureType::Reroll:
      return RerollEntityContentLocker;
    case FeatureType::Remove:
      return RemoveEntityContentLocker;
    case FeatureType::ItemPickers:
      return ItemPickersContentLocker;
    case FeatureType::Luck:
      return LuckEntitiesContentLocker;
    case FeatureType::InGameShop:
      return InGameShopContentLocker;
    case FeatureType::EntityBoosters:
      return EntityBoostersContentLocker;
    default:
      return UnlockedContentLocker::Instance();
  }
}

void InGameFeaturesContentLockersConfig::AssertSetupValidity(IAssertTool& assert, IGameContainer&,
                                                             Ptr<const platform::Object> source) const {
  const std::string prefix = "[InGameFeaturesContentLockersConfig] ";
  // Tests for null first, so that the message names the member that is absent, and only then lets
  // the locker check itself.
  const auto check = [&](Ptr<const IContentLocker> locker, const char* name) {
    assert.IsNotNull(locker, prefix + name + " is null", source);
    assert.AssertIntegrity(locker, source, false);
  };
  check(ItemPickersContentLocker, "ItemPickersContentLocker");
  check(RemoveEntityContentLocker, "RemoveEntityContentLocker");
  check(RerollEntityContentLocker, "RerollEntityContentLocker");
  check(LuckEntitiesContentLocker, "LuckEntitiesContentLocker");
  check(InGameShopContentLocker, "InGameShopContentLocker");
  // Differs from the lockers above: it skips the null test with the member's name and passes true
  // where they pass false.
  assert.AssertIntegrity(EntityBoostersContentLocker, source, true);
  // Zero is valid and is the default: the player is then given no tokens. Only negative numbers
  // are rejected.
  assert.IsTrue(RemoveTokensGiftedOnFirstTimeUnlocked >= 0, prefix + "RemoveTokensGiftedOnFirstTimeUnlocked >= 0",
                source);
  assert.IsTrue(RerollTokensGiftedOnFirstTimeUnlocked >= 0, prefix + "RerollTokensGiftedOnFirstTimeUnlocked >= 0",
                source);
}

// Goes without the named null tests of the run features and leaves each locker entirely to
// AssertIntegrity.
void ClientOnlyNavBarContentLockersConfig::AssertSetupValidity(IAssertTool& assert, IGameContainer&,
                                                               Ptr<const platform::Object> source) const {
  assert.AssertIntegrity(ShopTabContentLocker, source, false);
  assert.AssertIntegrity(RelicsTabContentLocker, source, false);
  assert.AssertIntegrity(LibraryTabContentLocker, source, false);
  assert.AssertIntegrity(HeroCenterTabContentLocker, source, false);
  assert.AssertIntegrity(TournamentTabContentLocker, source, false);
}

// The strings are the names by which members are known outside C++. Renaming a C++ member must
// leave its string unchanged, or existing documents would no longer match.
void InGameFeaturesContentLockersConfig::Describe(platform::Description<InGameFeaturesContentLockersConfig>& type) {
  type.Named("Varnhold.Core.Data.Metadata.InGameFeaturesContentLockersConfig", "Varnhold.Core.Data")
      .Member<&InGameFeaturesContentLockersConfig::ItemPickersContentLocker>("ItemPickersContentLocker")
      .Member<&InGameFeaturesContentLockersConfig::RemoveEntityContentLocker>("RemoveEntityContentLocker")
      .Member<&InGameFeaturesContentLockersConfig::RerollEntityContentLocker>("RerollEntityContentLocker")
      .Member<&InGameFeaturesContentLockersConfig::LuckEntitiesContentLocker>("LuckEntitiesContentLocker")
      .Member<&InGameFeaturesContentLockersConfig::InGameShopContentLocker>("InGameShopContentLocker")
      .Member<&InGameFeaturesContentLockersConfig::EntityBoostersContentLocker>("EntityBoostersContentLocker")
      .Member<&InGameFeaturesContentLockersConfig::RemoveTokensGiftedOnFirstTimeUnlocked>(
          "RemoveTokensGiftedOnFirstTimeUnlocked")
      .Member<&InGameFeaturesContentLockersConfig::RerollTokensGiftedOnFirstTimeUnlocked>(
          "RerollTokensGiftedOnFirstTimeUnlocked");
}

// Follows the same rule as the description above: the strings stay fixed even if the C++ members
// are renamed.
void ClientOnlyNavBarContentLockersConfig::Describe(platform::Description<ClientOnlyNavBarContentLockersConfig>& type) {
  type.Named("Varnhold.Core.Data.Metadata.ClientOnlyNavBarContentLockersConfig", "Varnhold.Core.Data")
      .Member<&ClientOnlyNavBarContentLockersConfig::ShopTabContentLocker>("ShopTabContentLocker")
      .Member<&ClientOnlyNavBarContentLockersConfig::RelicsTabContentLocker>("RelicsTabContentLocker")
      .Member<&ClientOnlyNavBarContentLockersConfig::LibraryTabContentLocker>("LibraryTabContentLocker")
      .Member<&ClientOnlyNavBarContentLockersConfig::HeroCenterTabContentLocker>("HeroCenterTabContentLocker")
      .Member<&ClientOnlyNavBarContentLockersConfig::TournamentTabContentLocker>("TournamentTabContentLocker");
}

}  // namespace engine
