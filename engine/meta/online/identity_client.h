// Calls to the server that keeps an account for each player, with a copy of the save. This class only sends and
// receives.
#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <vector>

#include "engine/meta/online/rest_response.h"
#include "engine/model/enumerations/player_types.h"
#include "platform/async/cancellation.h"
#include "platform/async/task.h"
#include "platform/core/described.h"
#include "platform/core/guid.h"

namespace engine {

class RestClient;

namespace wire {

struct IdentityUrls {
  static constexpr char LoginPath[] = "api/identity/login";
  static constexpr char RegisterPath[] = "api/identity/register";
  static constexpr char LoginPathV2[] = "api/identity/loginV2";
  static constexpr char RegisterPathV2[] = "api/identity/registerV2";
  static constexpr char UpdateSaveFilePath[] = "api/save-file";
};

struct LoginV2Request {
  std::string SystemId;  // the id of the device
  std::optional<std::string> PlatformId;
  std::optional<std::string> FacebookId;

  static void Describe(platform::Description<LoginV2Request>& type);
};

struct LoginResponse {
  platform::Guid Id;                    // the id of the account
  std::optional<std::string> SaveFile;  // in base64
  std::int32_t Version = 0;

  static void Describe(platform::Description<LoginResponse>& type);
};

struct RegisterV2Request {
  std::string SystemId;
  std::optional<std::string> PlatformId;
  std::optional<std::string> FacebookId;
  std::vector<std::uint8_t> SaveFile;

  static void Describe(platform::Description<RegisterV2Request>& type);
};

struct RegisterResponse {
  platform::Guid InternalId;  // the id of the new account

  static void Describe(platform::Description<RegisterResponse>& type);
};

struct UpdateSaveFileRequest {
  platform::Guid PlayerId;  // the id of the account, not the one of the player in the save
  std::vector<std::uint8_t> SaveFile;
  std::int32_t Version = 0;  // the number of the save

  static void Describe(platform::Description<UpdateSaveFileRequest>& type);
};

// The first protocol, at LoginPath and RegisterPath, which sent only one id of a player at a time. Nothing uses these
// now.

struct LoginRequest {
  std::string ExternalId;
  engine::ExternalIdType ExternalIdType{};
  std::optional<platform::Guid> KnownPlayerId;

  static void Describe(platform::Description<LoginRequest>& type);
};

struct RegisterRequest {
  std::string ExternalId;
  engine::ExternalIdType ExternalIdType{};
  std::vector<std::uint8_t> SaveFile;

  static void Describe(platform::Description<RegisterRequest>& type);
};

}  // namespace wire

class IdentityApiClient {
 public:
  explicit IdentityApiClient(RestClient& server) : _server(server) {}

  // The status is 401 if no account has any of the ids.
  platform::Task<RestResponseWith<wire::LoginResponse>> Login(const wire::LoginV2Request& request,
                                                              platform::CancellationToken token);
  platform::Task<RestResponseWith<wire::RegisterResponse>> Register(const wire::RegisterV2Request& request,
                                                                    platform::CancellationToken token);
  platform::Task<RestResponse> UpdateSaveFile(const wire::UpdateSaveFileRequest& request,
                                              platform::CancellationToken token);

 private:
  RestClient& _server;
};

}  // namespace engine
