// What an animation needs: the items that take part, and the event that it shows.
#pragma once

#include <optional>
#include <string>
#include <vector>

#include "engine/model/entity/instance_id.h"
#include "engine/model/enumerations/entity_types.h"
#include "engine/model/enumerations/reward_types.h"
#include "platform/core/weak.h"
#include "platform/drawing/geometry.h"

namespace engine {
struct IGameEvent;
}

namespace platform {
class Animator;
class Image;
class Label;
class Node;
}  // namespace platform

namespace client {

class AudioClipFxPack;
class AudioLinkManager;
class BaseItem;
class EffectsController;
class EmptySlotItem;
class IBoardRewardFlights;
class IRelicPanelController;
class ItemContainerHideForSymbolAnimation;
class SlotItem;
class SlotItemsController;
class SlotMachine;
class SpinContext;

// A symbol, a relic or an empty cell, with the place to which it returns after animations.
class AnimatedEntity {
 public:
  explicit AnimatedEntity(BaseItem& item);
  explicit AnimatedEntity(EmptySlotItem& emptySlot);

  // True when the view has been destroyed or reused for another item. Then nothing more is played on it.
  bool IsGone() const;
  platform::Node& Transform() const { return *_node; }
  platform::Animator& EntityAnimator() const { return *_animator; }
  // Absent for an empty cell.
  platform::Ptr<BaseItem> Item() const { return _item; }
  // Absent for an empty cell and for a relic.
  platform::Ptr<client::SlotItem> SlotItem() const;
  std::string ToString() const;

  engine::InstanceId InstanceId;
  engine::EntityType EntityType = engine::EntityType::Symbol;
  platform::Vector2 OriginalPosition;
  platform::Weak<platform::Node> OriginalParent;
  // Effects are authored for the cells of a 3 by 3 board. This factor scales them to the present cells.
  float ScaleChangeFrom3X3Board;

 private:
  AnimatedEntity(platform::Node& node, platform::Animator& animator);

  platform::Weak<platform::Node> _node;
  platform::Weak<platform::Animator> _animator;
  platform::Weak<BaseItem> _item;
  std::optional<std::uint64_t> _use;
};

// The parts of the run that animations use. Each run's scope has one.
struct AnimationStage {
  AnimationStage(client::SpinContext& spinContext, client::SlotMachine& slotMachine,
                 client::SlotItemsController& slotItemsController, client::EffectsController& effectsController,
                 client::AudioLinkManager& audioLinkManager, ItemContainerHideForSymbolAnimation& itemContainer,
                 platform::Ptr<IRelicPanelController> relicPanel, platform::Ptr<IBoardRewardFlights> rewardFlights);

  // Finds a symbol or a relic. Empty if it isn't visible.
  std::optional<AnimatedEntity> Find(engine::InstanceId id) const;

  client::SpinContext& SpinContext;
  client::SlotMachine& SlotMachine;
  client::SlotItemsController& SlotItemsController;
  client::EffectsController& EffectsController;
  client::AudioLinkManager& AudioLinkManager;
  ItemContainerHideForSymbolAnimation& ItemContainer;
  platform::Ptr<IRelicPanelController> RelicPanel;
  platform::Ptr<IBoardRewardFlights> RewardFlights;
};

// Each event has one context, which all of its animations share.
struct AnimationContext final : platform::Object {
  explicit AnimationContext(const AnimationStage& stage, platform::Ref<const engine::IGameEvent> event = nullptr,
                            platform::Ptr<const AudioClipFxPack> audio = nullptr);
  ~AnimationContext() override;

  const AnimationStage& Stage;
  const platform::Ref<const engine::IGameEvent> CurrentHandlingEvent;  // absent outside of a spin
  const platform::Ptr<const AudioClipFxPack> Audio;                    // for sound leaves without a sound of their own
  // The board-wide animations after this one leave out these items.
  std::vector<engine::InstanceId> DisableGlobalPostAnimation;
};

// The number of an event, for leaves that show it or pay it out.
struct EventData {
  float Value = 0;
  std::optional<engine::MetaGameResourceType> Resource = {};
};
std::optional<EventData> GetDataFromEvent(platform::Ptr<const engine::IGameEvent> event);

}  // namespace client
