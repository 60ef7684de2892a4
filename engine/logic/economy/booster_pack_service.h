// Opens a booster pack on the run's symbols. The caller takes the payment.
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
  // The symbols that the player has chosen. Packs that choose by themselves ignore it.
  using Choice = std::optional<std::vector<std::int32_t>>;

  BoosterPackService(IDebug& debug, IRandomProvider& random, const GameMetadataController& content,
                     GameSignalController& signals)
      : _debug(debug), _random(random), _content(content), _signals(signals) {}

  // Returns false and logs the reason when the choice has too many symbols, when none of them can take a booster, or
  // when there is no choice.
  bool Accepts(const IGameContext& context, const BoosterPackMetadata& boosterPack,
               const Choice& symbolsToBoostInstanceIds) const;
  // Returns nothing, and changes nothing, when the choice is not accepted. Chosen symbols that can take no booster are
  // logged and skipped.
  std::optional<BoostedSymbolList> ApplyBoosterPack(const IGameContext& context, const BoosterPackMetadata& boosterPack,
                                                    const Choice& symbolsToBoostInstanceIds);

 private:
  // Returns nothing, and logs the reason, when the symbol cannot be boosted.
  platform::Ptr<Symbol> FindBoostable(const IGameContext& context, InstanceId id) const;

  IDebug& _debug;
  IRandomProvider& _random;
  const GameMetadataController& _content;
  GameSignalController& _signals;
};

}  // namespace engine
