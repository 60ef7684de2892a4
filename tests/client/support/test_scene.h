// Tests a single screen. There are content and a player, but no preloader, no run, and no engine that answers.
#pragma once

#include <source_location>

#include "client/contracts/meta_engine_bridge.h"
#include "client/ui/scenes/scene_consts.h"
#include "platform/core/exception.h"
#include "platform/scene/scenes.h"
#include "tests/support/player.h"

namespace client {

// A declaration is enough here, because the save is only passed by reference. A test that makes
// one includes save.h itself.
class Save;

// Fails the test if a screen sends a request to the engine that no derived class answers.
class BaseTestMetaEngineBridge : public IMetaEngineBridge {
 public:
  // NotImplemented() never returns, so these bodies need no return statement whatever their result
  // type is. A screen that asks whether the engine is ready needs a derived bridge that overrides
  // this too.
  platform::ReadOnlyReactiveProperty<bool> IsReady() const override { NotImplemented(); }
  // TestScene puts the player data into the client's mirror by itself, so its constructor needs no
  // answer from these two logins.
  Reply<engine::LoginResponse> SetupEngine() override { NotImplemented(); }
  Reply<engine::LoginResponse> Login(engine::LoginRequest) override { NotImplemented(); }
  // The two overloads are separate functions. A derived class that overrides one still throws on
  // the other, and hides it from calls made through the derived type. Calls through the interface
  // find both.
  Reply<engine::SetActiveGameResponse> StartNewGame(engine::HeroType) override { NotImplemented(); }
  Reply<engine::SetActiveGameResponse> StartNewGame(engine::HeroType, platform::Guid) override { NotImplemented(); }
  Reply<engine::SetActiveGameResponse> StartTutorialWorld() override { NotImplemented(); }
  Reply<engine::SetActiveGameToTournamentResponse> StartTournament(engine::HeroType) override { NotImplemented(); }
  Reply<engine::SetActiveGameResponse> StartChallengeGame() override { NotImplemented(); }
  Reply<engine::EndGameResponse> EndGame() override { NotImplemented(); }
  Reply<engine::ClaimDailyRewardResponse> ClaimDailyReward() override { NotImplemented(); }
  Reply<engine::ClaimQuestRewardTrackResponse> ClaimQuestRewardTrack() override { NotImplemented(); }
  // The exception leaves the call itself, before there is any reply to wait for. A test that wants
  // to see how a screen treats a refused request must override the method and return such a reply.
  Reply<engine::ClaimAchievementRewardResponse> ClaimAchievementReward(engine::ClaimAchievementRewardRequest) override {
    NotImplemented();
  }
  Reply<engine::ClaimSeasonPassMilestoneRewardResponse> ClaimSeasonPassMilestoneReward(std::int32_t, bool) override {
    NotImplemented();
  }
  Reply<engine::ClaimEndOfSeasonPassNotificationResponse> ClaimEndOfSeasonPassNotification(
      const engine::SeasonPassEndedNotification&) override {
    NotImplemented();
  }
  Reply<engine::ClaimStageMilestoneTrackResponse> ClaimStageMilestoneReward(engine::HeroType, std::int32_t,
                                                                            std::int32_t) override {
    NotImplemented();
  }
  Reply<engine::ClaimRetentionMilestoneResponse> ClaimRetentionMilestone(
      engine::ClaimRetentionMilestoneRequest) override {
    NotImplemented();
  }
  Reply<engine::ClaimFacebookLoginRewardsResponse> ClaimFacebookLoginRewards(
      engine::ClaimFacebookLoginRewardsRequest) override {
    NotImplemented();
  }
  Reply<engine::BaseNonGameResponse> TryClaimFreeGemsForRv() override { NotImplemented(); }
  // Bundles are bought in two ways, here with hard currency and in BuyIAPPremiumBundle with a
  // Grant. Both give the same type of response but take different requests, so a test of a shop
  // overrides the ones that its buttons can reach.
  Reply<engine::BuyPremiumBundleResponse> BuyPremiumBundleWithHardCurrency(
      engine::BuyHardCurrencyPremiumBundleRequest) override {
    NotImplemented();
  }
  Reply<engine::ClaimLevelUpNotificationResponse> AcknowledgeHeroLevelUp(
      const engine::HeroLevelUpNotification&) override {
    NotImplemented();
  }
  Reply<engine::BaseNonGameResponse> ChangeHero(engine::HeroType) override { NotImplemented(); }
  Reply<engine::BaseNonGameResponse> LevelUpEquipment(platform::Guid) override { NotImplemented(); }
  Reply<engine::ChangeEquipmentStateResponse> ChangeEquipmentState(platform::Guid) override { NotImplemented(); }
  Reply<engine::BuyEquipmentChestResponse> BuyEquipmentChest(platform::Guid, std::int32_t) override {
    NotImplemented();
  }
  // Three methods open a chest and give the same type of response, but only this one is told which
  // chest. Answering it doesn't answer the free chest or the one for an advert.
  Reply<engine::OpenEquipmentChestResponse> OpenEquipmentChest(platform::Guid) override { NotImplemented(); }
  Reply<engine::OpenEquipmentChestResponse> OpenFreeEquipmentChest() override { NotImplemented(); }
  Reply<engine::OpenEquipmentChestResponse> OpenRewatchableAdChestEquipmentChest() override { NotImplemented(); }
  Reply<engine::BuyEquipmentResponse> BuyIndividualEquipment(engine::BuyEquipmentRequest) override { NotImplemented(); }
  Reply<engine::RefreshIndividualEquipmentsInShopResponse> RefreshIndividualEquipmentsInShop() override {
    NotImplemented();
  }
  Reply<engine::GetTournamentsResponse> GetTournaments(std::optional<platform::DateTime>) override { NotImplemented(); }
  Reply<engine::ClaimTournamentRewardsResponse> ClaimTournamentRewards(
      engine::ClaimTournamentRewardsNotificationRequest) override {
    NotImplemented();
  }
  Reply<engine::CreatePlayerProfileResponse> CreatePlayerProfile(engine::CreatePlayerProfileRequest) override {
    NotImplemented();
  }
  Reply<engine::GetPlayerProfileResponse> GetUserProfile() override { NotImplemented(); }
  Reply<engine::ChangePlayerProfileResponse> ChangeUserProfile(engine::ChangePlayerProfileRequest) override {
    NotImplemented();
  }
  Reply<engine::BaseNonGameResponse> UploadPlayerSave() override { NotImplemented(); }
  Reply<engine::TrySyncPlayerSaveDataResponse> TrySyncPlayerSaveData(
      platform::Ref<const engine::RemoteSaveSyncRequiredNotification>) override {
    NotImplemented();
  }
  Reply<engine::RefreshPlayerDataResponse> RefreshPlayerData() override { NotImplemented(); }
  Reply<engine::BaseNonGameResponse> OverrideLootGoblinConfig(std::string) override { NotImplemented(); }
  Reply<engine::BaseNonGameResponse> BuySeasonPass(Grant) override { NotImplemented(); }
  Reply<engine::BuyPiggyBankResponse> BuyPiggyBankRequest(Grant) override { NotImplemented(); }
  Reply<engine::BuyPremiumBundleResponse> BuyIAPPremiumBundle(Grant, engine::BuyIAPPremiumBundleRequest) override {
    NotImplemented();
  }
  // This method and the next two take a Grant and a MovementCause besides the amounts. An override
  // can record them to check what the screen passes on.
  Reply<engine::BaseNonGameResponse> ClientTrustAddPlayerResources(Grant, engine::ClientTrustAddPlayerResourcesRequest,
                                                                   MovementCause) override {
    NotImplemented();
  }
  Reply<engine::BaseNonGameResponse> ClientTrustAddChestRewards(Grant,
                                                                platform::OrderedMap<platform::Guid, std::int32_t>,
                                                                MovementCause) override {
    NotImplemented();
  }
  Reply<engine::BaseNonGameResponse> ClientTrustAddBoosterMinutes(Grant, std::int32_t, MovementCause) override {
    NotImplemented();
  }
  Reply<engine::BaseNonGameResponse> ClientTrustSetQuestStreak(bool) override { NotImplemented(); }
  // The overloads are told apart by the type of the request alone. A screen that asks about a
  // feature and about an entity needs both answers.
  QueryReply<engine::GetIsUnlockedResponseBody> IsUnlocked(engine::GetIsUnlockedRequest) override { NotImplemented(); }
  QueryReply<engine::GetIsUnlockedResponseBody> IsUnlocked(engine::GetIsEntityUnlockedRequest) override {
    NotImplemented();
  }
  // Despite its name, the request body in the result type is what this query answers with.
  QueryReply<engine::GetContentLockerProgressRequestBody> GetContentLockerProgress(
      engine::GetContentLockerProgressRequest) override {
    NotImplemented();
  }
  QueryReply<engine::GetConcreteRewardsResponse> GetConcreteReward(engine::GetConcreteRewardsRequest) override {
    NotImplemented();
  }
  QueryReply<engine::GetQuestionMarkOptionEligibilityResponse> IsQuestionOptionIsEligible() override {
    NotImplemented();
  }
  // The metadata and the value provider come by reference. An override that answers later should
  // not assume that they still exist then.
  QueryReply<engine::GetValueProviderResponse<platform::Ref<const engine::EntityGroup>>> GetEntityGroup(
      const engine::IEntityMetadata&,
      const engine::IValueProvider<platform::Ref<const engine::EntityGroup>>&) override {
    NotImplemented();
  }
  // This and the next method return plain tasks instead of replies, so an override gives the bare
  // value, such as a set of ids, with no response around it.
  platform::Task<platform::OrderedSet<platform::Guid>> GetAllUnlockedEntityIds() override { NotImplemented(); }
  platform::Task<std::int32_t> GetEntityIntValueProvider(const engine::IEntityMetadata&,
                                                         const engine::IValueProvider<std::int32_t>&) override {
    NotImplemented();
  }

 private:
  // A derived class can override this and the next method although they are private, but it can't
  // call the versions here. This one must return a reference, so without an engine it can only
  // throw.
  engine::IGameContainer& Engine() override { NotImplemented(); }
  void ReportIfRefused(engine::ResponseResultType) override { NotImplemented(); }

  // The default argument is evaluated where the function is called, so the message names the
  // method that lacks an answer and not this helper. Call it without arguments, or that name is
  // lost.
  [[noreturn]] static void NotImplemented(std::source_location where = std::source_location::current()) {
    throw platform::Exception(where.function_name() + std::string(" is not implemented"));
  }
};

// The base class for bindings that only tests may use. If one gets into the game, it installs nothing and logs an
// error.
class BaseTestSceneInstaller : public platform::Installer {
 public:
  // It is final, so a derived class can't put its bindings into the game by overriding it.
  void InstallBindings(platform::Scope& scope) final;

 protected:
  virtual void InstallBindingsInternal(platform::Scope& /*scope*/) {}
};

// Opens a screen for the player of this save. The bindings may replace services of the game.
//
//   TestScene scene([](platform::Scope& game) { game.Register<IMetaEngineBridge, MyBridge>(); }, save, "Shop");
struct TestScene : robot::Player {
  // The bindings are copied into the game's start function, so a temporary will do. The save is
  // only read during construction. The screen may still be opening when the constructor returns,
  // so a test should wait for something on it before it taps.
  TestScene(const platform::Bindings& bindings, Save& save, const SceneName& scene);

  // There is no run here, so the services come straight from the global scope. That is also where
  // the test's bindings are installed, so a replaced service is the one returned.
  template <class T>
  T& Get() const {
    return platform::TheScenes().Global().Get<T>();
  }
};

}  // namespace client
