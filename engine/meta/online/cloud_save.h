// The copy of the save that the server keeps: its saved text as GZip, with the save's number for a version.
#pragma once

#include <string_view>

#include "engine/meta/online/sync_agent.h"

namespace engine {

class IdentityApiClient;
class Player;
class RemoteAuthenticationService;

std::vector<std::uint8_t> ComputeCompressedSave(std::string_view rawPlayer);
std::vector<std::uint8_t> ComputeCompressedSave(const Player& player);

// Throws unless every value of it can be read: half a save must not take the place of a whole one.
platform::Ref<Player> ReadCompressedSave(std::string_view bytes);

// Gives the save its next number, and queues its upload. The caller stores the player.
void QueueUpload(Player& player, ClientServerSyncAgent& syncAgent);

struct SyncLocalSaveWithServerRequest final : MediatorRequest<SyncLocalSaveWithServerRequest, ClientServerSyncResult> {
  explicit SyncLocalSaveWithServerRequest(std::int32_t saveNumberAtRequestTime = 0)
      : SaveNumberAtRequestTime(saveNumberAtRequestTime) {}

  std::int32_t SaveNumberAtRequestTime;

  static void Describe(platform::Description<SyncLocalSaveWithServerRequest>& type);
};

// Sends the save as it was stored last, which may be newer than the request, so many requests cost one upload.
class SyncLocalSaveWithServerHandler final : public Handles<SyncLocalSaveWithServerRequest> {
 public:
  SyncLocalSaveWithServerHandler(IdentityApiClient& identityClient, const RemoteAuthenticationService& authentication,
                                 IGameDataAccess& dataAccess)
      : _identityClient(identityClient), _authentication(authentication), _dataAccess(dataAccess) {}

  platform::Task<ClientServerSyncResult> Handle(platform::Ref<const SyncLocalSaveWithServerRequest> request,
                                                platform::CancellationToken cancellationToken) override;

 private:
  IdentityApiClient& _identityClient;
  const RemoteAuthenticationService& _authentication;
  IGameDataAccess& _dataAccess;
};

}  // namespace engine
