/*
 * Turns what a run waits for into answers that each carry a text, an appeal and a closure that
 * acts on the run. An answer that needs symbols is first stored as begun, and Next then asks for
 * one symbol after another until enough are chosen. All requests leave through Give, which also
 * notes the balance when the response is a spin. The appeal only ranks the answers; it doesn't
 * restrict which one may be given.
 */
#include "tests/replays/questions.h"

#include <fmt/format.h>

#include "engine/config/game_metadata_controller.h"
#include "engine/dto/board_gain.h"
#include "engine/foundations/math_utils.h"
#include "engine/model/run/input_states.h"

namespace engine {

namespace {

// Lower than any computed appeal. The lowest of those is -49, for parting with a symbol of worth
// 40 + 6 + 3.
constexpr int Never = -100;
// The worth of the rarities is 10, 20, 30 and 40.
constexpr int RarityStep = 10;
constexpr int BetterThanCommon = RarityStep + 5;

// The balance from before the request is passed in, because by now the stage data may belong to
// the next stage.
std::int64_t BalanceAfter(const SpinResponse& spin, std::int64_t before, const Game& game) {
  // If no event follows the completed stage, the next stage has already begun.
  const bool isSameStage = game.StageData.CurrentStageSpinNumber > 0;
  return isSameStage ? game.StageData.Balance : SafeLongAddition(before, GainOf(spin.PostSpinBoard));
}

}  // namespace

// There must be at least one answer, since the maximum of an empty list can't be dereferenced.
const Answer& Question::MostAppealing() const { return *std::ranges::max_element(Answers, {}, &Answer::Appeal); }

Question Questions::Next() {
  if (!_begun.empty()) return AskForSymbols(_begun[0]);
  const auto state = _run.Game().InputQueue.CurrentState();
  const std::vector<RunAnswer> answers = FreeAnswersTo(*state, _run.Context());
  const auto begin = [this](const RunAnswer& answer) { _begun = {answer}; };
  // A single answer that needs symbols leaves nothing to choose, so it is begun without a
  // question. The recursion ends at once, because _begun is now filled.
  if (answers.size() == 1 && !answers[0].Symbols.Candidates.empty()) {
    begin(answers[0]);
    return Next();
  }
  Question question;
  for (const RunAnswer& answer : answers) {
    // The answer is captured by value, because the list it comes from is gone when the closure
    // runs.
    question.Answers.push_back({answer.Text, AppealOf(answer, *state), [this, answer, begin] {
                                  answer.Symbols.Candidates.empty() ? Give(answer, {}) : begin(answer);
                                }});
  }
  return question;
}

Question Questions::AskForSymbols(const RunAnswer& answer) {
  const auto& [verb, candidates, amount, isForGood] = answer.Symbols;
  // Too few candidates lower the goal: an amount of 3 with 2 candidates asks twice.
  const std::size_t wanted = std::min(static_cast<std::size_t>(amount), candidates.size());
  Question question;
  for (const InstanceId id : candidates) {
    if (std::ranges::count(_chosen, id) > 0) continue;
    const auto& symbol = _run.Game().Inventory.GetSymbolByInstanceId(id)->References;
    // If isForGood is false the worth counts negatively, so a symbol of worth 10 outranks one of
    // worth 40.
    question.Answers.push_back({fmt::format("{} {} #{}", verb, NameOf(symbol, _content), id.Id),
                                isForGood ? WorthOf(symbol) : -WorthOf(symbol), [this, id, wanted] {
                                  _chosen.push_back(id);
                                  if (_chosen.size() < wanted) return;
                                  // Both members are emptied before the request is sent, so the
                                  // next question starts afresh even if Give throws.
                                  Give(std::exchange(_begun, {})[0], std::exchange(_chosen, {}));
                                }});
  }
  return question;
}

void Questions::Give(const RunAnswer& answer, const std::vector<InstanceId>& symbols) {
  const std::int64_t before = _run.Game().StageData.Balance;
  const auto response = _run.Send(answer.Send(_run.Api, symbols));
  if (const auto spin = response.As<const SpinResponse>())
    _balances.push_back(BalanceAfter(*spin, before, _run.Game()));
}

int Questions::AppealOf(const RunAnswer& answer, const IGameInputState& question) const {
  const bool isPicker = platform::Is<EntityPickInputState>(question);
  switch (answer.Kind) {
    case AnswerKind::Spin:
    case AnswerKind::Other:
      return 0;
    case AnswerKind::Take:
      // A plain common item scores 10 - 15 = -5, an upgraded one 16 - 15 = 1 and a plain one of
      // the next rarity 20 - 15 = 5.
      return WorthOf(*answer.Item) - BetterThanCommon;
    case AnswerKind::Decline:
      // In a picker with room on the board even a common item at -5 beats declining. Elsewhere, or
      // on a crowded board, declining scores 0 and wins against it.
      return !isPicker || IsCrowded() ? 0 : Never;
    case AnswerKind::Reroll:
      return isPicker && IsCrowded() ? 1 : Never;
    case AnswerKind::Remove:
      return IsCrowded() ? 1 : Never;
    case AnswerKind::UseRelic:
    case AnswerKind::Upgrade:
    case AnswerKind::Boost:
      return Never;
  }
  return Never;
}

int Questions::WorthOf(const IEntityMetadataReferences& entity) const {
  const EntityMetadataReferencesDTO traits = entity.ToDTO();
  const int rarity = static_cast<int>(_content.GetAnyEntityById(traits.EntityId)->Rarity);
  // Upgrade and booster add at most 9, less than one step, so rarity decides first: a common item
  // with both has 19, a plain one of the next rarity 20.
  return (rarity + 1) * RarityStep + 6 * traits.IsUpgraded + 3 * traits.EntityBoosterId.has_value();
}

// Whether there are more symbols than cells. Then each poor symbol can keep a better one off the board.
bool Questions::IsCrowded() const {
  const Game& game = _run.Game();
  return std::ranges::count_if(game.Inventory.Symbols(), [](const auto& slot) { return slot.Get(); }) >
         game.BoardSize.x * game.BoardSize.y;
}

}  // namespace engine
