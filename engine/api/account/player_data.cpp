// Returns the player's current data, and adds what the client has granted by itself.
#include "engine/api/command_utils.h"
#include "engine/model/context/context_providers.h"
#include "engine/model/player/player.h"
#include "engine/model/rewards/reward_dto.h"

namespace engine {

using platform::Make;
using platform::Ref;

namespace {

// Does nothing itself, because every request already updates the player and returns the current data.
Ref<RefreshPlayerDataResponse> DoNothingElse(Player&, const RefreshPlayerDataRequest&) {
  return Make<RefreshPlayerDataResponse>();
}

// The wrapper passes in the stored player, stores it again afterwards and undoes the changes if
// something throws, so this only has to change the player. An empty list of chests changes no
// amount.
Ref<BaseNonGameResponse> AddChestRewards(Player& player, const ClientTrustAddChestsRequest& request) {
  for (const auto& [chestId, count] : request.Chests) player.PremiumShopData.IncreaseChestAmount(chestId, count);
  return Make<BaseNonGameResponse>();
}

Ref<BaseNonGameResponse> AddPlayerResources(Player& player, const ClientTrustAddPlayerResourcesRequest& request) {
  // The response is made without looking at the outcome of TryToAdd, so it doesn't tell the client
  // whether an amount was added.
  for (const auto& [type, amount] : request.ResourcesToAdd) player.Resources.TryToAdd(type, amount);
  return Make<BaseNonGameResponse>();
}

// Takes the container first because it needs services, and the wrapper picks the overload of
// Invoke that passes it on.
Ref<BaseNonGameResponse> ExtendBoosterDuration(IGameContainer& container, Player& player,
                                               const ClientTrustExtendBoosterRewardDuration& request) {
  const GameContext context = container.GetInstance<GameContextProvider>().GetGameContext(player, nullptr);
  // The duration is wrapped as a reward, so it goes through the reward controller instead of
  // changing the player directly.
  const auto time =
      Make<ExtendedRewardDTO<platform::TimeSpan>>(RewardType::InGameResourceGainBooster, 1, request.BoosterDuration);
  container.GetInstance<IRewardLogicController>().GiveRewardsToPlayer(context, {time}, /*shouldMultiply=*/true);
  return Make<BaseNonGameResponse>();
}

}  // namespace

platform::Task<bool> GameApi::IsAuthorizedAccess(std::string, std::string) {
  // Without co_return this is a plain function, so the exception leaves the call itself and
  // doesn't wait for the task to be awaited.
  throw platform::Exception("The engine can't authorize anybody");
}

Reply<RefreshPlayerDataResponse> GameApi::RefreshPlayerData(RefreshPlayerDataRequest request) {
  // SyncRemotely stays at its default No, so a refresh stores the player but queues no upload.
  return NonGameCommandWrapper(_gameContainer, request, DoNothingElse);
}

Reply<BaseNonGameResponse> GameApi::ClientTrustAddChestRewards(ClientTrustAddChestsRequest request) {
  // The upload is queued only if the result is a success.
  return NonGameCommandWrapper(_gameContainer, std::move(request), AddChestRewards, SyncRemotely::Yes);
}

Reply<BaseNonGameResponse> GameApi::ClientTrustAddPlayerResources(ClientTrustAddPlayerResourcesRequest request) {
  return NonGameCommandWrapper(_gameContainer, std::move(request), AddPlayerResources, SyncRemotely::Yes);
}

Reply<BaseNonGameResponse> GameApi::ClientTrustAddBoosterMinutes(ClientTrustExtendBoosterRewardDuration request) {
  return NonGameCommandWrapper(_gameContainer, std::move(request), ExtendBoosterDuration, SyncRemotely::Yes);
}

}  // namespace engine
