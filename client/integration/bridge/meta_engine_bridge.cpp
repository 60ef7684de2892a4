/*
 * Brings the engine up at the start of the client and then passes it the requests for runs,
 * rewards, shops, equipment, the profile and the save. Startup seeds the random numbers, loads the
 * game data, logs in, and only then signals readiness. A typical request wraps its arguments in a
 * lambda and hands it, with a name and a movement cause, to the shared request pipelines, whose
 * reply goes straight back to the caller. Queries go through Get instead and carry no cause. The
 * injected services are shared by all of this and must be in place before the first request.
 */
#include "client/integration/bridge/meta_engine_bridge.h"

#include <fmt/format.h>

#include "client/analytics/events/data_movement.h"
#include "client/contracts/meta_engine_bridge.h"
#include "client/contracts/notices.h"
#include "client/infra/content/assets/question_mark_asset.h"
#include "client/infra/content/assets/world_assets.h"
#include "client/infra/content/resource_provider.h"
#include "client/infra/identity/login_context.h"
#include "client/infra/requests/response_validity.h"
#include "client/integration/account/player_profile_context.h"
#include "client/integration/bridge/request_pipelines.h"
#include "client/integration/engine_host/engine_host.h"
#include "client/integration/mirrors/answers.h"
#include "client/integration/mirrors/player_data.h"
#include "client/utils/logs/crashlytics_bridge.h"
#include "client/utils/logs/execution_time_logger.h"
#include "engine/api/game_api.h"
#include "engine/dto/responses/account_responses.h"
#include "engine/foundations/random_provider.h"
#include "engine/model/entity/entity_group.h"
#include "engine/model/notifications/progress.h"
#include "platform/container/scope.h"
#include "platform/core/log.h"
#include "platform/core/random.h"
#include "platform/reactive/await.h"

namespace client {

using namespace engine;
using Source = AnalyticPlayerDataMovementSourceType;

namespace {

// Picks a new seed for each start of the engine. The value goes to the crash reports and the log
// as well, because without it nobody could repeat the random sequence behind a reported problem.
// The lower bound of 1 keeps zero out.
std::int32_t GetSeed() {
  const std::int32_t seed = platform::Random::Range(1, 100'000);
  CrashlyticsBridge::SetCustomKey("Seed", std::to_string(seed));
  platform::Log::Info(fmt::format("Using Seed: <color=yellow>{}</color>", seed));
  return seed;
}

// Keeps ids out of the log, because each is enough to download the player's save.
const char* Masked(const std::optional<std::string>& id) { return id && !id->empty() ? "present" : "none"; }

// Runs before the request is made, so a crash while the run is starting already carries the new
// hero. Only the two StartNewGame overloads call it; a tutorial or tournament start leaves the key
// at its earlier value.
void CrashlyticsSaveLastHeroStartNewGame(HeroType heroType) {
  CrashlyticsBridge::SetCustomKey("Last Game Hero", platform::ToString(heroType));
}

// Each request is defined by its name, by the cause that analytics reports for the goods that it moves, and by its call
// of the engine. A new one needs a declaration in IMetaEngineBridge and a definition here.
class MetaEngineBridge final : public IMetaEngineBridge {
 public:
  // Holds references only, so the bridge owns none of these services and each must outlive it.
  struct Needs {
    EngineHost& Engine;
    RequestPipelines& Pipelines;
    VarnholdResourceProvider& Resources;
    LoginContext& Login;
    PlayerProfileContext& Profile;
    PlayerDataController& PlayerData;
    ILoadingScreen& LoadingScreen;
    IToastProvider& Toasts;
  };

  // Injected after construction, because most of these classes use the bridge themselves.
  void Inject(const Needs& needs) { _needs = needs; }

  // Turns true at the end of a successful SetupEngine, and nothing in this class sets it back. If
  // the data can't be loaded or both login attempts throw, it isn't set.
  platform::ReadOnlyReactiveProperty<bool> IsReady() const override { return _isReady; }

  // The order matters: the seed is set before anything else touches the engine, and the login
  // needs the loaded data because it may continue a stored run. An exception from any awaited step
  // leaves through the reply and skips the rest.
  Reply<LoginResponse> SetupEngine() override {
    Engine().GetInstance<IRandomProvider>().SetSeed(GetSeed());
    {
      // The inner block ends this measurement before the login starts, which has a timer of its
      // own in LoginWithRetry.
      const platform::Hold timing = ExecutionTimeLogger::Create(ExecutionTimeLogType::TimingSetupEngineLoadData);
      _needs->Engine.LoadData(_needs->Resources.Content());
    }
    const platform::Ref<LoginResponse> response = co_await LoginWithRetry();
    // Started but not awaited, so a slow or failing profile request doesn't hold back readiness.
    // Code that reacts to IsReady therefore can't count on a loaded profile.
    _needs->Profile.TryGetProfileFromServer().Forget();
    _isReady.Set(true);
    co_return response;
  }

  // Sends exactly one login with the given ids. Waiting for the external logins, retrying and
  // listening for Facebook sign-ins are the work of the private overload and of LoginWithRetry,
  // which end up here.
  Reply<LoginResponse> Login(LoginRequest request) override {
    return APIRequest({__func__, {Source::DontSend}}, [=](GameApi& api) { return api.Login(request); });
  }

  // ---- Runs

  Reply<SetActiveGameResponse> StartNewGame(HeroType heroType) override {
    CrashlyticsSaveLastHeroStartNewGame(heroType);
    return APIRequest({__func__, {Source::Sync}},
                      [=](GameApi& api) { return api.SetActiveGameToHeroGame({heroType}); });
  }

  // With a world id the run starts as an event game, not as a hero game. The engine's request
  // takes the world first and the hero second, the reverse of this signature.
  Reply<SetActiveGameResponse> StartNewGame(HeroType heroType, platform::Guid worldId) override {
    CrashlyticsSaveLastHeroStartNewGame(heroType);
    return APIRequest({__func__, {Source::Sync}},
                      [=](GameApi& api) { return api.SetActiveGameToEventGame({worldId, heroType}); });
  }

  // The tutorial is an ordinary event game with a fixed world and hero. The world's id is read
  // from the resources before the lambda is made, so the queued call depends on the finished
  // request alone.
  Reply<SetActiveGameResponse> StartTutorialWorld() override {
    const SetActiveGameToEventGameRequest request{_needs->Resources.TutorialWorld().Id(), HeroType::StartingHero};
    return APIRequest({__func__, {Source::Sync}}, [=](GameApi& api) { return api.SetActiveGameToEventGame(request); });
  }

  Reply<SetActiveGameToTournamentResponse> StartTournament(HeroType hero) override {
    return APIRequest({__func__, {Source::Sync}}, [=](GameApi& api) { return api.SetActiveGameToTournament({hero}); });
  }

  // Doesn't reach the engine. The exception travels inside the reply, so a caller meets it on
  // awaiting, in the same place as the failure of a real request.
  Reply<SetActiveGameResponse> StartChallengeGame() override {
    return Reply<SetActiveGameResponse>::FromException(
        std::make_exception_ptr(platform::Exception("No more challenge games")));
  }

  Reply<EndGameResponse> EndGame() override {
    return APIRequest({__func__, {Source::Sync}}, [](GameApi& api) { return api.EndGame({}); });
  }

  // ---- Claims and purchases

  Reply<ClaimDailyRewardResponse> ClaimDailyReward() override {
    return APIRequest({__func__, {Source::ClaimDailyReward}}, [](GameApi& api) { return api.ClaimDailyReward({}); });
  }

  Reply<ClaimQuestRewardTrackResponse> ClaimQuestRewardTrack() override {
    return APIRequest({__func__, {Source::ClaimQuestRewardTrack}},
                      [](GameApi& api) { return api.ClaimQuestTrackReward({}); });
  }

  // The cause also carries the achievement's id as text, because the source type alone can't tell
  // one achievement from another in analytics. The lambda has its own copy of the request, so
  // building that text doesn't affect what is sent.
  Reply<ClaimAchievementRewardResponse> ClaimAchievementReward(ClaimAchievementRewardRequest request) override {
    return APIRequest(
        {__func__, {Source::ClaimAchievementReward, "AchievementId: " + request.AchievementId.ToString()}},
        [=](GameApi& api) { return api.ClaimAchievementReward(request); });
  }

  Reply<ClaimSeasonPassMilestoneRewardResponse> ClaimSeasonPassMilestoneReward(std::int32_t index,
                                                                               bool isFreeTier) override {
    return APIRequest({__func__, {Source::ClaimSeasonPassMilestoneReward}},
                      [=](GameApi& api) { return api.ClaimSeasonPassMilestoneReward({index, isFreeTier}); });
  }

  // The request is built at once, while the caller's notification is sure to exist. The lambda
  // captures only the request, since the pipelines may run it after this method has returned.
  Reply<ClaimEndOfSeasonPassNotificationResponse> ClaimEndOfSeasonPassNotification(
      const SeasonPassEndedNotification& notification) override {
    const ClaimEndOfSeasonPassNotificationRequest request(notification);
    return APIRequest({__func__, {Source::ClaimEndOfSeasonPassNotification}},
                      [=](GameApi& api) { return api.ClaimEndOfSeasonPassNotification(request); });
  }

  // The engine's request has another order than this signature: world, stage, hero. A call with
  // (hero, 2, 15) sends {2, 15, hero}. The two numbers have the same type, so the compiler
  // wouldn't notice if they were swapped.
  Reply<ClaimStageMilestoneTrackResponse> ClaimStageMilestoneReward(HeroType heroType, std::int32_t worldIndex,
                                                                    std::int32_t stageNumber) override {
    return APIRequest({__func__, {Source::ClaimStageMilestoneReward}},
                      [=](GameApi& api) { return api.ClaimStageMilestone({worldIndex, stageNumber, heroType}); });
  }

  Reply<ClaimRetentionMilestoneResponse> ClaimRetentionMilestone(ClaimRetentionMilestoneRequest request) override {
    return APIRequest({__func__, {Source::ClaimRetentionMilestone}},
                      [=](GameApi& api) { return api.ClaimRetentionMilestone(request); });
  }

  Reply<ClaimFacebookLoginRewardsResponse> ClaimFacebookLoginRewards(
      ClaimFacebookLoginRewardsRequest request) override {
    return APIRequest({__func__, {Source::ClaimFacebookLoginReward}},
                      [=](GameApi& api) { return api.ClaimFacebookLoginRewards(request); });
  }

  Reply<BaseNonGameResponse> TryClaimFreeGemsForRv() override {
    return APIRequest({__func__, {Source::ClaimFreeGemsRv}}, [](GameApi& api) { return api.TryClaimFreeGemsForRv(); });
  }

  Reply<BuyPremiumBundleResponse> BuyPremiumBundleWithHardCurrency(
      BuyHardCurrencyPremiumBundleRequest request) override {
    return APIRequest({__func__, {Source::BuyPremiumBundleWithHardCurrency}},
                      [=](GameApi& api) { return api.BuyPremiumBundleWithHardCurrency(request); });
  }

  // ---- Heroes, equipment and chests

  Reply<ClaimLevelUpNotificationResponse> AcknowledgeHeroLevelUp(const HeroLevelUpNotification& notification) override {
    const ClaimLevelUpNotificationRequest request(notification);
    return APIRequest({__func__, {Source::AcknowledgeHeroLevelUp}},
                      [=](GameApi& api) { return api.ClaimLevelUpNotification(request); });
  }

  Reply<BaseNonGameResponse> ChangeHero(HeroType heroType) override {
    return APIRequest({__func__, {Source::Sync}}, [=](GameApi& api) { return api.ChangeHero({heroType}); });
  }

  Reply<BaseNonGameResponse> LevelUpEquipment(platform::Guid assetId) override {
    return APIRequest({__func__, {Source::LevelUpEquipment}},
                      [=](GameApi& api) { return api.LevelUpEquipment({assetId}); });
  }

  Reply<ChangeEquipmentStateResponse> ChangeEquipmentState(platform::Guid equipmentId) override {
    return APIRequest({__func__, {Source::Sync}},
                      [=](GameApi& api) { return api.ChangeEquipmentState({equipmentId}); });
  }

  Reply<BuyEquipmentChestResponse> BuyEquipmentChest(platform::Guid chestId, std::int32_t price) override {
    return APIRequest({__func__, {Source::BuyEquipmentChest}},
                      [=](GameApi& api) { return api.BuyEquipmentChest({chestId, price}); });
  }

  Reply<OpenEquipmentChestResponse> OpenEquipmentChest(platform::Guid chestId) override {
    return APIRequest({__func__, {Source::OpenEquipmentChest}},
                      [=](GameApi& api) { return api.OpenEquipmentChest({chestId}); });
  }

  Reply<OpenEquipmentChestResponse> OpenFreeEquipmentChest() override {
    platform::Log::Error("Not implemented get chest id");
    return APIRequest({__func__, {Source::OpenFreeEquipmentChest}},
                      [](GameApi& api) { return api.OpenEquipmentChest({}); });
  }

  Reply<OpenEquipmentChestResponse> OpenRewatchableAdChestEquipmentChest() override {
    platform::Log::Error("Not implemented get chest id");
    return APIRequest({__func__, {Source::OpenRewatchableAdChestEquipmentChest}},
                      [](GameApi& api) { return api.OpenEquipmentChest({}); });
  }

  Reply<BuyEquipmentResponse> BuyIndividualEquipment(BuyEquipmentRequest request) override {
    return APIRequest({__func__, {Source::BuyIndividualEquipment}},
                      [=](GameApi& api) { return api.BuyIndividualEquipment(request); });
  }

  Reply<RefreshIndividualEquipmentsInShopResponse> RefreshIndividualEquipmentsInShop() override {
    return APIRequest({__func__, {Source::Sync}},
                      [](GameApi& api) { return api.RefreshIndividualEquipmentsInShop({}); });
  }

  // ---- Tournaments, the profile and the save

  Reply<GetTournamentsResponse> GetTournaments(std::optional<platform::DateTime> startingDate) override {
    const platform::CancellationSource source;
    return APIRequest({__func__,
                       {.SourceType = Source::Sync, .MovesNothing = true},
                       {ResponseResultType::TimeOut, ResponseResultType::Fail},
                       {source}},
                      [=](GameApi& api) { return api.GetTournaments({startingDate, source.Token()}); });
  }

  Reply<ClaimTournamentRewardsResponse> ClaimTournamentRewards(
      ClaimTournamentRewardsNotificationRequest request) override {
    return APIRequest({__func__, {Source::ClaimTournamentRewards}},
                      [=](GameApi& api) { return api.ClaimTournamentsRewards(request); });
  }

  Reply<CreatePlayerProfileResponse> CreatePlayerProfile(CreatePlayerProfileRequest request) override {
    return APIRequest({__func__, {Source::Sync}}, [=](GameApi& api) { return api.CreatePlayerProfile(request); });
  }

  // Any result other than NotFound, a timeout included, goes back untouched. For NotFound the
  // caller gets a newly built answer in place of the engine's.
  Reply<GetPlayerProfileResponse> GetUserProfile() override {
    const auto response = co_await APIRequest(
        {"GetUserProfile", {Source::DontSend}, {ResponseResultType::NotFound, ResponseResultType::TimeOut}},
        [](GameApi& api) { return api.GetUserProfile({}); });
    if (response->Result != ResponseResultType::NotFound) co_return response;
    // Leaves out the web status, because a player without a profile isn't a problem of the connection.
    const auto noProfile = platform::Make<GetPlayerProfileResponse>();
    // Only these two fields are carried over. If callers come to need another field of a NotFound
    // answer, it has to be copied here too.
    noProfile->Player = response->Player;
    noProfile->Result = response->Result;
    co_return noProfile;
  }

  Reply<ChangePlayerProfileResponse> ChangeUserProfile(ChangePlayerProfileRequest request) override {
    return APIRequest({__func__, {Source::Sync}}, [=](GameApi& api) { return api.ChangeUserProfilePicture(request); });
  }

  Reply<BaseNonGameResponse> UploadPlayerSave() override {
    return APIRequest({__func__, {Source::DontSend}}, [](GameApi& api) { return api.UploadPlayerSave({}); });
  }

  // The notification is a shared reference that the lambda copies, so it stays alive until the
  // engine has used it. The profile is requested again whatever the result code says, but not if
  // the request throws.
  Reply<TrySyncPlayerSaveDataResponse> TrySyncPlayerSaveData(
      platform::Ref<const RemoteSaveSyncRequiredNotification> notification) override {
    const auto response = co_await APIRequest({"TrySyncPlayerSaveData", {Source::DontSend}},
                                              [=](GameApi& api) { return api.TrySyncPlayerSaveData({notification}); });
    // Loads the profile again, because the save may belong to another player.
    _needs->Profile.TryGetProfileFromServer().Forget();
    // The profile may still be loading at this point, because its request isn't awaited.
    co_return response;
  }

  // The one method of this class that writes an answer into the player's mirror itself. It waits
  // for the lock before it asks the engine, so that the state it fetches is newer than the changes
  // of whoever held the lock. Asking first and waiting afterwards could put an older state over a
  // newer one.
  Reply<RefreshPlayerDataResponse> RefreshPlayerData() override {
    co_await _needs->PlayerData.AwaitPlayerDataLock();
    const auto response = co_await APIRequest({"RefreshPlayerData", {.SourceType = Source::Sync, .MovesNothing = true}},
                                              [](GameApi& api) { return api.RefreshPlayerData({}); });
    // KeepQuiet means that a refusal gets no further report from this step. The caller still sees
    // it in the returned result code.
    ApplyPlayer(*response, _needs->PlayerData, OnRefusal::KeepQuiet);
    co_return response;
  }

  Reply<BaseNonGameResponse> OverrideLootGoblinConfig(std::string urlForNewLootGoblinConfig) override {
    return APIRequest({__func__, {.SourceType = Source::Sync, .MovesNothing = true}},
                      [=](GameApi& api) { return api.OverrideLootGoblinConfig({urlForNewLootGoblinConfig}); });
  }

  // ---- Grants

  Reply<BaseNonGameResponse> BuySeasonPass(Grant grant) override {
    return APIRequest({__func__, {Source::Sync}},
                      [=](GameApi& api) { return api.Once(grant.Name()).BuySeasonPass({}); });
  }

  Reply<BuyPiggyBankResponse> BuyPiggyBankRequest(Grant grant) override {
    return APIRequest({__func__, {Source::BuyPiggyBankRequest}},
                      [=](GameApi& api) { return api.Once(grant.Name()).BuyPiggyBankRequest({}); });
  }

  Reply<BuyPremiumBundleResponse> BuyIAPPremiumBundle(Grant grant, BuyIAPPremiumBundleRequest request) override {
    return APIRequest({__func__, {Source::BuyIAPPremiumBundle}},
                      [=](GameApi& api) { return api.Once(grant.Name()).BuyIAPPremiumBundle(request); });
  }

  // The caller supplies the cause, because the same call serves goods from different origins. It
  // can be moved into the options because the lambda doesn't use it and so doesn't capture it.
  Reply<BaseNonGameResponse> ClientTrustAddPlayerResources(Grant grant, ClientTrustAddPlayerResourcesRequest request,
                                                           MovementCause cause) override {
    return APIRequest({__func__, std::move(cause)},
                      [=](GameApi& api) { return api.Once(grant.Name()).ClientTrustAddPlayerResources(request); });
  }

  Reply<BaseNonGameResponse> ClientTrustAddChestRewards(Grant grant,
                                                        platform::OrderedMap<platform::Guid, std::int32_t> chestsToAdd,
                                                        MovementCause cause) override {
    return APIRequest({__func__, std::move(cause)},
                      [=](GameApi& api) { return api.Once(grant.Name()).ClientTrustAddChestRewards({chestsToAdd}); });
  }

  Reply<BaseNonGameResponse> ClientTrustAddBoosterMinutes(Grant grant, std::int32_t boosterDurationInMinutes,
                                                          MovementCause cause) override {
    // The engine expects a time span, not a number of minutes: 90 becomes one hour and thirty
    // minutes.
    const ClientTrustExtendBoosterRewardDuration request{platform::TimeSpan::FromMinutes(boosterDurationInMinutes)};
    return APIRequest({__func__, std::move(cause)},
                      [=](GameApi& api) { return api.Once(grant.Name()).ClientTrustAddBoosterMinutes(request); });
  }

  // Takes no grant and so calls the engine without Once, unlike the ClientTrust methods above.
  Reply<BaseNonGameResponse> ClientTrustSetQuestStreak(bool shouldReset) override {
    co_return co_await APIRequest({__func__, {Source::ClientTrustSetQuestStreak}},
                                  [=](GameApi& api) { return api.ClientTrustSetQuestStreak({shouldReset}); });
  }

  // ---- Queries

  QueryReply<GetIsUnlockedResponseBody> IsUnlocked(GetIsUnlockedRequest request) override { return Get(request); }

  QueryReply<GetIsUnlockedResponseBody> IsUnlocked(GetIsEntityUnlockedRequest request) override { return Get(request); }

  QueryReply<GetContentLockerProgressRequestBody> GetContentLockerProgress(
      GetContentLockerProgressRequest request) override {
    return Get(request);
  }

  QueryReply<GetConcreteRewardsResponse> GetConcreteReward(GetConcreteRewardsRequest request) override {
    return Get(request);
  }

  QueryReply<GetQuestionMarkOptionEligibilityResponse> IsQuestionOptionIsEligible() override {
    return Get(GetQuestionMarkOptionEligibilityRequest{});
  }

  // The request stores the addresses of both arguments, not copies. The caller must keep the
  // entity and the provider alive until the reply has arrived.
  QueryReply<GetValueProviderResponse<platform::Ref<const EntityGroup>>> GetEntityGroup(
      const IEntityMetadata& entity, const IValueProvider<platform::Ref<const EntityGroup>>& group) override {
    return Get(GetValueProviderOnEntityRequest<platform::Ref<const EntityGroup>>{&group, &entity});
  }

  // A failed query has no body and gives an empty set, so the caller can't tell it from a player
  // who has nothing unlocked.
  platform::Task<platform::OrderedSet<platform::Guid>> GetAllUnlockedEntityIds() override {
    const auto response = co_await Get(GetAllUnlockedEntityIdsRequest{});
    co_return response.Body.value_or(GetAllUnlockedEntityIdsBody{}).UnlockedIds;
  }

  // Both arguments are passed on by address and must live until the task is done. A failed query
  // gives 0, which looks the same as a provider whose value really is 0.
  platform::Task<std::int32_t> GetEntityIntValueProvider(const IEntityMetadata& entityMetadata,
                                                         const IValueProvider<std::int32_t>& valueProvider) override {
    const auto response = co_await Get(GetValueProviderOnEntityRequest<std::int32_t>{&valueProvider, &entityMetadata});
    co_return response.Body ? response.Body->Value : 0;
  }

 private:
  IGameContainer& Engine() override { return _needs->Engine.Container(); }

  // Called for the report that IsValidResponse makes on a refusal; the verdict itself isn't
  // needed.
  void ReportIfRefused(ResponseResultType result) override { IsValidResponse(result); }

  // If the login fails, ends the open run and tries again, because the most common reason is a stored run that this
  // version can't continue.
  Reply<LoginResponse> LoginWithRetry() {
    // Measures the whole login, including the wait for external logins and, after a failure, the
    // end of the run and the second attempt.
    const platform::Hold timing = ExecutionTimeLogger::Create(ExecutionTimeLogType::TimingSetupEngineLogin);
    try {
      // Awaited inside the try, so that an exception from the login lands in the handlers below.
      // Only an exception leads to a retry; an answer with a refusing result code is returned as
      // it is.
      co_return co_await Login();
    } catch (const platform::CancelledException&) {
      // A cancelled login says nothing about the stored run, so it must not cost the player that
      // run. This handler has to stand before the general one to be chosen.
      throw;
    } catch (const std::exception& error) {
      CrashlyticsBridge::LogException(error, "Unable to Login");
    }
    // Stands after the handlers because C++ doesn't allow co_await inside a catch block. It calls
    // the engine directly, not through the pipelines, and drops the answer. If the second login
    // throws as well, the exception goes to the caller of SetupEngine.
    co_await _needs->Engine.GameApi().EndGame({});
    co_return co_await Login();
  }

  Reply<LoginResponse> Login() {
    // The wait is limited, so the ids collected next may lack those of a service that didn't
    // answer in time. The login goes ahead with what is there.
    co_await _needs->Login.WaitForExternalLoginsWithTimeout();
    const IdentifiersCollection ids = co_await _needs->Login.GetIdentifiersCollection();
    platform::Log::Warning(fmt::format("Logging in with PlatformId: {}, DeviceID: {} FB: {}", Masked(ids.PlatformId),
                                       Masked(ids.DeviceId), Masked(ids.FacebookId)));
    const auto response = co_await Login({ids.DeviceId, ids.PlatformId, ids.FacebookId});
    // Subscribes only after the login has been answered, so a Facebook sign-in can't overtake the
    // first login. An attempt that throws doesn't get this far and leaves no subscription behind.
    _facebookSignIns =
        _needs->Login.FacebookChangeId().Subscribe([this](platform::Unit) { TryLoginWithFacebook().Forget(); });
    co_return response;
  }

  // Runs on each change of the Facebook id and does nothing if there is no id now. After a refusal
  // there are two cases. If the player is already authenticated, a toast reports the connection
  // error and the attempt ends. Otherwise it waits for authentication and starts again: a client
  // started offline is refused once, waits, and sends a second request as soon as the player is
  // authenticated.
  platform::Task<> TryLoginWithFacebook() {
    const IdentifiersCollection ids = co_await _needs->Login.GetIdentifiersCollection();
    if (!ids.FacebookId) co_return;

    const FacebookLoginRequest request{{ids.DeviceId, ids.PlatformId, ids.FacebookId}, {}};
    const auto reply = APIRequest({"TryLoginWithFacebook", {Source::DontSend}},
                                  [=](GameApi& api) { return api.LoginWithFacebook(request); });
    // The loading screen covers this request only. The wait for authentication further down can
    // last as long as the client is offline and must not block the player.
    const auto response = co_await WithLoadingScreen(reply, "MetaEngineBridge", _needs->LoadingScreen);
    if (IsValidResponse(response->Result, OnRefusal::KeepQuiet)) co_return;
    if (_needs->PlayerData.IsPlayerAuthenticated().Value()) co_return _needs->Toasts.RequestToShowConnectionError();
    // If the game was started without the server, the engine has to log in there first.
    co_await platform::WhenTrue(_needs->PlayerData.IsPlayerAuthenticated());
    // Starts from the top instead of repeating the old request, because the ids may have changed
    // or the Facebook id may be gone after the wait.
    co_await TryLoginWithFacebook();
  }

  // The result type is that of the engine's call, so a method must declare the same reply type or
  // await and convert. Callers pass their own name, because __func__ in here would name this
  // template.
  template <class Call>
  std::invoke_result_t<Call, GameApi&> APIRequest(MetaRequestOptions options, Call apiCall) {
    // std::function deduces its signature from the lambda. That works only for a lambda with plain
    // parameter types: one with an auto parameter wouldn't compile, nor would one with captures
    // that can't be copied.
    return _needs->Pipelines.APIRequest(std::function(std::move(apiCall)), std::move(options));
  }

  platform::Late<Needs> _needs;
  platform::ReactiveProperty<bool> _isReady;
  // Kept as a member because the callback uses this bridge and the subscription has to last beyond
  // the login that made it.
  platform::Subscription _facebookSignIns;
};

}  // namespace

// The class is local to this source file, so this registration is the way for others to get it,
// and they see only the interface. It doesn't supply the services; Inject must follow before
// SetupEngine is called.
void InstallMetaEngineBridge(platform::Scope& global) { global.Register<IMetaEngineBridge, MetaEngineBridge>(); }

}  // namespace client
