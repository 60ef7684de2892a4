// Checks content after it has been loaded, because reading accepts most errors. Every record checks itself. Rules that
// concern several kinds of content are here.
#pragma once

#include <vector>

#include "engine/foundations/assert_exception.h"

namespace engine {

class GameMetadataController;
class IGameContainer;

// The first rule that a record violates.
struct ContentFailure {
  platform::Ptr<const platform::Object> Record;
  AssertException Error;
};

class GameMetadataValidator {
 public:
  explicit GameMetadataValidator(IGameContainer& container) : _container(container) {}

  // Throws an AggregatedAssertException with all failures. Also throws what CollectFailures throws.
  void ValidateGameIntegrity(const GameMetadataController& content) const;

  // Throws and stops early if a world has no relic pick, or if a hero or a configuration is missing.
  void CollectFailures(const GameMetadataController& content, std::vector<ContentFailure>& failures) const;

 private:
  IGameContainer& _container;
};

}  // namespace engine
