#include "simulation/run_player.h"

#include <algorithm>

#include "engine/config/entities/booster_pack.h"
#include "engine/config/tutorial/tutorial_config.h"
#include "engine/config/worlds/stage.h"
#include "engine/config/worlds/world.h"
#include "engine/logic/spin/entity_factory.h"
#include "engine/logic/spin/game_board_controller.h"
#include "engine/model/run/entity_pick.h"
#include "engine/model/run/input_states.h"

namespace engine {

using platform::As;
using platform::Is;

namespace {

platform::Ptr<const RunAnswer> Find(const std::vector<RunAnswer>& answers, AnswerKind kind) {
  const auto answer = std::ranges::find(answers, kind, &RunAnswer::Kind);
  return answer == answers.end() ? nullptr : &*answer;
}

void Boost(const GameContext& context, const BoosterPackMetadata& pack, const std::vector<InstanceId>& ids) {
  for (const InstanceId id : ids) {
    context.Game()->Inventory.GetSymbolByInstanceId(id)->References.Boost(
        pack.BoosterIdProvider->Get(context), context, context.Container().GetInstance<GameSignalController>());
  }
}

}  // namespace

RunRecord RunPlayer::Play() {
  const int stages = _engine.Content().GetWorldById(_engine.Game().WorldId)->TargetStagesToComplete;
  PlayStages(stages);
  _record.StagesCompleted = _engine.Game().GameSessionData.StagesCompleted;
  _record.IsWon = _record.StagesCompleted >= stages;
  _engine(_engine.Api->EndGame({}));
  return std::move(_record);
}

void RunPlayer::PlayStages(int stages) {
  PlayUntil([](const IGameInputState&) { return false; }, stages);
}

bool RunPlayer::PlayUntil(platform::FunctionRef<bool(const IGameInputState&)> isWanted, int stages) {
  while (_engine.Game().GameSessionData.StagesCompleted < stages) {
    const auto state = _engine.Game().InputQueue.CurrentState();
    if (isWanted(*state)) return true;
    if (Is<GameOverInputState>(state)) return false;
    Answer(*state);
  }
  return false;
}

void RunPlayer::Answer(const IGameInputState& state) {
  const Answers answers = FreeAnswersTo(state, _engine.Context());
  if (Is<PreSpinInputState>(state)) return AnswerPreSpin(answers);
  if (const auto picker = As<const EntityPickInputState>(state)) return AnswerPicker(*picker, answers);
  // One thing at a time, until nothing that can be paid for is better than nothing.
  if (Is<InGameShopInputState>(state)) return GiveTheBest(answers);
  if (const auto decline = Find(answers, AnswerKind::Decline)) return Give(*decline);
  Give(answers.size() == 1 ? answers[0] : answers[_judgement.Draw(answers.size())]);
}

std::vector<InstanceId> RunPlayer::SymbolsFor(const RunAnswer& answer, std::int32_t amount) {
  return _judgement.Select(answer.Symbols.Candidates, answer.Symbols.IsForGood, amount);
}

void RunPlayer::Give(const RunAnswer& answer, const std::vector<InstanceId>& symbols) {
  const ResponseResultType result = _engine(answer.Send(*_engine.Api, symbols))->Result;
  if (result != ResponseResultType::Ok && result != ResponseResultType::OkSameInputState) {
    throw platform::Exception("The engine has refused a simulated player: " + answer.Text);
  }
}

// ---- Before a spin

void RunPlayer::AnswerPreSpin(const Answers& answers) {
  if (TryToRemove(answers) || TryToUseRelic(answers)) return;
  const Game& game = _engine.Game();
  const int stage = game.GameSessionData.StagesCompleted;
  const bool isJudged = _habits.DoesJudgeLastSpins && game.StageData.RemainingStageSpins == 1;
  const double chance = isJudged ? _engine.ChanceToPayStage(_judgement.DrawSeed()) : 0;
  Give(*Find(answers, AnswerKind::Spin));
  if (isJudged) _record.LastSpins.push_back({chance, _engine.Game().GameSessionData.StagesCompleted > stage});
}

bool RunPlayer::TryToRemove(const Answers& answers) {
  const Game& game = _engine.Game();
  const std::int32_t spin = game.GameSessionData.TotalAmountOfSpins;
  const auto removal = Find(answers, AnswerKind::Remove);
  if (!removal || game.InputQueue.Count() != 1 || std::exchange(_removedBeforeSpin, spin) == spin) return false;

  const auto ownSymbols =
      std::ranges::count_if(game.Inventory.GetSymbols(), [](const Symbol& it) { return it.InstanceId > 0; });
  const bool hasTooMany = ownSymbols > std::int64_t{game.BoardSize.x} * game.BoardSize.y;
  constexpr std::int32_t candidates = 5;
  std::vector<Choice> choices = {{.Looks = hasTooMany ? 0.0 : 1.0, .Change = [](const GameContext&) {}, .Do = nullptr}};
  for (const InstanceId id : SymbolsFor(*removal, candidates)) {
    choices.push_back({.Looks = hasTooMany ? 1.0 : 0.0,
                       .Change =
                           [id](const GameContext& context) {
                             context.Container().GetInstance<GameBoardController>().RemoveSymbol(context, id);
                           },
                       .Do = [=, this] { Give(*removal, {id}); }});
  }
  const Choice& chosen = choices[_judgement.Choose(choices)];
  if (!chosen.Do) return false;
  chosen.Do();
  return true;
}

bool RunPlayer::TryToUseRelic(const Answers& answers) {
  const std::int32_t spin = _engine.Game().GameSessionData.TotalAmountOfSpins;
  const auto use = Find(answers, AnswerKind::UseRelic);
  if (std::exchange(_usedBeforeSpin, spin) == spin || !use) return false;
  Give(*use);
  return true;
}

// ---- Between spins

void RunPlayer::AnswerPicker(const EntityPickInputState& state, Answers answers) {
  const auto& offers = state.EntityMetadataReferencesList;
  // The client skips this picker in the tutorial, because the next board doesn't need another symbol.
  const bool isPassedOver = !offers.empty() && Is<SymbolMetadataReferences>(offers[0]) &&
                            state.PickMetadata->IsSkippable && IsInTutorial(_engine.Context());
  if (offers.empty() || isPassedOver) return Give(*Find(answers, AnswerKind::Decline));
  // Only a player who looks ahead can tell that taking nothing is better.
  if (_habits.Kind != PlayerKind::Ahead)
    std::erase_if(answers, [](const RunAnswer& answer) { return answer.Kind == AnswerKind::Decline; });
  GiveTheBest(answers);
}

void RunPlayer::GiveTheBest(const Answers& answers) {
  std::vector<Choice> choices;
  for (const RunAnswer& answer : answers) AddChoices(answer, choices);
  choices[_judgement.Choose(choices)].Do();
}

void RunPlayer::AddChoices(const RunAnswer& answer, std::vector<Choice>& choices) {
  const auto add = [&](double looks, const std::vector<InstanceId>& symbols, auto change) {
    choices.push_back({.Looks = looks, .Change = change, .Do = [this, &answer, symbols] { Give(answer, symbols); }});
  };
  if (answer.Kind == AnswerKind::Decline) add(0, {}, [](const GameContext&) {});
  if (answer.Kind == AnswerKind::Take) {
    add(_judgement.Looks(*answer.Item), {}, [&answer](const GameContext& context) {
      context.Container().GetInstance<EntityFactory>().Create(context, *answer.Item);
    });
  }
  if (answer.Kind == AnswerKind::Upgrade) {
    const std::int32_t upgradesToTry = _habits.Kind == PlayerKind::Ahead ? 5 : 1;
    for (const InstanceId id : SymbolsFor(answer, upgradesToTry)) {
      add(12, {id}, [id](const GameContext& context) {
        context.Game()->Inventory.GetSymbolByInstanceId(id)->References.Upgrade(
            context, context.Container().GetInstance<GameSignalController>());
      });
    }
  }
  if (answer.Kind == AnswerKind::Boost) {
    const std::vector<InstanceId> ids = SymbolsFor(answer, answer.Symbols.Amount);
    if (!ids.empty()) add(11, ids, [&answer, ids](const GameContext& context) { Boost(context, *answer.Pack, ids); });
  }
}

}  // namespace engine
