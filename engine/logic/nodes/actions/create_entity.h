// Actions that bring new symbols into the run.
#pragma once

#include "engine/config/entities/booster_pack.h"
#include "engine/logic/nodes/actions/action.h"
#include "engine/logic/nodes/values/entities.h"
#include "engine/model/primitives/constant_providers.h"
#include "platform/core/enumeration.h"

namespace engine {

class SymbolMetadataReferences;

// Creates symbols; the first one goes into the target's cell if that is empty. The condition is evaluated once for the
// whole action, and again for each new symbol before the sub-actions run on it with the old target as their source. The
// action reports success when it has created as many symbols as were asked for, even if that is none.
class CreateEntityAction final : public BaseSpinActionContainer {
 public:
  // How many of the possible symbols the player must have unlocked. The drawn symbol itself is not checked again.
  enum class EligibilityType : std::int32_t { AllUnlocked, AnyUnlocked };
  friend constexpr auto ValuesOf(EligibilityType) {
    return platform::Enumeration<EligibilityType::AllUnlocked, EligibilityType::AnyUnlocked>;
  }

  // Evaluated again before each creation.
  platform::Ref<const IValueProvider<std::int32_t>> AmountToSpawn = Constant(1);
  platform::Ref<const IEntityProvider> ToSpawnProvider;
  EligibilityType Eligibility = EligibilityType::AllUnlocked;
  platform::Ref<const IBoosterIdProvider> OptionalBoosterIdProvider;
  // Evaluated only for symbols that have an upgrade.
  platform::Ref<const IValueProvider<bool>> IsUpdated = Constant(false);

  bool IsActionEligible(const IGameContext& context) const override;

  void AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                           platform::Ptr<const platform::Object> source) const override;
  static void Describe(platform::Description<CreateEntityAction>& type);

 private:
  bool TryExecuteInternal(IGameSpinContext& context) const override;
  SymbolMetadataReferences DrawSymbol(const IGameContext& context) const;
};

// Creates another copy of a random symbol that the run owns, may have twice, and doesn't have on the board. For events
// and modifiers only: if there is a target, it does nothing.
class SpawnSymbolFromInventory final : public BaseSpinAction {
 public:
  static void Describe(platform::Description<SpawnSymbolFromInventory>& type);

 private:
  bool TryExecuteInternal(IGameSpinContext& context) const override;
};

}  // namespace engine
