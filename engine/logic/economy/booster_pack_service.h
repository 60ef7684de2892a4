// Opens a booster pack on the run's symbols. What it costs is the seller's business.
#pragma once

#include <optional>
#include <vector>

#include "engine/model/entity/boosted_symbol.h"
#include "platform/core/ref.h"

namespace engine {

class BoosterPackMetadata;
class GameMetadataController;
class GameSignalController;
class IDebug;
class IGameContext;
class IRandomProvider;
class Symbol;

class BoosterPackService {
 public:
  // The symbols that the player has chosen; a pack that chooses by itself doesn't look at them.
  using Choice = std::optional<std::vector<std::int32_t>>;

  BoosterPackService(IDebug& debug, IRandomProvider& random, const GameMetadataController& content,
                     GameSignalController& signals)
      : _debug(debug), _random(random), _content(content), _signals(signals) {}

  // False, and logged, for a choice of too many symbols, or of none that can take a booster, and where there is none.
  bool Accepts(const IGameContext& context, const BoosterPackMetadata& boosterPack,
               const Choice& symbolsToBoostInstanceIds) const;
  // Absent, with nothing changed, for a choice that is not accepted. Chosen symbols that can take no booster are logged
  // and passed over.
  std::optional<BoostedSymbolList> ApplyBoosterPack(const IGameContext& context, const BoosterPackMetadata& boosterPack,
                                                    const Choice& symbolsToBoostInstanceIds);

 private:
  // Logs why not.
  platform::Ptr<Symbol> FindBoostable(const IGameContext& context, InstanceId id) const;

  IDebug& _debug;
  IRandomProvider& _random;
  const GameMetadataController& _content;
  GameSignalController& _signals;
};

}  // namespace engine
