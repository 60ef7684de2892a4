// The player's public profile on the server. If there is none, or the server can't be reached, an anonymous one is
// used.
#pragma once

#include <optional>
#include <string>

#include "engine/model/requests/account_requests.h"
#include "platform/async/task.h"
#include "platform/reactive/property.h"

namespace engine {
class PlayerProfile;
}

namespace client {

class IMetaEngineBridge;
class IToastProvider;
class ProfilePictures;

struct ProfileVisualData {
  static constexpr const char* AnonymousName = "Anonymous";

  static ProfileVisualData Create(const engine::PlayerProfile& profile, const ProfilePictures& pictures);
  static ProfileVisualData CreateAnonymous(const ProfilePictures& pictures);

  bool operator==(const ProfileVisualData& other) const { return Name == other.Name && ImageID == other.ImageID; }

  std::string Name;
  platform::Guid ImageID;
  std::string Icon;  // may be empty
};

class PlayerProfileContext {
 public:
  struct Needs {
    IMetaEngineBridge& MetaBridge;
    const ProfilePictures& Pictures;
    IToastProvider& Toasts;
  };
  explicit PlayerProfileContext(const Needs& needs) : _needs(needs) {}

  platform::ReadOnlyReactiveProperty<bool> HasRealServerProfile() const { return _hasProfile; }
  // Absent until the server has answered or failed.
  platform::ReadOnlyReactiveProperty<std::optional<ProfileVisualData>> ProfileData() const { return _profileData; }

  platform::Task<> TryGetProfileFromServer();
  // If the profile can't be changed, tries to create it. If that fails, too, tells the player.
  platform::Task<bool> TryCreateOrChangePlayerProfileInServer(engine::NameFormat name, platform::Guid imageId);

 private:
  platform::Task<bool> TryChange(engine::NameFormat name, platform::Guid imageId);
  void Show(platform::Ptr<const engine::PlayerProfile> profile);

  const Needs _needs;
  platform::ReactiveProperty<std::optional<ProfileVisualData>> _profileData;
  platform::ReactiveProperty<bool> _hasProfile;
};

}  // namespace client
