// The description of a symbol in content: its value, its components, and the changes when it is upgraded.
#pragma once

#include <vector>

#include "engine/contracts/content.h"
#include "engine/contracts/context.h"
#include "engine/model/entity/component_controller.h"
#include "engine/model/enumerations/entity_types.h"

namespace engine {

class IUpgradedSymbolComponentWrapper;

class SymbolEntityMetadata final : public IInGameEntityMetadata {
 public:
  platform::Ref<EntityGameComponentController> Components = platform::Make<EntityGameComponentController>();
  std::vector<platform::Ref<const IUpgradedSymbolComponentWrapper>> Upgrades;
  SymbolRemovalType RemovalType = SymbolRemovalType::Default;
  // The coins that the symbol adds to its cell in each spin.
  platform::Ref<const IValueProvider<std::int32_t>> Value;
  platform::Ref<const IValueProvider<std::int32_t>> UpgradedOverriddenValue;
  bool IsBoostable = true;

  EntityType Type() const override { return EntityType::Symbol; }
  bool IsUpgradable() const { return !Upgrades.empty() || UpgradedOverriddenValue; }
  const IValueProvider<std::int32_t>& GetBaseValue(bool isUpgraded) const;
  const EntityGameComponentController& GetComponents(bool isUpgraded) const override;

  // Sorts the components and creates a copy of them with the upgrades. Called once, when content is loaded.
  void Prepare();

  void AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                           platform::Ptr<const platform::Object> source) const override;

  static void Describe(platform::Description<SymbolEntityMetadata>& type);

 private:
  void RequireComponents() const;

  EntityGameComponentController _upgradedComponents;
};

// One change to a symbol's components when it is upgraded.
class IUpgradedSymbolComponentWrapper : public platform::Object, public IGameIntegrityTestable {
 public:
  platform::Ref<const IGameComponent> Component;

  virtual void ApplyUpgrade(EntityGameComponentController& components) const = 0;

  void AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                           platform::Ptr<const platform::Object> source) const override;

  static void Describe(platform::Description<IUpgradedSymbolComponentWrapper>& type);
};

class AdditiveUpgradeSymbolComponent final : public IUpgradedSymbolComponentWrapper {
 public:
  void ApplyUpgrade(EntityGameComponentController& components) const override { components.Add(Component); }

  static void Describe(platform::Description<AdditiveUpgradeSymbolComponent>& type);
};

class ReplacingUpgradeSymbolComponent final : public IUpgradedSymbolComponentWrapper {
 public:
  platform::Guid ReplacementComponentId;

  void ApplyUpgrade(EntityGameComponentController& components) const override {
    components.Replace(ReplacementComponentId, Component);
  }

  static void Describe(platform::Description<ReplacingUpgradeSymbolComponent>& type);
};

}  // namespace engine
