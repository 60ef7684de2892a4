/*
 * Loads the picture asset when constructed, then looks pictures up by id and draws random ids for
 * players. Lookups search the rivals' pictures too, but random ids come only from ProfilePictures.
 */
#include "client/integration/account/profile_pictures.h"

#include <fmt/format.h>

#include "client/utils/logs/crashlytics_bridge.h"
#include "platform/core/random.h"
#include "platform/scene/assets.h"

namespace client {

void ProfilePicturesAsset::Describe(platform::Description<ProfilePicturesAsset>& type) {
  type.Member<&ProfilePicturesAsset::AnonymousProfilePicture>("_anonymousProfilePicture")
      .Member<&ProfilePicturesAsset::ProfilePictures>("_profilePictures")
      .Member<&ProfilePicturesAsset::RivalPictures>("_rivalPictures");
}

ProfilePictures::ProfilePictures() : _asset(platform::LoadAsset<ProfilePicturesAsset>("profile_pictures")) {}

std::string ProfilePictures::TryGetImage(platform::Guid id) const {
  // An id found in both maps gives the player's picture, because that map is searched first.
  for (const auto* const pictures : {&_asset->ProfilePictures, &_asset->RivalPictures}) {
    if (const std::string* const picture = pictures->Find(id)) return *picture;
  }
  CrashlyticsBridge::LogException(
      fmt::format("Tried to get profile picture with id: {} but it was not found", id.ToString()));
  return {};
}

platform::Guid ProfilePictures::GetRandomPlayerProfilePictureId(std::optional<platform::Guid> exclude) {
  std::vector<platform::Guid> ids;
  for (const auto& [id, picture] : _asset->ProfilePictures) {
    // Without an exclude the optional is empty and differs from every id, so all pictures stay in
    // the draw.
    if (id != exclude) ids.push_back(id);
  }
  return ids.empty() ? platform::Guid() : ids[platform::Random::Range(0, static_cast<std::int32_t>(ids.size()))];
}

}  // namespace client
