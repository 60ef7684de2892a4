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
  if (_dataAccess.GetLastSaveNumberSynced() >= request->SaveNumberAtRequestTime) co_return {true};
  const PlayerSaveRawSnapshot saved = _dataAccess.GetLastSavedState();
  // Nothing has been stored since the program started, so the save's number is not known yet.
  if (saved.SaveNumber == 0) co_return {false};
  // The save that the request was for has been replaced by one from the server, which may have a lower number.
  if (_dataAccess.GetLastSaveNumberSynced() >= saved.SaveNumber) co_return {true};

  const RestResponse response = co_await _identityClient.UpdateSaveFile(
      {*account, ComputeCompressedSave(saved.PlayerRawData), saved.SaveNumber}, cancellationToken);
  // The device may have signed in to another account meanwhile. The save numbers of that account are independent.
  if (response.IsSuccessful() && _authentication.GetRemotePlayerId() == account)
    _dataAccess.SetLastSaveNumberSynced(saved.SaveNumber);
  // Another device has uploaded a save since this one did.
  if (response.StatusCode == HttpStatus::Conflict) _authentication.CompareAgain();
  co_return {response.IsSuccessful()};
}

}  // namespace engine
