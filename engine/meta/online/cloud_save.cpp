#include "engine/meta/online/cloud_save.h"

#include <fmt/format.h>

#include "engine/meta/online/identity_client.h"
#include "engine/meta/online/remote_authentication.h"
#include "engine/model/data_access/game_data_access.h"
#include "engine/model/player/player.h"
#include "platform/core/compression.h"
#include "platform/core/json.h"

namespace engine {

using platform::Ref;

std::vector<std::uint8_t> ComputeCompressedSave(std::string_view rawPlayer) {
  const std::string bytes = platform::Compress(rawPlayer);
  return {bytes.begin(), bytes.end()};
}

std::vector<std::uint8_t> ComputeCompressedSave(const Player& player) {
  return ComputeCompressedSave(platform::WriteJson(player));
}

Ref<Player> ReadCompressedSave(std::string_view bytes) {
  Ref<Player> player;
  const std::vector<platform::JsonProblem> problems = platform::ReadJson(platform::Decompress(bytes), player);
  if (!problems.empty()) {
    throw platform::Exception(fmt::format("The cloud save is damaged. {}: {}", problems[0].Path, problems[0].Message));
  }
  return player;
}

void QueueUpload(Player& player, ClientServerSyncAgent& syncAgent) {
  player.IncrementSaveNumber();
  syncAgent.AddRequest(platform::Make<SyncLocalSaveWithServerRequest>(player.SaveNumber()));
}

void SyncLocalSaveWithServerRequest::Describe(platform::Description<SyncLocalSaveWithServerRequest>& type) {
  type.Named("Varnhold.MetaLogic.Requests.SyncLocalSaveWithServerRequest", "Varnhold.MetaLogic")
      .Member<&SyncLocalSaveWithServerRequest::SaveNumberAtRequestTime>("SaveNumberAtRequestTime");
}

platform::Task<ClientServerSyncResult> SyncLocalSaveWithServerHandler::Handle(
    Ref<const SyncLocalSaveWithServerRequest> request, platform::CancellationToken cancellationToken) {
  const std::optional<platform::Guid> account = _authentication.AccountForUploads();
  if (!account) co_return {false};
  const Ref<Player> player = _dataAccess.GetPlayerState();
  const std::int32_t synced = _dataAccess.GetLastSaveNumberSynced();
  if (synced >= std::min(player->SaveNumber(), request->SaveNumberAtRequestTime)) co_return {true};
  // The server accepts any higher number. With the next one, the save replaces only the one that it was built on.
  const std::int32_t number = synced + 1;
  player->IncrementSaveNumber(number - player->SaveNumber());
  _dataAccess.SetPlayerState(player);

  const RestResponse response = co_await _identityClient.UpdateSaveFile(
      {*account, ComputeCompressedSave(_dataAccess.GetLastSavedState().PlayerRawData), number}, cancellationToken);
  // The device may have signed in to another account meanwhile. The save numbers of that account are independent.
  if (response.IsSuccessful() && _authentication.GetRemotePlayerId() == account)
    _dataAccess.SetLastSaveNumberSynced(number);
  if (response.StatusCode != HttpStatus::Conflict) co_return {response.IsSuccessful()};
  // The request ends here, because the server would only refuse it again. If this save is the one that stays, the
  // comparison queues the next upload.
  co_await _authentication.CompareSaves(cancellationToken);
  co_return {true};
}

}  // namespace engine
