#include "engine/logic/systems/unique/copy_from_inventory.h"

#include <algorithm>
#include <ranges>
#include <set>

#include "engine/contracts/content.h"
#include "engine/logic/pickers/entity_pool.h"
#include "engine/logic/pickers/pick_builders.h"
#include "engine/logic/pickers/picker_luck.h"
#include "engine/logic/systems/base/component_events.h"
#include "engine/model/board/entity_decorator.h"
#include "engine/model/entity/meta_components.h"
#include "engine/model/run/game.h"
#include "engine/model/run/input_states.h"
#include "platform/core/description.h"

namespace engine {

using platform::Ptr;

namespace {

using InventoryPickerComponent = ChangeNextSymbolPickerToInventorySymbolPickerComponent;

// Returns nothing for a symbol that must not be copied or is missing in content.
Ptr<const IEntityMetadata> FindDuplicatable(const Symbol& symbol, const IGameMetadataController& content) {
  const Ptr<const IEntityMetadata> type = content.GetAnyEntityById(symbol.TypeId());
  return type && IsDuplicatable(*type) ? type : nullptr;
}

}  // namespace

void DuplicateSymbolFromInventorySystem::ActivateManually(IGameSpinContext& context,
                                                          const DuplicateSymbolFromInventoryComponent& component) {
  const auto choice = platform::Make<DuplicateSymbolInstanceInputState>();
  for (const Symbol& symbol : context.Game()->Inventory.GetSymbols()) {
    if (FindDuplicatable(symbol, _content)) choice->EntityIds.push_back(symbol.InstanceId);
  }
  if (choice->EntityIds.empty()) return;  // the run could not go on, because there would be no possible answer
  context.Game()->InputQueue.AddNewInputState(choice, /*isFirst=*/false);
  RegisterComponentEvent(context, component);
}

void ChangeNextSymbolPickerToInventorySymbolPickerSystem::TryActivateOnSelf(IGameSpinContext& context,
                                                                            const InventoryPickerComponent& component) {
  std::vector<platform::Guid> owned;
  for (const Symbol& symbol : context.Game()->Inventory.GetSymbols()) {
    const Ptr<const IEntityMetadata> type = FindDuplicatable(symbol, _content);
    if (type && type->Id != context.Source()->TypeId()) owned.push_back(type->Id);
  }
  // The pool contains a type as often as the run has it, but not at all if the run may get no more of it.
  const auto& pools = context.Container().GetInstance<EntityPoolController>();
  std::vector<platform::Guid> pool = pools.GetFilteredEntityPool(context, EntityType::Symbol, owned);
  if (pool.empty()) return;  // the next picker stays an ordinary one

  const std::set<platform::Guid> kinds(pool.begin(), pool.end());
  const auto rarities = kinds | std::views::transform([&](const platform::Guid& kind) {
                          return _content.GetAnyEntityById(kind)->Rarity;
                        });
  const RarityType lowest = std::ranges::min(rarities);
  // Each type is offered only once, and not if the stage still locks its rarity, unless that is the lowest one. More
  // places than this would be filled with symbols that the run doesn't have.
  const auto& luck = context.Container().GetInstance<PickerLuckModifiersController>();
  const auto offers = std::ranges::count_if(
      rarities, [&](RarityType rarity) { return rarity == lowest || !luck.IsLocked(*context.Game(), rarity); });
  auto picker = EntityPickEventMetadataBuilderFactory::CreateSymbolPicker(
      std::min(component.SymbolsInPick->Get(context), static_cast<std::int32_t>(offers)));
  picker.WithEntityPool(std::move(pool)).WithRarityGenerator(component.RarityChances).WithMinimumPickRarity(lowest);
  context.Container().GetInstance<ISymbolPickerQueue>().Enqueue(context, picker);
}

void InventoryPickerComponent::AssertSetupValidity(IAssertTool& assert, IGameContainer&,
                                                   Ptr<const Object> source) const {
  assert.IsNotNullOrEmpty(RarityChances, "Cannot be null", source);
  constexpr std::int32_t limit = EntityPickEventMetadata::MaxPickAmount;
  const auto constant = platform::As<const ConstantIntValueProvider>(SymbolsInPick);
  assert.IsTrue(!constant || constant->Value <= limit, "SymbolsInPick <= " + std::to_string(limit), source);
}

void DuplicateSymbolFromInventoryComponent::Describe(
    platform::Description<DuplicateSymbolFromInventoryComponent>& type) {
  type.Named("Varnhold.GameLogic.Logic.Components.Unique.DuplicateSymbolFromInventoryComponent", "Varnhold.GameLogic")
      .Base<IGameComponent>()
      .Base<IManuallyActivatedComponent>();
}

void InventoryPickerComponent::Describe(platform::Description<InventoryPickerComponent>& type) {
  type.Named("Varnhold.GameLogic.Logic.Components.Unique.ChangeNextSymbolPickerToInventorySymbolPickerComponent",
             "Varnhold.GameLogic")
      .Base<IGameComponent>()
      .Member<&InventoryPickerComponent::SymbolsInPick>("SymbolsInPick")
      .Member<&InventoryPickerComponent::RarityChances>("RarityChances");
}

}  // namespace engine
