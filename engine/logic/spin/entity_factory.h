// The one way into a run's inventory, for whatever is picked, bought, granted, spawned or copied.
//
// What cannot be created is logged, and the answer is absent. The entities in the answers are lent until the request's
// contexts are reclaimed.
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

// A run gets an entity with this once: it is not created while the run has one, and not offered after it had one.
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

  // Runs the entity's OnCreated phase and announces it. Those who listen may destroy or transform it at once.
  platform::Ptr<IEntityDecorator> Create(const IGameContext& context, const IEntityMetadataReferences& references);

  // Brings one of the player's own relics into the run; runs its OnCreated phase and announces nothing.
  IEntityDecorator& CreateInGameEquipment(const IGameContext& context, const PlayerRelicData& equipment);

  // With the same booster, upgrade and counter; no phase runs and nothing is announced.
  platform::Ptr<IEntityDecorator> Duplicate(const IGameContext& context, InstanceId id);

  // Numbers the entity if it is new. A symbol uses up an empty slot.
  IEntityDecorator& AddEntityToInventory(const IGameContext& context, IEntityDecorator& toAdd) const;

  // For an entity that is to act though it is on no board.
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
