#include "engine/logic/modifiers/exclude_from_entity_pick_pool.h"

#include "platform/core/description.h"

namespace engine {

using platform::Guid;
using platform::Object;
using platform::Ptr;

void ExcludeFromEntityPickPoolModifier::AssertSetupValidity(IAssertTool& assert, IGameContainer&,
                                                            Ptr<const Object> source) const {
  assert.AssertIntegrity(ExcludedEntities, source, false);
}

void ExcludeFromEntityPickPoolModifier::Describe(platform::Description<ExcludeFromEntityPickPoolModifier>& type) {
  type.Named("Varnhold.GameLogic.Logic.Modifiers.ExcludeFromEntityPickPoolModifier", "Varnhold.GameLogic")
      .Base<IGameModifier>()
      .Member<&ExcludeFromEntityPickPoolModifier::ExcludedEntities>("ExcludedEntities");
}

void ExcludeFromEntityPickPoolModifierHandler::OnModifierAdded(const IGameContext& context,
                                                               const ExcludeFromEntityPickPoolModifier& modifier) {
  const auto group = modifier.ExcludedEntities->Get(context);
  for (const Guid& id : group->GetAllEntityIds()) context.Game()->PickerGameData.ExcludedFromEntityPool.Add(id);
}

void ExcludeFromEntityPickPoolModifierHandler::OnModifierRemoved(const IGameContext& context,
                                                                 const ExcludeFromEntityPickPoolModifier& modifier) {
  const auto group = modifier.ExcludedEntities->Get(context);
  for (const Guid& id : group->GetAllEntityIds()) context.Game()->PickerGameData.ExcludedFromEntityPool.Remove(id);
}

}  // namespace engine
