// Conditions on the target: what it is, and what has happened to it. They throw when there is no target, unless they
// say otherwise.
#pragma once

#include <optional>

#include "engine/logic/nodes/conditionals/conditional.h"
#include "engine/model/entity/entity_group.h"
#include "engine/model/enumerations/entity_types.h"

namespace engine {

struct IsOfTypeConditional final : BaseConditional {
  platform::Ref<const IEntityGroupProvider> Identifier;

  bool ExecuteInternal(IGameSpinContext& context) const override;
  void AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                           platform::Ptr<const platform::Object> source) const override;
  static void Describe(platform::Description<IsOfTypeConditional>& type);
};

// False when the provider gives no rarity.
struct IsOfRarityConditional final : BaseConditional {
  platform::Ref<const IValueProvider<std::optional<RarityType>>> ValueProvider;
  platform::OrderedSet<RarityType> Types;

  bool ExecuteInternal(IGameSpinContext& context) const override;
  void AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                           platform::Ptr<const platform::Object> source) const override;
  static void Describe(platform::Description<IsOfRarityConditional>& type);
};

struct IsSymbolConditional final : BaseConditional {
  bool ExecuteInternal(IGameSpinContext& context) const override;
  static void Describe(platform::Description<IsSymbolConditional>& type);
};

// Also true without a target.
struct IsEmptyCellCheck final : BaseConditional {
  bool ExecuteInternal(IGameSpinContext& context) const override;
  static void Describe(platform::Description<IsEmptyCellCheck>& type);
};

// True for a symbol that has an upgrade and has not received it yet. False without a target.
struct IsUpgradeableConditional final : BaseConditional {
  bool ExecuteInternal(IGameSpinContext& context) const override;
  static void Describe(platform::Description<IsUpgradeableConditional>& type);
};

struct WasActivatedConditional final : BaseConditional {
  bool ExecuteInternal(IGameSpinContext& context) const override;
  static void Describe(platform::Description<WasActivatedConditional>& type);
};

// Looks at the source, unlike the others. Also true for a merging source, and without a source.
struct IsBeingDestroyedConditional final : BaseConditional {
  bool ExecuteInternal(IGameSpinContext& context) const override;
  static void Describe(platform::Description<IsBeingDestroyedConditional>& type);
};

}  // namespace engine
