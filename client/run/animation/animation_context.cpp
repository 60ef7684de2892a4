/*
 * Ties animations to the views they act on and to the event they show. An AnimatedEntity records a
 * view's placement when it is built, so that leaves can move the view and later bring it back, and
 * IsGone tells them after a wait whether it is still the same item. AnimationStage::Find builds
 * such entities from instance ids, looking among the symbols first and then among the relics.
 * GetDataFromEvent reduces the various kinds of event to one number.
 */
#include "client/run/animation/animation_context.h"

#include <cmath>

#include "client/contracts/run/board_surroundings.h"
#include "client/integration/mirrors/spin_context.h"
#include "client/run/animation/complex_events.h"
#include "client/run/board/slot_items_controller.h"
#include "client/run/board/slot_machine.h"
#include "client/run/items/slot_item.h"
#include "client/run/items/special_item.h"
#include "engine/logic/systems/unique/meta_resource_reward.h"
#include "engine/logic/systems/unique/symbol_collector.h"
#include "platform/core/log.h"
#include "platform/motion/animator.h"
#include "platform/text/format.h"

namespace client {

using namespace platform;

// Reads position, parent and scale at this moment, so a view that is already displaced records the
// displaced values. The scale is the node's width in the world divided by the reference width: a
// cell half as wide gives 0.5.
AnimatedEntity::AnimatedEntity(Node& node, Animator& animator)
    : OriginalPosition(node.Position()),
      OriginalParent(node.Parent()),
      ScaleChangeFrom3X3Board(node.Size().X * node.WorldScale().X / client::SlotItem::LocalCornersWidthWhen3X3),
      _node(node),
      _animator(animator) {}

AnimatedEntity::AnimatedEntity(BaseItem& item) : AnimatedEntity(item.GetNode(), item.Animator()) {
  InstanceId = item.InstanceId();
  EntityType = Is<client::SlotItem>(item) ? engine::EntityType::Symbol : engine::EntityType::Relic;
  _item = item;
  _use = item.Use();
}

AnimatedEntity::AnimatedEntity(EmptySlotItem& emptySlot) : AnimatedEntity(emptySlot.GetNode(), emptySlot.Animator()) {}

// A view made from an item is gone once the item's use number differs from the one recorded: built
// at use 4 and reused at 5, it is gone although its node still exists. An empty slot has no use
// number and is gone when its node is inactive. The node is tested first, so nothing is read
// through a destroyed one.
bool AnimatedEntity::IsGone() const { return !_node || (_use ? _item->Use() != *_use : !_node->IsActiveSelf()); }

Ptr<SlotItem> AnimatedEntity::SlotItem() const { return As<client::SlotItem>(Item()); }

std::string AnimatedEntity::ToString() const {
  return Format("{0} ({1}) {2}", _item ? _item->Name() : "", InstanceId.ToString(), "AnimatedEntity");
}

AnimationStage::AnimationStage(client::SpinContext& spinContext, client::SlotMachine& slotMachine,
                               client::SlotItemsController& slotItemsController,
                               client::EffectsController& effectsController, client::AudioLinkManager& audioLinkManager,
                               ItemContainerHideForSymbolAnimation& itemContainer,
                               Ptr<IRelicPanelController> relicPanel, Ptr<IBoardRewardFlights> rewardFlights)
    : SpinContext(spinContext),
      SlotMachine(slotMachine),
      SlotItemsController(slotItemsController),
      EffectsController(effectsController),
      AudioLinkManager(audioLinkManager),
      ItemContainer(itemContainer),
      RelicPanel(relicPanel),
      RewardFlights(rewardFlights) {}

std::optional<AnimatedEntity> AnimationStage::Find(engine::InstanceId id) const {
  if (const Ptr<SlotItem> symbol = SlotItemsController.Get(id); symbol && symbol->Coordinate()) {
    AnimatedEntity entity(*symbol);
    // Takes the cell as the parent, because an earlier animation may have lifted the symbol above the reels.
    Node& home = SlotMachine.GetSlotItemByIndexPosition(*symbol->Coordinate()).Container();
    entity.OriginalParent = home;
    // Replaced together with the parent, because the constructor read both from wherever the
    // symbol is now.
    entity.OriginalPosition = home.Position();
    return entity;
  }
  // Also reached by a symbol that has no coordinate. The panel may be null, and then the result is
  // empty.
  const Ptr<SpecialItem> relic = RelicPanel ? RelicPanel->GetSpecialItemIfExist(id) : nullptr;
  return relic ? std::optional(AnimatedEntity(*relic)) : std::nullopt;
}

AnimationContext::AnimationContext(const AnimationStage& stage, Ref<const engine::IGameEvent> event,
                                   Ptr<const AudioClipFxPack> audio)
    : Stage(stage), CurrentHandlingEvent(std::move(event)), Audio(audio) {}

AnimationContext::~AnimationContext() = default;

// The first match wins: the event's own type is tried before its extra data. An event that fits no
// case gives an empty result without a log entry.
std::optional<EventData> GetDataFromEvent(Ptr<const engine::IGameEvent> event) {
  using namespace engine;
  const auto just = [](auto number) { return EventData{static_cast<float>(number)}; };
  if (const auto added = As<const CellValueChangedEvent>(event)) return just(added->Delta());
  if (const auto multiplied = As<const CellMultipliedEvent>(event)) return just(std::trunc(multiplied->Multiplier));
  if (const auto counted = As<const CounterChangedEvent>(event)) {
    // Signed, so a counter that falls from 5 to 3 gives -2.
    return just(counted->NewCounterValue - counted->OldCounterValue);
  }
  if (const auto luck = As<const LuckIncreasedByEntityEvent>(event)) return just(luck->IncreasedBy);
  if (const auto number = ExtraDataOf<float>(event)) return just(*number);
  if (const auto number = ExtraDataOf<std::int32_t>(event)) return just(*number);
  if (const auto reward = ExtraDataOf<MetaGameResourceRewardComponent::ComplexEventData>(event)) {
    return EventData{static_cast<float>(reward->Amount), reward->ResourceType};
  }
  if (const auto collected = ExtraDataOf<SymbolCollectorComponent::ComplexEventData>(event)) {
    return just(collected->CounterAfter - collected->CounterBefore);
  }
  if (const auto cell = ExtraDataOf<CellPatternData>(event)) {
    // Takes the number of the first related event that has one, in list order. If the first has
    // none and the second adds 3 to a cell, the result is 3. The call is recursive, so a related
    // event may itself carry cell data.
    for (const Ref<const IGameEvent>& related : cell->RelatedEvents) {
      if (const std::optional<EventData> data = GetDataFromEvent(related)) return data;
    }
    Log::Error(Format("Unable to find related event for {0} {1}", event->ToString(), cell->RelatedEvents.size()));
  }
  return std::nullopt;
}

}  // namespace client
