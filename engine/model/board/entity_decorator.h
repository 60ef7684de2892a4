// An entity for the length of one spin: where it stands, what is happening to it, and what its components remember.
// Made anew for every spin; the run's entity inside it stays.
#pragma once

#include <cstdint>

#include "engine/contracts/content.h"
#include "engine/model/board/cell.h"
#include "engine/model/entity/component_controller.h"
#include "engine/model/entity/entity.h"
#include "platform/core/ref.h"

namespace engine {

enum class SymbolStateType : std::int32_t;

class IEntityDecorator : public platform::UnsharedObject {
 public:
  IEntityDecorator(BaseEntity& wrappedEntity, platform::Ptr<const IEntityMetadata> entityMetadata,
                   const EntityGameComponentController& components)
      : _wrappedEntity(&wrappedEntity),
        _typeId(_wrappedEntity->TypeId()),
        _entityMetadata(entityMetadata),
        _components(&components) {}

  BaseEntity& WrappedEntity() const { return *_wrappedEntity; }
  engine::InstanceId InstanceId() const { return WrappedEntity().InstanceId; }
  const platform::Guid& TypeId() const { return _typeId; }
  // What stands in for an empty cell has no record, nor has an entity that content no longer knows.
  platform::Ptr<const IEntityMetadata> FindMetadata() const { return _entityMetadata; }
  const IEntityMetadata& EntityMetadata() const { return *_entityMetadata; }
  EntityGameComponentController& Components() { return _components; }
  const EntityGameComponentController& Components() const { return _components; }

  // The cell or relic slot that holds it, or held it last; part of the board. Absent for an entity that was never on
  // one.
  platform::Ptr<IBoardContainer> Container;
  SymbolStateType State{};
  // Another item has let those of its effects that allow it reach the whole board.
  bool AdjacencyRequirementRemoved = false;
  // What it was transformed into.
  platform::Ptr<IEntityDecorator> Successor;

  // Where it stands, for IBoardContainer::AreBeside().
  std::int32_t Spot() const { return Container ? Container->Spot() : IBoardContainer::SpotOfNobody(); }
  // Steps to the other on the board, -1 when either has no position. Neighbours are one step apart.
  std::int32_t GetDistance(platform::Ptr<const IEntityDecorator> other) const {
    if (!other || !Container || !other->Container) return -1;
    const auto here = Container->Position(), there = other->Container->Position();
    return here && there ? SimpleVector2Int::Distance(*here, *there) : -1;
  }
  bool IsAdjacentTo(platform::Ptr<const IEntityDecorator> other) const {
    return other && IBoardContainer::AreBeside(Spot(), other->Spot());
  }

  // Runs the entity through a phase, once at most for each phase and target.
  virtual void TryActivate(ComponentLifecycleType lifecycle, IGameSpinContext& context) = 0;

 private:
  platform::Ref<BaseEntity> _wrappedEntity;
  const platform::Guid& _typeId;  // the entity's own, which a transformation changes
  platform::Ptr<const IEntityMetadata> _entityMetadata;
  EntityGameComponentController _components;
};

}  // namespace engine
