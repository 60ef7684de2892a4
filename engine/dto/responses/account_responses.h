// Answers about the player's save and public profile.
#pragma once

#include "engine/contracts/rewards.h"
#include "engine/dto/responses/response.h"

namespace engine {

class IContentLocker;
class PlayerProfile;

struct PlayerLevelUpRewardsDTO {
  std::vector<ConcreteRewards> Rewards;  // for each level
};

struct LoginResponse final : BaseGameResponse {
  PlayerLevelUpRewardsDTO LevelUpRewardsDto;
  platform::Ref<const IContentLocker> TournamentLockers;
};

struct RefreshPlayerDataResponse final : BaseNonGameResponse {};

struct TrySyncPlayerSaveDataResponse final : BaseNonGameResponse {
  bool DidUseRequestedData = false;  // the save from the server has replaced the one on the device
};

struct ClaimFacebookLoginRewardsResponse final : BaseNonGameResponse {
  ConcreteRewards Rewards;
};

struct GetPlayerProfileResponse final : BaseUserFacingWebResponse<GetPlayerProfileResponse> {
  platform::Ref<const engine::PlayerProfile> PlayerProfile;
};

struct CreatePlayerProfileResponse final : BaseUserFacingWebResponse<CreatePlayerProfileResponse> {
  platform::Ref<const engine::PlayerProfile> PlayerProfile;
};

struct ChangePlayerProfileResponse final : BaseUserFacingWebResponse<ChangePlayerProfileResponse> {};

}  // namespace engine
