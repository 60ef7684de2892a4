#include "client/run/stage/stage_completed_handler.h"

#include <algorithm>

#include "client/analytics/events/run.h"
#include "client/contracts/interstitial_ads.h"
#include "client/contracts/run/run_notifications.h"
#include "client/contracts/screens/stage_end.h"
#include "client/contracts/screens/stage_modifiers.h"
#include "client/integration/mirrors/game_data.h"
#include "client/integration/mirrors/player_data.h"
#include "client/integration/mirrors/spin_context.h"
#include "client/integration/mirrors/visual_resource.h"
#include "client/run/machine/game_state_handler.h"
#include "client/run/machine/transition_context.h"
#include "client/run/stage/board_growth.h"
#include "client/run/stage/stage_completed_data.h"
#include "client/run/stage/stage_progress_bar.h"
#include "client/state/tutorial/tutorial_global_events.h"
#include "client/ui/fader/game_event_system.h"
#include "client/utils/async/handles_and_taps.h"
#include "client/utils/async/pause.h"
#include "client/utils/audio/audio_link_manager.h"
#include "engine/model/run/input_states.h"
#include "platform/async/task_extensions.h"
#include "platform/reactive/await.h"

namespace client {

using namespace platform;

namespace {
constexpr float TransitionFromMapSeconds = 1;
}  // namespace

Task<> StageCostReachedClientEventHandler::HandleInternal(Ref<const StageCostReachedClientEvent>, SpinContext&) {
  return _needs.StageBar.PlayTargetReachedAnimation();
}

Task<> StageCompletedEventHandler::HandleInternal(Ref<const Event> event, SpinContext& context) {
  _needs->GameData.Announce();
  const Hold music = _needs->Audio.PlayAndHold(AudioLinkType::StageCompleteMusicLoop);
  Hold requestDelayChestFTUE = _needs->TutorialEvents.RequestDelayChestFTUE();
  // Keeps the shown numbers while the milestones' rewards are added, because the spin's own holds don't cover those.
  const Hold currencies = HoldShownValues(_needs->PlayerData.HardCurrency(), _needs->PlayerData.SoftCurrency());
  const Hold shopCurrency = HoldShownValues(_needs->GameData.MidRunShopCurrency());
  Hold playerLevel = HoldShownValues(_needs->PlayerData.PlayerExperienceToLevelUp(),
                                     _needs->PlayerData.PlayerLevelIndex(), _needs->PlayerData.PlayerExperience());

  const Task<Data> creation = _needs->CompletedStage.Create(std::move(event), context.DidReachHighScoreThisSpin());
  co_await UnlessClosed(creation);
  const Data data = creation.Result();
  _needs->StageBar.PlayStageEndCelebrationGreenBar();
  // From the map on, these show their true values again, because the player can open the shop there and must see its
  // effects.
  const auto showCurrencies = [this] {
    _needs->PlayerData.HardCurrency().EndHoldsOfShownValue();
    _needs->PlayerData.SoftCurrency().EndHoldsOfShownValue();
  };
  const Subscription untilATabOpens = _needs->Scenes.IsAnyNavBarSceneOpened().Subscribe([&](bool isOpen) {
    if (isOpen) showCurrencies();
  });
  co_await ShowMap(data, [&] {
    showCurrencies();
    playerLevel.Dispose();
  });
  ReportStageCleared(*data, context.DidReachHighScoreThisSpin());
  if (!IsLastStage()) PlayPostStageCompletedAnimation(data, std::move(requestDelayChestFTUE)).Forget();
}

Task<> StageCompletedEventHandler::ShowMap(Data data, std::function<void()> releasePlayerLevel) {
  const Hold mapIsUp = _needs->Transition.AcquireMapExitAnimation();
  co_await UnlessClosed(
      _needs->Interstitials.TryShowInterstitialAds(_needs->Scenes, _needs->GameData.IsInTutorial().Value()));
  const Weak<IStageEndMap> map = co_await ShowEndStageMap(_needs->Scenes, {data, std::move(releasePlayerLevel)});

  const Hold lock = GameEventSystemSingleton::instance()->LockGameEventSystem(
      "StageCompletedEventHandler GameEventSystemStatusChange");
  _needs->Transition.SetMapIsSkip(false);
  Hold transitioning = _needs->Transition.IsTransitioningFromStageEndMap.Acquire();
  map->PlayExitAnimation(/*isVictory=*/IsLastStage()).Forget();
  if (IsLastStage()) co_await Pause(map->DelayShowVictoryScreen());
  DisposeAfter(std::move(transitioning), TransitionFromMapSeconds).Forget();
}

void StageCompletedEventHandler::ReportStageCleared(const StageCompletedData& data, bool isBestScore) const {
  SafeSendAnalytics([&] {
    SendAnalytics(_needs->Analytics,
                  StageClearedAnalyticsEvent{
                      .CoinsBalance = static_cast<std::int32_t>(_needs->GameData.StageCurrency().Data().Value()),
                      .CoinsRequirement = static_cast<std::int32_t>(_needs->GameData.StageCost().Data().Value()),
                      .MidRunShopCurrencyRecieved = data.MidRunShopCurrencyAmount.value_or(0),
                      .IsBestScore = isBestScore});
  });
}

bool StageCompletedEventHandler::IsLastStage() const {
  return !_needs->GameData.IsInChallenge() && _needs->GameData.IsWorldCompleted();
}

Task<> StageCompletedEventHandler::PlayPostStageCompletedAnimation(Data data, Hold requestDelayChestFTUE) {
  const Hold notifications = _needs->RunNotifications.BlockImmediateNotifications();
  const Hold chestTutorial = std::move(requestDelayChestFTUE);
  Hold boardSize = _needs->Transition.HoldBoardSizeIncreaseAnimation();
  co_await WaitForNextStage();
  co_await UnlessClosed(ShowStageModifiersPopup(_needs->Scenes, data));
  boardSize.Dispose();
  if (!data->NewBoardSize) co_return;
  co_await _needs->Growth.Announce(*data->NewBoardSize);
  // If the player has spun meanwhile, the banner waits until that spin is over, because it would cover the board.
  if (_needs->GameData.SpinsAmountDoneInThisStage().Value() > 0)
    co_await AwaitFirstValue(_needs->Loop.NextInputState().Skip(1));
}

Task<> StageCompletedEventHandler::WaitForNextStage() const {
  // Skips the present state, because it is still the one whose answer completed the stage.
  co_await AwaitFirstValue(_needs->Loop.NextInputState().Skip(1).Where(
      [](const InputState& state) { return static_cast<bool>(state.As<engine::PreSpinInputState>()); }));
}

}  // namespace client
