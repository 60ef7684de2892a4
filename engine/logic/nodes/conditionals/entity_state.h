// What the target is, and what has happened to it. Those that don't say otherwise throw where there is no target.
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

// False where the provider names no rarity.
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

// True without a target.
struct IsEmptyCellCheck final : BaseConditional {
  bool ExecuteInternal(IGameSpinContext& context) const override;
  static void Describe(platform::Description<IsEmptyCellCheck>& type);
};

// A symbol that has an upgrade and has not had it yet. False without a target.
struct IsUpgradeableConditional final : BaseConditional {
  bool ExecuteInternal(IGameSpinContext& context) const override;
  static void Describe(platform::Description<IsUpgradeableConditional>& type);
};

struct WasActivatedConditional final : BaseConditional {
  bool ExecuteInternal(IGameSpinContext& context) const override;
  static void Describe(platform::Description<WasActivatedConditional>& type);
};

// Of the source, unlike the others. Merging counts, and so does having no source.
struct IsBeingDestroyedConditional final : BaseConditional {
  bool ExecuteInternal(IGameSpinContext& context) const override;
  static void Describe(platform::Description<IsBeingDestroyedConditional>& type);
};

}  // namespace engine
