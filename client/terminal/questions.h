// Whatever a run waits for, as one question with a list of answers.
#pragma once

#include <functional>
#include <optional>
#include <string>
#include <vector>

#include "client/terminal/run_client.h"

namespace engine {
class GameMetadataController;
struct BoostSymbolInstancesInputState;
struct EntityPickInputState;
struct InGameShopInputState;
struct PreSpinInputState;
struct QuestionMarkInputState;
struct ReplaceSymbolsInputState;
}  // namespace engine

namespace client {

struct Answer {
  std::string Text;
  // To a player who looks at nothing but rarity; the machine takes the first of the most appealing.
  int Appeal = 0;
  std::function<void()> Give;
};

struct Question {
  std::string Text;
  std::vector<Answer> Answers;  // none when the run is over

  const Answer& MostAppealing() const;
};

class Questions {
 public:
  Questions(RunClient& run, const engine::GameMetadataController& content) : _run(run), _content(content) {}

  // Its answers are good until one of them has been given.
  Question Next();

  // Of the answer just given, if that was to spin.
  std::optional<SpinOutcome> TakeSpin() { return std::exchange(_spin, std::nullopt); }

 private:
  using GiveSymbols = std::function<void(std::vector<engine::InstanceId>)>;

  Question Ask(const engine::PreSpinInputState& state);
  Question Ask(const engine::EntityPickInputState& state);
  Question Ask(const engine::QuestionMarkInputState& state);
  Question Ask(const engine::InGameShopInputState& state);
  Question Ask(const engine::ReplaceSymbolsInputState& state);
  Question Ask(const engine::BoostSymbolInstancesInputState& state);
  // One question for each symbol. `liking` is 1 where the best ones should be chosen, -1 for the worst.
  Question AskForSymbols(std::string_view verb, const std::vector<engine::InstanceId>& candidates, std::int32_t amount,
                         int liking, GiveSymbols give);
  template <class Response, class Request>
  Answer Sending(std::string text, int appeal, engine::Reply<Response> (engine::GameApi::*operation)(Request),
                 Request request = {});

  std::string NameOf(const engine::IEntityMetadataReferences& entity) const;
  int WorthOf(const engine::IEntityMetadataReferences& entity) const;
  bool IsCrowded() const;

  RunClient& _run;
  const engine::GameMetadataController& _content;
  std::optional<SpinOutcome> _spin;
  std::vector<engine::InstanceId> _chosen;  // so far, of several
  bool _isRemoving = false;
};

}  // namespace client
