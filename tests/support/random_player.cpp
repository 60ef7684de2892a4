/*
 * Plays a run by repeatedly asking which answers the current question allows and sending one of
 * them, drawn from a seeded generator. PlayStages is the outer loop: it adjusts the balance, calls
 * SendARequest and checks the log after each request. SendARequest first gives TryDoSomethingElse
 * a chance to send a request that is not an answer. Changes to symbols travel as an errand, a
 * function that a handler runs inside a normal game command, so they take the same path as other
 * requests.
 */
#include "tests/support/random_player.h"

#include "engine/api/command_handler.h"
#include "engine/config/entities/booster_pack.h"
#include "engine/config/run/eligible_symbols.h"
#include "engine/config/worlds/world.h"
#include "engine/logic/pickers/tokens.h"
#include "engine/logic/spin/entity_factory.h"
#include "engine/logic/spin/game_board_controller.h"

namespace engine {

namespace {

// A request for tests that the engine accepts at any time. It contains the code that it runs.
using Errand = std::function<void(ICommand&)>;

// The request is itself the function to run, and it gets the command as its argument. The result
// says that the input state is the same, so the run still waits for the answer to its question.
void ErrandHandler(GameCommand<Errand>& command, platform::Ptr<IGameInputState>, BaseGameResponse& response) {
  command.Request(command);
  response.Result = ResponseResultType::OkSameInputState;
}

// What items, adverts and offers do to a symbol.
struct Change {
  // Called before the request is sent, to find the symbols that the change may be applied to.
  std::vector<InstanceId> (*Eligible)(const IGameContext&);
  void (*Make)(ICommand&, InstanceId);
};

// Returns a reference into the inventory, so changes reach the run's own symbol. The id must
// belong to a symbol that the inventory still has.
SymbolMetadataReferences& ReferencesOf(const ICommand& command, InstanceId id) {
  return command.Game()->Inventory.GetSymbolByInstanceId(id)->References;
}

void Upgrade(ICommand& command, InstanceId id) {
  ReferencesOf(command, id).Upgrade(command, command.Get<GameSignalController>());
}
// Takes the first booster of the first group, so the content needs at least one.
void Boost(ICommand& command, InstanceId id) {
  const auto& boosters = command.Get<GameMetadataController>().EntityBoosters();
  ReferencesOf(command, id)
      .Boost(boosters.begin()->second.begin()->first, command, command.Get<GameSignalController>());
}
void Copy(ICommand& command, InstanceId id) { command.Get<EntityFactory>().Duplicate(command, id); }
void Remove(ICommand& command, InstanceId id) { command.Get<GameBoardController>().RemoveSymbol(command, id); }

// ChangeSymbols draws from the whole table by its size, so a new row takes part without further
// changes.
constexpr Change Changes[] = {{GetUpgradableSymbols, Upgrade},
                              {GetBoostableSymbols, Boost},
                              {GetDuplicableSymbols, Copy},
                              {GetRemovableSymbols, Remove}};

}  // namespace

void RandomPlayer::PlayStages(std::int32_t stages, const std::function<void()>& afterEachRequest) {
  for (int requests = 0; _bench.Game().GameSessionData.StagesCompleted < stages; ++requests) {
    // Bounds the loop if requests are accepted but no stage gets completed: three stages may take
    // at most 600 requests.
    ASSERT_LT(requests, 200 * stages) << "The run goes round in circles";
    Game& game = _bench.Game();
    // The division drops the remainder. With no revive so far, a loss is allowed from the start;
    // after one revive, the next is allowed only from the fourth completed stage on.
    const bool mayBeLost = game.Parameters.ReviveCount <= game.GameSessionData.StagesCompleted / 4;
    // A question mark may have raised the toll above any fixed sum.
    const std::int64_t toll = GetStageMetadata(_bench.Context())->GetModifiedCost(_bench.Context());
    // Steps in only for the last spins of a stage. A toll of 1,500,000 raises the gift to that
    // sum, and a smaller toll leaves it at a million.
    if (game.StageData.RemainingStageSpins <= 2)
      game.StageData.Balance = mayBeLost ? 0 : std::max<std::int64_t>(toll, 1'000'000);
    SendARequest();
    afterEachRequest();
    ASSERT_THAT(_bench.TakeProblems(), testing::IsEmpty()) << "after request " << requests;
    // Send only records a refused result and carries on, so the loop has to stop here.
    if (testing::Test::HasFailure()) return;
  }
}

void RandomPlayer::SendARequest() {
  if (TryDoSomethingElse()) return;
  const auto question = _bench.Game().InputQueue.CurrentState();
  std::vector<RunAnswer> answers = AnswersTo(*question, _bench.Context());
  // Otherwise few requests would be spins.
  const bool isSpinning = platform::Is<PreSpinInputState>(question) && !OneIn(4);
  // At a spin question, this happens three times out of four. The other times, the spin competes
  // with the other answers.
  if (isSpinning) std::erase_if(answers, [](const RunAnswer& answer) { return answer.Kind != AnswerKind::Spin; });
  const RunAnswer& answer = OneOf(answers);
  Send(answer.Send(_api, SomeOf(answer.Symbols.Candidates, answer.Symbols.Amount)));
}

bool RandomPlayer::TryDoSomethingElse() {
  // Most other questions are about certain symbols. A run has many symbols, so only a change of many at once is likely
  // to change these too.
  const bool isUsual = _bench.Awaited<PreSpinInputState>() || _bench.Awaited<EntityPickInputState>();
  if (!isUsual && OneIn(2)) {
    // Adding one to the size makes both extremes possible: with 20 symbols, the amount is 0 to 20.
    ChangeSymbols(static_cast<std::int32_t>(Draw(_bench.Game().Inventory.Symbols().size() + 1)));
    return true;
  }
  // Usual questions get here each time, others only half the time. For those, the chance of
  // something else is 1/2 + 1/2 * 1/8, or 9/16.
  if (!OneIn(8)) return false;
  const Game& game = _bench.Game();
  const auto& removals = _bench.Get<RemoveEntityController>();
  Choices choices{[&] { Send(_api.ClientTrustAddInGameShopTokensRvInputState({{}, 20})); },
                  [&] { Send(_api.ClientTrustAddBoosterIapInputState({{}, OneOf(_bench.Content.BoosterPacks)->Id})); },
                  [&] { ChangeSymbols(1); }};
  const std::vector<InstanceId> removable = GetRemovableSymbols(_bench.Context());
  if (removals.IsToggledOn(game) && game.Inventory.RemoveTokens > 0 && !removable.empty()) {
    // Six copies make removal likely: six out of nine choices, or six out of ten if the advert is
    // available too.
    choices.insert(choices.end(), 6, [&] { Send(_api.RemoveSymbol({OneOf(removable)})); });
  }
  if (removals.IsRemoveTokensRvAvailable(_bench.Context()))
    choices.push_back([&] { Send(_api.GetRemoveTokensFromRv({})); });
  OneOf(choices)();
  return true;
}

void RandomPlayer::ChangeSymbols(std::int32_t amount) {
  const Change& change = Changes[Draw(std::size(Changes))];
  // The symbols are chosen now, while the errand is made, and not when the command runs. An empty
  // choice still sends a request, which then changes nothing.
  const Errand errand = [&change, symbols = SomeOf(change.Eligible(_bench.Context()), amount)](ICommand& command) {
    for (const InstanceId id : symbols) change.Make(command, id);
  };
  Send(GameCommandWrapper<ErrandHandler>(_bench.Services, errand));
}

// Erases random ids until the amount is left, so the rest keep their order. Five ids and an amount
// of 2 take three draws. The amount must not be negative, because the list would run empty.
std::vector<InstanceId> RandomPlayer::SomeOf(std::vector<InstanceId> ids, std::int32_t amount) {
  while (std::ssize(ids) > amount) ids.erase(ids.begin() + static_cast<std::ptrdiff_t>(Draw(ids.size())));
  return ids;
}

}  // namespace engine
