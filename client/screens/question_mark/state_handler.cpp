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
#include "client/run/special_stages/next_stall.h"
#include "client/run/special_stages/special_stage_context.h"
#include "client/screens/question_mark/event_screen.h"
#include "client/ui/descriptions/description_parser.h"
#include "client/ui/scenes/popups.h"
#include "client/ui/text/terms/term.h"
#include "client/ui/tiles/worth.h"
#include "client/utils/async/pause.h"
#include "engine/api/forecast.h"
#include "engine/config/game_config.h"
#include "engine/config/run/question_mark_options.h"
#include "engine/dto/responses/run_responses.h"
#include "engine/model/context/context_providers.h"
#include "engine/model/run/game.h"
#include "engine/model/run/modifiers.h"

namespace client {

namespace SceneConsts {
constexpr SceneName QuestionMarkEvent = "QuestionMarkEvent";
}

using namespace platform;

namespace {

constexpr Term NextStallIsAfter{"Events/Next Stall"};
constexpr Term NoStall{"Events/No Stall"};
constexpr Term NextTollThen{"Events/Next Toll Then"};

bool AsksForSymbols(const InputState& state) {
  return state.As<engine::ReplaceSymbolsInputState>() || state.As<engine::DuplicateSymbolInstanceInputState>() ||
         state.As<engine::BoostSymbolInstancesInputState>();
}

// Something else may come between an answer and the question that it leads to, even another choice of symbols. Or the
// answer brings a symbol, too, which can be chosen as well by then.
bool IsSameQuestion(const InputState& expected, const InputState& asked) {
  if (!expected || !AsksForSymbols(asked) || asked.As<engine::BoostSymbolInstancesInputState>()) return false;
  const SelectFromInventoryModel one = AskAsTheEngine(*expected), other = AskAsTheEngine(*asked);
  const auto isStillThere = [&other](engine::InstanceId symbol) {
    return std::ranges::count(other.Options, symbol) > 0;
  };
  return one.ShowConfirmationType == other.ShowConfirmationType && one.SelectionAmount == other.SelectionAmount &&
         std::ranges::all_of(one.Options, isStillThere);
}

std::string TellWhereMarksPay(const engine::WorldMetadata& world, GameDataController& run) {
  const std::int32_t stage = run.StagesCompleted();
  const std::optional<std::int32_t> stall = NextStall(world, stage);
  return stall ? NextStallIsAfter(*stall + 1) : NoStall();
}

// What becomes of the tolls ahead, in coins and spins, so that nobody has to reckon before they agree.
std::vector<std::string> TellOfTolls(std::int32_t next, const SpecialStageContext& road,
                                     const std::vector<Ptr<const engine::IGameModifier>>& bargains,
                                     const std::map<engine::Toll, double>& chances) {
  std::vector<std::string> tolls;
  for (const auto bargain : bargains) {
    const engine::Toll toll = road.GetToll(next, bargain);
    if (toll != road.GetToll(next)) tolls.push_back(NextTollThen(toll.Coins, toll.Spins, TellRisk(chances.at(toll))));
  }
  return tolls;
}

// Which end it has taken is told by the symbol that has come. Relics may bring others on the same occasion.
void TellOutcome(const QuestionMarkOptionMetadataClient& option, QuestionMarkResult& result) {
  for (const SymbolTransitionAnimationModel& one : result.Transitions) {
    const std::string symbol = one.SymbolInstance->Asset.NonLocalizedName();
    const std::vector<std::int32_t> dice = option.DiceFor(symbol);
    if (dice.empty()) continue;
    result.Response = option.OptionsResponseText(symbol);
    result.Dice = dice;
  }
}

}  // namespace

Task<InputState> QuestionMarkInputStateHandler::Handle(InputState state) {
  const auto question = state.As<engine::QuestionMarkInputState>();
  const QuestionMarkAsset& asset = *_needs.Resources.GetQuestionMarkAsset(question->QuestionMarkMetadataId);
  _questionMarkDelayedData.reset();
  const Task<Chances> reckoning = _needs.Appraiser.ChancesToPay(TollsAtStake(asset));  // while the page opens
  const Screen screen = co_await ShowQuestionMarkEvent();
  const Chances chances = co_await UnlessClosed(reckoning);
  const InputState next = co_await Answer(screen, asset, co_await Ask(screen, asset, question->HasRvOption, chances));
  if (!_questionMarkDelayedData) co_await HideQuestionMarkEvent(screen);
  co_return next;
}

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
  const std::optional<QuestionMarkDelayedData> choice = std::exchange(_questionMarkDelayedData, std::nullopt);
  if (!choice || !choice->Screen) co_return;
  const Screen screen = choice->Screen.Lock();
  QuestionMarkResult result = ResultOf(*choice, {}, transitions);
  result.Transitions.insert(result.Transitions.begin(), choice->Transitions.begin(), choice->Transitions.end());
  co_await screen->ShowResultScreen(std::move(result));
  co_await HideQuestionMarkEvent(screen);
}

Task<QuestionMarkInputStateHandler::Screen> QuestionMarkInputStateHandler::ShowQuestionMarkEvent() {
  return ShowSceneAs<QuestionMarkEventSceneController>(_needs.Scenes, SceneConsts::QuestionMarkEvent);
}

Task<> QuestionMarkInputStateHandler::HideQuestionMarkEvent(Screen screen) {
  co_await screen->RollUpScreen();
  co_await _needs.Scenes.UnloadScene(SceneConsts::QuestionMarkEvent, /*logError=*/false);
}

Task<QuestionMarkInputStateHandler::QuestionMarkDelayedData> QuestionMarkInputStateHandler::Ask(
    Screen screen, const QuestionMarkAsset& asset, bool hasRvOption, Chances chances) {
  QuestionMarkEventModel model;
  // Gems that are bought meanwhile may open an option.
  const Subscription following = _needs.PlayerData.LastPlayerDto().Subscribe([&](const auto&) {
    if (!_needs.PlayerData.ActiveGame().Value()) return;
    model = ModelOf(asset, hasRvOption, chances);
    screen->SetQuestionMarkEventData(model).Forget();
  });
  while (true) {
    const std::int32_t index = co_await screen->ShowEventScreen();
    const InputState question = ChoiceOfSymbolsBy(asset, index);
    if (!question) co_return {model, index};
    SelectFromInventoryModel selection = AskAsTheEngine(*question);
    selection.CanCancelWithoutSelecting = true;
    SelectedSymbols chosen = co_await ShowSymbolSelectionPopup(_needs.Scenes, std::move(selection));
    if (chosen) co_return {model, index, question, std::move(chosen)};
  }
}

InputState QuestionMarkInputStateHandler::ChoiceOfSymbolsBy(const QuestionMarkAsset& asset, std::int32_t index) const {
  if (index == QuestionMarkEventOptionModel::AdvertIndex) return nullptr;
  const auto& options = asset.Data().Options;
  const auto option = As<const engine::BaseQuestionMarkOptionMetadata>(options.at(static_cast<std::size_t>(index)));
  return option->ChoiceOfSymbols(_needs.Contexts.GetGameContext(nullptr, nullptr));
}

std::vector<engine::Toll> QuestionMarkInputStateHandler::TollsAtStake(const QuestionMarkAsset& asset) const {
  const std::int32_t next = _needs.GameData.StagesCompleted();
  std::vector<engine::Toll> tolls = {_needs.Road.GetToll(next)};
  for (const auto& option : asset.Options()) {
    for (const auto bargain : _needs.ViewGetter.BargainsOf(option.EngineMetadata()))
      tolls.push_back(_needs.Road.GetToll(next, bargain));
  }
  return tolls;
}

QuestionMarkEventModel QuestionMarkInputStateHandler::ModelOf(const QuestionMarkAsset& asset, bool hasRvOption,
                                                              const Chances& chances) const {
  QuestionMarkEventModel model =
      QuestionMarkEventModel::Create(asset, hasRvOption, _needs.MetaBridge, _needs.ViewGetter);
  const std::int32_t next = _needs.GameData.StagesCompleted();
  for (QuestionMarkEventOptionModel& option : model.QuestionMarkEventOptions) {
    if (option.Status == QuestionMarkEventOptionType::UnAvailable) continue;  // it says why
    const auto remark = [&option](const std::string& text) {
      option.TranslatedText += "\n<style=remark>" + text + "</style>";
    };
    if (option.BringsMarks)
      remark(TellWhereMarksPay(_needs.Resources.GetWorld(_needs.GameData.WorldId()), _needs.GameData));
    std::ranges::for_each(TellOfTolls(next, _needs.Road, option.Bargains, chances), remark);
  }
  return model;
}

Task<InputState> QuestionMarkInputStateHandler::Answer(Screen screen, const QuestionMarkAsset& asset,
                                                       QuestionMarkDelayedData choice) {
  choice.PassingBy = PassersBy();
  const InventoryTransitionCollector transitions(_needs.SpinContext);
  const auto [response, rewards] = co_await _needs.Bridge.PerformQuestionMarkChoice({choice.Index});
  if (screen->IsDestroyed()) throw ScopeClosed();
  if (!IsValidResponse(response->Result, OnRefusal::KeepQuiet)) co_return nullptr;

  QuestionMarkAnalyticsEvent report{asset.Data().Id, {}, choice.Index};
  for (const auto& option : choice.PreviousModel.QuestionMarkEventOptions)
    report.Options.push_back(_needs.Descriptions.ReadOut(option.TranslatedText));
  SendAnalytics(_needs.Analytics, std::move(report));
  _needs.PlayerData.SetNewPlayerData(response->Player, response->Game);
  InputState next = response->InputState;
  const bool isAnswered = IsSameQuestion(choice.Question, next);
  if (isAnswered) {
    const auto answer = co_await AnswerTheEngine(_needs.Bridge, *next, *std::move(choice.Chosen));
    if (screen->IsDestroyed()) throw ScopeClosed();
    if (!IsValidResponse(answer->Result)) co_return next;
    _needs.GameData.SetNewGameData(answer->Game, answer->Resources ? &*answer->Resources : nullptr).Dispose();
    next = answer->InputState;
  }

  std::optional<QuestionMarkOptionMetadataClient> option;
  if (choice.Index != QuestionMarkEventOptionModel::AdvertIndex)
    option = asset.Options().at(static_cast<std::size_t>(choice.Index));
  // The next stage may begin with a choice of symbols that has nothing to do with the option.
  if (option && !isAnswered && AsksForSymbols(next) && IsGeneratingSelectionInputState(option->EngineMetadata())) {
    choice.Screen = screen;
    choice.Transitions = ResultOf(choice, {}, transitions).Transitions;
    _questionMarkDelayedData = std::move(choice);
    co_return next;
  }
  QuestionMarkResult result = ResultOf(choice, rewards, transitions);
  if (option && option->IsDecidedByChance()) TellOutcome(*option, result);
  co_await screen->ShowResultScreen(std::move(result));
  co_return next;
}

QuestionMarkInputStateHandler::Passers QuestionMarkInputStateHandler::PassersBy() const {
  Passers passers;
  passers.Coming = _needs.Foes.Of(_needs.GameData.StagesCompleted());
  const engine::Inventory& inventory = _needs.Contexts.GetGameContext(nullptr, nullptr).Game()->Inventory;
  for (const auto& [id, symbol] : _needs.SpinContext.Symbols()) {
    if (!inventory.GetSymbolByInstanceId(id)) passers.Gone.insert(id);
  }
  return passers;
}

QuestionMarkResult QuestionMarkInputStateHandler::ResultOf(const QuestionMarkDelayedData& choice, ClientRewards rewards,
                                                           const InventoryTransitionCollector& transitions) const {
  QuestionMarkResult result{choice.Index, std::move(rewards), transitions.SymbolTransitionsAnimations()};
  // The next stage has a screen of its own for its foes. An imp may come with them.
  const Guid imp = _needs.Resources.GetGameConfig().LootGoblinId();
  std::erase_if(result.Transitions, [&](const SymbolTransitionAnimationModel& one) {
    if (one.AnimationType == SymbolTransitionAnimationType::RemovedFromInventory)
      return choice.PassingBy.Gone.contains(one.SymbolInstance->InstanceId);
    const Guid symbol = one.SymbolInstance->Asset.Id();
    return symbol == imp || choice.PassingBy.Coming.Contains(_needs.Foes.FaceOf(symbol));
  });
  return result;
}

}  // namespace client
