// Content is read leniently; this is what makes it trustworthy. Every record checks itself, and the rules that span
// several kinds of content are here.
#pragma once

#include <vector>

#include "engine/foundations/assert_exception.h"

namespace engine {

class GameMetadataController;
class IGameContainer;

// The first rule that a record breaks.
struct ContentFailure {
  platform::Ptr<const platform::Object> Record;
  AssertException Error;
};

class GameMetadataValidator {
 public:
  explicit GameMetadataValidator(IGameContainer& container) : _container(container) {}

  // Throws an AggregatedAssertException with all failures, or what CollectFailures throws.
  void ValidateGameIntegrity(const GameMetadataController& content) const;

  // Throws, and goes no further, when a world lacks a relic pick, a hero is missing or a configuration is absent.
  void CollectFailures(const GameMetadataController& content, std::vector<ContentFailure>& failures) const;

 private:
  IGameContainer& _container;
};

}  // namespace engine
