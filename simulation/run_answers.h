// Lists the answers that the engine accepts to whatever a run waits for, each with its request and its words. Players
// without a screen only choose among them.
#pragma once

#include <functional>
#include <string>
#include <vector>

#include "engine/api/game_api.h"

namespace engine {

class BoosterPackMetadata;
class GameMetadataController;
class IEntityMetadataReferences;
class IGameContext;
class IGameInputState;

enum class AnswerKind {
  Spin,
  UseRelic,
  Remove,   // a symbol, for a token
  Take,     // an item, for nothing or for coins
  Upgrade,  // a symbol, for coins
  Boost,    // symbols, with a pack
  Reroll,
  Decline,  // the offer, which ends it
  Other,
};

// The symbols among which the player has to choose for an answer.
struct SymbolChoice {
  std::string Verb;  // "Upgrade"
  std::vector<InstanceId> Candidates;
  std::int32_t Amount = 0;  // to be chosen; all of them where there are fewer
  bool IsForGood = true;    // false where the chosen ones are lost
};

struct RunAnswer {
  using Request = std::function<platform::Task<platform::Ref<IResponse>>(GameApi&, const std::vector<InstanceId>&)>;

  AnswerKind Kind = AnswerKind::Other;
  std::string Text;  // "Take Heron (Rare)"
  Request Send;      // with the chosen symbols
  SymbolChoice Symbols = {};
  bool IsFree = true;                                        // costs no gems, no advert and no money
  platform::Ref<const IEntityMetadataReferences> Item = {};  // for Take
  platform::Ptr<const BoosterPackMetadata> Pack = {};        // for Boost
};

std::vector<RunAnswer> AnswersTo(const IGameInputState& question, const IGameContext& context);
// Empty where the run is lost, since reviving it costs something.
std::vector<RunAnswer> FreeAnswersTo(const IGameInputState& question, const IGameContext& context);

// "Heron", "Heron+" when upgraded, "Heron*" with a booster.
std::string NameOf(const IEntityMetadataReferences& item, const GameMetadataController& content);

}  // namespace engine
