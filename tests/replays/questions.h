// Whatever a run waits for, as one question with a list of answers.
#pragma once

#include <functional>
#include <string>
#include <vector>

#include "tests/replays/run_client.h"

namespace engine {

class GameMetadataController;
struct BoostSymbolInstancesInputState;
struct EntityPickInputState;
struct InGameShopInputState;
struct PreSpinInputState;
struct QuestionMarkInputState;
struct ReplaceSymbolsInputState;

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
  using GiveSymbols = std::function<void(std::vector<InstanceId>)>;

  Question Ask(const PreSpinInputState& state);
  Question Ask(const EntityPickInputState& state);
  Question Ask(const QuestionMarkInputState& state);
  Question Ask(const InGameShopInputState& state);
  Question Ask(const ReplaceSymbolsInputState& state);
  Question Ask(const BoostSymbolInstancesInputState& state);
  // One question for each symbol. `liking` is 1 where the best ones should be chosen, -1 for the worst.
  Question AskForSymbols(std::string_view verb, const std::vector<InstanceId>& candidates, std::int32_t amount,
                         int liking, GiveSymbols give);
  template <class Response, class Request>
  Answer Sending(std::string text, int appeal, Reply<Response> (GameApi::*operation)(Request), Request request = {});

  std::string NameOf(const IEntityMetadataReferences& entity) const;
  int WorthOf(const IEntityMetadataReferences& entity) const;
  bool IsCrowded() const;

  RunClient& _run;
  const GameMetadataController& _content;
  std::vector<std::int64_t> _balances;
  std::vector<InstanceId> _chosen;  // so far, of several
  bool _isRemoving = false;
};

}  // namespace engine
