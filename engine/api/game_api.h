// The engine's one door. Each operation takes a request and answers it; the caller awaits one before it sends the next.
//
// A refusal is a result code. So is a failure: it is logged and answered with Fail, and player and runs are then as
// they were before the request. Only the operations that say so let an exception through.
//
// Each operation is defined beside the rules that it runs, in the folder that its section names.
#pragma once

#include "engine/api/queries.h"
#include "engine/dto/responses/account_responses.h"
#include "engine/dto/responses/claim_responses.h"
#include "engine/dto/responses/run_responses.h"
#include "engine/dto/responses/shop_responses.h"
#include "engine/dto/responses/tournament_responses.h"
#include "engine/meta/client_message_queue.h"
#include "engine/model/requests/account_requests.h"
#include "engine/model/requests/claim_requests.h"
#include "engine/model/requests/pick_entity_request.h"
#include "engine/model/requests/run_requests.h"
#include "engine/model/requests/shop_requests.h"
#include "engine/model/requests/tournament_requests.h"
#include "platform/async/task.h"

namespace engine {

template <class TResponse>
using Answer = platform::Task<platform::Ref<TResponse>>;

class GameApi {
 public:
  // Content is loaded by now.
  explicit GameApi(IGameContainer& gameContainer) : _gameContainer(gameContainer) {}
  // Cancels a request that waits for a server, so that it ends while the container's services are all still there.
  ~GameApi();

  // ---- run/: from the start of a run to its end

  Answer<SetActiveGameResponse> SetActiveGameToHeroGame(SetActiveGameToHeroGameRequest request);
  Answer<SetActiveGameResponse> SetActiveGameToEventGame(SetActiveGameToEventGameRequest request);
  // Tells where run and player stand, and changes nothing. May throw.
  Answer<StateRefreshResponse> RefreshState();
  Answer<SpinResponse> Spin(SpinRequest request);
  Answer<PickEntityResponse> PickEntity(PickEntityRequest request);
  Answer<ReviveResponse> Revive(ReviveRequest request);
  Answer<ReviveResponse> ClientTrustReviveFromOffer(ClientTrustReviveFromBundleRequest request);
  Answer<EndGameResponse> EndGame(EndGameRequest request);

  // ---- run/: the inventory, events and offers

  Answer<RemoveSymbolResponse> RemoveSymbol(RemoveSymbolRequest request);
  Answer<ReplaceSymbolsResponse> ReplaceSymbols(ReplaceSymbolsRequest request);
  Answer<DuplicateSymbolInstanceResponse> DuplicateSymbolInstance(DuplicateSymbolInstanceRequest request);
  Answer<BoostSymbolInstancesResponse> BoostSymbolInstances(BoostSymbolInstancesRequest request);
  Answer<ActivateEntityManuallyResponse> ActivateEntityManually(ActivateEntityManuallyRequest request);

  Answer<QuestionMarkChoiceResponse> PerformQuestionMarkChoice(QuestionMarkChoiceRequest request);
  // Always fails: no event of a run asks for it.
  Answer<SpecialEventPickResponse> SpecialEventPick(SpecialEventPickRequest request);
  Answer<ProcessPreRelicPickStateResponse> ProcessPreRelicPickState(ProcessPreRelicPickStateRequest request);
  Answer<ExtendStageForEscapingLootGoblinResponse> ExtendStageForEscapingLootGoblin(
      ExtendStageForEscapingLootGoblinRequest request);
  Answer<LetEscapingLootGoblinEscapeResponse> LetEscapingLootGoblinEscape(LetEscapingLootGoblinEscapeRequest request);

  Answer<PostSymbolPickRvOfferResponse> HandlePostSymbolPickRvOffer(PostSymbolPickRvOfferRequest request);
  Answer<GetTokensFromRvResponse> GetRemoveTokensFromRv(GetRemoveTokensFromRvRequest request);
  Answer<GetTokensFromRvResponse> GetRerollTokensFromRv(GetRerollTokensFromRvRequest request);

  Answer<AddInGameCurrencyRvResponse> ClientTrustAddInGameShopTokensRvInputState(AddInGameCurrencyRvRequest request);
  Answer<InGameCurrencyRvGetResponse> GetInGameShopTokensRv(InGameCurrencyRvGetRequest request);
  Answer<InGameCurrencyRvSkipResponse> SkipInGameShopTokensRv(InGameCurrencyRvSkipRequest request);
  Answer<AddBoosterPackIapResponse> ClientTrustAddBoosterIapInputState(AddBoosterPackIapRequest request);
  Answer<IapBoosterIsApplicableResponse> IsIapBoosterPackApplicable(IapBoosterIsApplicableRequest request);
  Answer<BoosterPackPurchaseResponse> PurchaseIapBoosterPack(IapBoosterPackPurchaseRequest request);
  Answer<IapBoosterPackSkipResponse> SkipIapBoosterPack(IapBoosterPackSkipRequest request);

  // ---- run/: the shop between stages

  Answer<InGameShopPurchaseResponse> PurchaseInGameShopOffer(InGameShopPurchaseRequest request);
  Answer<BoosterPackPurchaseResponse> PurchaseInGameShopOffer(InGameShopPurchaseBoosterPackRequest request);
  Answer<InGameShopUpgradeSymbolResponse> UpgradeSymbolInGameShop(InGameShopUpgradeSymbolRequest request);
  Answer<InGameShopRerollResponse> RerollInGameShopOffers(InGameShopRerollRequest request);
  Answer<InGameShopWatchRvResponse> WatchRvInGameShop(InGameShopWatchRvRequest request);
  Answer<InGameShopCloseResponse> CloseInGameShop(InGameShopCloseRequest request);

  // ---- shop/: chests, equipment and bundles

  Answer<BuyEquipmentChestResponse> BuyEquipmentChest(BuyChestRequest request);
  Answer<OpenEquipmentChestResponse> OpenEquipmentChest(OpenChestRequest request);
  Answer<BuyEquipmentResponse> BuyIndividualEquipment(BuyEquipmentRequest request);
  Answer<RefreshIndividualEquipmentsInShopResponse> RefreshIndividualEquipmentsInShop(
      RefreshIndividualEquipmentsInShopRequest request);
  Answer<BaseNonGameResponse> LevelUpEquipment(LevelUpEquipmentRequest request);
  // Switches a relic that is on off, and the other way round.
  Answer<ChangeEquipmentStateResponse> ChangeEquipmentState(ChangeEquipmentStateRequest request);
  Answer<BuyPremiumBundleResponse> BuyPremiumBundleWithHardCurrency(BuyHardCurrencyPremiumBundleRequest request);
  // The client has seen to the store or to the advert, and the engine takes its word.
  Answer<BuyPremiumBundleResponse> BuyIAPPremiumBundle(BuyIAPPremiumBundleRequest request);
  Answer<BuyPiggyBankResponse> BuyPiggyBankRequest(BaseRequest request);
  Answer<BaseNonGameResponse> TryClaimFreeGemsForRv();

  // ---- progress/: heroes, quests, the season pass and other claims

  Answer<BaseNonGameResponse> ChangeHero(ChangeHeroRequest request);
  Answer<ClaimLevelUpNotificationResponse> ClaimLevelUpNotification(ClaimLevelUpNotificationRequest request);
  Answer<ClaimStageMilestoneTrackResponse> ClaimStageMilestone(ClaimStageMilestoneTrackRequest request);
  Answer<ClaimRetentionMilestoneResponse> ClaimRetentionMilestone(ClaimRetentionMilestoneRequest request);
  // Succeeds with OkSameInputState.
  Answer<ClaimDailyRewardResponse> ClaimDailyReward(ClaimDailyRewardRequest request);
  // All completed quests, as far as the end of the reward track.
  Answer<ClaimQuestRewardTrackResponse> ClaimQuestTrackReward(ClaimQuestRewardTrackRequest request);
  Answer<SetQuestStreakResponse> ClientTrustSetQuestStreak(SetQuestStreakRequest request);
  // One level with each request.
  Answer<ClaimAchievementRewardResponse> ClaimAchievementReward(ClaimAchievementRewardRequest request);
  Answer<BaseNonGameResponse> BuySeasonPass(BuySeasonPassRequest request);
  Answer<ClaimSeasonPassMilestoneRewardResponse> ClaimSeasonPassMilestoneReward(
      ClaimSeasonPassMilestoneRewardRequest request);
  Answer<ClaimEndOfSeasonPassNotificationResponse> ClaimEndOfSeasonPassNotification(
      ClaimEndOfSeasonPassNotificationRequest request);

  // ---- account/: the player and the save

  // The first request after every start. May throw.
  Answer<LoginResponse> Login(LoginRequest request);
  Answer<RefreshPlayerDataResponse> RefreshPlayerData(RefreshPlayerDataRequest request);
  // The client has granted these by itself, and the engine takes its word.
  Answer<BaseNonGameResponse> ClientTrustAddChestRewards(ClientTrustAddChestsRequest request);
  Answer<BaseNonGameResponse> ClientTrustAddPlayerResources(ClientTrustAddPlayerResourcesRequest request);
  Answer<BaseNonGameResponse> ClientTrustAddBoosterMinutes(ClientTrustExtendBoosterRewardDuration request);

  // ---- online/: the cloud save, profiles and tournaments

  // Only queues the upload.
  Answer<BaseNonGameResponse> UploadPlayerSave(UploadPlayerSaveRequest request);
  // Takes the save that a RemoteSaveSyncRequiredNotification has offered. May throw.
  Answer<TrySyncPlayerSaveDataResponse> TrySyncPlayerSaveData(HandShakeSyncCloudPlayerSaveDataRequest request);
  Answer<BaseNonGameResponse> LoginWithFacebook(FacebookLoginRequest request);
  Answer<ClaimFacebookLoginRewardsResponse> ClaimFacebookLoginRewards(ClaimFacebookLoginRewardsRequest request);
  Answer<BaseNonGameResponse> OverrideLootGoblinConfig(OverrideLootGoblinConfigRequest request);
  Answer<GetPlayerProfileResponse> GetUserProfile(GetPlayerProfileRequest request);
  Answer<CreatePlayerProfileResponse> CreatePlayerProfile(CreatePlayerProfileRequest request);
  Answer<ChangePlayerProfileResponse> ChangeUserProfilePicture(ChangePlayerProfileRequest request);
  Answer<GetTournamentsResponse> GetTournaments(GetTournamentsRequest request);
  Answer<SetActiveGameToTournamentResponse> SetActiveGameToTournament(SetActiveGameToTournamentRequest request);
  Answer<ClaimTournamentRewardsResponse> ClaimTournamentsRewards(ClaimTournamentRewardsNotificationRequest request);

  // ---- Questions that change nothing (queries.h)

  template <class TRequest>
  platform::Task<GetResponse<typename TRequest::Body>> Get(TRequest request) {
    co_return GetCommandWrapper(_gameContainer, request);
  }

  // ---- What work in the background has left for the client; absent when there is none of that type

  template <class TMessage>
  platform::Ref<TMessage> PeekNextMessage() {
    return _gameContainer.GetInstance<ClientMessageQueueService>().PeekNextMessage<TMessage>();
  }
  template <class TMessage>
  platform::Ref<TMessage> PopNextMessage() {
    return _gameContainer.GetInstance<ClientMessageQueueService>().PopNextMessage<TMessage>();
  }

 private:
  IGameContainer& _gameContainer;
};

}  // namespace engine
