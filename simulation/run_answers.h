// What a run's question can be answered with. Players without a screen only choose among these answers.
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
  Take,     // an item, also for coins
  Upgrade,  // a symbol, for coins
  Boost,    // symbols with a pack
  Reroll,
  Decline,  // what is offered: the question is over
  Other,
};

// Symbols that the player has to choose for an answer.
struct SymbolChoice {
  std::string Verb;  // "Upgrade"
  std::vector<InstanceId> Candidates;
  std::int32_t Amount = 0;  // or all candidates where there are fewer
  bool IsForGood = true;    // else they are lost
};

struct RunAnswer {
  using Request = std::function<platform::Task<platform::Ref<IResponse>>(GameApi&, const std::vector<InstanceId>&)>;

  AnswerKind Kind = AnswerKind::Other;
  std::string Text;  // "Take Heron (Rare)"
  Request Send;      // with the chosen symbols
  SymbolChoice Symbols = {};
  bool IsFree = true;                                        // of gems, adverts and money
  platform::Ref<const IEntityMetadataReferences> Item = {};  // that is taken
  platform::Ptr<const BoosterPackMetadata> Pack = {};
};

// All that the engine accepts. None only where the run is lost and cannot be revived.
std::vector<RunAnswer> AnswersTo(const IGameInputState& question, const IGameContext& context);
// Those that cost neither gems nor an advert nor money. None where the run is lost.
std::vector<RunAnswer> FreeAnswersTo(const IGameInputState& question, const IGameContext& context);

// "Heron", "Heron+" when upgraded, "Heron*" with a booster.
std::string NameOf(const IEntityMetadataReferences& item, const GameMetadataController& content);

}  // namespace engine
