// Who waits on the run's road: curses that join it for one stage. Stages are counted from 0, and any index will do.
#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "platform/core/guid.h"
#include "platform/core/ordered_map.h"
#include "platform/core/ref.h"

namespace engine {
class Game;
class GameContextProvider;
}  // namespace engine

namespace client {

class DescriptionParser;
class GameDataController;
class IBaseEntityAsset;
class SymbolAsset;
class VarnholdResourceProvider;

// How a name goes on where there are several: " ×2".
std::string TimesOver(std::int32_t count);

class Foes {
 public:
  // How many of each, in the order of their first appearance.
  using Counts = platform::OrderedMap<platform::Guid, std::int32_t>;
  using Curse = platform::Ptr<const SymbolAsset>;

  Foes(const VarnholdResourceProvider& resourceProvider, GameDataController& gameData,
       const engine::GameContextProvider& contexts, DescriptionParser& descriptions)
      : _resourceProvider(resourceProvider), _gameData(gameData), _contexts(contexts), _descriptions(descriptions) {}

  // Whom the world or the run's own rules bring into that stage.
  Counts Of(std::int32_t stageIndex) const;
  // Who comes asleep is told of, and counted, by the face that he wakes with.
  platform::Guid FaceOf(const platform::Guid& foe) const;
  // The first of them is the stage's face. Absent where there is none.
  Curse LeaderOf(std::int32_t stageIndex) const;
  // The face of the hardest stages. Absent in all others.
  Curse BossOf(std::int32_t stageIndex) const;
  // The one of his two faces that the run holds.
  Curse AsItStands(Curse boss) const;
  // Who keeps the world's last stage.
  Curse Boss() const;
  // The same, in time to prepare: from four stages before it on.
  Curse BossAhead() const;

  // Whom the run holds at the moment, as they will act in the next spin.
  Counts Present() const;
  // Against whom an item helps: of those that the run holds, or else of those who will come while it is still of use,
  // which is in the next two stages, and the boss. A stall knows also who comes before the next one.
  std::vector<Curse> BeatenBy(const IBaseEntityAsset& item) const;
  std::vector<Curse> Ahead() const;

  // Its rule, in the first sentence of its card.
  std::string GistOf(const SymbolAsset& curse) const;
  // Those of the run's symbols that help against it, and whether the board has room for all of them. Empty where nobody
  // can help.
  std::string HelpAgainst(const SymbolAsset& curse) const;
  // All that it does, and who helps.
  std::string TellOf(const SymbolAsset& curse) const;

 private:
  // Absent once another save has taken over, until the next one begins.
  platform::Ptr<engine::Game> Run() const;
  // The stage's face, and in the world's last stage whoever comes along, too.
  std::vector<Curse> ToldOfIn(std::int32_t stageIndex) const;
  bool DoSomeSitOut() const;
  std::string RuleOf(const SymbolAsset& curse) const;
  bool IsAtAStall() const;
  std::int32_t StageAfterNextStall(std::int32_t stageIndex) const;

  const VarnholdResourceProvider& _resourceProvider;
  GameDataController& _gameData;
  const engine::GameContextProvider& _contexts;
  DescriptionParser& _descriptions;
};

}  // namespace client
