// Requests about the player as a whole: the save, its settings and the public profile.
#pragma once

#include <concepts>
#include <optional>
#include <string>

#include "engine/model/enumerations/run_types.h"
#include "engine/model/player/name_format.h"
#include "platform/async/cancellation.h"
#include "platform/core/guid.h"
#include "platform/core/ref.h"

namespace engine {

struct RemoteSaveSyncRequiredNotification;

// For operations without parameters.
struct BaseRequest {};

// The ids by which the device knows the player.
struct LoginRequest {
  std::string DeviceId;
  std::optional<std::string> PlatformId;
  std::optional<std::string> FacebookId;
};

struct FacebookLoginRequest : LoginRequest {
  platform::CancellationToken CancellationToken;
};

struct RefreshPlayerDataRequest {};

struct UploadPlayerSaveRequest {};

struct GetDailyChallengeDataRequest {};

struct ChangeHeroRequest {
  engine::HeroType HeroType{};
};

// The player has chosen the save that the server offered.
struct HandShakeSyncCloudPlayerSaveDataRequest {
  platform::Ref<const engine::RemoteSaveSyncRequiredNotification> RemoteSaveSyncRequiredNotification;
};

struct OverrideLootGoblinConfigRequest {
  std::string NewConfigUri;  // empty for none
};

// ---- The profile, which the server keeps

// The sender can cancel the call to the server that the request causes.
template <class Request>
concept ICancelableRequest = std::same_as<decltype(Request::CancellationToken), platform::CancellationToken>;

struct GetPlayerProfileRequest {};

struct CreatePlayerProfileRequest {
  NameFormat PlayerName;
  platform::Guid ImageId;
  platform::CancellationToken CancellationToken;
};

struct ChangePlayerProfileRequest {
  platform::Guid ImageId;
  std::optional<NameFormat> NewName;
  platform::CancellationToken CancellationToken;
};

}  // namespace engine
