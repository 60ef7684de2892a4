// The player's public profile. The server shows it to other players. Once the device has a copy, the copy is used.
#include <fmt/format.h>

#include "engine/api/command_utils.h"
#include "engine/foundations/debug.h"
#include "engine/meta/online/name_generator.h"
#include "engine/meta/online/player_profile.h"
#include "engine/meta/online/profile_client.h"
#include "engine/meta/online/sync_agent.h"
#include "engine/meta/online/tournaments/life_cycle.h"
#include "engine/model/data_access/game_data_access.h"
#include "engine/model/player/player.h"

namespace engine {

using platform::Make;
using platform::Ref;

namespace {

// Puts the profile and the status into a response of the type that the caller asks for. A null
// profile goes with an error status, and CreateProfile reads both back from FetchProfile's
// response.
template <class TResponse>
Ref<TResponse> WithProfile(Ref<const PlayerProfile> profile, std::int32_t statusCode = HttpStatus::Ok) {
  const auto response = Make<TResponse>();
  response->PlayerProfile = std::move(profile);
  return response->WithRequestResult(statusCode);
}

// Called only after the server has delivered or accepted the same data, so a refused name or
// picture isn't saved on the device.
Ref<PlayerProfile> StoreProfile(IGameContainer& container, std::string name, const platform::Guid& pictureId) {
  const auto profile = Make<PlayerProfile>(std::move(name), pictureId);
  container.GetInstance<IGameDataAccess>().SetPlayerProfile(profile);
  return profile;
}

// Asks the server even when the device has a copy, because the answer shows whether the server
// lacks the profile. Without a copy, the server's answer decides the result. With a copy, only
// NotFound leads to more work. After any other answer, even a failed call, the copy is returned
// with Ok, so the player still sees the profile without a connection.
Reply<GetPlayerProfileResponse> FetchProfile(IGameContainer& container, Player& player,
                                             const GetPlayerProfileRequest&) {
  using Response = GetPlayerProfileResponse;
  auto& server = container.GetInstance<PlayerProfileApiClient>();
  const auto remote = co_await server.GetPlayerProfile(player.Id);
  const Ref<PlayerProfile> local = container.GetInstance<IGameDataAccess>().GetPlayerProfile();
  if (!local) {
    if (!remote.IsSuccessful()) co_return WithProfile<Response>(nullptr, remote.StatusCode);
    const auto& [name, pictureId] = remote.RequireData();
    // A successful answer can still lack a name. Saving it would leave a nameless copy on the
    // device, and later calls would return that copy instead of the server's data.
    if (name.empty()) throw platform::Exception("The server's answer holds no profile");
    // The login on a new device hasn't asked for prizes, because it didn't know that the player has a profile.
    container.GetInstance<ClientServerSyncAgent>().AddRequest(Make<TryClaimTournamentRewardsServerRequest>(player.Id));
    co_return WithProfile<Response>(StoreProfile(container, name, pictureId));
  }
  if (remote.StatusCode == HttpStatus::NotFound) {
    container.GetInstance<IDebug>().Log("Player profile is not found in the server, but found locally",
                                        DebugMessageType::Warning);
    // Sends the device's name and picture under the same player id. If this fails, the response
    // holds no profile, but the copy stays stored, so the next fetch can try again.
    const RestResponse creation =
        co_await server.CreatePlayerProfile({player.Id, local->Name, local->ProfilePictureId}, {});
    if (!creation.IsSuccessful()) co_return WithProfile<Response>(nullptr, creation.StatusCode);
  }
  co_return WithProfile<Response>(local);
}

Reply<CreatePlayerProfileResponse> CreateProfile(IGameContainer& container, Player& player,
                                                 const CreatePlayerProfileRequest& request) {
  using Response = CreatePlayerProfileResponse;
  const NameFormat& name = request.PlayerName;
  // Both parts are checked before a request is sent, so an invalid name changes nothing on the
  // server or the device.
  if (!NameGenerator::IsNounValid(name.Noun) || !NameGenerator::IsTitleValid(name.Title)) co_return Refusal<Response>();

  const RestResponse creation = co_await container.GetInstance<PlayerProfileApiClient>().CreatePlayerProfile(
      {player.Id, name.CombinedName(), request.ImageId}, request.CancellationToken);
  if (creation.IsSuccessful())
    co_return WithProfile<Response>(StoreProfile(container, name.CombinedName(), request.ImageId));

  auto& debug = container.GetInstance<IDebug>();
  // Conflict means that the server already has a profile for this player, for example from another
  // device. The requested name and picture are then dropped, and FetchProfile supplies the
  // existing profile.
  if (creation.StatusCode == HttpStatus::Conflict) {
    debug.Log("player already exist in the server", DebugMessageType::Warning);
    const auto existing = co_await FetchProfile(container, player, {});
    co_return WithProfile<Response>(existing->PlayerProfile, existing->StatusCode);
  }
  debug.Log(fmt::format("Failed to create player profile for player {} with error {}", player.Id.ToString(),
                        HttpStatusName(creation.StatusCode)),
            DebugMessageType::Warning);
  co_return WithProfile<Response>(nullptr, creation.StatusCode);
}

Reply<ChangePlayerProfileResponse> ChangeProfile(IGameContainer& container, Player& player,
                                                 const ChangePlayerProfileRequest& request) {
  const auto response = Make<ChangePlayerProfileResponse>();
  const Ref<PlayerProfile> local = container.GetInstance<IGameDataAccess>().GetPlayerProfile();
  // A change needs the local copy, because its name is used when the request brings only a
  // picture.
  if (!local) co_return response->WithRequestResult(HttpStatus::Forbidden);

  // Without a new name this stays empty, and the saved profile keeps the old name: a request with
  // only picture B turns "Red Fox" with picture A into "Red Fox" with picture B.
  const auto newName = request.NewName ? std::optional(request.NewName->CombinedName()) : std::nullopt;
  const RestResponse change = co_await container.GetInstance<PlayerProfileApiClient>().UpdatePLayerProfile(
      {newName, request.ImageId}, player.Id, request.CancellationToken);
  if (change.IsSuccessful()) {
    StoreProfile(container, newName.value_or(local->Name), request.ImageId);
    co_return response->WithRequestResult(HttpStatus::Ok);
  }
  if (change.StatusCode != HttpStatus::NoAnswer) {
    container.GetInstance<IDebug>().Log(fmt::format("Failed to update player profile for player {} with error {}",
                                                    player.Id.ToString(), HttpStatusName(change.StatusCode)),
                                        DebugMessageType::Warning);
  }
  co_return response->WithRequestResult(change.StatusCode);
}

}  // namespace

Reply<GetPlayerProfileResponse> GameApi::GetUserProfile(GetPlayerProfileRequest request) {
  return NonGameCommandWrapper(_gameContainer, request, FetchProfile);
}

Reply<CreatePlayerProfileResponse> GameApi::CreatePlayerProfile(CreatePlayerProfileRequest request) {
  return NonGameCommandWrapper(_gameContainer, std::move(request), CreateProfile);
}

// Also changes the name when the request holds a new one.
Reply<ChangePlayerProfileResponse> GameApi::ChangeUserProfilePicture(ChangePlayerProfileRequest request) {
  return NonGameCommandWrapper(_gameContainer, std::move(request), ChangeProfile);
}

}  // namespace engine
