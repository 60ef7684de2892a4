// Items that collect symbols, count them, and pay for their count in every spin: a symbol that collects on the board,
// and a relic that collects everywhere.
#pragma once

#include "engine/contracts/signals.h"
#include "engine/foundations/signals.h"
#include "engine/logic/systems/base/adjacency.h"
#include "engine/logic/systems/base/game_system.h"
#include "engine/logic/systems/base/watcher.h"
#include "engine/model/entity/component_controller.h"
#include "engine/model/entity/component_kinds.h"
#include "engine/model/entity/entity_group.h"
#include "engine/model/primitives/constant_providers.h"

namespace engine {

class GameBoardController;
class GameMetadataController;

// ---- The symbol

struct SymbolCollectorComponent final : BaseAdjacencyOptionalComponent, ICounterUp {
  struct SymbolCollectorState final : IComponentState {
    std::int32_t CounterIncreaseBonus = 0;
  };
  // The data of the event that it has collected something, for a stake of 1.
  struct ComplexEventData {
    std::int32_t CounterBefore;
    std::int32_t CounterAfter;
  };

  platform::Ref<const IValueProvider<bool>> AllowWildSymbols = Constant(true);
  platform::Ref<const IEntityGroupProvider> TargetEntities;
  platform::Ref<const IValueProvider<std::int32_t>> CounterIncrease;
  // How many times a symbol of each rarity counts. Rarities that are not listed count once.
  platform::OrderedMap<RarityType, std::int32_t> RarityCollectionBonus;
  platform::Ref<const IValueProvider<std::int32_t>> ManaPerCounter = Constant(1);

  void AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                           platform::Ptr<const platform::Object> source) const override;
  static void Describe(platform::Description<SymbolCollectorComponent>& type);
};

class SymbolCollectorSystem final
    : public BaseGameSystem<SymbolCollectorComponent, IActivateOnOther, IActivateOnPostSpin> {
  bool ReachesNeighborsOnly(const Component& component) const override { return component.RequiresAdjacency; }
  void TryActivateOnOther(IGameSpinContext& context, const Component& component) override;
  void TryActivateOnPostSpin(IGameSpinContext& context, const Component& component) override;
  static bool IsTypeValid(const IGameSpinContext& context, const Component& component);
};

// All collectors that allow wild symbols can collect this symbol.
struct WildSymbolCollectibleComponent final : IGameComponent {
  static void Describe(platform::Description<WildSymbolCollectibleComponent>& type);
};

// Adds to the number of times that the symbol counts when it is collected.
struct CollectionCounterBoostComponent final : IGameComponent {
  platform::Ref<const IValueProvider<std::int32_t>> ToAdd;

  static void Describe(platform::Description<CollectionCounterBoostComponent>& type);
};

// Collectors count this much more for each symbol that they collect.
struct SymbolCollectorCollectBonusComponent final : BaseOnAnyCreatedEntityComponent {
  platform::Ref<const IValueProvider<std::int32_t>> BonusAmount = Constant(1);

  static void Describe(platform::Description<SymbolCollectorCollectBonusComponent>& type);

 private:
  void AssertMetadataInternal(IAssertTool& assert, platform::Ptr<const IEntityMetadata> entity,
                              platform::Ptr<const platform::Object> source) const override;
};

class SymbolCollectorCollectBonusSystem final : public OnAnyCreatedEntitySystem<SymbolCollectorCollectBonusComponent> {
  void PerformLogicOn(IGameSpinContext& context, IEntityDecorator& entity, const Component& component) override;
};

// ---- The relic

// Collects symbols from the board after every spin, and from the inventory after every picker.
struct AutoSymbolCollectorComponent final : BaseOutsideOfSpinComponent, ICounterUp {
  platform::Ref<const IEntityGroupProvider> TargetEntities;
  platform::Ref<const IValueProvider<std::int32_t>> CoinsPerCounter = Constant(1);

  void AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                           platform::Ptr<const platform::Object> source) const override;
  static void Describe(platform::Description<AutoSymbolCollectorComponent>& type);
};

class AutoSymbolCollectorSystem final : public BaseGameSystem<AutoSymbolCollectorComponent, IActivateOnPostSpin>,
                                        public Receives<EntityPickedSignal> {
 public:
  AutoSymbolCollectorSystem(const GameMetadataController& content, const GameBoardController& boardController)
      : _content(content), _boardController(boardController) {}

 private:
  void TryActivateOnPostSpin(IGameSpinContext& context, const Component& component) override;
  void OnSignalReceived(const EntityPickedSignal& signal) override;

  const GameMetadataController& _content;
  const GameBoardController& _boardController;
};

}  // namespace engine
