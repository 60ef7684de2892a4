// The interface of the engine. Each operation takes a request and returns its answer. The caller must wait for one
// answer before it sends the next request.
//
// If a request is refused, the answer contains a result code. Errors are logged and answered with Fail, and the player
// and the runs are then the same as before the request. Only operations whose comment says so can throw.
//
// Each operation is defined next to the rules that it uses, in the folder that its section names.
#pragma once

#include "engine/api/queries.h"
#include "engine/dto/responses/account_responses.h"
#include "engine/dto/responses/claim_responses.h"
#include "engine/dto/responses/run_responses.h"
#include "engine/dto/responses/shop_responses.h"
#include "engine/dto/responses/tournament_responses.h"
#include "engine/model/requests/account_requests.h"
#include "engine/model/requests/claim_requests.h"
#include "engine/model/requests/pick_entity_request.h"
#include "engine/model/requests/run_requests.h"
#include "engine/model/requests/shop_requests.h"
#include "engine/model/requests/tournament_requests.h"
#include "platform/async/task.h"

namespace engine {

template <class TResponse>
using Reply = platform::Task<platform::Ref<TResponse>>;

class GameApi {
 public:
  // Content must have been loaded before.
  explicit GameApi(IGameContainer& gameContainer) : _gameContainer(gameContainer) {}
  // Cancels a request that is waiting for a server, so that it ends while the services still exist.
  ~GameApi();

  // For a request that gives something only because the client says so. Names the payment or the advert behind it:
  //
  //   api.Once("payment 41").BuySeasonPass({})
  //
  // If the request succeeds, the player's save remembers the name. If it does so already, the request changes nothing.
  GameApi& Once(std::string grant);

  // ---- run/: start, course and end of a run

  Reply<SetActiveGameResponse> SetActiveGameToHeroGame(SetActiveGameToHeroGameRequest request);
  Reply<SetActiveGameResponse> SetActiveGameToEventGame(SetActiveGameToEventGameRequest request);
  // Returns the current state of the run and the player without changing anything. May throw.
  Reply<StateRefreshResponse> RefreshState();
  Reply<SpinResponse> Spin(SpinRequest request);
  Reply<PickEntityResponse> PickEntity(PickEntityRequest request);
  Reply<ReviveResponse> Revive(ReviveRequest request);
  Reply<ReviveResponse> ClientTrustReviveFromOffer(ClientTrustReviveFromBundleRequest request);
  Reply<EndGameResponse> EndGame(EndGameRequest request);

  // ---- run/: the inventory, events and offers

  Reply<RemoveSymbolResponse> RemoveSymbol(RemoveSymbolRequest request);
  Reply<ReplaceSymbolsResponse> ReplaceSymbols(ReplaceSymbolsRequest request);
  Reply<DuplicateSymbolInstanceResponse> DuplicateSymbolInstance(DuplicateSymbolInstanceRequest request);
  Reply<BoostSymbolInstancesResponse> BoostSymbolInstances(BoostSymbolInstancesRequest request);
  Reply<ActivateEntityManuallyResponse> ActivateEntityManually(ActivateEntityManuallyRequest request);

  Reply<QuestionMarkChoiceResponse> PerformQuestionMarkChoice(QuestionMarkChoiceRequest request);
  // Always fails, because no event of a run uses it.
  Reply<SpecialEventPickResponse> SpecialEventPick(SpecialEventPickRequest request);
  Reply<ProcessPreRelicPickStateResponse> ProcessPreRelicPickState(ProcessPreRelicPickStateRequest request);
  Reply<ExtendStageForEscapingLootGoblinResponse> ExtendStageForEscapingLootGoblin(
      ExtendStageForEscapingLootGoblinRequest request);
  Reply<LetEscapingLootGoblinEscapeResponse> LetEscapingLootGoblinEscape(LetEscapingLootGoblinEscapeRequest request);

  Reply<PostSymbolPickRvOfferResponse> HandlePostSymbolPickRvOffer(PostSymbolPickRvOfferRequest request);
  Reply<GetTokensFromRvResponse> GetRemoveTokensFromRv(GetRemoveTokensFromRvRequest request);
  Reply<GetTokensFromRvResponse> GetRerollTokensFromRv(GetRerollTokensFromRvRequest request);

  Reply<AddInGameCurrencyRvResponse> ClientTrustAddInGameShopTokensRvInputState(AddInGameCurrencyRvRequest request);
  Reply<InGameCurrencyRvGetResponse> GetInGameShopTokensRv(InGameCurrencyRvGetRequest request);
  Reply<InGameCurrencyRvSkipResponse> SkipInGameShopTokensRv(InGameCurrencyRvSkipRequest request);
  Reply<AddBoosterPackIapResponse> ClientTrustAddBoosterIapInputState(AddBoosterPackIapRequest request);
  Reply<IapBoosterIsApplicableResponse> IsIapBoosterPackApplicable(IapBoosterIsApplicableRequest request);
  Reply<BoosterPackPurchaseResponse> PurchaseIapBoosterPack(IapBoosterPackPurchaseRequest request);
  Reply<IapBoosterPackSkipResponse> SkipIapBoosterPack(IapBoosterPackSkipRequest request);

  // ---- run/: the shop between stages

  Reply<InGameShopPurchaseResponse> PurchaseInGameShopOffer(InGameShopPurchaseRequest request);
  Reply<BoosterPackPurchaseResponse> PurchaseInGameShopOffer(InGameShopPurchaseBoosterPackRequest request);
  Reply<InGameShopUpgradeSymbolResponse> UpgradeSymbolInGameShop(InGameShopUpgradeSymbolRequest request);
  Reply<InGameShopRerollResponse> RerollInGameShopOffers(InGameShopRerollRequest request);
  Reply<InGameShopWatchRvResponse> WatchRvInGameShop(InGameShopWatchRvRequest request);
  Reply<InGameShopCloseResponse> CloseInGameShop(InGameShopCloseRequest request);

  // ---- shop/: chests, equipment and bundles

  Reply<BuyEquipmentChestResponse> BuyEquipmentChest(BuyChestRequest request);
  Reply<OpenEquipmentChestResponse> OpenEquipmentChest(OpenChestRequest request);
  Reply<BuyEquipmentResponse> BuyIndividualEquipment(BuyEquipmentRequest request);
  Reply<RefreshIndividualEquipmentsInShopResponse> RefreshIndividualEquipmentsInShop(
      RefreshIndividualEquipmentsInShopRequest request);
  Reply<BaseNonGameResponse> LevelUpEquipment(LevelUpEquipmentRequest request);
  // Switches a relic off if it is on, and on if it is off.
  Reply<ChangeEquipmentStateResponse> ChangeEquipmentState(ChangeEquipmentStateRequest request);
  Reply<BuyPremiumBundleResponse> BuyPremiumBundleWithHardCurrency(BuyHardCurrencyPremiumBundleRequest request);
  // The client has already handled the purchase or the advert. The engine doesn't check it.
  Reply<BuyPremiumBundleResponse> BuyIAPPremiumBundle(BuyIAPPremiumBundleRequest request);
  Reply<BuyPiggyBankResponse> BuyPiggyBankRequest(BreakPiggyBankRequest request);
  Reply<BaseNonGameResponse> TryClaimFreeGemsForRv();

  // ---- progress/: heroes, quests, the season pass and other claims

  Reply<BaseNonGameResponse> ChangeHero(ChangeHeroRequest request);
  Reply<ClaimLevelUpNotificationResponse> ClaimLevelUpNotification(ClaimLevelUpNotificationRequest request);
  Reply<ClaimStageMilestoneTrackResponse> ClaimStageMilestone(ClaimStageMilestoneTrackRequest request);
  Reply<ClaimRetentionMilestoneResponse> ClaimRetentionMilestone(ClaimRetentionMilestoneRequest request);
  // The result of a success is OkSameInputState.
  Reply<ClaimDailyRewardResponse> ClaimDailyReward(ClaimDailyRewardRequest request);
  // Claims all completed quests, up to the end of the reward track.
  Reply<ClaimQuestRewardTrackResponse> ClaimQuestTrackReward(ClaimQuestRewardTrackRequest request);
  Reply<SetQuestStreakResponse> ClientTrustSetQuestStreak(SetQuestStreakRequest request);
  // Claims one level per request.
  Reply<ClaimAchievementRewardResponse> ClaimAchievementReward(ClaimAchievementRewardRequest request);
  Reply<BaseNonGameResponse> BuySeasonPass(BuySeasonPassRequest request);
  Reply<ClaimSeasonPassMilestoneRewardResponse> ClaimSeasonPassMilestoneReward(
      ClaimSeasonPassMilestoneRewardRequest request);
  Reply<ClaimEndOfSeasonPassNotificationResponse> ClaimEndOfSeasonPassNotification(
      ClaimEndOfSeasonPassNotificationRequest request);

  // ---- account/: the player and the save

  // Must be the first request after every start. May throw.
  Reply<LoginResponse> Login(LoginRequest request);
  // Always throws, because only a server could check the token, and no server is asked.
  platform::Task<bool> IsAuthorizedAccess(std::string playerId, std::string tokenId);
  Reply<RefreshPlayerDataResponse> RefreshPlayerData(RefreshPlayerDataRequest request);
  // The client has granted these by itself. The engine doesn't check it.
  Reply<BaseNonGameResponse> ClientTrustAddChestRewards(ClientTrustAddChestsRequest request);
  Reply<BaseNonGameResponse> ClientTrustAddPlayerResources(ClientTrustAddPlayerResourcesRequest request);
  Reply<BaseNonGameResponse> ClientTrustAddBoosterMinutes(ClientTrustExtendBoosterRewardDuration request);

  // ---- online/: the cloud save, profiles and tournaments

  // Sends the save at once if the server can be reached, and doesn't wait for its answer.
  Reply<BaseNonGameResponse> UploadPlayerSave(UploadPlayerSaveRequest request);
  // For a game that was put away. Returns true if the next login will continue with a save from another device.
  platform::Task<bool> WasPlayedElsewhere();
  // Adopts the save that a RemoteSaveSyncRequiredNotification has offered, with what was played since. May throw.
  Reply<TrySyncPlayerSaveDataResponse> TrySyncPlayerSaveData(HandShakeSyncCloudPlayerSaveDataRequest request);
  Reply<BaseNonGameResponse> LoginWithFacebook(FacebookLoginRequest request);
  Reply<ClaimFacebookLoginRewardsResponse> ClaimFacebookLoginRewards(ClaimFacebookLoginRewardsRequest request);
  Reply<BaseNonGameResponse> OverrideLootGoblinConfig(OverrideLootGoblinConfigRequest request);
  Reply<GetPlayerProfileResponse> GetUserProfile(GetPlayerProfileRequest request);
  Reply<CreatePlayerProfileResponse> CreatePlayerProfile(CreatePlayerProfileRequest request);
  Reply<ChangePlayerProfileResponse> ChangeUserProfilePicture(ChangePlayerProfileRequest request);
  Reply<GetTournamentsResponse> GetTournaments(GetTournamentsRequest request);
  Reply<SetActiveGameToTournamentResponse> SetActiveGameToTournament(SetActiveGameToTournamentRequest request);
  Reply<ClaimTournamentRewardsResponse> ClaimTournamentsRewards(ClaimTournamentRewardsNotificationRequest request);

  // ---- Queries, which change nothing (queries.h)

  template <class TRequest>
  platform::Task<GetResponse<typename TRequest::Body>> Get(TRequest request) {
    co_return GetCommandWrapper(_gameContainer, request);
  }

 private:
  IGameContainer& _gameContainer;
};

}  // namespace engine
