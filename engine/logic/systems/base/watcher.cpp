/*
 * Walks the entities on the board and hands those that pass the filters to a callback, so that the
 * systems built on this component need not filter for themselves. The group may be tested twice:
 * first in its constant form, if it has one, and then with the spin's context, which decides. The
 * setup check resolves the same group without a spin, to choose the entities whose metadata a
 * subclass may inspect.
 */
#include "engine/logic/systems/base/watcher.h"

#include "engine/config/game_metadata_controller.h"
#include "engine/model/board/board.h"
#include "engine/model/board/entity_decorator.h"
#include "engine/model/context/game_context.h"
#include "platform/core/description.h"

namespace engine {

using platform::Ptr;

void BaseOnAnyCreatedEntityComponent::ForEachWatchedEntity(IGameSpinContext& context,
                                                           platform::FunctionRef<void(IEntityDecorator&)> act) const {
  // Null, whether for a missing group or for one without a constant form, turns the quick check
  // off.
  const Ptr<const EntityGroup> members = ToActivatedOn ? ToActivatedOn->Constant() : nullptr;
  for (IEntityDecorator& entity : context.Board()->CurrentEntities()) {
    // Most entities are not in the group, and this quick check skips them.
    if (members && !members->Contains(entity.TypeId()) && !context.Board()->PassesForOthers(entity)) continue;
    if (!entity.WrappedEntity().InEffect) continue;
    // The group test is inside the try too, so that an error in it costs one entity and not the
    // rest of the walk.
    try {
      if (!ToActivatedOn || ToActivatedOn->Contains(context, entity.TypeId())) act(entity);
    } catch (...) {
      LogEntityError(context, *this, entity);
    }
  }
}

void BaseOnAnyCreatedEntityComponent::AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                                                          Ptr<const Object> source) const {
  assert.AssertIntegrity(ToActivatedOn, source, true);
  const auto& content = container.GetInstance<GameMetadataController>();
  const auto group = ToActivatedOn ? ToActivatedOn->Get(GameContext(container, nullptr, nullptr, nullptr)) : nullptr;
  // An empty group is handled like an absent one: the check then covers all entities of the
  // content.
  if (group && !group->GetAllEntityIds().IsEmpty()) {
    for (const platform::Guid& id : group->GetAllEntityIds()) {
      AssertMetadataInternal(assert, content.GetAnyEntityById(id), this);
    }
  } else {
    for (const auto& [id, entity] : content.AllEntities()) AssertMetadataInternal(assert, entity, entity);
  }
}

void BaseOnAnyCreatedEntityComponent::Describe(platform::Description<BaseOnAnyCreatedEntityComponent>& type) {
  type.Base<IGameComponent>().Member<&BaseOnAnyCreatedEntityComponent::ToActivatedOn>("ToActivatedOn");
}

}  // namespace engine
