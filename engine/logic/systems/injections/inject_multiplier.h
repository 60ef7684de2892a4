// Lends symbols a gift that they don't have: while the item is there, each of them multiplies certain symbols around
// it, or in its row. The multiplication counts as the item's.
#pragma once

#include "engine/logic/systems/base/game_system.h"
#include "engine/model/entity/entity_group.h"
#include "platform/core/scratch_list.h"

namespace engine {

class Board;
class IBoardContainer;

class BaseInjectToTypeComponent : public IGameComponent {
 public:
  platform::Ref<const IEntityGroupProvider> TargetToInject;   // who gets the gift
  platform::Ref<const IEntityGroupProvider> AffectedSymbols;  // who is multiplied
  platform::Ref<const IValueProvider<float>> Multiplier;

  // The context's source meets its target.
  void Inject(IGameSpinContext& context) const;

  void AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                           platform::Ptr<const platform::Object> source) const override;
  static void Describe(platform::Description<BaseInjectToTypeComponent>& type);

 protected:
  using Entities = platform::ScratchList<platform::Ptr<IEntityDecorator>>;

  // Whom a symbol in that cell reaches.
  virtual Entities GetTargetCellEntities(Board& board, const IBoardContainer& cell) const = 0;
};

class InjectAdjacentMultiplicationToTypeComponent final : public BaseInjectToTypeComponent {
 public:
  static void Describe(platform::Description<InjectAdjacentMultiplicationToTypeComponent>& type);

 private:
  Entities GetTargetCellEntities(Board& board, const IBoardContainer& cell) const override;
};

class InjectRowMultiplierToTypeComponent final : public BaseInjectToTypeComponent {
 public:
  static void Describe(platform::Description<InjectRowMultiplierToTypeComponent>& type);

 private:
  Entities GetTargetCellEntities(Board& board, const IBoardContainer& cell) const override;
};

template <class T>
class BaseInjectionToTypeSystem final : public BaseGameSystem<T, IActivateOnOther> {
  void TryActivateOnOther(IGameSpinContext& context, const T& component) override { component.Inject(context); }
};

using InjectAdjacentMultiplierToTypeSystem = BaseInjectionToTypeSystem<InjectAdjacentMultiplicationToTypeComponent>;
using InjectRowMultiplierToTypeSystem = BaseInjectionToTypeSystem<InjectRowMultiplierToTypeComponent>;

}  // namespace engine
