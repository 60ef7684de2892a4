// Gives symbols an ability for as long as the item is there: each of them multiplies certain symbols around it, or in
// its row. The item counts as the source of the multiplication.
#pragma once

#include "engine/logic/systems/base/game_system.h"
#include "engine/model/entity/entity_group.h"
#include "platform/core/scratch_list.h"

namespace engine {

class Board;
class IBoardContainer;

class BaseInjectToTypeComponent : public IGameComponent {
 public:
  platform::Ref<const IEntityGroupProvider> TargetToInject;   // the symbols that get the ability
  platform::Ref<const IEntityGroupProvider> AffectedSymbols;  // the symbols that are multiplied
  platform::Ref<const IValueProvider<float>> Multiplier;

  // Called with the item as the context's source, and a symbol that may get the ability as its target.
  void Inject(IGameSpinContext& context) const;

  void AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                           platform::Ptr<const platform::Object> source) const override;
  static void Describe(platform::Description<BaseInjectToTypeComponent>& type);

 protected:
  using Entities = platform::ScratchList<platform::Ptr<IEntityDecorator>>;

  // The entities that a symbol in that cell reaches.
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
