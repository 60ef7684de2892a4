/*
 * Turns each profile operation into one request and hands it to the shared RestClient, whose task
 * goes straight back to the caller. Reading uses Fetch, which yields a typed answer, while
 * creating and updating send a JSON body with Execute. All three have the same time limit.
 */
#include "engine/meta/online/profile_client.h"

#include <fmt/format.h>

#include "engine/meta/online/rest_client.h"

namespace engine {

using platform::CancellationToken;
using platform::HttpMethod;
using platform::Task;

namespace {

// A short limit, because the player waits for these calls: the first one delays the first spin of each start.
constexpr std::chrono::seconds Patience{3};

std::string PathOfProfile(const platform::Guid& playerId) {
  return fmt::format("{}/{}", wire::PlayerProfilesPath, playerId.ToString());
}

}  // namespace

Task<RestResponseWith<wire::PlayerProfileDto>> PlayerProfileApiClient::GetPlayerProfile(
    const platform::Guid& playerId) {
  // Takes no cancellation token, unlike the two calls that write.
  return _server.Fetch<wire::PlayerProfileDto>({.Path = PathOfProfile(playerId), .Timeout = Patience});
}

Task<RestResponse> PlayerProfileApiClient::CreatePlayerProfile(const wire::CreatePlayerProfileRequest& request,
                                                               CancellationToken token) {
  // Goes to the collection's path without an id, because the new player's id is in the body.
  return _server.Execute({HttpMethod::Put, wire::PlayerProfilesPath, std::nullopt, ToWireJson(request), Patience},
                         std::move(token));
}

Task<RestResponse> PlayerProfileApiClient::UpdatePLayerProfile(const wire::UpdatePlayerProfileRequest& request,
                                                               const platform::Guid& userId, CancellationToken token) {
  // The id is used twice, in the path and as a separate field of the request, which creating
  // leaves empty.
  return _server.Execute({HttpMethod::Put, PathOfProfile(userId), userId, ToWireJson(request), Patience},
                         std::move(token));
}

namespace wire {

void CreatePlayerProfileRequest::Describe(platform::Description<CreatePlayerProfileRequest>& type) {
  type.Member<&CreatePlayerProfileRequest::PlayerId>("PlayerId")
      .Member<&CreatePlayerProfileRequest::Name>("Name")
      .Member<&CreatePlayerProfileRequest::PictureUri>("PictureUri");
}

// Has no player id among its members, as the path already names the profile.
void UpdatePlayerProfileRequest::Describe(platform::Description<UpdatePlayerProfileRequest>& type) {
  type.Member<&UpdatePlayerProfileRequest::Name>("Name").Member<&UpdatePlayerProfileRequest::PictureUri>("PictureUri");
}

void PlayerProfileDto::Describe(platform::Description<PlayerProfileDto>& type) {
  type.Member<&PlayerProfileDto::Name>("Name").Member<&PlayerProfileDto::PictureUri>("PictureUri");
}

}  // namespace wire

}  // namespace engine
