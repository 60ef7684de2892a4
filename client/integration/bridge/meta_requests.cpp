/*
 * Turns the player's actions into calls of the engine's API. Apart from StartChallengeGame, each
 * method gives APIRequest a name, a cause for the analytics of data movement and a lambda that
 * starts one GameApi operation. The lambdas capture by value, because the request may have to wait
 * for its turn until after the method's arguments are gone. A few methods are coroutines and do
 * more work around the request, such as updating the player mirror or loading the profile again.
 * The methods that take a Grant send its name along, which ties the request to the grant book.
 */
#include "client/analytics/events/data_movement.h"
#include "client/infra/content/assets/world_assets.h"
#include "client/infra/content/resource_provider.h"
#include "client/integration/account/player_profile_context.h"
#include "client/integration/bridge/meta_engine_bridge.h"
#include "client/integration/mirrors/answers.h"
#include "client/integration/mirrors/player_data.h"
#include "client/utils/logs/crashlytics_bridge.h"
#include "engine/api/game_api.h"
#include "engine/dto/responses/account_responses.h"
#include "engine/model/notifications/progress.h"
#include "platform/core/log.h"

namespace client {

using namespace engine;
using Source = AnalyticPlayerDataMovementSourceType;

namespace {

// The key stays set until the next call. Starts of the tutorial and of tournaments don't come
// through here, so during them it can still name the hero of an earlier run.
void CrashlyticsSaveLastHeroStartNewGame(HeroType heroType) {
  CrashlyticsBridge::SetCustomKey("Last Game Hero", platform::ToString(heroType));
}

}  // namespace

// ---- Runs

Reply<SetActiveGameResponse> MetaEngineBridge::StartNewGame(HeroType heroType) {
  // Set before the request, so that a crash while the run is starting already shows the new hero.
  // It also stays if the start is refused.
  CrashlyticsSaveLastHeroStartNewGame(heroType);
  return APIRequest({__func__, {Source::Sync}}, [=](GameApi& api) { return api.SetActiveGameToHeroGame({heroType}); });
}

// With a world id the run starts as an event game, not as a hero game. The request takes the world
// first and the hero second, the reverse of the parameters here.
Reply<SetActiveGameResponse> MetaEngineBridge::StartNewGame(HeroType heroType, platform::Guid worldId) {
  CrashlyticsSaveLastHeroStartNewGame(heroType);
  return APIRequest({__func__, {Source::Sync}},
                    [=](GameApi& api) { return api.SetActiveGameToEventGame({worldId, heroType}); });
}

Reply<SetActiveGameResponse> MetaEngineBridge::StartTutorialWorld() {
  // Uses the same operation as a start with a world id, but with the world and the hero fixed. The
  // id is read from the content now, not when the request gets its turn.
  const SetActiveGameToEventGameRequest request{_resourceProvider->TutorialWorld().Id(), HeroType::StartingHero};
  return APIRequest({__func__, {Source::Sync}}, [=](GameApi& api) { return api.SetActiveGameToEventGame(request); });
}

// Sends just the hero. The caller doesn't say which tournament is meant.
Reply<SetActiveGameToTournamentResponse> MetaEngineBridge::StartTournament(HeroType hero) {
  return APIRequest({__func__, {Source::Sync}}, [=](GameApi& api) { return api.SetActiveGameToTournament({hero}); });
}

Reply<SetActiveGameResponse> MetaEngineBridge::StartChallengeGame() {
  // The exception is stored in the reply, so the caller meets it when awaiting the result and not
  // at the call itself. The engine isn't asked.
  return Reply<SetActiveGameResponse>::FromException(
      std::make_exception_ptr(platform::Exception("No more challenge games")));
}

Reply<EndGameResponse> MetaEngineBridge::EndGame() {
  // Waits for its turn like other requests, unlike the EndGame in LoginWithRetry, which calls the
  // API directly.
  return APIRequest({__func__, {Source::Sync}}, [](GameApi& api) { return api.EndGame({}); });
}

// ---- Claims and purchases

Reply<ClaimDailyRewardResponse> MetaEngineBridge::ClaimDailyReward() {
  // A source type other than DontSend, Sync included, also lets RequestPipelines::Ask hand
  // redeemed adverts to the engine with this request, unless the cause has MovesNothing set.
  return APIRequest({__func__, {Source::ClaimDailyReward}}, [](GameApi& api) { return api.ClaimDailyReward({}); });
}

Reply<ClaimQuestRewardTrackResponse> MetaEngineBridge::ClaimQuestRewardTrack() {
  return APIRequest({__func__, {Source::ClaimQuestRewardTrack}},
                    [](GameApi& api) { return api.ClaimQuestTrackReward({}); });
}

Reply<ClaimAchievementRewardResponse> MetaEngineBridge::ClaimAchievementReward(ClaimAchievementRewardRequest request) {
  // The source type alone would only say that some achievement was claimed. The text added to the
  // cause says which one.
  return APIRequest({__func__, {Source::ClaimAchievementReward, "AchievementId: " + request.AchievementId.ToString()}},
                    [=](GameApi& api) { return api.ClaimAchievementReward(request); });
}

Reply<ClaimSeasonPassMilestoneRewardResponse> MetaEngineBridge::ClaimSeasonPassMilestoneReward(std::int32_t index,
                                                                                               bool isFreeTier) {
  // The index needs the tier beside it: {3, true} and {3, false} are two different claims.
  return APIRequest({__func__, {Source::ClaimSeasonPassMilestoneReward}},
                    [=](GameApi& api) { return api.ClaimSeasonPassMilestoneReward({index, isFreeTier}); });
}

Reply<ClaimEndOfSeasonPassNotificationResponse> MetaEngineBridge::ClaimEndOfSeasonPassNotification(
    const SeasonPassEndedNotification& notification) {
  // Built before the lambda, which then holds its own request and not the reference to the
  // notification. The caller's notification may be gone when the request gets its turn.
  const ClaimEndOfSeasonPassNotificationRequest request(notification);
  return APIRequest({__func__, {Source::ClaimEndOfSeasonPassNotification}},
                    [=](GameApi& api) { return api.ClaimEndOfSeasonPassNotification(request); });
}

Reply<ClaimStageMilestoneTrackResponse> MetaEngineBridge::ClaimStageMilestoneReward(HeroType heroType,
                                                                                    std::int32_t worldIndex,
                                                                                    std::int32_t stageNumber) {
  // The request puts the hero last, while the parameters put it first. World and stage are both
  // plain integers, so swapping them would still compile. World 2 and stage 10 must arrive as {2,
  // 10, hero}.
  return APIRequest({__func__, {Source::ClaimStageMilestoneReward}},
                    [=](GameApi& api) { return api.ClaimStageMilestone({worldIndex, stageNumber, heroType}); });
}

Reply<ClaimRetentionMilestoneResponse> MetaEngineBridge::ClaimRetentionMilestone(
    ClaimRetentionMilestoneRequest request) {
  return APIRequest({__func__, {Source::ClaimRetentionMilestone}},
                    [=](GameApi& api) { return api.ClaimRetentionMilestone(request); });
}

Reply<ClaimFacebookLoginRewardsResponse> MetaEngineBridge::ClaimFacebookLoginRewards(
    ClaimFacebookLoginRewardsRequest request) {
  return APIRequest({__func__, {Source::ClaimFacebookLoginReward}},
                    [=](GameApi& api) { return api.ClaimFacebookLoginRewards(request); });
}

Reply<BaseNonGameResponse> MetaEngineBridge::TryClaimFreeGemsForRv() {
  return APIRequest({__func__, {Source::ClaimFreeGemsRv}}, [](GameApi& api) { return api.TryClaimFreeGemsForRv(); });
}

// Needs no Grant, unlike BuyIAPPremiumBundle, although both give the same type of response.
Reply<BuyPremiumBundleResponse> MetaEngineBridge::BuyPremiumBundleWithHardCurrency(
    BuyHardCurrencyPremiumBundleRequest request) {
  return APIRequest({__func__, {Source::BuyPremiumBundleWithHardCurrency}},
                    [=](GameApi& api) { return api.BuyPremiumBundleWithHardCurrency(request); });
}

// ---- Heroes, equipment and chests

Reply<ClaimLevelUpNotificationResponse> MetaEngineBridge::AcknowledgeHeroLevelUp(
    const HeroLevelUpNotification& notification) {
  // Made here for the same reason as in ClaimEndOfSeasonPassNotification: the lambda must not
  // depend on the reference.
  const ClaimLevelUpNotificationRequest request(notification);
  return APIRequest({__func__, {Source::AcknowledgeHeroLevelUp}},
                    [=](GameApi& api) { return api.ClaimLevelUpNotification(request); });
}

Reply<BaseNonGameResponse> MetaEngineBridge::ChangeHero(HeroType heroType) {
  return APIRequest({__func__, {Source::Sync}}, [=](GameApi& api) { return api.ChangeHero({heroType}); });
}

Reply<BaseNonGameResponse> MetaEngineBridge::LevelUpEquipment(platform::Guid assetId) {
  return APIRequest({__func__, {Source::LevelUpEquipment}},
                    [=](GameApi& api) { return api.LevelUpEquipment({assetId}); });
}

Reply<ChangeEquipmentStateResponse> MetaEngineBridge::ChangeEquipmentState(platform::Guid equipmentId) {
  // Carries just the id. The caller can't ask for a particular state, so the engine works out the
  // new one.
  return APIRequest({__func__, {Source::Sync}}, [=](GameApi& api) { return api.ChangeEquipmentState({equipmentId}); });
}

Reply<BuyEquipmentChestResponse> MetaEngineBridge::BuyEquipmentChest(platform::Guid chestId, std::int32_t price) {
  // The price is passed on as the caller gave it and isn't looked up in the content here.
  return APIRequest({__func__, {Source::BuyEquipmentChest}},
                    [=](GameApi& api) { return api.BuyEquipmentChest({chestId, price}); });
}

Reply<OpenEquipmentChestResponse> MetaEngineBridge::OpenEquipmentChest(platform::Guid chestId) {
  return APIRequest({__func__, {Source::OpenEquipmentChest}},
                    [=](GameApi& api) { return api.OpenEquipmentChest({chestId}); });
}

Reply<OpenEquipmentChestResponse> MetaEngineBridge::OpenFreeEquipmentChest() {
  platform::Log::Error("Not implemented get chest id");
  return APIRequest({__func__, {Source::OpenFreeEquipmentChest}},
                    [](GameApi& api) { return api.OpenEquipmentChest({}); });
}

Reply<OpenEquipmentChestResponse> MetaEngineBridge::OpenRewatchableAdChestEquipmentChest() {
  platform::Log::Error("Not implemented get chest id");
  return APIRequest({__func__, {Source::OpenRewatchableAdChestEquipmentChest}},
                    [](GameApi& api) { return api.OpenEquipmentChest({}); });
}

Reply<BuyEquipmentResponse> MetaEngineBridge::BuyIndividualEquipment(BuyEquipmentRequest request) {
  return APIRequest({__func__, {Source::BuyIndividualEquipment}},
                    [=](GameApi& api) { return api.BuyIndividualEquipment(request); });
}

Reply<RefreshIndividualEquipmentsInShopResponse> MetaEngineBridge::RefreshIndividualEquipmentsInShop() {
  return APIRequest({__func__, {Source::Sync}}, [](GameApi& api) { return api.RefreshIndividualEquipmentsInShop({}); });
}

// ---- Tournaments, the profile and the save

Reply<GetTournamentsResponse> MetaEngineBridge::GetTournaments(std::optional<platform::DateTime> startingDate) {
  // One source serves both sides. The options bring it to AcquireRequestLock, and its token goes
  // into the API call. That is how a cancellation made through the request synchronizer reaches
  // the running call. Two separate sources would break this link.
  const platform::CancellationSource source;
  // TimeOut and Fail count as valid here, so the pipeline doesn't report them as crashes. The
  // caller gets them as normal answers and must look at Result. Without a starting date, the empty
  // optional is passed on unchanged.
  return APIRequest({__func__, {Source::Sync}, {ResponseResultType::TimeOut, ResponseResultType::Fail}, {source}},
                    [=](GameApi& api) { return api.GetTournaments({startingDate, source.Token()}); });
}

Reply<ClaimTournamentRewardsResponse> MetaEngineBridge::ClaimTournamentRewards(
    ClaimTournamentRewardsNotificationRequest request) {
  return APIRequest({__func__, {Source::ClaimTournamentRewards}},
                    [=](GameApi& api) { return api.ClaimTournamentsRewards(request); });
}

Reply<CreatePlayerProfileResponse> MetaEngineBridge::CreatePlayerProfile(CreatePlayerProfileRequest request) {
  return APIRequest({__func__, {Source::Sync}}, [=](GameApi& api) { return api.CreatePlayerProfile(request); });
}

// Accepts three unsuccessful results as valid answers, so a reply that arrives doesn't prove that
// there is a profile. Callers have to check Result.
Reply<GetPlayerProfileResponse> MetaEngineBridge::GetUserProfile() {
  const auto response =
      co_await APIRequest({"GetUserProfile",
                           {Source::DontSend},
                           {ResponseResultType::NotFound, ResponseResultType::TimeOut, ResponseResultType::Fail}},
                          [](GameApi& api) { return api.GetUserProfile({}); });
  // TimeOut and Fail leave here untouched, with their web status, because they do say something
  // about the connection.
  if (response->Result != ResponseResultType::NotFound) co_return response;
  // Leaves out the web status, because a player without a profile isn't a problem of the connection.
  const auto noProfile = platform::Make<GetPlayerProfileResponse>();
  // Player and Result are the only fields taken over, and the rest keep their defaults. The
  // notifications of the first response aren't lost, because the pipeline handed them out before
  // this point.
  noProfile->Player = response->Player;
  noProfile->Result = response->Result;
  co_return noProfile;
}

Reply<ChangePlayerProfileResponse> MetaEngineBridge::ChangeUserProfile(ChangePlayerProfileRequest request) {
  // The engine's operation behind this is the one that changes the profile picture.
  return APIRequest({__func__, {Source::Sync}}, [=](GameApi& api) { return api.ChangeUserProfilePicture(request); });
}

Reply<BaseNonGameResponse> MetaEngineBridge::UploadPlayerSave() {
  // With DontSend, redeemed adverts stay in the grant book for a later request that does move
  // goods.
  return APIRequest({__func__, {Source::DontSend}}, [](GameApi& api) { return api.UploadPlayerSave({}); });
}

// The lambda holds its own Ref to the notification, which keeps it alive while the request waits
// for its turn.
Reply<TrySyncPlayerSaveDataResponse> MetaEngineBridge::TrySyncPlayerSaveData(
    platform::Ref<const RemoteSaveSyncRequiredNotification> notification) {
  const auto response = co_await APIRequest({"TrySyncPlayerSaveData", {Source::DontSend}},
                                            [=](GameApi& api) { return api.TrySyncPlayerSaveData({notification}); });
  // Loads the profile again, because the save may belong to another player.
  _playerProfile->TryGetProfileFromServer().Forget();
  // Returned without waiting for the profile. The profile is loaded again whatever the Result was,
  // and only an exception from the request prevents it.
  co_return response;
}

Reply<RefreshPlayerDataResponse> MetaEngineBridge::RefreshPlayerData() {
  // Waits before the request is made, so that it doesn't hold the turn of other requests while the
  // player data is locked.
  co_await _playerData->AwaitPlayerDataLock();
  const auto response = co_await APIRequest({"RefreshPlayerData", {Source::Sync}},
                                            [](GameApi& api) { return api.RefreshPlayerData({}); });
  // The options of this request have no mirror to update, so the pipeline only remembers the
  // player for analytics, and the mirror must be updated here. It keeps quiet about a refusal
  // because the pipeline has already reported it.
  ApplyPlayer(*response, *_playerData, OnRefusal::KeepQuiet);
  co_return response;
}

Reply<BaseNonGameResponse> MetaEngineBridge::OverrideLootGoblinConfig(std::string urlForNewLootGoblinConfig) {
  return APIRequest({__func__, {Source::Sync}},
                    [=](GameApi& api) { return api.OverrideLootGoblinConfig({urlForNewLootGoblinConfig}); });
}

// ---- Grants

Reply<BaseNonGameResponse> MetaEngineBridge::BuySeasonPass(Grant grant) {
  // The name connects the request with an entry in the grant book. When the player in the answer
  // lists it under ServedGrants, RequestPipelines::Ask strikes it out. If the call throws, nothing
  // is struck out.
  return APIRequest({__func__, {Source::Sync}}, [=](GameApi& api) { return api.BuySeasonPass({grant.Name()}); });
}

Reply<BuyPiggyBankResponse> MetaEngineBridge::BuyPiggyBankRequest(Grant grant) {
  return APIRequest({__func__, {Source::BuyPiggyBankRequest}},
                    [=](GameApi& api) { return api.BuyPiggyBankRequest({{}, grant.Name()}); });
}

Reply<BuyPremiumBundleResponse> MetaEngineBridge::BuyIAPPremiumBundle(Grant grant, BuyIAPPremiumBundleRequest request) {
  // Replaces whatever the caller put into this field. It must happen before the lambda below
  // copies the request.
  request.Grant = grant.Name();
  return APIRequest({__func__, {Source::BuyIAPPremiumBundle}},
                    [=](GameApi& api) { return api.BuyIAPPremiumBundle(request); });
}

Reply<BaseNonGameResponse> MetaEngineBridge::ClientTrustAddPlayerResources(Grant grant,
                                                                           ClientTrustAddPlayerResourcesRequest request,
                                                                           MovementCause cause) {
  request.Grant = grant.Name();
  // The caller supplies the cause, because the same operation serves different rewards. What it
  // contains also decides whether redeemed adverts go along with the request.
  return APIRequest({__func__, std::move(cause)},
                    [=](GameApi& api) { return api.ClientTrustAddPlayerResources(request); });
}

Reply<BaseNonGameResponse> MetaEngineBridge::ClientTrustAddChestRewards(
    Grant grant, platform::OrderedMap<platform::Guid, std::int32_t> chestsToAdd, MovementCause cause) {
  // The map holds a count for each chest id, and the lambda keeps its own copy of it. In the
  // request the chests come before the grant's name.
  return APIRequest({__func__, std::move(cause)},
                    [=](GameApi& api) { return api.ClientTrustAddChestRewards({chestsToAdd, grant.Name()}); });
}

Reply<BaseNonGameResponse> MetaEngineBridge::ClientTrustAddBoosterMinutes(Grant grant,
                                                                          std::int32_t boosterDurationInMinutes,
                                                                          MovementCause cause) {
  // The engine takes a duration, not a number of minutes: 90 becomes a TimeSpan of an hour and a
  // half.
  const ClientTrustExtendBoosterRewardDuration request{platform::TimeSpan::FromMinutes(boosterDurationInMinutes),
                                                       grant.Name()};
  return APIRequest({__func__, std::move(cause)},
                    [=](GameApi& api) { return api.ClientTrustAddBoosterMinutes(request); });
}

// Takes no Grant, so no entry in the grant book is tied to this request.
Reply<BaseNonGameResponse> MetaEngineBridge::ClientTrustSetQuestStreak(bool shouldReset) {
  co_return co_await APIRequest({"ClientTrustSetQuestStreak", {Source::ClientTrustSetQuestStreak}},
                                [=](GameApi& api) { return api.ClientTrustSetQuestStreak({shouldReset}); });
}

}  // namespace client
