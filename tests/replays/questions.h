// Whatever a run waits for, as one question with a list of answers.
#pragma once

#include <functional>
#include <string>
#include <vector>

#include "simulation/run_answers.h"
#include "tests/replays/run_client.h"

namespace engine {

struct Answer {
  std::string Text;
  // To a player who looks at nothing but rarity; the machine takes the first of the most appealing.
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

  // Its answers are good until one of them has been given.
  Question Next();

  // After each spin so far.
  const std::vector<std::int64_t>& Balances() const { return _balances; }

 private:
  // One question for each symbol.
  Question AskForSymbols(const RunAnswer& answer);
  void Give(const RunAnswer& answer, const std::vector<InstanceId>& symbols);

  int AppealOf(const RunAnswer& answer, const IGameInputState& question) const;
  int WorthOf(const IEntityMetadataReferences& entity) const;
  bool IsCrowded() const;

  RunClient& _run;
  const GameMetadataController& _content;
  std::vector<std::int64_t> _balances;
  std::vector<RunAnswer> _begun;    // the one that still lacks symbols, if any
  std::vector<InstanceId> _chosen;  // so far, for that one
};

}  // namespace engine
