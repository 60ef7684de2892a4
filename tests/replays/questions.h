// Presents each state that a run waits for as one question with a list of answers.
#pragma once

#include <functional>
#include <string>
#include <vector>

#include "simulation/run_answers.h"
#include "tests/replays/run_client.h"

namespace engine {

struct Answer {
  std::string Text;
  // How good the answer looks to a player who judges only by rarity. Recording takes the first of the best answers.
  int Appeal = 0;
  std::function<void()> Give;
};

struct Question {
  std::vector<Answer> Answers;  // none when the run is over

  const Answer& MostAppealing() const;
};

class Questions {
 public:
  Questions(RunClient& run, const GameMetadataController& content) : _run(run), _content(content) {}

  // The question's answers are valid until one of them is given.
  Question Next();

  // The balance after each spin so far.
  const std::vector<std::int64_t>& Balances() const { return _balances; }

 private:
  // If an answer needs several symbols, each of them is a question of its own.
  Question AskForSymbols(const RunAnswer& answer);
  void Give(const RunAnswer& answer, const std::vector<InstanceId>& symbols);

  int AppealOf(const RunAnswer& answer, const IGameInputState& question) const;
  int WorthOf(const IEntityMetadataReferences& entity) const;
  bool IsCrowded() const;

  RunClient& _run;
  const GameMetadataController& _content;
  std::vector<std::int64_t> _balances;
  std::vector<RunAnswer> _begun;    // the answer that still needs symbols, if any
  std::vector<InstanceId> _chosen;  // the symbols chosen for it so far
};

}  // namespace engine
