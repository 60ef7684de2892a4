/*
 * Validates where a component for use between spins is placed: its entity must be of a kind listed
 * in CompatibleWith, and that list must not contain symbols.
 */
#include "engine/model/entity/component_kinds.h"

#include <fmt/format.h>

#include "engine/contracts/content.h"
#include "platform/core/description.h"
#include "platform/core/type_name.h"

namespace engine {

void BaseOutsideOfSpinComponent::AssertSetupValidity(IAssertTool& assert, IGameContainer&,
                                                     platform::Ptr<const platform::Object> source) const {
  // Takes the name of the concrete class, so that messages point to the actual component although
  // the check is written once in the base.
  const std::string name = platform::ShortTypeName(typeid(*this));
  const auto entity = platform::As<const IEntityMetadata>(source);
  assert.IsNotNull(entity, "component can only be placed on an entity", nullptr);
  assert.IsFalse(CompatibleWith.Contains(EntityType::Symbol),
                 fmt::format("[{}] CompatibleWith can't contain symbol", name), nullptr);
  // The names serve only the message below. They are put together even if the check passes,
  // because arguments are evaluated before the call.
  std::vector<std::string> types;
  for (const EntityType type : CompatibleWith) types.push_back(platform::ToString(type));
  assert.IsTrue(CompatibleWith.Contains(entity->Type()),
                fmt::format("[{}] can only be used on {}", name, fmt::join(types, ",")), nullptr);
}

void BaseOutsideOfSpinComponent::Describe(platform::Description<BaseOutsideOfSpinComponent>& type) {
  type.Base<IGameComponent>().Member<&BaseOutsideOfSpinComponent::CompatibleWith>("CompatibleWith");
}

}  // namespace engine
