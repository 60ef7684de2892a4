// The ids of a player: that of the device, and those of the accounts that the player has signed in to. Each of them is
// enough to fetch the player's save, so they must never be logged.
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
  // First the accounts, if there are any, and then the device.
  std::vector<Identifier> GetIdentifiers() const;
  Identifier GetHighestLevelIdentifiers() const;
};

// Implemented by the application, because the player can sign in to accounts while the game runs.
class IIdentifiersCollectionProvider {
 public:
  virtual ~IIdentifiersCollectionProvider() = default;
  virtual platform::Task<IdentifiersCollection> GetIdentifiersCollection() = 0;
};

}  // namespace engine
