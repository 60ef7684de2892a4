#include "client/tutorial/scripted_runs.h"

#include "client/analytics/events/data_movement.h"
#include "client/contracts/meta_engine_bridge.h"
#include "client/contracts/run/game_controller.h"
#include "client/contracts/screens/chests.h"
#include "client/events/signals.h"
#include "client/infra/content/assets/entity_assets.h"
#include "client/infra/content/resource_provider.h"
#include "client/infra/requests/response_validity.h"
#include "client/integration/bridge/game_engine_bridge.h"
#include "client/integration/mirrors/game_data.h"
#include "client/integration/mirrors/owned_equipment.h"
#include "client/integration/mirrors/player_data.h"
#include "client/screens/run_end/run_ended_screen.h"
#include "client/state/tutorial/tutorial_global_data.h"
#include "client/state/tutorial/tutorial_global_events.h"
#include "client/tutorial/guide.h"
#include "client/ui/descriptions/description_text.h"
#include "client/ui/scenes/scenes_controller.h"
#include "client/utils/async/pause.h"
#include "engine/config/shop/relic_shop.h"
#include "engine/dto/premium_shop_dto.h"
#include "engine/dto/progress_dto.h"
#include "engine/dto/responses/response.h"
#include "engine/model/entity/metadata_references.h"
#include "engine/model/run/entity_pick.h"
#include "engine/model/run/input_states.h"
#include "platform/async/application.h"
#include "platform/container/scope.h"
#include "platform/reactive/signal_bus.h"

namespace client {

using platform::Task;

namespace {

constexpr float SecondsBeforeSaying = 0.6f;

TutorialMoment::Question QuestionOf(const InputState& state) {
  using enum TutorialMoment::Question;
  if (state.As<engine::PreSpinInputState>()) return Spin;
  if (state.As<engine::EntityPickInputState>()) return Pick;
  if (state.As<engine::PreRelicPickInputState>()) return PreRelicPick;
  return state.As<engine::GameOverInputState>() ? GameOver : Other;
}

}  // namespace

void ScriptedRuns::Awake() {
  if (!_needs->GameData.IsInTutorial().Value()) return;
  TutorialGlobalData& tutorial = _needs->Tutorial;
  using enum TutorialStateType;
  tutorial.SetState(RunNumber() == 2 ? NewTutorialRun2Stage1Spin1_Run2Intro : NewTutorialStart);
  platform::Hold([&tutorial] { tutorial.SetState(NoTutorial); }).AddTo(UntilDestroyed());

  _needs->Descriptions.DisableDescriptionParserClick().AddTo(UntilDestroyed());
  _needs->Events.SetFuncToHandleInputStateBeforeMainGameState([this] { return PlayLinesOfTheMoment(); })
      .AddTo(UntilDestroyed());
  _needs->Signals.GetStream<SpinButtonClickedSignal>()
      .Subscribe([this] { _pointing.Dispose(); })
      .AddTo(UntilDestroyed());
  _needs->GameData.StageCompletedIndex()
      .Data()
      .Subscribe([this](std::int64_t stages) {
        if (stages >= _needs->GameData.WorldStagesCount()) _needs->Tutorial.SetState(NewTutorialEnded);
      })
      .AddTo(UntilDestroyed());
}

std::int64_t ScriptedRuns::RunNumber() const {
  return _needs->PlayerData.Progress().Value()->StatisticsTracker.GamesPlayed + 1;
}

TutorialMoment ScriptedRuns::Now() const {
  return {RunNumber(), _needs->GameData.StageCompletedIndex().Data().Value() + 1,
          _needs->GameData.SpinsAmountDoneInThisStage().Value() + 1, QuestionOf(_needs->Loop.NextInputState().Value())};
}

Task<> ScriptedRuns::PlayLinesOfTheMoment() {
  _pointing.Dispose();
  const TutorialMoment now = Now();
  const auto isDue = [now](const TutorialLine& line) { return line.Moment == now; };
  const auto isToBeSaid = [&](const TutorialLine& line) {
    return isDue(line) && line.How == TutorialLine::Manner::Say;
  };
  if (std::ranges::any_of(TutorialScript(), isToBeSaid)) co_await UntilTheBoardIsInView();
  for (const TutorialLine& line : TutorialScript()) {
    if (isDue(line)) co_await Play(line);
  }
}

Task<> ScriptedRuns::Play(const TutorialLine& line) {
  using enum TutorialLine::Manner;
  _needs->Tutorial.SetState(line.State);
  const TutorialGuide::Cue cue{line.How == PointAtItem ? CardOf(line.Target) : std::string(line.Target),
                               std::string(line.Term)};
  if (line.How == Say) co_await TutorialGuide::instance()->Say(cue);
  if (line.How == PointAt || line.How == PointAtItem) _pointing = TutorialGuide::instance()->PointAt({cue});
}

std::string ScriptedRuns::CardOf(std::string_view file) const {
  const auto pick = _needs->Loop.NextInputState().Value().As<const engine::EntityPickInputState>();
  for (int number = 1; const auto& option : pick->EntityMetadataReferencesList) {
    if (_needs->Resources.GetEntity(option->EntityId())->FileStem() == file) return "option" + std::to_string(number);
    ++number;
  }
  return {};
}

Task<> ScriptedRuns::UntilTheBoardIsInView() const {
  const auto isCovered = [&scenes = _needs->Scenes] {
    using enum SceneConsts;
    return std::ranges::any_of(std::array{StageEndMap, DifficultyStageModifiers, HeroLevelUp, UnlockSequenceScreen},
                               [&](SceneConsts scene) { return scenes.OpenedScenesIndex().Contains(scene); });
  };
  // One popup may follow another.
  do {
    co_await platform::Application::Loop().WaitUntil([&] { return !isCovered(); });
    co_await Pause(SecondsBeforeSaying);
  } while (isCovered());
}

Task<> ScriptedRuns::HandleGameOver() {
  const bool isFirstRun = RunNumber() == 1;
  co_await ShowRunFinishedScreen(_needs->Scenes, _needs->EndModels.Create());
  if (isFirstRun) co_await UnlessClosed(GiveConsolationChest());
  co_await _needs->Runs.StartNewGame({.ToHandleGameOver = true, .RestartSecondTutorialRun = isFirstRun});
}

// Once, also if the game is closed on the way and this run ends again.
Task<> ScriptedRuns::GiveConsolationChest() {
  const auto shop = _needs->PlayerData.PremiumShopDto().Value();
  const platform::Guid chest = shop->Metadata->RelicChestFtueConfig.FtueChestId;
  if (_needs->Relics.Owned().Count() > 0) co_return;

  _needs->Tutorial.SetState(TutorialStateType::NewTutorialRun1Stage2Spin3_ShowChestBubbleScreen);
  co_await TutorialGuide::instance()->Say({"", "Tutorial/Consolation"});
  if (const std::int64_t* const owned = shop->ChestAmountByType.Find(chest); !owned || *owned == 0) {
    const auto response = co_await _needs->MetaBridge.ClientTrustAddChestRewards(
        {{chest, 1}}, {AnalyticPlayerDataMovementSourceType::FailedFirstRunInTutorial, "TutorialFailedRun"});
    if (!IsValidResponse(response->Result)) co_return;
    _needs->PlayerData.SetNewPlayerData(response->Player);
  }
  _needs->Tutorial.TutorialFailRunChestId = chest;
  co_await ShowGatchaScene(_needs->Scenes, chest, /*onlyIfHasFree=*/true, /*isHeroUnlockedGiftChest=*/true);
}

bool TutorialPickGameStateHandler::Handles(const engine::IGameInputState& state) const {
  const auto pick = platform::As<const engine::EntityPickInputState>(state);
  return _gameData.IsInTutorial().Value() && pick && pick->PickMetadata->IsSkippable &&
         _gameData.TotalSpinAmountInGame().Value() > 0;
}

Task<InputState> TutorialPickGameStateHandler::Handle(InputState) {
  const auto answer = co_await _bridge.PickEntity({engine::PickActionType::Skip, 0});
  if (IsValidResponse(answer->Result))
    _gameData.SetNewGameData(answer->Game, answer->Resources ? &*answer->Resources : nullptr);
  co_return answer->InputState;
}

bool TutorialGameOverInputStateHandler::Handles(const engine::IGameInputState& state) const {
  return _gameData.IsInTutorial().Value() && platform::Is<engine::GameOverInputState>(state);
}

Task<InputState> TutorialGameOverInputStateHandler::Handle(InputState) {
  co_await platform::Node::World().GetInChildren<ScriptedRuns>()->HandleGameOver();
  co_return nullptr;
}

}  // namespace client
