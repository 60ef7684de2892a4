// Items that may spawn something when it is their turn, and items that change this chance.
#pragma once

#include "engine/logic/nodes/values/arithmetic.h"
#include "engine/logic/systems/base/watcher.h"
#include "engine/model/primitives/constant_providers.h"

namespace engine {

class CreateEntityAction;
class IRandomProvider;

// Takes one draw in every spin, even if the chance is 0 or 1.
struct ChanceToSpawnComponent final : IGameComponent {
  platform::Ref<const IValueProvider<float>> ChanceToSpawn = Constant(0.1f);
  // May be absent; everything else still happens then.
  platform::Ref<const CreateEntityAction> SpawnAction;
  // Destroys the item before the spawn, so that the new symbol takes its cell.
  bool DestroySelf = false;

  void AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                           platform::Ptr<const platform::Object> source) const override;
  static void Describe(platform::Description<ChanceToSpawnComponent>& type);
};

// Lasts for one spin. If there are several such boosts, only the last one counts.
struct BoostSpawnChanceComponent final : BaseOnAnyCreatedEntityComponent {
  bool RequiresAdjacency = false;
  engine::MathLogicType MathLogicType = engine::MathLogicType::Add;
  // Evaluated on the spawner's turn with the spawner as the source, so it cannot be a relic's parameter.
  platform::Ref<const IValueProvider<float>> Amount;

  static void Describe(platform::Description<BoostSpawnChanceComponent>& type);

 private:
  void AssertMetadataInternal(IAssertTool& assert, platform::Ptr<const IEntityMetadata> entity,
                              platform::Ptr<const platform::Object> source) const override;
};

class ChanceToSpawnSystem final : public BaseGameSystem<ChanceToSpawnComponent, IActivateOnSelf> {
 public:
  explicit ChanceToSpawnSystem(IRandomProvider& random) : _random(random) {}

 private:
  void TryActivateOnSelf(IGameSpinContext& context, const ChanceToSpawnComponent& component) override;

  IRandomProvider& _random;
};

class BoostSpawnChanceSystem final : public OnAnyCreatedEntitySystem<BoostSpawnChanceComponent> {
  void PerformLogicOn(IGameSpinContext& context, IEntityDecorator& entity,
                      const BoostSpawnChanceComponent& component) override;
};

}  // namespace engine
