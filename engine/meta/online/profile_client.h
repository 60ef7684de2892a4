// Calls to the server that keeps the public profiles of all players, by the player's id.
#pragma once

#include <optional>
#include <string>

#include "engine/meta/online/rest_response.h"
#include "platform/async/cancellation.h"
#include "platform/async/task.h"
#include "platform/core/described.h"
#include "platform/core/guid.h"

namespace engine {

class RestClient;

namespace wire {

inline constexpr char PlayerProfilesPath[] = "/player-profiles";

struct CreatePlayerProfileRequest {
  platform::Guid PlayerId;
  std::string Name;
  platform::Guid PictureUri;

  static void Describe(platform::Description<CreatePlayerProfileRequest>& type);
};

// Members that are absent are not changed.
struct UpdatePlayerProfileRequest {
  std::optional<std::string> Name;
  std::optional<platform::Guid> PictureUri;

  static void Describe(platform::Description<UpdatePlayerProfileRequest>& type);
};

struct PlayerProfileDto {
  std::string Name;
  platform::Guid PictureUri;

  static void Describe(platform::Description<PlayerProfileDto>& type);
};

}  // namespace wire

class PlayerProfileApiClient {
 public:
  explicit PlayerProfileApiClient(RestClient& server) : _server(server) {}

  platform::Task<RestResponseWith<wire::PlayerProfileDto>> GetPlayerProfile(const platform::Guid& playerId);
  // The status is 409 if the player has a profile already.
  platform::Task<RestResponse> CreatePlayerProfile(const wire::CreatePlayerProfileRequest& request,
                                                   platform::CancellationToken token);
  platform::Task<RestResponse> UpdatePLayerProfile(const wire::UpdatePlayerProfileRequest& request,
                                                   const platform::Guid& userId, platform::CancellationToken token);

 private:
  RestClient& _server;
};

}  // namespace engine
