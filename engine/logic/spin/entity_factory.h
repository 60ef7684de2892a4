// Adds all new entities to a run's inventory, whether they are picked, bought, granted, spawned or copied.
//
// If an entity cannot be created, that is logged and nothing is returned. The returned entities live until the
// request's contexts are reclaimed.
#pragma once

#include "engine/model/entity/component.h"
#include "engine/model/entity/instance_id.h"

namespace engine {

class BaseEntity;
class ContentLockerHandler;
class GameMetadataController;
class GameSignalController;
class GameSpinContextProvider;
class IDebug;
class IEntityDecorator;
class IEntityMetadataReferences;
class IGameContext;
class IGameSpinContext;
struct PlayerRelicData;

// A run gets an entity with this component only once: it is not created while the run has one, and not offered again
// later.
class OnePerGameComponent final : public IGameComponent {
 public:
  static bool WasConsumed(const IGameContext& context, const platform::Guid& id);

  static void Describe(platform::Description<OnePerGameComponent>& type);
};

class EntityFactory {
 public:
  EntityFactory(GameMetadataController& content, IDebug& debug, GameSpinContextProvider& contexts,
                GameSignalController& signals, const ContentLockerHandler& lockers)
      : _content(content), _debug(debug), _contexts(contexts), _signals(signals), _lockers(lockers) {}

  // Runs the entity's OnCreated phase and sends a signal. Receivers may destroy or transform the entity at once.
  platform::Ptr<IEntityDecorator> Create(const IGameContext& context, const IEntityMetadataReferences& references);

  // Adds one of the player's own relics to the run. Runs its OnCreated phase, but sends no signal.
  IEntityDecorator& CreateInGameEquipment(const IGameContext& context, const PlayerRelicData& equipment);

  // Copies the booster, the upgrade and the counter. Runs no phase and sends no signal.
  platform::Ptr<IEntityDecorator> Duplicate(const IGameContext& context, InstanceId id);

  // Gives the entity an instance id if it has none. A symbol takes the place of an empty slot.
  IEntityDecorator& AddEntityToInventory(const IGameContext& context, IEntityDecorator& toAdd) const;

  // For an entity that must act although it is not on a board.
  IEntityDecorator& Wrap(BaseEntity& entity);
  IGameSpinContext& CreateContextOutsideOfSpin(const IGameContext& context, IEntityDecorator& entity);

 private:
  GameMetadataController& _content;
  IDebug& _debug;
  GameSpinContextProvider& _contexts;
  GameSignalController& _signals;
  const ContentLockerHandler& _lockers;
};

}  // namespace engine
