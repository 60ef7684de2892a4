/*
 * Turns metadata references, a player's relics and existing symbols into entities of the run. Each
 * way builds the bare entity, wraps it in a decorator that the context provider keeps, and puts it
 * into the inventory, which makes sure that it has an id. OnCreated runs only after that, so
 * components already find the entity in the inventory; copies skip this phase.
 */
#include "engine/logic/spin/entity_factory.h"

#include "engine/config/entities/relic_metadata.h"
#include "engine/config/game_metadata_controller.h"
#include "engine/config/lockers/content_locker_handler.h"
#include "engine/contracts/signals.h"
#include "engine/foundations/signals.h"
#include "engine/logic/spin/entity_logic_decorator.h"
#include "engine/logic/spin/non_deal_game_logic.h"
#include "engine/model/context/spin_context.h"
#include "engine/model/player/player.h"
#include "engine/model/run/game.h"
#include "platform/core/description.h"

namespace engine {

using platform::Ptr;

namespace {

bool OwnsType(const Inventory& inventory, const platform::Guid& typeId) {
  for (const BaseEntity& entity : inventory.GetAllEntities(/*checkForInEffect=*/false)) {
    if (entity.TypeId() == typeId) return true;
  }
  return false;
}

}  // namespace

bool OnePerGameComponent::WasConsumed(const IGameContext& context, const platform::Guid& id) {
  const std::vector<platform::Guid>& consumed = context.Game()->PickerGameData.ConsumedEntityIds;
  return std::ranges::find(consumed, id) != consumed.end();
}

void OnePerGameComponent::Describe(platform::Description<OnePerGameComponent>& type) {
  type.Named("Varnhold.GameLogic.Logic.Components.Flags.OnePerGameComponent", "Varnhold.GameLogic")
      .Base<IGameComponent>();
}

Ptr<IEntityDecorator> EntityFactory::Create(const IGameContext& context, const IEntityMetadataReferences& references) {
  const platform::Guid& id = references.EntityId();
  const Ptr<const IEntityMetadata> metadata = _content.GetAnyEntityById(id);
  if (!metadata) {
    _debug.Log("[EntityFactory] can't find metadata with given ID. " + id.ToString(), DebugMessageType::Error);
    return nullptr;
  }
  // A lock doesn't stop the creation, it is only logged. For a type among the player's own relics,
  // not even that happens.
  if (const Player& player = *context.Player();
      !_lockers.IsUnlocked(*metadata, player) && !player.RelicData.Relics.Contains(id)) {
    _debug.Log("[EntityFactory] " + metadata->Name + " is locked", DebugMessageType::Warning);
  }
  // Must come before the new entity is added below, or it would be found as its own duplicate.
  if (metadata->GetComponents(false).Has<OnePerGameComponent>(true) && OwnsType(context.Game()->Inventory, id)) {
    _debug.Log("[EntityFactory] " + metadata->Name + " contains OnePerGameComponent and already exists in inventory",
               DebugMessageType::Error);
    return nullptr;
  }
  IEntityDecorator& entity = AddEntityToInventory(context, Wrap(*references.CreateNewEntity()));
  const Ptr<IGameSpinContext> spin = context.AsSpinContext();
  // During a spin the context comes from the current one; otherwise one with the logic for outside
  // of a deal is made. The entity is passed as both source and target.
  IGameSpinContext& creation =
      spin ? spin->CreateNewContext(entity, entity) : CreateContextOutsideOfSpin(context, entity);
  // TryActivate catches what components throw, so the signal below goes out even if this phase
  // fails.
  entity.TryActivate(ComponentLifecycleType::OnCreated, creation);
  _signals.SendSignal(EntityCreatedSignal{creation, entity});
  return entity;
}

IEntityDecorator& EntityFactory::CreateInGameEquipment(const IGameContext& context, const PlayerRelicData& equipment) {
  const auto relic = platform::Make<Relic>(RelicMetadataReferences(_content.GetRelicById(equipment.TypeId)->Id));
  relic->InEffect = equipment.IsInEffect;
  IEntityDecorator& entity = AddEntityToInventory(context, Wrap(*relic));
  entity.TryActivate(ComponentLifecycleType::OnCreated, CreateContextOutsideOfSpin(context, entity));
  return entity;
}

Ptr<IEntityDecorator> EntityFactory::Duplicate(const IGameContext& context, InstanceId id) {
  const Ptr<const Symbol> original = context.Game()->Inventory.GetSymbolByInstanceId(id);
  if (!original) {
    _debug.Log("Can't find symbol to duplicate in inventory", DebugMessageType::Error);
    return nullptr;
  }
  // The original's instance id is not copied, since the inventory looks symbols up by it.
  const auto copy = platform::Make<Symbol>(original->References);
  copy->SetCounter(original->Counter());
  copy->InEffect = original->InEffect;
  return AddEntityToInventory(context, Wrap(*copy));
}

IEntityDecorator& EntityFactory::AddEntityToInventory(const IGameContext& context, IEntityDecorator& toAdd) const {
  Inventory& inventory = context.Game()->Inventory;
  BaseEntity& entity = toAdd.WrappedEntity();
  if (entity.InstanceId <= 0) entity.InstanceId = inventory.GenerateNextInstanceId();
  if (const auto symbol = platform::As<Symbol>(entity)) {
    std::vector<platform::Ref<Symbol>>& slots = inventory.Symbols();
    // Only the first empty slot goes, and the symbol is appended at the end: [A, empty, B] becomes
    // [A, B, new]. The number of slots stays the same, but symbols behind the gap move forward by
    // one. Without an empty slot the list grows.
    if (const auto empty = std::ranges::find(slots, nullptr, &platform::Ref<Symbol>::Get); empty != slots.end()) {
      slots.erase(empty);
    }
    slots.emplace_back(symbol.Get());
  } else if (const auto relic = platform::As<Relic>(entity)) {
    inventory.Relics().emplace_back(relic.Get());
  }
  return toAdd;
}

// Each call makes a new decorator with its own record of finished phases, so wrapping an entity
// again lets it run a phase such as OnCreated a second time.
IEntityDecorator& EntityFactory::Wrap(BaseEntity& entity) {
  return _contexts.Keep(platform::Make<EntityLogicDecorator>(entity, _content));
}

IGameSpinContext& EntityFactory::CreateContextOutsideOfSpin(const IGameContext& context, IEntityDecorator& entity) {
  return _contexts.CreateNew(NonDealGameLogicController::Instance(), context.Game(), entity, entity, nullptr,
                             context.Player(), context.EventsContainer());
}

}  // namespace engine
