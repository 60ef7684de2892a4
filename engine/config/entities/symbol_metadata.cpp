/*
 * Provides a symbol's value and components in its normal and upgraded forms, and checks that its
 * upgrades fit its original components. Prepare sorts the original components and then builds the
 * upgraded list by applying each upgrade in turn, so it must run before anyone asks for upgraded
 * components. The setup check works on the original list and the upgrades, not on the upgraded
 * list. An upgrade either adds a component or replaces an original one, and different rules apply
 * to the two.
 */
#include "engine/config/entities/symbol_metadata.h"

#include <fmt/format.h>

#include "engine/config/entities/entity_rules.h"
#include "engine/model/entity/meta_components.h"
#include "engine/model/enumerations/run_types.h"
#include "platform/core/description.h"

namespace engine {

using platform::Object;
using platform::Ptr;

// Without an override, an upgraded symbol keeps its base value, so an upgrade may change
// components only.
const IValueProvider<std::int32_t>& SymbolEntityMetadata::GetBaseValue(bool isUpgraded) const {
  return isUpgraded && UpgradedOverriddenValue ? *UpgradedOverriddenValue : *Value;
}

const EntityGameComponentController& SymbolEntityMetadata::GetComponents(bool isUpgraded) const {
  return isUpgraded ? _upgradedComponents : *Components;
}

void SymbolEntityMetadata::Prepare() {
  // The sort must come before the upgraded list is made, because that list takes over the order it
  // finds.
  Components->OrderByExecutionOrder();
  // The components are not sorted again. So components that an upgrade adds run last, and a replacement runs in the
  // place of the old component.
  _upgradedComponents = EntityGameComponentController(Components->Components());
  for (const auto& upgrade : Upgrades) {
    // Upgrades are applied in the order of the content, so added components follow that order too.
    if (upgrade) upgrade->ApplyUpgrade(_upgradedComponents);
  }
}

void SymbolEntityMetadata::AssertSetupValidity(IAssertTool& assert, IGameContainer&, Ptr<const Object> source) const {
  AssertComponentsAreValid(*Components, assert, source);

  const bool isLocked = Components->Has<LockedContentComponent>(true);
  platform::OrderedSet<platform::Guid> upgradeIds;
  for (const auto& upgrade : Upgrades) {
    // A missing upgrade or component goes to the tool before the next line dereferences it. The
    // full check of a present one waits until the end of the loop.
    if (!upgrade || !upgrade->Component) assert.AssertIntegrity(upgrade, source, false);
    const IGameComponent& component = *upgrade->Component;
    assert.IsTrue(upgradeIds.Add(component.Id),
                  fmt::format("Duplicate upgrade Component id {} found on symbol {}", component.Id.ToString(), Name),
                  nullptr);
    // This holds for replacements too: the new component needs an id of its own and can't reuse
    // the id of the one that it replaces.
    assert.IsFalse(static_cast<bool>(Components->Get(component.Id)),
                   fmt::format("upgrade Component id {} has the same id as another component in the original "
                               "components list.\n",
                               component.Id.ToString()),
                   nullptr);

    const auto replacing = platform::As<const ReplacingUpgradeSymbolComponent>(upgrade);
    // This is null for an additive upgrade, and also if the id isn't found. The search covers the
    // original components only, so an upgrade can't replace what another upgrade adds.
    const auto replaced = replacing ? Components->Get(replacing->ReplacementComponentId) : nullptr;
    // An upgrade may bring a lock in place of the original lock, or add one if the original has
    // none. Adding a lock to a locked symbol would make two, and replacing some other component
    // with a lock is refused even if the symbol has no lock.
    if (platform::Is<LockedContentComponent>(component)) {
      if (replacing) {
        assert.IsTrue(replaced && platform::Is<LockedContentComponent>(replaced),
                      fmt::format("Has component with id {} that is replacing a component with id {} that is not a "
                                  "locked content component.\n",
                                  component.Id.ToString(), replacing->ReplacementComponentId.ToString()),
                      nullptr);
      } else {
        assert.IsFalse(isLocked,
                       "Has a locked content component in the original, but also has an additive upgrade that adds a "
                       "locked content component.\nIf your intention to replace the old one please use a replacement "
                       "upgrade instead.\n",
                       nullptr);
      }
    }
    // An additive upgrade has nothing to find and passes. The message is built before the call
    // even if the check succeeds, so it needs its own test for a null replacement.
    assert.IsTrue(!replacing || replaced,
                  fmt::format("Has a replacement upgrade that replaces a component with id {} that is not in the "
                              "original components list.\n",
                              replacing ? replacing->ReplacementComponentId.ToString() : ""),
                  nullptr);
    assert.AssertIntegrity(upgrade, source, false);
  }
  // GetBaseValue dereferences Value without a test. The override may be absent, because
  // GetBaseValue then falls back to Value.
  assert.AssertIntegrity(Value, source, false);
  assert.AssertIntegrity(UpgradedOverriddenValue, source, true);
}

// Prepare, GetComponents and the setup check all rely on the list being there.
void SymbolEntityMetadata::RequireComponents() const { RefuseAbsentList(Components); }

void SymbolEntityMetadata::Describe(platform::Description<SymbolEntityMetadata>& type) {
  type.Named("Varnhold.Core.Data.Metadata.SymbolEntityMetadata", "Varnhold.Core.Data")
      .Member<&SymbolEntityMetadata::Name>("Name")
      .Member<&SymbolEntityMetadata::Id>("Id")
      .Member<&SymbolEntityMetadata::Rarity>("Rarity")
      .Member<&SymbolEntityMetadata::Components>("Components")
      .CompletedBy<&SymbolEntityMetadata::RequireComponents>()
      .Member<&SymbolEntityMetadata::AppearsInPicker>("AppearsInPicker")
      .Member<&SymbolEntityMetadata::ShouldIgnoreSpinMultiplier>("ShouldIgnoreSpinMultiplier")
      .Member<&SymbolEntityMetadata::HeroPoolType>("HeroPoolType")
      .Member<&SymbolEntityMetadata::Upgrades>("Upgrades")
      .Member<&SymbolEntityMetadata::RemovalType>("RemovalType")
      .Member<&SymbolEntityMetadata::Value>("Value")
      .Member<&SymbolEntityMetadata::UpgradedOverriddenValue>("UpgradedOverriddenValue")
      .Member<&SymbolEntityMetadata::IsBoostable>("IsBoostable");
}

void IUpgradedSymbolComponentWrapper::AssertSetupValidity(IAssertTool& assert, IGameContainer&,
                                                          Ptr<const Object> source) const {
  assert.AssertIntegrity(Component, source, false);
}

// No type name is given here; the additive and replacing types name themselves and take over
// Component through Base.
void IUpgradedSymbolComponentWrapper::Describe(platform::Description<IUpgradedSymbolComponentWrapper>& type) {
  type.Member<&IUpgradedSymbolComponentWrapper::Component>("Component");
}

void AdditiveUpgradeSymbolComponent::Describe(platform::Description<AdditiveUpgradeSymbolComponent>& type) {
  type.Named("Varnhold.Core.Data.Metadata.UpgradedSymbolComponentWrapper.AdditiveUpgradeSymbolComponent",
             "Varnhold.Core.Data")
      .Base<IUpgradedSymbolComponentWrapper>();
}

// Besides the new component, a replacement stores the id of the original component whose place it
// takes.
void ReplacingUpgradeSymbolComponent::Describe(platform::Description<ReplacingUpgradeSymbolComponent>& type) {
  type.Named("Varnhold.Core.Data.Metadata.UpgradedSymbolComponentWrapper.ReplacingUpgradeSymbolComponent",
             "Varnhold.Core.Data")
      .Base<IUpgradedSymbolComponentWrapper>()
      .Member<&ReplacingUpgradeSymbolComponent::ReplacementComponentId>("ReplacementComponentId");
}

}  // namespace engine
