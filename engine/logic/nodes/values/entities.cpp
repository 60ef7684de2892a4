#include "engine/logic/nodes/values/entities.h"

#include "platform/description.h"

namespace engine {

using platform::Object;
using platform::Ptr;

void ConstantEntityProvider::AssertSetupValidity(IAssertTool& assert, IGameContainer&, Ptr<const Object> source) const {
  assert.ValidateEntityId(Id, "Constant entity provider has invalid ID.", source);
}

void ConstantEntityProvider::Describe(platform::Description<ConstantEntityProvider>& type) {
  type.Named("Varnhold.GameLogic.Logic.Nodes.ValueProviders.Entities.ConstantEntityProvider", "Varnhold.GameLogic")
      .Member<&ConstantEntityProvider::Id>("Id");
}

}  // namespace engine
