// The client's way to the engine for everything except the moves of a run. It may be used when IsReady is true.
//
// Requests are sent to the engine one at a time. Their changes are saved before the answer arrives. If the engine
// refuses a request, the answer has a result code, which has been reported already. Only RefreshPlayerData updates the
// mirrors. After any other request the caller gives the answer to ApplyPlayer. If numbers are to be animated, it holds
// them back first, and then applies the answer's player itself.
//
// Queries change nothing, don't wait for requests and never throw. A query that fails has been reported, and its answer
// has no body.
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

// What analytics needs to know about the goods that a request gives or takes.
struct MovementCause {
  AnalyticPlayerDataMovementSourceType SourceType{};
  std::optional<std::string> AdditionalInfo = {};
  std::optional<std::string> AdditionalInfoGuid = {};
  // For requests that may come at any time, such as with a message. They give no goods, so no advert was watched for
  // them.
  bool MovesNothing = false;
};

class IMetaEngineBridge {
 public:
  virtual ~IMetaEngineBridge() = default;

  virtual platform::ReadOnlyReactiveProperty<bool> IsReady() const = 0;
  // To be called once, after content has been loaded. Seeds the engine, gives it the content and logs the player in.
  virtual Reply<engine::LoginResponse> SetupEngine() = 0;
  virtual Reply<engine::LoginResponse> Login(engine::LoginRequest request) = 0;

  // ---- Runs

  virtual Reply<engine::SetActiveGameResponse> StartNewGame(engine::HeroType heroType) = 0;
  // Starts a run in that world, even if the hero hasn't unlocked it.
  virtual Reply<engine::SetActiveGameResponse> StartNewGame(engine::HeroType heroType, platform::Guid worldId) = 0;
  virtual Reply<engine::SetActiveGameResponse> StartTutorialWorld() = 0;
  virtual Reply<engine::SetActiveGameToTournamentResponse> StartTournament(engine::HeroType hero) = 0;
  // Always fails, because tournaments have replaced challenges.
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
  // The engine refuses both requests, because they don't say which chest to open.
  virtual Reply<engine::OpenEquipmentChestResponse> OpenFreeEquipmentChest() = 0;
  virtual Reply<engine::OpenEquipmentChestResponse> OpenRewatchableAdChestEquipmentChest() = 0;
  virtual Reply<engine::BuyEquipmentResponse> BuyIndividualEquipment(engine::BuyEquipmentRequest request) = 0;
  virtual Reply<engine::RefreshIndividualEquipmentsInShopResponse> RefreshIndividualEquipmentsInShop() = 0;

  // ---- Tournaments, the profile and the save

  // The answer may be TimeOut or Fail if a later request interrupts this one. These results aren't reported.
  virtual Reply<engine::GetTournamentsResponse> GetTournaments(std::optional<platform::DateTime> startingDate) = 0;
  virtual Reply<engine::ClaimTournamentRewardsResponse> ClaimTournamentRewards(
      engine::ClaimTournamentRewardsNotificationRequest request) = 0;
  virtual Reply<engine::CreatePlayerProfileResponse> CreatePlayerProfile(
      engine::CreatePlayerProfileRequest request) = 0;
  // The result NotFound isn't reported.
  virtual Reply<engine::GetPlayerProfileResponse> GetUserProfile() = 0;
  virtual Reply<engine::ChangePlayerProfileResponse> ChangeUserProfile(engine::ChangePlayerProfileRequest request) = 0;
  virtual Reply<engine::BaseNonGameResponse> UploadPlayerSave() = 0;
  virtual Reply<engine::TrySyncPlayerSaveDataResponse> TrySyncPlayerSaveData(
      platform::Ref<const engine::RemoteSaveSyncRequiredNotification> notification) = 0;
  // Lets the engine apply everything that depends on time. The mirrors are up to date when this ends.
  virtual Reply<engine::RefreshPlayerDataResponse> RefreshPlayerData() = 0;
  virtual Reply<engine::BaseNonGameResponse> OverrideLootGoblinConfig(std::string urlForNewLootGoblinConfig) = 0;

  // ---- Grants: the engine gives these because the client says so. If a grant has been served already, the request
  // changes nothing, and the answer contains only the player.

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
  // Which options of the question mark at which the run waits can be chosen.
  virtual QueryReply<engine::GetQuestionMarkOptionEligibilityResponse> IsQuestionOptionIsEligible() = 0;
  virtual QueryReply<engine::GetValueProviderResponse<platform::Ref<const engine::EntityGroup>>> GetEntityGroup(
      const engine::IEntityMetadata& entity,
      const engine::IValueProvider<platform::Ref<const engine::EntityGroup>>& group) = 0;
  // If these fail, they return an empty set and 0.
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
