/*
 * Runs a question mark from opening the scene to closing it. Handle shows the story, waits for an
 * option, sends it to the engine and shows what changed. If the option leads to a choice of
 * symbols, Answer stores it in _questionMarkDelayedData and leaves the screen open.
 * TryHandleDelayQuestionMarkData later takes that stored choice, shows the joint result and closes
 * the screen. Both paths build the result with ResultOf, which filters out changes that belong to
 * the passage between stages.
 */
#include "client/screens/question_mark/state_handler.h"

#include <algorithm>

#include "client/analytics/events/run.h"
#include "client/infra/content/assets/config_assets.h"
#include "client/infra/content/assets/entity_assets.h"
#include "client/infra/content/assets/question_mark_asset.h"
#include "client/infra/content/resource_provider.h"
#include "client/infra/requests/response_validity.h"
#include "client/integration/bridge/game_engine_bridge.h"
#include "client/integration/mirrors/game_data.h"
#include "client/integration/mirrors/player_data.h"
#include "client/integration/mirrors/spin_context.h"
#include "client/run/inventory/transitions.h"
#include "client/run/stage/curses.h"
#include "client/screens/question_mark/event_screen.h"
#include "client/ui/scenes/show_scene_as.h"
#include "engine/config/game_config.h"
#include "engine/dto/responses/run_responses.h"
#include "engine/model/context/context_providers.h"

namespace client {

namespace SceneConsts {
constexpr SceneName QuestionMarkEvent = "QuestionMarkEvent";
}

using namespace platform;

namespace {

bool AsksForSymbols(const InputState& state) {
  return state.As<engine::ReplaceSymbolsInputState>() || state.As<engine::DuplicateSymbolInstanceInputState>() ||
         state.As<engine::BoostSymbolInstancesInputState>();
}

// Finds the random result by the symbol that the player got. Relics may have given other symbols at the same time.
void TellOutcome(const QuestionMarkOptionMetadataClient& option, QuestionMarkResult& result) {
  for (const SymbolTransitionAnimationModel& one : result.Transitions) {
    const std::string symbol = one.SymbolInstance->Asset.NonLocalizedName();
    const std::vector<std::int32_t> dice = option.DiceFor(symbol);
    // Symbols without dice aren't outcomes of this option. If several symbols have dice, the last
    // one determines the text.
    if (dice.empty()) continue;
    result.Response = option.OptionsResponseText(symbol);
    result.Dice = dice;
  }
}

}  // namespace

Task<InputState> QuestionMarkInputStateHandler::Handle(InputState state) {
  const auto question = state.As<engine::QuestionMarkInputState>();
  const QuestionMarkAsset& asset = *_needs.Resources.GetQuestionMarkAsset(question->QuestionMarkMetadataId);
  // A choice left from an earlier question mark would otherwise make the check below keep this
  // screen open.
  _questionMarkDelayedData.reset();
  const Screen screen = co_await ShowQuestionMarkEvent();
  const InputState next = co_await Answer(screen, asset, co_await Ask(screen, asset, question->HasRvOption));
  // With a stored choice, TryHandleDelayQuestionMarkData closes the screen instead. After a
  // refused request nothing is stored, so the screen closes here and the null state is returned.
  if (!_questionMarkDelayedData) co_await HideQuestionMarkEvent(screen);
  co_return next;
}

// Uses the same scene for a story that the engine knows nothing of: the chosen index is dropped
// and no request is sent, so every option just closes the screen.
Task<> QuestionMarkInputStateHandler::HandleStageEndSymbolUpgradeReplace() {
  const QuestionMarkAsset& asset = _needs.Resources.StageEndSymbolUpgradeReplaceFakeQuestionMarkAsset();
  QuestionMarkEventModel story{asset.Image(), asset.QuestionMarkTitle(), asset.QuestionMarkDescription()};
  for (const QuestionMarkOptionMetadataClient& option : asset.Options())
    story.QuestionMarkEventOptions.push_back({.TranslatedText = option.OptionText(), .SkipSummary = true});
  const Screen screen = co_await ShowQuestionMarkEvent();
  co_await screen->SetQuestionMarkEventData(std::move(story));
  co_await screen->ShowEventScreen();
  co_await HideQuestionMarkEvent(screen);
}

Task<> QuestionMarkInputStateHandler::TryHandleDelayQuestionMarkData(const InventoryTransitionCollector& transitions) {
  // Empties the field before the first wait, so that a second call finds nothing and can't show
  // the same result twice.
  const std::optional<QuestionMarkDelayedData> choice = std::exchange(_questionMarkDelayedData, std::nullopt);
  // The scene may have been destroyed while the player was choosing symbols.
  if (!choice || !choice->Screen) co_return;
  const Screen screen = choice->Screen.Lock();
  QuestionMarkResult result = ResultOf(*choice, {}, transitions);
  // The earlier changes go in front, so that the list follows the order in which they happened.
  // ResultOf has already filtered them in Answer.
  result.Transitions.insert(result.Transitions.begin(), choice->Transitions.begin(), choice->Transitions.end());
  co_await screen->ShowResultScreen(std::move(result));
  co_await HideQuestionMarkEvent(screen);
}

Task<QuestionMarkInputStateHandler::Screen> QuestionMarkInputStateHandler::ShowQuestionMarkEvent() {
  return ShowSceneAs<QuestionMarkEventSceneController>(_needs.Scenes, SceneConsts::QuestionMarkEvent);
}

Task<> QuestionMarkInputStateHandler::HideQuestionMarkEvent(Screen screen) {
  // The animation needs the scene, so unloading has to wait for its end.
  co_await screen->RollUpScreen();
  co_await _needs.Scenes.UnloadScene(SceneConsts::QuestionMarkEvent, /*logError=*/false);
}

Task<QuestionMarkInputStateHandler::QuestionMarkDelayedData> QuestionMarkInputStateHandler::Ask(
    Screen screen, const QuestionMarkAsset& asset, bool hasRvOption) {
  QuestionMarkEventModel model;
  // Updates the options, because the player may buy gems that one of them needs.
  const Subscription following = _needs.PlayerData.LastPlayerDto().Subscribe([&](const auto&) {
    // Without an active game the last model stays on the screen.
    if (!_needs.PlayerData.ActiveGame().Value()) return;
    model = QuestionMarkEventModel::Create(asset, hasRvOption, _needs.MetaBridge, _needs.ViewGetter);
    screen->SetQuestionMarkEventData(model).Forget();
  });
  const std::int32_t index = co_await screen->ShowEventScreen();
  co_return {model, index};
}

Task<InputState> QuestionMarkInputStateHandler::Answer(Screen screen, const QuestionMarkAsset& asset,
                                                       QuestionMarkDelayedData choice) {
  // The passing symbols, the curses and the collector are all prepared before the request.
  // Afterwards the engine may already be in the next stage, and the mirrors get new data further
  // down, so what the choice changed could no longer be told apart.
  choice.Passing = FindPassingSymbols(_needs.Contexts, _needs.Spin);
  for (const auto& [curse, amount] :
       GetCurses(_needs.Resources.GetWorld(_needs.GameData.WorldId()), _needs.GameData.StagesCompleted()))
    choice.Passing.Coming[curse] += amount;
  const InventoryTransitionCollector transitions(_needs.Spin);
  const auto [response, rewards] = co_await _needs.Bridge.PerformQuestionMarkChoice({choice.Index});
  // The scene can go while the request is under way. Nothing below may use the screen then.
  if (screen->IsDestroyed()) throw ScopeClosed();
  if (!IsValidResponse(response->Result, OnRefusal::KeepQuiet)) co_return nullptr;

  QuestionMarkAnalyticsEvent report{asset.Data().Id, {}, choice.Index};
  // These are the texts as last shown to the player. Ask's subscription has ended, so they no
  // longer change.
  for (const auto& option : choice.PreviousModel.QuestionMarkEventOptions)
    report.Options.push_back(option.TranslatedText);
  SendAnalytics(_needs.Analytics, std::move(report));
  _needs.PlayerData.SetNewPlayerData(response->Player, response->Game);
  const InputState next = response->InputState;

  std::optional<QuestionMarkOptionMetadataClient> option;
  // The advert's option isn't in the asset and has no position there, so it stays empty and skips
  // both checks below. For the others, at() throws if the index is out of range.
  if (choice.Index != QuestionMarkEventOptionModel::AdvertIndex)
    option = asset.Options().at(static_cast<std::size_t>(choice.Index));
  // Checks the option, because the next stage may begin with a choice of symbols that has nothing to do with it.
  if (option && AsksForSymbols(next) && IsGeneratingSelectionInputState(option->EngineMetadata())) {
    choice.Screen = screen;
    // Has to be read before the choice is moved into the field. The collector ends with this
    // method, so its changes must be copied out now.
    choice.Transitions = ResultOf(choice, {}, transitions).Transitions;
    _questionMarkDelayedData = std::move(choice);
    co_return next;
  }
  QuestionMarkResult result = ResultOf(choice, rewards, transitions);
  // Works on the filtered transitions, so a curse of the next stage can't pass for the outcome.
  if (option && option->IsDecidedByChance()) TellOutcome(*option, result);
  co_await screen->ShowResultScreen(std::move(result));
  co_return next;
}

QuestionMarkResult QuestionMarkInputStateHandler::ResultOf(const QuestionMarkDelayedData& choice, ClientRewards rewards,
                                                           const InventoryTransitionCollector& transitions) const {
  QuestionMarkResult result{choice.Index, std::move(rewards), transitions.SymbolTransitionsAnimations()};
  // Leaves out the next stage's curses, because they have a screen of their own. A goblin may come with them.
  const Guid imp = _needs.Resources.GetGameConfig().LootGoblinId();
  // Removed symbols are compared by instance, because another copy of the same symbol may have
  // been removed by the option itself. Added ones are compared by kind.
  std::erase_if(result.Transitions, [&](const SymbolTransitionAnimationModel& one) {
    if (one.AnimationType == SymbolTransitionAnimationType::RemovedFromInventory)
      return choice.Passing.Gone.contains(one.SymbolInstance->InstanceId);
    const Guid symbol = one.SymbolInstance->Asset.Id();
    return symbol == imp || choice.Passing.Coming.Contains(symbol);
  });
  return result;
}

}  // namespace client
