// The answers about the player's save and public profile.
#pragma once

#include "engine/dto/responses/response.h"

namespace engine {

class PlayerProfile;

struct RefreshPlayerDataResponse final : BaseNonGameResponse {};

struct TrySyncPlayerSaveDataResponse final : BaseNonGameResponse {
  bool DidUseRequestedData = false;  // the server's save has taken the place of the device's
};

struct GetPlayerProfileResponse final : BaseUserFacingWebResponse<GetPlayerProfileResponse> {
  platform::Ref<const engine::PlayerProfile> PlayerProfile;
};

struct CreatePlayerProfileResponse final : BaseUserFacingWebResponse<CreatePlayerProfileResponse> {
  platform::Ref<const engine::PlayerProfile> PlayerProfile;
};

struct ChangePlayerProfileResponse final : BaseUserFacingWebResponse<ChangePlayerProfileResponse> {};

}  // namespace engine
