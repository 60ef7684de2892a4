#include "client/contracts/run/run_notifications.h"
#include "client/integration/engine_host/engine_host.h"
#include "client/integration/mirrors/player_data.h"
#include "client/integration/store/player_prefs_game_access.h"
#include "client/notifications/notification_handler.h"
#include "client/run/machine/game_state_handler.h"
#include "client/screens/daily_rewards/coordinator_handler.h"
#include "client/screens/level_up/hero_level_up.h"
#include "client/state/quests/quests_content.h"
#include "client/state/quests/retention_milestones.h"
#include "client/ui/scenes/scenes_controller.h"
#include "engine/model/notifications/run.h"
#include "engine/model/run/game.h"
#include "engine/model/run/input_states.h"
#include "tests/client/support/game_player.h"
#include "tests/client/support/journal.h"
#include "tests/client/support/save.h"
#include "tests/support/small_scene.h"

namespace client {
namespace {

using platform::Make;
using platform::Task;
using testing::ElementsAre;

struct StageAnnouncer final : NotificationHandlerBase<engine::NewStageStartedNotification> {
  bool HandleFromReactiveNotification() const override { return true; }
  Task<> HandleNotificationInternal(platform::Ref<engine::NewStageStartedNotification> stage) override {
    Begun.push_back(stage->StageIndex);
    co_await platform::Application::Loop().NextFrame();
    if (stage->StageIndex == 1) throw platform::Exception("torn banner");
  }
  std::vector<int> Begun;
};

using NotificationHandlers = platform::SmallScene;

TEST_F(NotificationHandlers, TakeTheirOwnKindInTurnAndOutliveAFailure) {
  int failures = 0;
  const auto former = platform::SetUnobservedTaskHandler([&](std::exception_ptr) { ++failures; });
  EngineNotificationsContainer container;
  const auto stage = [](int index) { return Make<engine::NewStageStartedNotification>(index); };
  container.AddNotifications({stage(1), Make<engine::RefreshStateNotification>(), stage(2)});
  const auto announcer = Make<StageAnnouncer>();
  Load("  name: top").Attach(announcer);
  announcer->Inject({container});
  announcer->Initialize();
  container.AddNotifications({stage(3)});
  EXPECT_THAT(announcer->Begun, ElementsAre(1));
  platform::RunFrames(4);
  EXPECT_THAT(announcer->Begun, ElementsAre(1, 2, 3));
  EXPECT_EQ(container.Notifications().Count(), 1);
  EXPECT_EQ(failures, 1);
  platform::SetUnobservedTaskHandler(former);
}

struct ScriptedPopup final : IImmediateNotification {
  explicit ScriptedPopup(std::function<bool()> show) : Show(std::move(show)) {}
  Task<bool> Handle(ScenesController&, InputState) override { co_return Show(); }
  std::function<bool()> Show;
};

TEST(ImmediateNotifications, WaitWhileBlockedAndOnlyThoseThatAskToStayDo) {
  GamePlayer player;
  player.Until([&] { return player.CanTap("spin"); }, "the entrance is over");
  auto& container = player.Get<EngineNotificationsContainer>();
  std::string shown;
  const auto queue = [&](char name, std::optional<bool> isDone) {
    container.AddImmediateNotification(Make<ScriptedPopup>([&shown, name, isDone] {
      shown += name;
      return isDone ? *isDone : throw platform::Exception("torn scroll");
    }));
  };
  platform::Hold celebration = player.Get<IInGameNotificationCoordinator>().BlockImmediateNotifications();
  queue('a', std::nullopt);
  queue('b', false);
  queue('c', true);
  player.Wait(1);
  EXPECT_EQ(shown, "");

  player.ExpectError("Exception: torn scroll");
  celebration.Dispose();
  player.Wait(1);
  EXPECT_EQ(shown, "abc");
  EXPECT_EQ(container.ImmediateNotifications().Count(), 1);
  player.Play(1);
  EXPECT_THAT(shown, testing::StartsWith("abcb"));
  container.RemoveImmediateNotification(container.ImmediateNotifications()[0]);
}

TEST(ImmediateNotifications, ThatArriveDuringAnotherFollowIt) {
  GamePlayer player;
  player.Until([&] { return player.CanTap("spin"); }, "the entrance is over");
  auto& container = player.Get<EngineNotificationsContainer>();
  bool isShown = false;
  container.AddImmediateNotification(Make<ScriptedPopup>([&] {
    container.AddImmediateNotification(Make<ScriptedPopup>([&] { return isShown = true; }));
    return true;
  }));
  player.Wait(1);
  EXPECT_TRUE(isShown);
}

TEST(ImmediateNotifications, StayOutOfTheWayToWhatWasTapped) {
  GamePlayer player(Save().AtLevel(6));
  auto& container = player.Get<EngineNotificationsContainer>();
  bool isShown = false;
  const auto queue = [&] {
    isShown = false;
    container.AddImmediateNotification(Make<ScriptedPopup>([&] { return isShown = true; }));
  };
  player.Play(0);
  player.Tap("Shop");
  queue();
  player.Until([&] { return player.IsOpen("Shop"); }, "the shop is there");
  player.Wait(1);
  EXPECT_FALSE(isShown);
  player.Play(0);
  EXPECT_TRUE(isShown);
}

TEST(LevelUps, AreCoveredByNothingThatAlsoGreetsThePlayer) {
  GamePlayer player(Save().JustRisenTo(9).GreetedByMilestones());
  player.Until("Level up!");
  player.Wait(5);
  EXPECT_FALSE(player.IsOpen("RetentionMilestoneReward"));
  robot::Autoplay(player).Until([&] { return player.IsOpen("RetentionMilestoneReward"); });
}

TEST(Popups, AllThatAreDueComeInTheirOrderAsARunIsEntered) {
  GamePlayer player(Save().AtLevel(9).WithQuestsUnderWay());
  player.Play(0);
  StructPlayerPrefField<std::int32_t>(DailyGiftCoordinatorHandler::LastDayKey).Set(0);
  StructPlayerPrefField<std::int32_t>(RetentionMilestoneRewardContext::LastShownDayKey).Set(-1);
  std::vector<std::string> shown;
  const auto watching = player.Get<ScenesController>().OpenedScenesIndex().ObserveAdd().Subscribe(
      [&](const auto& opened) { shown.emplace_back(opened.Value); });
  player.BeGreeted();
  player.Get<EngineNotificationsContainer>().AddImmediateNotification(Make<ScriptedPopup>([&] {
    shown.emplace_back("notification");
    return true;
  }));
  robot::Autoplay(player).Until([&] { return !shown.empty() && shown.back() == "notification"; });
  EXPECT_THAT(shown, ElementsAre("DailyRewards", "RetentionMilestoneReward", "DailyQuests", "notification"));
}

TEST(Popups, QuestsThatAskForTheirWindowHaveItBeforeTheNextSpin) {
  GamePlayer player(Save().AtLevel(9).WithQuestsUnderWay());
  player.Play(0);
  player.Get<QuestsContentController>().NeedToShow.Set(true);
  bool isShown = false;
  const auto watching = player.Get<ScenesController>().OpenedScenesIndex().ObserveAdd().Subscribe(
      [&](const auto& opened) { isShown |= opened.Value == "DailyQuests"; });
  player.Play(1);
  EXPECT_TRUE(isShown);
}

TEST(LevelUps, ShareOneScreenArePaidOnceAndBringTheirHero) {
  GamePlayer player(Save().JustRisenTo(4));  // above the level that unlocks the hero
  player.Until("Level up!");
  player.Restart();
  int screens = 0;
  const auto coins = [&] { return player.Get<PlayerDataController>().SoftCurrency().Data().Value(); };
  const std::int64_t before = coins();
  {
    const auto& opened = player.Get<ScenesController>().OpenedScenesIndex();
    const auto counting = opened.ObserveRemove().Subscribe(
        [&](const auto& closed) { screens += closed.Value == SceneConsts::HeroLevelUp; });
    robot::Autoplay(player).Until([&] { return screens > 0 && player.CanTap("heroesTab"); });
  }
  EXPECT_EQ(screens, 1);
  player.Tap("heroesTab");
  player.UntilOpen("HeroCenter");
  player.Restart();  // before the hero is presented
  robot::Autoplay(player).Until([&] { return player.IsOpen("HeroUnlocked") || player.CanTap("spin"); });
  ASSERT_TRUE(player.IsOpen("HeroUnlocked"));
  const std::int64_t paid = coins();
  EXPECT_GT(paid, before);

  player.Tap("Continue");
  player.Play(1);
  player.Restart();
  player.Wait(2);
  EXPECT_EQ(coins(), paid);
  EXPECT_FALSE(player.IsOpen("HeroUnlocked"));
}

TEST(LevelUps, OneThatOnlyPaysIsCelebratedToo) {
  GamePlayer player(Save().AtLevel(11).JustRisenTo(12));
  player.Until("Level up!");
}

TEST(LevelUps, CoinsAreCountedAsTheyArriveThoughTheyArePaidLater) {
  GamePlayer player(Save().JustRisenTo(4));
  VisualResource<std::int64_t>& coins = player.Get<PlayerDataController>().SoftCurrency();
  const std::int64_t before = coins.Visual().Value();
  player.Until("Level up!");
  player.Tap("Continue");
  player.Until([&] { return coins.Visual().Value() > before; }, "they are counted");
  const std::int64_t shown = coins.Visual().Value();
  EXPECT_EQ(coins.Data().Value(), before);
  player.Play(1);
  EXPECT_EQ(coins.Data().Value(), shown);
}

TEST(GameSync, APickThatTheEngineAddsBreaksIntoTheWaitForASpin) {
  GamePlayer player;
  player.Until([&] { return player.CanTap("spin"); }, "the run waits for a spin");
  auto& store = player.Get<EngineHost>().Store();
  const auto run = store.GetCurrentlyActiveGame();
  run->InputQueue = {};
  run->InputQueue.AddNewInputState(Make<engine::PreRelicPickInputState>(), /*isFirst=*/true);
  store.SetGameState(run);

  const auto next = player.Get<IMainGameStateController>().NextInputState();
  bool isInterrupted = false;
  const auto watching = next.Skip(1).Subscribe(
      [&](const InputState& state) { isInterrupted = isInterrupted || state.As<engine::PreRelicPickInputState>(); });
  player.Get<EngineNotificationsContainer>().AddNotifications({Make<engine::RefreshStateNotification>()});
  player.Until([&] { return isInterrupted; }, "the run has gone to the pick");
}

TEST(GameSync, APickThatTheEngineAddsBehindAPopupComesBeforeTheSpin) {
  GamePlayer player(Save().AtLevel(7).OwningEveryRelic().AfterStages(3).WithQuestsUnderWay().Then([](Save& save) {
    engine::QuestsPlayerData& quests = *save.Player().QuestsData;
    const auto quest = quests.GetAllActiveQuests().at(0);
    quest->CurrentProgress = quest->Target;
    quests.ChangeQuestStateToClaimAble(*quest, save.Clock, save.Debug);
    save.WaitFor<engine::PreSpinInputState>();  // the cleared stages may have left a relic to pick
    save.Game().Inventory.Relics().clear();     // leaves a slot free for the relic to come
  }));
  auto& store = player.Get<EngineHost>().Store();
  const auto run = store.GetCurrentlyActiveGame();
  run->InputQueue.AddNewInputState(Make<engine::PreRelicPickInputState>(), /*isFirst=*/true);
  store.SetGameState(run);
  player.Get<EngineNotificationsContainer>().AddNotifications({Make<engine::RefreshStateNotification>()});
  player.Wait(1);
  ASSERT_FALSE(player.Get<IMainGameStateController>().IsWaitingForSpinClick().Value());
  EXPECT_NO_THROW(player.Play(2));
}

}  // namespace
}  // namespace client
