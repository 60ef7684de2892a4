/*
 * Loads, creates and changes the player's profile and publishes the result through two properties.
 * Each profile received passes through Show, which falls back to the anonymous one when the answer
 * holds none. A request to change goes to TryChange if a profile is known, and otherwise, or if
 * that fails, to creation, which may lead to a second change.
 */
#include "client/integration/account/player_profile_context.h"

#include "client/contracts/meta_engine_bridge.h"
#include "client/contracts/notices.h"
#include "client/infra/requests/response_validity.h"
#include "client/integration/account/profile_pictures.h"
#include "client/utils/logs/crashlytics_bridge.h"
#include "engine/dto/responses/account_responses.h"

namespace client {

ProfileVisualData ProfileVisualData::Create(const engine::PlayerProfile& profile, const ProfilePictures& pictures) {
  return {profile.Name, profile.ProfilePictureId, pictures.TryGetImage(profile.ProfilePictureId)};
}

ProfileVisualData ProfileVisualData::CreateAnonymous(const ProfilePictures& pictures) {
  return {AnonymousName, {}, pictures.AnonymousProfilePicture()};
}

platform::Task<> PlayerProfileContext::TryGetProfileFromServer() {
  const auto response = co_await _needs.MetaBridge.GetUserProfile();
  Show(response->PlayerProfile);
}

platform::Task<bool> PlayerProfileContext::TryCreateOrChangePlayerProfileInServer(engine::NameFormat name,
                                                                                  platform::Guid imageId) {
  // Copied before the first await, because Show sets _hasProfile after a creation, while the check
  // below needs to know how the call began.
  const bool isChange = _hasProfile.Value();
  if (isChange && co_await TryChange(name, imageId)) co_return true;

  const auto response = co_await _needs.MetaBridge.CreatePlayerProfile({name, imageId, {}});
  if (IsValidResponse(response->Result, OnRefusal::KeepQuiet)) {
    Show(response->PlayerProfile);
    // If the server still has a profile, the answer is that one. Then the change was only lost, and is sent again.
    const bool isAsRequested = _profileData.Value() == ProfileVisualData{name.CombinedName(), imageId, {}};
    if (!isChange || isAsRequested || co_await TryChange(name, imageId)) co_return true;
  } else {
    CrashlyticsBridge::LogException("Could not create player profile: " + platform::ToString(response->Result));
  }
  _needs.Toasts.RequestToShowNoInternetConnection();
  co_return false;
}

platform::Task<bool> PlayerProfileContext::TryChange(engine::NameFormat name, platform::Guid imageId) {
  try {
    const auto response = co_await _needs.MetaBridge.ChangeUserProfile({imageId, name, {}});
    if (!IsValidResponse(response->Result, OnRefusal::KeepQuiet)) co_return false;
    // Reads the profile back, so the properties show what the server returns and not what was
    // asked for.
    co_await TryGetProfileFromServer();
    co_return true;
  } catch (const std::exception& error) {
    CrashlyticsBridge::LogException("Could not change player profile: " + platform::DescribeException(error));
    co_return false;
  }
}

void PlayerProfileContext::Show(platform::Ptr<const engine::PlayerProfile> profile) {
  // The data is set first, so whoever reacts to _hasProfile already finds the matching profile.
  _profileData.Set(profile ? ProfileVisualData::Create(*profile, _needs.Pictures)
                           : ProfileVisualData::CreateAnonymous(_needs.Pictures));
  _hasProfile.Set(static_cast<bool>(profile));
}

}  // namespace client
