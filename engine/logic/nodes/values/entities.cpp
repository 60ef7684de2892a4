/*
 * Checks and describes the providers that name an entity, and reads the type id of the source or
 * target of a spin.
 */
#include "engine/logic/nodes/values/entities.h"

#include "engine/model/board/entity_decorator.h"
#include "platform/core/description.h"

namespace engine {

using platform::Object;
using platform::Ptr;

void ConstantEntityProvider::AssertSetupValidity(IAssertTool& assert, IGameContainer&, Ptr<const Object> source) const {
  // Get returns Id untested, and a provider made without an argument holds the empty id, so a
  // wrong id has to be caught here.
  assert.ValidateEntityId(Id, "Constant entity provider has invalid ID.", source);
}

void ConstantEntityProvider::Describe(platform::Description<ConstantEntityProvider>& type) {
  type.Named("Varnhold.GameLogic.Logic.Nodes.ValueProviders.Entities.ConstantEntityProvider", "Varnhold.GameLogic")
      .Member<&ConstantEntityProvider::Id>("Id");
}

platform::Guid ContextEntityProvider::ExecuteInternal(IGameSpinContext& context) const {
  // Only the chosen side is read, so the other one may be absent.
  return (ReturnSource ? context.Source() : context.Target())->TypeId();
}

void ContextEntityProvider::Describe(platform::Description<ContextEntityProvider>& type) {
  type.Named("Varnhold.GameLogic.Logic.Nodes.ValueProviders.Entities.ContextEntityProvider", "Varnhold.GameLogic")
      .Member<&ContextEntityProvider::ReturnSource>("ReturnSource");
}

}  // namespace engine
