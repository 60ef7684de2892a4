// How other players see the player on a leaderboard.
#pragma once

#include <optional>
#include <string>

#include "platform/core/described.h"
#include "platform/core/guid.h"
#include "platform/core/object.h"

namespace engine {

class PlayerProfile final : public platform::Object {
 public:
  explicit PlayerProfile(std::string name = {}, platform::Guid profilePictureId = {})
      : Name(std::move(name)), ProfilePictureId(profilePictureId) {}

  std::string Name;
  platform::Guid ProfilePictureId;  // empty if none was chosen

  static void Describe(platform::Description<PlayerProfile>& type);
};

// Implemented by the application, because only it knows the pictures.
class IPlayerProfilePictureProvider {
 public:
  virtual ~IPlayerProfilePictureProvider() = default;
  virtual platform::Guid GetRandomPlayerProfilePictureId(std::optional<platform::Guid> exclude) = 0;
};

class EmptyPlayerProfilePictureProvider final : public IPlayerProfilePictureProvider {
 public:
  platform::Guid GetRandomPlayerProfilePictureId(std::optional<platform::Guid>) override { return {}; }
};

}  // namespace engine
