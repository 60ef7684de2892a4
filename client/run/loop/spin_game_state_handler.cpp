#include "client/run/loop/spin_game_state_handler.h"

#include <algorithm>

#include "client/analytics/analytics_data.h"
#include "client/analytics/events/milestones.h"
#include "client/contracts/run/run_notifications.h"
#include "client/events/signals.h"
#include "client/infra/content/resource_provider.h"
#include "client/infra/requests/response_validity.h"
#include "client/integration/bridge/game_engine_bridge.h"
#include "client/integration/mirrors/game_data.h"
#include "client/integration/mirrors/player_data.h"
#include "client/integration/mirrors/spin_context.h"
#include "client/integration/mirrors/visual_resource.h"
#include "client/run/board/slot_items_controller.h"
#include "client/run/board/slot_machine.h"
#include "client/run/controls/multiple_spins.h"
#include "client/run/items/slot_item.h"
#include "client/run/machine/spin_button.h"
#include "client/run/machine/spin_events.h"
#include "client/state/heroes/heroes_data.h"
#include "client/state/quests/quests_content.h"
#include "client/state/tutorial/tutorial_global_events.h"
#include "client/ui/fader/game_event_system.h"
#include "client/ui/scenes/scenes_controller.h"
#include "client/utils/time/game_time.h"
#include "engine/dto/board_gain.h"
#include "platform/reactive/await.h"
#include "platform/reactive/signal_bus.h"

namespace client {

using namespace platform;

namespace {

bool CompletesStage(const Ref<const engine::IGameEvent>& event) { return Is<engine::StageCompletedEvent>(*event); }

void InsertStageTargetReachedClientEvent(std::vector<Ref<const engine::IGameEvent>>& events) {
  events.insert(std::ranges::find_if(events, CompletesStage), Make<StageCostReachedClientEvent>());
}

}  // namespace

Task<InputState> SpinGameStateHandler::Handle(InputState state) {
  if (!co_await WaitForPress(state.As<engine::PreSpinInputState>())) co_return _overridePreSpinInputState;
  HandleAnalytics();
  co_return co_await Spin();
}

void SpinGameStateHandler::InterruptPreSpin(InputState nextInputState) {
  if (!_preSpinCancellationTokenSource) throw Exception("Unable to interrupt Pre Spin, Spin started");
  _overridePreSpinInputState = std::move(nextInputState);
  // Cancels through a copy, because the wait ends during the call and destroys the source.
  CancellationSource(*_preSpinCancellationTokenSource).Cancel();
}

Task<bool> SpinGameStateHandler::WaitForPress(Ref<engine::PreSpinInputState> state) {
  const CancellationToken interruption = _preSpinCancellationTokenSource.emplace().Token();
  _needs->MultipleSpins.Update(*state);
  co_await WhenFalse(_needs->RunNotifications.IsBusy());
  co_await _needs->RunNotifications.HandleInGamePopups({});

  _isWaitingForSpinClick.Set(true);
  const Hold waiting([this] {
    _preSpinCancellationTokenSource.reset();
    _isWaitingForSpinClick.Set(false);
    _needs->TutorialEvents.OnNewPreSpinInputState(nullptr);
  });
  _needs->TutorialEvents.OnNewPreSpinInputState(state);
  try {
    const Hold pressable = _needs->SpinButton.EnablePressingSpinButton();
    co_await AwaitFirstValue(_needs->Signals.GetStream<SpinButtonClickedSignal>(), interruption);
  } catch (const CancelledException&) {
    co_return false;
  }
  co_return true;
}

void SpinGameStateHandler::HandleAnalytics() {
  SafeSendAnalytics([this] {
    if (_needs->AnalyticsData.IsFirstTime(&AnalyticsSavedDataV2::SentFirstSpin)) {
      SendAnalytics(_needs->Analytics, FirstSpinEventV2{});
    }
  });
}

Task<InputState> SpinGameStateHandler::Spin() {
  Hold quests = _needs->Quests.BlockQuests();
  // Ends early if the player opens a tab or the quests' window, for example from the page of a paid stage, because
  // quests can be claimed there.
  const Subscription untilTheyOpen =
      _needs->Scenes.OpenedScenesIndex().ObserveAdd().Subscribe([&quests](const auto& opened) {
        const bool isTab = ScenesController::NavigationScenesDictionary().contains(opened.Value);
        if (isTab || opened.Value == SceneConsts::DailyQuests) quests.Dispose();
      });
  const std::int32_t spinAmount = _needs->MultipleSpins.CurrentSpinAmountNumber().Value();
  const auto response = co_await _needs->Bridge.Spin(spinAmount);
  if (Lifetime::Current()->IsClosed()) throw ScopeClosed();
  if (!IsValidResponse(response->Result)) co_return nullptr;

  co_await Play(response, spinAmount);
  _needs->GameData.CompleteSpinContext();
  const Hold lock = GameEventSystemSingleton::instance()->LockGameEventSystem();
  co_await GameTime::DelayGameTime(EndDelay);
  co_return response->InputState;
}

Task<> SpinGameStateHandler::Play(Ref<engine::SpinResponse> response, std::int32_t spinAmount) {
  GameDataController& game = _needs->GameData;
  const auto bestStage = [this] {
    return _needs->Heroes.GetCurrentHeroVisualModel().LastUnlockedStage().Visual().Value();
  };
  const std::optional<std::int32_t> bestStageBefore = bestStage();
  const engine::SimpleVector2Int size = response->PreSpinBoard.Size;
  const bool hasBoardChanged = size != game.BoardSize().Value();
  const bool didGetStageCostThisSpin = DidGetToStageCostThisSpin(*response);

  const Hold shopCurrency = game.MidRunShopCurrency().BlockVisualUpdate().Acquire();
  const Hold stage = HoldShownValues(game.StageCompletedIndex(), game.PresentStageIndex());
  // These are held because an action of the content may pay them without an event.
  const Hold currencies = HoldShownValues(_needs->PlayerData.HardCurrency(), _needs->PlayerData.SoftCurrency());
  // If a stage ends without a question to the player, the answer already has the next stage's numbers, which must not
  // be shown yet.
  const bool endsStage = std::ranges::any_of(response->Events.Items(), CompletesStage);
  const Hold balance =
      endsStage ? HoldShownValues(game.StageCurrency()) : game.StageCurrency().BlockVisualUpdate().Acquire();
  const Hold cost = HoldShownValues(game.StageCost());

  _needs->PlayerData.SetNewPlayerData(response->Player, /*autoSetVisual=*/true);
  game.SetNewGameData(response->Game, response->Resources ? &*response->Resources : nullptr,
                      /*updateSpinContext=*/false, size);
  _needs->Spin.UpdateFromNewSpin(response->PreSpinInventory, &response->PreSpinBoard, &response->PostSpinBoard,
                                 bestStage() != bestStageBefore, response->InputState, spinAmount);
  _needs->SlotItems.DespawnAll();

  const Ref<SlotSpinResult> result = GenerateSlotSpinResult(*response, spinAmount);
  // Takes the gain from the balance, because the board doesn't know every gain, for example not that of a relic that
  // the player doesn't own. At a stage's end the balance is the next stage's already.
  if (!endsStage || didGetStageCostThisSpin) {
    result->BalanceGain = game.StageCurrency().Data().Value() - game.StageCurrency().Visual().Value();
  }
  std::vector<Ref<const engine::IGameEvent>>& events = result->SpinEvents;
  if (didGetStageCostThisSpin) InsertStageTargetReachedClientEvent(events);
  if (hasBoardChanged) {
    events.insert(events.begin(), Make<engine::BoardSizeChangedEvent>(engine::UnknownEventSourceContext(), size));
  }
  co_await _needs->Machine.SpinSlots(result, /*isFakeSpin=*/false);
}

bool SpinGameStateHandler::DidGetToStageCostThisSpin(const engine::SpinResponse& response) const {
  GameDataController& game = _needs->GameData;
  const std::int64_t toll = game.StageCost().Data().Value();
  // The answer may have a lower toll than the mirror, because a bet that raised it ends when the toll is paid.
  return game.StageCurrency().Data().Value() < toll &&
         response.Game->StageData.Balance >= std::min<std::int64_t>(toll, response.Game->StageData.StageCost);
}

Ref<SlotSpinResult> SpinGameStateHandler::GenerateSlotSpinResult(const engine::SpinResponse& response,
                                                                 std::int32_t spinAmount) {
  const auto result = Make<SlotSpinResult>();
  result->Size = response.PreSpinBoard.Size;
  for (const engine::CellDTO& cell : response.PreSpinBoard.Cells) {
    Weak<SlotItem>& view = result->SlotItems.emplace_back();
    if (cell.Item && cell.Item->MetadataReferences.EntityId != Guid()) {
      view = _needs->SlotItems.Create(SymbolInstance::Create(*cell.Item, _needs->Resources));
    }
  }
  result->SlotSpinResultGains = SlotSpinResultGains::GenerateSlotSpinResultGains(response.PostSpinBoard, spinAmount);
  result->SpinEvents.assign(response.Events.Items().begin(), response.Events.Items().end());
  result->BalanceGain = GainOf(response.PostSpinBoard);
  return result;
}

}  // namespace client
