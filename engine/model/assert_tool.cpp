/*
 * Turns failed checks into an AssertException that carries a message and the context. The checks
 * of entity ids and components report through ThrowIntegrityError, which puts the context into the
 * text and passes it to Fail, where the exception is thrown. A null object goes to Fail directly,
 * so its message has no such prefix.
 */
#include "engine/model/assert_tool.h"

#include <fmt/format.h>

#include "engine/contracts/content.h"
#include "engine/foundations/assert_exception.h"
#include "engine/model/entity/component_controller.h"
#include "platform/core/type_name.h"

namespace engine {

void AssertTool::AssertIntegrity(platform::Ptr<const IGameIntegrityTestable> toAssert, Context context,
                                 bool allowNulls) {
  if (toAssert) {
    // The object tests itself, with this tool and the game container as its means.
    toAssert->AssertSetupValidity(*this, _gameContainer, context);
  } else if (!allowNulls) {
    Fail("Integrity failed on null", context);
  }
}

void AssertTool::ValidateEntityId(const platform::Guid& id, std::string_view message, Context context) {
  if (!_metadataController.GetAnyEntityById(id)) ThrowIntegrityError(message, context);
}

void AssertTool::ThrowIntegrityError(std::string_view message, Context context) {
  Fail(fmt::format("({}): {}", context ? context->ToString() : "", message), context);
}

void AssertTool::Fail(std::string_view message, Context context) {
  throw AssertException(std::string(message), context);
}

void AssertTool::HasComponent(const std::type_info& component, platform::Ptr<const IEntityMetadata> metadata,
                              Context context) {
  // Reads the metadata without a null check, so the condition below must test the pointer first.
  const auto has = [&](bool isUpgraded) { return metadata->GetComponents(isUpgraded).Has(component, true); };
  // A symbol needs the component in both its normal and its upgraded form, other types only in the
  // normal one.
  if (metadata && has(false) && (metadata->Type() != EntityType::Symbol || has(true))) return;
  ThrowIntegrityError(fmt::format("Entity {} has no component of type {}", metadata ? metadata->ToString() : "",
                                  platform::FullTypeName(component)),
                      context);
}

}  // namespace engine
