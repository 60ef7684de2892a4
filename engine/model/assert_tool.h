// The engine's assertion tool: every failed check throws an AssertException.
#pragma once

#include "engine/foundations/assert_tool.h"

namespace engine {

// Implements the assertion interface with checks that return normally on success and leave by an
// exception on failure. Entity ids are looked up in the metadata controller, while the game
// container is just handed to objects that test themselves.
class IGameMetadataController;

class AssertTool final : public IAssertTool {
 public:
  AssertTool(IGameMetadataController& metadataController, IGameContainer& gameContainer)
      : _metadataController(metadataController), _gameContainer(gameContainer) {}

  using IAssertTool::AssertIntegrity;
  // An override hides other overloads of the same name in the base class, hence the using
  // declaration above.
  void AssertIntegrity(platform::Ptr<const IGameIntegrityTestable> toAssert, Context context, bool allowNulls) override;
  void ValidateEntityId(const platform::Guid& id, std::string_view message, Context context) override;
  [[noreturn]] void ThrowIntegrityError(std::string_view message, Context context) override;

 protected:
  [[noreturn]] void Fail(std::string_view message, Context context) override;
  using IAssertTool::HasComponent;
  void HasComponent(const std::type_info& component, platform::Ptr<const IEntityMetadata> metadata,
                    Context context) override;

 private:
  // Not owned, so the controller and the container must outlive this tool.
  IGameMetadataController& _metadataController;
  IGameContainer& _gameContainer;
};

}  // namespace engine
