#include "engine/logic/systems/unique/symbol_collector.h"

#include "engine/config/entities/relic_metadata.h"
#include "engine/config/game_metadata_controller.h"
#include "engine/logic/spin/game_board_controller.h"
#include "engine/logic/spin/game_logic.h"
#include "engine/logic/systems/base/component_events.h"
#include "engine/model/board/board.h"
#include "engine/model/board/entity_decorator.h"
#include "engine/model/entity/meta_components.h"
#include "engine/model/run/game.h"
#include "platform/core/description.h"
#include "platform/core/scratch_list.h"

namespace engine {

using platform::Ptr;

// ---- The symbol

bool SymbolCollectorSystem::IsTypeValid(const IGameSpinContext& context, const Component& component) {
  const IEntityDecorator& target = *context.Target();
  if (target.Components().Has<IdentifierWildCardComponent>(true)) return false;
  if (component.TargetEntities->Contains(context, target.TypeId())) return true;
  return component.AllowWildSymbols->Get(context) && target.Components().Has<WildSymbolCollectibleComponent>(true);
}

void SymbolCollectorSystem::TryActivateOnOther(IGameSpinContext& context, const Component& component) {
  if (!IsTypeValid(context, component) || !component.Reaches(context)) return;
  IEntityDecorator& collector = *context.Source();
  IEntityDecorator& target = *context.Target();

  const std::int32_t* const rarityBonus = component.RarityCollectionBonus.Find(target.EntityMetadata().Rarity);
  std::int32_t times = rarityBonus ? *rarityBonus : 1;
  if (const auto boost = target.Components().Get<CollectionCounterBoostComponent>(true)) {
    times += boost->ToAdd->Get(context);
  }
  std::int32_t increase = times * component.CounterIncrease->Get(context);
  increase += collector.Components().GetOrCreateState<Component::SymbolCollectorState>().CounterIncreaseBonus;

  const std::int32_t before = collector.WrappedEntity().Counter();
  RegisterComplexComponentEvent(context, component, Component::ComplexEventData{before, before + increase}, {target});
  context.Logic().AddToEntityCounter(context.CreateNewContext(collector, collector), increase,
                                     /*ignoreSpinInvestment=*/false);
  if (target.EntityMetadata().Type() != EntityType::Symbol) throw platform::Exception("Only symbols can be collected");
  context.Logic().Destroy(context, target);
}

void SymbolCollectorSystem::TryActivateOnPostSpin(IGameSpinContext& context, const Component& component) {
  const std::int32_t gain = component.ManaPerCounter->Get(context) * context.Source()->WrappedEntity().Counter();
  context.Logic().AddValueGain(context, gain, /*logInHistory=*/true);
}

void SymbolCollectorComponent::AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                                                   Ptr<const Object> source) const {
  BaseAdjacencyOptionalComponent::AssertSetupValidity(assert, container, source);
  assert.AssertIntegrity(ManaPerCounter, source, false);
  assert.AssertIntegrity(CounterIncrease, source, false);
  assert.AssertIntegrity(TargetEntities, source, false);
}

void SymbolCollectorComponent::Describe(platform::Description<SymbolCollectorComponent>& type) {
  type.Named("Varnhold.GameLogic.Logic.Components.Unique.SymbolCollectorComponent", "Varnhold.GameLogic")
      .Base<BaseAdjacencyOptionalComponent>()
      .Base<ICounterUp>()
      .Member<&SymbolCollectorComponent::AllowWildSymbols>("AllowWildSymbols")
      .Member<&SymbolCollectorComponent::TargetEntities>("TargetEntities")
      .Member<&SymbolCollectorComponent::CounterIncrease>("CounterIncrease")
      .Member<&SymbolCollectorComponent::RarityCollectionBonus>("RarityCollectionBonus")
      .Member<&SymbolCollectorComponent::ManaPerCounter>("ManaPerCounter");
}

void WildSymbolCollectibleComponent::Describe(platform::Description<WildSymbolCollectibleComponent>& type) {
  type.Named("Varnhold.GameLogic.Logic.Components.WildSymbolCollectibleComponent", "Varnhold.GameLogic")
      .Base<IGameComponent>();
}

void CollectionCounterBoostComponent::Describe(platform::Description<CollectionCounterBoostComponent>& type) {
  type.Named("Varnhold.GameLogic.Logic.Components.Counter.CollectionCounterBoostComponent", "Varnhold.GameLogic")
      .Base<IGameComponent>()
      .Member<&CollectionCounterBoostComponent::ToAdd>("ToAdd");
}

void SymbolCollectorCollectBonusSystem::PerformLogicOn(IGameSpinContext& context, IEntityDecorator& entity,
                                                       const Component& component) {
  auto& state = entity.Components().GetOrCreateState<SymbolCollectorComponent::SymbolCollectorState>();
  state.CounterIncreaseBonus += component.BonusAmount->Get(context);
}

void SymbolCollectorCollectBonusComponent::AssertMetadataInternal(IAssertTool& assert,
                                                                  Ptr<const IEntityMetadata> entity,
                                                                  Ptr<const Object> source) const {
  assert.HasComponent<SymbolCollectorComponent>(entity, source);
}

void SymbolCollectorCollectBonusComponent::Describe(platform::Description<SymbolCollectorCollectBonusComponent>& type) {
  type.Named("Varnhold.GameLogic.Logic.Components.Unique.SymbolCollectorCollectBonusComponent", "Varnhold.GameLogic")
      .Base<BaseOnAnyCreatedEntityComponent>()
      .Member<&SymbolCollectorCollectBonusComponent::BonusAmount>("BonusAmount");
}

// ---- The relic

void AutoSymbolCollectorSystem::TryActivateOnPostSpin(IGameSpinContext& context, const Component& component) {
  BaseEntity& relic = context.Source()->WrappedEntity();
  platform::ScratchList<InstanceId> collected;
  for (IEntityDecorator& symbol : context.Board()->CurrentSymbols()) {
    if (!component.TargetEntities->Contains(context, symbol.TypeId())) continue;
    collected.push_back(symbol.InstanceId());
    context.Logic().Destroy(context, symbol);
    relic.AddToCounter(1);
  }
  const std::int32_t gain = component.CoinsPerCounter->Get(context) * relic.Counter();
  context.Logic().AddValueGain(context, gain, /*logInHistory=*/true);
  RegisterComponentEvent(context, component, collected);
}

void AutoSymbolCollectorSystem::OnSignalReceived(const EntityPickedSignal& signal) {
  Inventory& inventory = signal.Context.Game()->Inventory;
  for (Relic& relic : inventory.GetRelics()) {
    const auto component = _content.GetRelicById(relic.TypeId())->Components->Get<Component>(true);
    if (!component) continue;
    const auto targets = component->TargetEntities->Get(signal.Context);
    platform::ScratchList<InstanceId> collected;
    for (const Symbol& symbol : inventory.GetSymbols()) {
      if (targets->Contains(symbol.TypeId())) collected.push_back(symbol.InstanceId);
    }
    for (; !collected.empty(); collected.pop_back()) {
      _boardController.RemoveSymbol(signal.Context, collected.back());
      relic.AddToCounter(1);
    }
  }
}

void AutoSymbolCollectorComponent::AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                                                       Ptr<const Object> source) const {
  BaseOutsideOfSpinComponent::AssertSetupValidity(assert, container, source);
  assert.AssertIntegrity(CoinsPerCounter, source, false);
  assert.AssertIntegrity(TargetEntities, source, false);
}

void AutoSymbolCollectorComponent::Describe(platform::Description<AutoSymbolCollectorComponent>& type) {
  type.Named("Varnhold.GameLogic.Logic.Components.Unique.AutoSymbolCollectorComponent", "Varnhold.GameLogic")
      .Base<BaseOutsideOfSpinComponent>()
      .Base<ICounterUp>()
      .Member<&AutoSymbolCollectorComponent::TargetEntities>("TargetEntities")
      .Member<&AutoSymbolCollectorComponent::CoinsPerCounter>("CoinsPerCounter");
}

}  // namespace engine
