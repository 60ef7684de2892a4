#include "engine/logic/modifiers/modifier_metadata.h"

#include "platform/core/description.h"

namespace engine {

using platform::Description;
using platform::Object;
using platform::Ptr;

void BaseGameModifierMetadata::AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                                                   Ptr<const Object> source) const {
  CreateModifier(SourceType::ConsecutiveLogins)->AssertSetupValidity(assert, container, source);
}

void BaseGameModifierMetadata::Describe(Description<BaseGameModifierMetadata>& type) {
  type.Member<&BaseGameModifierMetadata::Id>("Id");
}

}  // namespace engine
