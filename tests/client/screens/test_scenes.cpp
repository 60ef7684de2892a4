/*
 * Runs single client screens against engine bridges that answer in code. A test hands TestScene an
 * install function that registers its bridge as IMetaEngineBridge, together with a save and the
 * name of a scene. The bridges build on SampleBridge, which keeps the injected
 * PlayerDataController so that an override can read the last player data or publish new data. The
 * last test loads a small scene with an installer of its own and checks that its binding does not
 * take effect.
 */
#include "client/integration/mirrors/player_data.h"
#include "client/screens/quests/earned_prizes.h"
#include "engine/dto/player_dto.h"
#include "engine/dto/responses/claim_responses.h"
#include "engine/model/rewards/reward_dto.h"
#include "platform/async/application.h"
#include "platform/scene/component_type.h"
#include "tests/client/support/save.h"
#include "tests/client/support/test_scene.h"
#include "tests/support/small_scene.h"

namespace client {
namespace {

template <class Bridge>
void Install(platform::Scope& game) {
  game.Register<IMetaEngineBridge, Bridge>();
}

struct SampleBridge : BaseTestMetaEngineBridge {
  // Has to run before the derived bridges are called, since they dereference PlayerData without a
  // check.
  void Inject(PlayerDataController& playerData) { PlayerData = playerData; }

  using BaseTestMetaEngineBridge::IsUnlocked;
  // Declaring one IsUnlocked here would hide the base's other overloads, which is why the using
  // declaration brings them back.
  QueryReply<engine::GetIsUnlockedResponseBody> IsUnlocked(engine::GetIsUnlockedRequest) override {
    return QueryReply<engine::GetIsUnlockedResponseBody>::FromResult(
        {engine::GetIsUnlockedResponseBody{.IsUnlocked = true}, engine::ResponseResultType::Ok});
  }
  QueryReply<engine::GetConcreteRewardsResponse> GetConcreteReward(engine::GetConcreteRewardsRequest) override {
    return QueryReply<engine::GetConcreteRewardsResponse>::FromResult({});
  }
  platform::Task<platform::OrderedSet<platform::Guid>> GetAllUnlockedEntityIds() override {
    return platform::Task<platform::OrderedSet<platform::Guid>>::FromResult({});
  }

  platform::Ptr<PlayerDataController> PlayerData;
};

struct EquipmentMockEngineBridge final : SampleBridge {
  Reply<engine::BaseNonGameResponse> LevelUpEquipment(platform::Guid assetId) override {
    // The late reply lets the screen be seen at the old level before the new one arrives.
    co_await platform::Application::Loop().Delay(std::chrono::milliseconds(200), platform::Clock::Scaled);
    // The level rises in a copy, so the data that the screen already holds stays as it was until
    // SetNewPlayerData replaces it.
    const auto player = platform::Make<engine::PlayerDTO>(*PlayerData->LastPlayerDto().Value());
    auto& relics = player->MetaEquipmentDto.EquipmentInstances;
    // The id must be among the player's relics, as the iterator is used as found.
    ++std::ranges::find(relics, assetId, &engine::EquipmentMetaInstanceDTO::TypeId)->Level;
    PlayerData->SetNewPlayerData(player);
    co_return platform::Make<engine::BaseNonGameResponse>();
  }
};

TEST(TestScene, TheRelicsTabShowsSamplesAndRaisesThem) {
  Save save;
  save.AtLevel(2).WithCoins(5000);
  const platform::Guid boots = save.IdOf("Old Boots");
  // The level is stored from zero: 2 is shown as "Lv 3", and the raise to 3 as "Lv 4".
  save.Player().RelicData.Relics.Set(boots, {.TypeId = boots, .ReplicasAmount = 100, .Level = 2});
  TestScene scene(Install<EquipmentMockEngineBridge>, save, SceneConsts::Equipment);
  scene.Tap("All Heroes");
  scene.Until("Lv 3");
  scene.Get<IMetaEngineBridge>().LevelUpEquipment(boots).Forget();
  scene.Until("Lv 4");
}

struct SeasonPassTestMetaEngineBridge final : SampleBridge {
  Reply<engine::ClaimSeasonPassMilestoneRewardResponse> ClaimSeasonPassMilestoneReward(std::int32_t index,
                                                                                       bool isFreeTier) override {
    const auto type = isFreeTier ? engine::RewardType::SoftCurrency : engine::RewardType::HardCurrency;
    const auto response = platform::Make<engine::ClaimSeasonPassMilestoneRewardResponse>();
    response->Player = PlayerData->LastPlayerDto().Value();
    response->Rewards = {platform::Make<engine::RewardDTO>(type, index + 5)};
    co_return response;
  }
};

TEST(TestScene, TheSeasonsFourthMilestoneGivesEightFlorins) {
  Save save;
  save.AtLevel(5);
  TestScene scene(Install<SeasonPassTestMetaEngineBridge>, save, SceneConsts::DailyQuestsAndSeasonPass);
  EarnedPrizes::HeldCounters counters;
  // Milestones count from zero, so the fourth is index 3, and the bridge pays 3 + 5 = 8.
  const auto claim = scene.Get<EarnedPrizes>().ClaimMilestone(3, SeasonPassMilestoneType::Free, counters);
  scene.Until([&] { return claim.IsCompleted(); }, "it is claimed");
  ASSERT_EQ(claim.Result().size(), 1u);
  EXPECT_EQ(claim.Result()[0].ClientRewardType, ClientRewardType::SoftCurrency);
  EXPECT_EQ(claim.Result()[0].Amount, 8);
}

using TestSceneInstaller = platform::SmallScene;

struct ForgottenInstaller final : BaseTestSceneInstaller {
  void InstallBindingsInternal(platform::Scope& scope) override { scope.RegisterValue(std::string("a sample")); }
  static void Describe(platform::Description<ForgottenInstaller>&) {}
};

TEST_F(TestSceneInstaller, AnInstallerForTestsBindsNothing) {
  platform::RegisterComponents<ForgottenInstaller>();
  Load("  {name: samples, ForgottenInstaller: }");
  // An empty answer shows that the installer's string was never bound.
  EXPECT_FALSE(platform::TheScenes().Find("Small")->TryGet<std::string>());
  EXPECT_THAT(TakeErrors(), testing::ElementsAre("Attention: Using test scene installer. should not be live samples",
                                                 "NOT INSTALLING samples"));
}

}  // namespace
}  // namespace client
