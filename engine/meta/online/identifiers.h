// What a player is known by: the device, and the accounts that they have signed in to. Each of these alone fetches the
// player's save, so none is ever logged.
#pragma once

#include <optional>
#include <string>
#include <vector>

#include "engine/model/enumerations/player_types.h"
#include "platform/async/task.h"

namespace engine {

struct Identifier {
  ExternalIdType Type;
  std::string Id;
};

struct IdentifiersCollection {
  std::string DeviceId;
  std::optional<std::string> PlatformId = {};
  std::optional<std::string> FacebookId = {};

  std::optional<std::string> GetIdentifier(ExternalIdType type) const;
  // The accounts that there are, then the device.
  std::vector<Identifier> GetIdentifiers() const;
  Identifier GetHighestLevelIdentifiers() const;
};

// The application's, where the player can sign in to accounts while the game runs.
class IIdentifiersCollectionProvider {
 public:
  virtual ~IIdentifiersCollectionProvider() = default;
  virtual platform::Task<IdentifiersCollection> GetIdentifiersCollection() = 0;
};

}  // namespace engine
