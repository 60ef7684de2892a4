// Wraps an entity of the run for one spin, with its place on the board, its state and the data of its components. Each
// spin creates new wrappers; the entity inside belongs to the run.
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
  // Absent for the stand-in of an empty cell, and for an entity that is missing in content.
  platform::Ptr<const IEntityMetadata> FindMetadata() const { return _entityMetadata; }
  const IEntityMetadata& EntityMetadata() const { return *_entityMetadata; }
  EntityGameComponentController& Components() { return _components; }
  const EntityGameComponentController& Components() const { return _components; }

  // The cell or relic slot that holds the entity, or held it last. It belongs to the board. Absent for an entity that
  // was never on a board.
  platform::Ptr<IBoardContainer> Container;
  SymbolStateType State{};
  // True if another item has removed the limit to neighbours. It applies only to effects that allow this.
  bool AdjacencyRequirementRemoved = false;
  // The entity that this one was transformed into.
  platform::Ptr<IEntityDecorator> Successor;

  // The position as a number for IBoardContainer::AreBeside().
  std::int32_t Spot() const { return Container ? Container->Spot() : IBoardContainer::SpotOfNobody(); }
  // The number of steps to the other entity on the board, or -1 if one of them has no position. Neighbours are one step
  // apart.
  std::int32_t GetDistance(platform::Ptr<const IEntityDecorator> other) const {
    if (!other || !Container || !other->Container) return -1;
    const auto here = Container->Position(), there = other->Container->Position();
    return here && there ? SimpleVector2Int::Distance(*here, *there) : -1;
  }
  bool IsAdjacentTo(platform::Ptr<const IEntityDecorator> other) const {
    return other && IBoardContainer::AreBeside(Spot(), other->Spot());
  }

  // Runs the entity's components in a phase, at most once for each phase and target.
  virtual void TryActivate(ComponentLifecycleType lifecycle, IGameSpinContext& context) = 0;

 private:
  platform::Ref<BaseEntity> _wrappedEntity;
  const platform::Guid& _typeId;  // refers to the entity's own id, which changes when it is transformed
  platform::Ptr<const IEntityMetadata> _entityMetadata;
  EntityGameComponentController _components;
};

}  // namespace engine
