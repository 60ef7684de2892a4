// Makes every picker that a run shows.
#pragma once

#include "engine/contracts/entity_picks.h"
#include "engine/logic/pickers/entity_picker.h"
#include "engine/model/run/input_states.h"

namespace engine {

class BoosterGeneratorService;
class Game;
class ITimeUtils;

class CurrencyPriceController {
 public:
  CurrencyPriceController(const GameMetadataController& content, IDebug& debug) : _content(content), _debug(debug) {}

  // The price is in reroll tokens for symbols, and in gems for relics. Returns nothing when no further reroll is for
  // sale.
  std::optional<std::int32_t> CalculateRerollPickerPrice(EntityType type, std::int32_t rerollCount) const;

 private:
  const GameMetadataController& _content;
  IDebug& _debug;
};

class EntityPickInputStateFactory final : public IEntityPickInputStateFactory {
 public:
  EntityPickInputStateFactory(const EntityPickerService& picker, const CurrencyPriceController& prices,
                              const PickerLuckModifiersController& luck, const BoosterGeneratorService& boosters,
                              GameMetadataController& content, const ITimeUtils& time, IRandomProvider& random)
      : _picker(picker),
        _prices(prices),
        _luck(luck),
        _boosters(boosters),
        _content(content),
        _time(time),
        _random(random) {}

  // The caller must queue the state. Its relics and one-per-game symbols are not offered by other pickers until the
  // code that handles the answer releases them. Throws when the options cannot be drawn, and then changes nothing in
  // the run.
  platform::Ref<EntityPickInputState> Create(const IGameContext& context,
                                             platform::Ref<const EntityPickEventMetadata> metadata) const override;

 private:
  void ReserveEntityIds(Game& game, const PickerOptions& options) const;
  bool DrawRvRerollOffer(const Game& game) const;

  const EntityPickerService& _picker;
  const CurrencyPriceController& _prices;
  const PickerLuckModifiersController& _luck;
  const BoosterGeneratorService& _boosters;
  GameMetadataController& _content;
  const ITimeUtils& _time;
  IRandomProvider& _random;
};

}  // namespace engine
