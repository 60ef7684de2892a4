// Implements IMetaEngineBridge. Other code must use only that interface. The functions are defined in meta_login.cpp,
// meta_requests.cpp and meta_queries.cpp.
#pragma once

#include "client/contracts/meta_engine_bridge.h"
#include "client/integration/bridge/request_pipelines.h"

namespace client {

class ILoadingScreen;
class IToastProvider;
class LoginContext;
class PlayerProfileContext;
class VarnholdResourceProvider;

class MetaEngineBridge final : public IMetaEngineBridge {
 public:
  // Injected after construction, because most of these classes use the bridge themselves.
  void Inject(EngineHost& engine, RequestPipelines& pipelines, VarnholdResourceProvider& resourceProvider,
              LoginContext& loginContext, PlayerProfileContext& playerProfile, PlayerDataController& playerData,
              ILoadingScreen& loadingScreen, IToastProvider& toastProvider);

  platform::ReadOnlyReactiveProperty<bool> IsReady() const override { return _isReady; }
  Reply<engine::LoginResponse> SetupEngine() override;
  Reply<engine::LoginResponse> Login(engine::LoginRequest request) override;

  Reply<engine::SetActiveGameResponse> StartNewGame(engine::HeroType heroType) override;
  Reply<engine::SetActiveGameResponse> StartNewGame(engine::HeroType heroType, platform::Guid worldId) override;
  Reply<engine::SetActiveGameResponse> StartTutorialWorld() override;
  Reply<engine::SetActiveGameToTournamentResponse> StartTournament(engine::HeroType hero) override;
  Reply<engine::SetActiveGameResponse> StartChallengeGame() override;
  Reply<engine::EndGameResponse> EndGame() override;

  Reply<engine::ClaimDailyRewardResponse> ClaimDailyReward() override;
  Reply<engine::ClaimQuestRewardTrackResponse> ClaimQuestRewardTrack() override;
  Reply<engine::ClaimAchievementRewardResponse> ClaimAchievementReward(
      engine::ClaimAchievementRewardRequest request) override;
  Reply<engine::ClaimSeasonPassMilestoneRewardResponse> ClaimSeasonPassMilestoneReward(std::int32_t index,
                                                                                       bool isFreeTier) override;
  Reply<engine::ClaimEndOfSeasonPassNotificationResponse> ClaimEndOfSeasonPassNotification(
      const engine::SeasonPassEndedNotification& notification) override;
  Reply<engine::ClaimStageMilestoneTrackResponse> ClaimStageMilestoneReward(engine::HeroType heroType,
                                                                            std::int32_t worldIndex,
                                                                            std::int32_t stageNumber) override;
  Reply<engine::ClaimRetentionMilestoneResponse> ClaimRetentionMilestone(
      engine::ClaimRetentionMilestoneRequest request) override;
  Reply<engine::ClaimFacebookLoginRewardsResponse> ClaimFacebookLoginRewards(
      engine::ClaimFacebookLoginRewardsRequest request) override;
  Reply<engine::BaseNonGameResponse> TryClaimFreeGemsForRv() override;
  Reply<engine::BuyPremiumBundleResponse> BuyPremiumBundleWithHardCurrency(
      engine::BuyHardCurrencyPremiumBundleRequest request) override;

  Reply<engine::ClaimLevelUpNotificationResponse> AcknowledgeHeroLevelUp(
      const engine::HeroLevelUpNotification& notification) override;
  Reply<engine::BaseNonGameResponse> ChangeHero(engine::HeroType heroType) override;
  Reply<engine::BaseNonGameResponse> LevelUpEquipment(platform::Guid assetId) override;
  Reply<engine::ChangeEquipmentStateResponse> ChangeEquipmentState(platform::Guid equipmentId) override;
  Reply<engine::BuyEquipmentChestResponse> BuyEquipmentChest(platform::Guid chestId, std::int32_t price) override;
  Reply<engine::OpenEquipmentChestResponse> OpenEquipmentChest(platform::Guid chestId) override;
  Reply<engine::OpenEquipmentChestResponse> OpenFreeEquipmentChest() override;
  Reply<engine::OpenEquipmentChestResponse> OpenRewatchableAdChestEquipmentChest() override;
  Reply<engine::BuyEquipmentResponse> BuyIndividualEquipment(engine::BuyEquipmentRequest request) override;
  Reply<engine::RefreshIndividualEquipmentsInShopResponse> RefreshIndividualEquipmentsInShop() override;

  Reply<engine::GetTournamentsResponse> GetTournaments(std::optional<platform::DateTime> startingDate) override;
  Reply<engine::ClaimTournamentRewardsResponse> ClaimTournamentRewards(
      engine::ClaimTournamentRewardsNotificationRequest request) override;
  Reply<engine::CreatePlayerProfileResponse> CreatePlayerProfile(engine::CreatePlayerProfileRequest request) override;
  Reply<engine::GetPlayerProfileResponse> GetUserProfile() override;
  Reply<engine::ChangePlayerProfileResponse> ChangeUserProfile(engine::ChangePlayerProfileRequest request) override;
  Reply<engine::BaseNonGameResponse> UploadPlayerSave() override;
  Reply<engine::TrySyncPlayerSaveDataResponse> TrySyncPlayerSaveData(
      platform::Ref<const engine::RemoteSaveSyncRequiredNotification> notification) override;
  Reply<engine::RefreshPlayerDataResponse> RefreshPlayerData() override;
  Reply<engine::BaseNonGameResponse> OverrideLootGoblinConfig(std::string urlForNewLootGoblinConfig) override;

  Reply<engine::BaseNonGameResponse> BuySeasonPass(Grant grant) override;
  Reply<engine::BuyPiggyBankResponse> BuyPiggyBankRequest(Grant grant) override;
  Reply<engine::BuyPremiumBundleResponse> BuyIAPPremiumBundle(Grant grant,
                                                              engine::BuyIAPPremiumBundleRequest request) override;
  Reply<engine::BaseNonGameResponse> ClientTrustAddPlayerResources(Grant grant,
                                                                   engine::ClientTrustAddPlayerResourcesRequest request,
                                                                   MovementCause cause) override;
  Reply<engine::BaseNonGameResponse> ClientTrustAddChestRewards(
      Grant grant, platform::OrderedMap<platform::Guid, std::int32_t> chestsToAdd, MovementCause cause) override;
  Reply<engine::BaseNonGameResponse> ClientTrustAddBoosterMinutes(Grant grant, std::int32_t boosterDurationInMinutes,
                                                                  MovementCause cause) override;
  Reply<engine::BaseNonGameResponse> ClientTrustSetQuestStreak(bool shouldReset) override;

  QueryReply<engine::GetIsUnlockedResponseBody> IsUnlocked(engine::GetIsUnlockedRequest request) override;
  QueryReply<engine::GetIsUnlockedResponseBody> IsUnlocked(engine::GetIsEntityUnlockedRequest request) override;
  QueryReply<engine::GetContentLockerProgressRequestBody> GetContentLockerProgress(
      engine::GetContentLockerProgressRequest request) override;
  QueryReply<engine::GetConcreteRewardsResponse> GetConcreteReward(engine::GetConcreteRewardsRequest request) override;
  QueryReply<engine::GetQuestionMarkOptionEligibilityResponse> IsQuestionOptionIsEligible() override;
  QueryReply<engine::GetValueProviderResponse<platform::Ref<const engine::EntityGroup>>> GetEntityGroup(
      const engine::IEntityMetadata& entity,
      const engine::IValueProvider<platform::Ref<const engine::EntityGroup>>& group) override;
  platform::Task<platform::OrderedSet<platform::Guid>> GetAllUnlockedEntityIds() override;
  platform::Task<std::int32_t> GetEntityIntValueProvider(
      const engine::IEntityMetadata& entityMetadata,
      const engine::IValueProvider<std::int32_t>& valueProvider) override;

 private:
  engine::IGameContainer& Engine() override;
  void ReportIfRefused(engine::ResponseResultType result) override;

  Reply<engine::LoginResponse> LoginWithRetry();
  Reply<engine::LoginResponse> Login();
  platform::Task<> TryLoginWithFacebook();

  template <class Call>
  auto APIRequest(MetaRequestOptions options, Call apiCall) {
    return _pipelines->APIRequest(std::function(std::move(apiCall)), std::move(options));
  }

  platform::Ptr<EngineHost> _engine;
  platform::Ptr<RequestPipelines> _pipelines;
  platform::Ptr<VarnholdResourceProvider> _resourceProvider;
  platform::Ptr<LoginContext> _loginContext;
  platform::Ptr<PlayerProfileContext> _playerProfile;
  platform::Ptr<PlayerDataController> _playerData;
  platform::Ptr<ILoadingScreen> _loadingScreen;
  platform::Ptr<IToastProvider> _toastProvider;
  platform::ReactiveProperty<bool> _isReady;
  platform::Subscription _facebookSignIns;
};

}  // namespace client
