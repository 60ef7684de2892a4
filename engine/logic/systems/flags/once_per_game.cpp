/*
 * Appends the type id of a newly created entity to the game's consumed ids, without looking for
 * duplicates.
 */
#include "engine/logic/systems/flags/once_per_game.h"

#include "engine/model/board/entity_decorator.h"
#include "engine/model/run/game.h"

namespace engine {

void OncePerGameSystem::TryActivateOnCreated(IGameSpinContext& context, const OnePerGameComponent&) {
  context.Game()->PickerGameData.ConsumedEntityIds.push_back(context.Source()->TypeId());
}

}  // namespace engine
