// The pictures that a player can choose for their profile: data/profile_pictures.yaml.
#pragma once

#include <string>

#include "engine/meta/online/player_profile.h"
#include "platform/core/ordered_map.h"
#include "platform/core/ref.h"

namespace client {

struct ProfilePicturesAsset final : platform::Object {
  std::string AnonymousProfilePicture;
  platform::OrderedMap<platform::Guid, std::string> ProfilePictures;
  platform::OrderedMap<platform::Guid, std::string> RivalPictures;  // no other player can have these

  static void Describe(platform::Description<ProfilePicturesAsset>& type);
};

class ProfilePictures final : public engine::IPlayerProfilePictureProvider {
 public:
  ProfilePictures();

  const std::string& AnonymousProfilePicture() const { return _asset->AnonymousProfilePicture; }
  // If the id is unknown, reports that and returns an empty name.
  std::string TryGetImage(platform::Guid id) const;
  // Empty if there is no picture except the excluded one.
  platform::Guid GetRandomPlayerProfilePictureId(std::optional<platform::Guid> exclude) override;

 private:
  platform::Ref<const ProfilePicturesAsset> _asset;
};

}  // namespace client
