// The client's door to the engine for everything but the moves of a run. It may be used once IsReady.
//
// Requests go to the engine one at a time, and whatever they have changed is on disk when they are answered. A refusal
// is a result code, which has been reported already. No mirror changes but by RefreshPlayerData: the caller applies a
// valid answer's player, once it has held back what is to be animated.
//
// Queries change nothing, wait for no request and never throw: one that failed has been reported, and has no body.
#pragma once

#include <cstdint>
#include <optional>
#include <string>

#include "client/contracts/grants.h"
#include "engine/api/queries.h"
#include "engine/model/requests/account_requests.h"
#include "engine/model/requests/shop_requests.h"
#include "engine/model/requests/tournament_requests.h"
#include "platform/async/task.h"
#include "platform/reactive/property.h"

namespace engine {
class EntityGroup;
class IGameContainer;
struct BuyEquipmentChestResponse;
struct BuyEquipmentResponse;
struct BuyPiggyBankResponse;
struct BuyPremiumBundleResponse;
struct ChangeEquipmentStateResponse;
struct ChangePlayerProfileResponse;
struct ClaimAchievementRewardResponse;
struct ClaimDailyRewardResponse;
struct ClaimEndOfSeasonPassNotificationResponse;
struct ClaimFacebookLoginRewardsResponse;
struct ClaimLevelUpNotificationResponse;
struct ClaimQuestRewardTrackResponse;
struct ClaimRetentionMilestoneResponse;
struct ClaimSeasonPassMilestoneRewardResponse;
struct ClaimStageMilestoneTrackResponse;
struct ClaimTournamentRewardsResponse;
struct CreatePlayerProfileResponse;
struct EndGameResponse;
struct GetPlayerProfileResponse;
struct GetTournamentsResponse;
struct LoginResponse;
struct OpenEquipmentChestResponse;
struct RefreshIndividualEquipmentsInShopResponse;
struct RefreshPlayerDataResponse;
struct SetActiveGameResponse;
struct SetActiveGameToTournamentResponse;
struct TrySyncPlayerSaveDataResponse;
}  // namespace engine

namespace client {

enum class AnalyticPlayerDataMovementSourceType : std::int32_t;

template <class TResponse>
using Reply = platform::Task<platform::Ref<TResponse>>;
template <class TBody>
using QueryReply = platform::Task<engine::GetResponse<TBody>>;

// What analytics are told about the goods that a request moves.
struct MovementCause {
  AnalyticPlayerDataMovementSourceType SourceType{};
  std::optional<std::string> AdditionalInfo = {};
  std::optional<std::string> AdditionalInfoGuid = {};
};

class IMetaEngineBridge {
 public:
  virtual ~IMetaEngineBridge() = default;

  virtual platform::ReadOnlyReactiveProperty<bool> IsReady() const = 0;
  // Once, when content has been loaded: seeds the engine, hands it the content and logs the player in.
  virtual Reply<engine::LoginResponse> SetupEngine() = 0;
  virtual Reply<engine::LoginResponse> Login(engine::LoginRequest request) = 0;

  // ---- Runs

  virtual Reply<engine::SetActiveGameResponse> StartNewGame(engine::HeroType heroType) = 0;
  // In that world, whatever the hero has unlocked.
  virtual Reply<engine::SetActiveGameResponse> StartNewGame(engine::HeroType heroType, platform::Guid worldId) = 0;
  virtual Reply<engine::SetActiveGameResponse> StartTutorialWorld() = 0;
  virtual Reply<engine::SetActiveGameToTournamentResponse> StartTournament(engine::HeroType hero) = 0;
  // Always fails: tournaments have taken the challenges' place.
  virtual Reply<engine::SetActiveGameResponse> StartChallengeGame() = 0;
  virtual Reply<engine::EndGameResponse> EndGame() = 0;

  // ---- Claims and purchases

  virtual Reply<engine::ClaimDailyRewardResponse> ClaimDailyReward() = 0;
  virtual Reply<engine::ClaimQuestRewardTrackResponse> ClaimQuestRewardTrack() = 0;
  virtual Reply<engine::ClaimAchievementRewardResponse> ClaimAchievementReward(
      engine::ClaimAchievementRewardRequest request) = 0;
  virtual Reply<engine::ClaimSeasonPassMilestoneRewardResponse> ClaimSeasonPassMilestoneReward(std::int32_t index,
                                                                                               bool isFreeTier) = 0;
  virtual Reply<engine::ClaimEndOfSeasonPassNotificationResponse> ClaimEndOfSeasonPassNotification(
      const engine::SeasonPassEndedNotification& notification) = 0;
  virtual Reply<engine::ClaimStageMilestoneTrackResponse> ClaimStageMilestoneReward(engine::HeroType heroType,
                                                                                    std::int32_t worldIndex,
                                                                                    std::int32_t stageNumber) = 0;
  virtual Reply<engine::ClaimRetentionMilestoneResponse> ClaimRetentionMilestone(
      engine::ClaimRetentionMilestoneRequest request) = 0;
  virtual Reply<engine::ClaimFacebookLoginRewardsResponse> ClaimFacebookLoginRewards(
      engine::ClaimFacebookLoginRewardsRequest request) = 0;
  virtual Reply<engine::BaseNonGameResponse> TryClaimFreeGemsForRv() = 0;
  virtual Reply<engine::BuyPremiumBundleResponse> BuyPremiumBundleWithHardCurrency(
      engine::BuyHardCurrencyPremiumBundleRequest request) = 0;

  // ---- Heroes, equipment and chests

  virtual Reply<engine::ClaimLevelUpNotificationResponse> AcknowledgeHeroLevelUp(
      const engine::HeroLevelUpNotification& notification) = 0;
  virtual Reply<engine::BaseNonGameResponse> ChangeHero(engine::HeroType heroType) = 0;
  virtual Reply<engine::BaseNonGameResponse> LevelUpEquipment(platform::Guid assetId) = 0;
  virtual Reply<engine::ChangeEquipmentStateResponse> ChangeEquipmentState(platform::Guid equipmentId) = 0;
  virtual Reply<engine::BuyEquipmentChestResponse> BuyEquipmentChest(platform::Guid chestId, std::int32_t price) = 0;
  virtual Reply<engine::OpenEquipmentChestResponse> OpenEquipmentChest(platform::Guid chestId) = 0;
  // Nothing says which chests these two open, so the engine refuses them.
  virtual Reply<engine::OpenEquipmentChestResponse> OpenFreeEquipmentChest() = 0;
  virtual Reply<engine::OpenEquipmentChestResponse> OpenRewatchableAdChestEquipmentChest() = 0;
  virtual Reply<engine::BuyEquipmentResponse> BuyIndividualEquipment(engine::BuyEquipmentRequest request) = 0;
  virtual Reply<engine::RefreshIndividualEquipmentsInShopResponse> RefreshIndividualEquipmentsInShop() = 0;

  // ---- Tournaments, the profile and the save

  // Any later request may cut it short. TimeOut and Fail are not reported.
  virtual Reply<engine::GetTournamentsResponse> GetTournaments(std::optional<platform::DateTime> startingDate) = 0;
  virtual Reply<engine::ClaimTournamentRewardsResponse> ClaimTournamentRewards(
      engine::ClaimTournamentRewardsNotificationRequest request) = 0;
  virtual Reply<engine::CreatePlayerProfileResponse> CreatePlayerProfile(
      engine::CreatePlayerProfileRequest request) = 0;
  // NotFound is not reported.
  virtual Reply<engine::GetPlayerProfileResponse> GetUserProfile() = 0;
  virtual Reply<engine::ChangePlayerProfileResponse> ChangeUserProfile(engine::ChangePlayerProfileRequest request) = 0;
  virtual Reply<engine::BaseNonGameResponse> UploadPlayerSave() = 0;
  virtual Reply<engine::TrySyncPlayerSaveDataResponse> TrySyncPlayerSaveData(
      platform::Ref<const engine::RemoteSaveSyncRequiredNotification> notification) = 0;
  // Shows what time has made of the player: the mirror is up to date when this ends.
  virtual Reply<engine::RefreshPlayerDataResponse> RefreshPlayerData() = 0;
  virtual Reply<engine::BaseNonGameResponse> OverrideLootGoblinConfig(std::string urlForNewLootGoblinConfig) = 0;

  // ---- What the engine takes the client's word for. A grant that has been served already changes nothing, and its
  // answer tells only the player.

  virtual Reply<engine::BaseNonGameResponse> BuySeasonPass(Grant grant) = 0;
  virtual Reply<engine::BuyPiggyBankResponse> BuyPiggyBankRequest(Grant grant) = 0;
  virtual Reply<engine::BuyPremiumBundleResponse> BuyIAPPremiumBundle(Grant grant,
                                                                      engine::BuyIAPPremiumBundleRequest request) = 0;
  virtual Reply<engine::BaseNonGameResponse> ClientTrustAddPlayerResources(
      Grant grant, engine::ClientTrustAddPlayerResourcesRequest request, MovementCause cause) = 0;
  virtual Reply<engine::BaseNonGameResponse> ClientTrustAddChestRewards(
      Grant grant, platform::OrderedMap<platform::Guid, std::int32_t> chestsToAdd, MovementCause cause) = 0;
  virtual Reply<engine::BaseNonGameResponse> ClientTrustAddBoosterMinutes(Grant grant,
                                                                          std::int32_t boosterDurationInMinutes,
                                                                          MovementCause cause) = 0;
  virtual Reply<engine::BaseNonGameResponse> ClientTrustSetQuestStreak(bool shouldReset) = 0;

  // ---- Queries. They are answered at once.

  virtual QueryReply<engine::GetIsUnlockedResponseBody> IsUnlocked(engine::GetIsUnlockedRequest request) = 0;
  virtual QueryReply<engine::GetIsUnlockedResponseBody> IsUnlocked(engine::GetIsEntityUnlockedRequest request) = 0;
  virtual QueryReply<engine::GetContentLockerProgressRequestBody> GetContentLockerProgress(
      engine::GetContentLockerProgressRequest request) = 0;
  virtual QueryReply<engine::GetConcreteRewardsResponse> GetConcreteReward(
      engine::GetConcreteRewardsRequest request) = 0;
  // For the options that the run waits at.
  virtual QueryReply<engine::GetQuestionMarkOptionEligibilityResponse> IsQuestionOptionIsEligible() = 0;
  virtual QueryReply<engine::GetValueProviderResponse<platform::Ref<const engine::EntityGroup>>> GetEntityGroup(
      const engine::IEntityMetadata& entity,
      const engine::IValueProvider<platform::Ref<const engine::EntityGroup>>& group) = 0;
  // Empty, and 0, on failure.
  virtual platform::Task<platform::OrderedSet<platform::Guid>> GetAllUnlockedEntityIds() = 0;
  virtual platform::Task<std::int32_t> GetEntityIntValueProvider(
      const engine::IEntityMetadata& entityMetadata, const engine::IValueProvider<std::int32_t>& valueProvider) = 0;

  template <class T>
  QueryReply<engine::GetValueProviderResponse<T>> GetValueProviderValue(
      engine::GetContextlessValueProviderRequest<T> request) {
    return Get(request);
  }

 protected:
  template <class TRequest>
  QueryReply<typename TRequest::Body> Get(const TRequest& request) {
    auto response = engine::GetCommandWrapper(Engine(), request);
    ReportIfRefused(response.ResultType);
    return QueryReply<typename TRequest::Body>::FromResult(std::move(response));
  }

 private:
  virtual engine::IGameContainer& Engine() = 0;
  virtual void ReportIfRefused(engine::ResponseResultType result) = 0;
};

}  // namespace client
