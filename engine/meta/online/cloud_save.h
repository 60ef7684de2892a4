// The copy of the save on the server: the saved text, compressed with GZip, and the save's number as its version.
#pragma once

#include <string_view>

#include "engine/meta/online/sync_agent.h"

namespace engine {

class IdentityApiClient;
class Player;
class RemoteAuthenticationService;

std::vector<std::uint8_t> ComputeCompressedSave(std::string_view rawPlayer);
std::vector<std::uint8_t> ComputeCompressedSave(const Player& player);

// Throws if any value cannot be read, because an incomplete save must not replace a complete one.
platform::Ref<Player> ReadCompressedSave(std::string_view bytes);

// Gives the save its next number and queues its upload. The caller must store the player.
void QueueUpload(Player& player, ClientServerSyncAgent& syncAgent);

struct SyncLocalSaveWithServerRequest final : MediatorRequest<SyncLocalSaveWithServerRequest, ClientServerSyncResult> {
  explicit SyncLocalSaveWithServerRequest(std::int32_t saveNumberAtRequestTime = 0)
      : SaveNumberAtRequestTime(saveNumberAtRequestTime) {}

  std::int32_t SaveNumberAtRequestTime;

  static void Describe(platform::Description<SyncLocalSaveWithServerRequest>& type);
};

// Uploads the save that was stored last, which may be newer than the request. So many requests need only one upload.
class SyncLocalSaveWithServerHandler final : public Handles<SyncLocalSaveWithServerRequest> {
 public:
  SyncLocalSaveWithServerHandler(IdentityApiClient& identityClient, RemoteAuthenticationService& authentication,
                                 IGameDataAccess& dataAccess)
      : _identityClient(identityClient), _authentication(authentication), _dataAccess(dataAccess) {}

  platform::Task<ClientServerSyncResult> Handle(platform::Ref<const SyncLocalSaveWithServerRequest> request,
                                                platform::CancellationToken cancellationToken) override;

 private:
  IdentityApiClient& _identityClient;
  RemoteAuthenticationService& _authentication;
  IGameDataAccess& _dataAccess;
};

}  // namespace engine
