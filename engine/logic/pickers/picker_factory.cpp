/*
 * Builds a picker's state and prices its rerolls. Create has the options drawn from the metadata
 * and then works on that list in place: it reserves ids, gives boosters to symbols, marks entities
 * that are still new to the player and updates the pity counters. The draw comes first because it
 * can throw, while the later steps change the run.
 */
#include "engine/logic/pickers/picker_factory.h"

#include "engine/config/game_config.h"
#include "engine/config/game_metadata_controller.h"
#include "engine/config/pickers/relic_picker.h"
#include "engine/config/pickers/symbol_picker.h"
#include "engine/foundations/time_utils.h"
#include "engine/logic/pickers/booster_generator.h"
#include "engine/logic/pickers/picker_luck.h"
#include "engine/logic/spin/entity_factory.h"
#include "engine/model/entity/component_controller.h"
#include "engine/model/run/game.h"

namespace engine {

using platform::Guid;
using platform::Make;
using platform::Ptr;
using platform::Ref;

// rerollCount is the number of rerolls already made, so 0 gives the price of the first one.
std::optional<std::int32_t> CurrencyPriceController::CalculateRerollPickerPrice(EntityType type,
                                                                                std::int32_t rerollCount) const {
  const GameConfigMetadata& config = _content.GameConfig();
  if (type != EntityType::Symbol) return config.RelicPickerConfig->GetRerollPrice(rerollCount, _debug);
  // Without a configured price for symbols, a default EscalatingPrice decides.
  return config.EntityPick->SymbolRerollPrice.value_or(EscalatingPrice()).GetPrice(rerollCount, _debug);
}

Ref<EntityPickInputState> EntityPickInputStateFactory::Create(const IGameContext& context,
                                                              Ref<const EntityPickEventMetadata> metadata) const {
  const auto state = Make<EntityPickInputState>();
  state->PickMetadata = metadata;
  // An alias, so the erasing and the boosters below change the list inside the state.
  PickerOptions& options = state->EntityMetadataReferencesList;
  options = _picker.GeneratePicks(context, *metadata);
  ReserveEntityIds(*context.Game(), options);

  if (const auto symbolPicker = platform::As<const SymbolPickEventMetadata>(metadata)) {
    // Content can predetermine relics, too, which take no boosters.
    std::erase_if(options, [](const auto& option) { return !platform::Is<SymbolMetadataReferences>(option); });
    _boosters.GenerateBoostersForPicker(context, *symbolPicker, options);
  }

  std::vector<Ptr<const IEntityMetadata>> offered;
  for (const auto& option : options) {
    const Guid& id = option->EntityId();
    offered.push_back(_content.GetAnyEntityById(id));
    // High and Mid both count as new.
    if (_luck.GetIndividualEntityLuckType(*context.Player(), id) != NewEntityWeightType::Regular) {
      state->NewPicks.Add(id);
    }
  }
  _luck.UpdateRarityPityCounters(context, offered);

  state->RerollPrice = _prices.CalculateRerollPickerPrice(metadata->EntityType(), 0);
  state->HasRvReroll = metadata->EntityType() == EntityType::Relic && DrawRvRerollOffer(*context.Game());
  return state;
}

// A relic is reserved whatever its components are, any other option only if it has a
// OnePerGameComponent.
void EntityPickInputStateFactory::ReserveEntityIds(Game& game, const PickerOptions& options) const {
  for (const auto& option : options) {
    if (platform::Is<RelicMetadataReferences>(option) ||
        option->GetComponents(_content).Has<OnePerGameComponent>(true)) {
      game.PickerGameData.ReservedByPickersEntityIds.Add(option->EntityId());
    }
  }
}

bool EntityPickInputStateFactory::DrawRvRerollOffer(const Game& game) const {
  const RelicPickerRvRerollConfig& config = _content.GameConfig().RelicPickerConfig->RelicPickerRvRerollConfig;
  // The added 1 counts the relic from this picker: with a minimum of 3, the offer can appear once
  // the player owns 2. The chance comes last, so no random number is drawn when another condition
  // fails.
  return std::ssize(game.Inventory.Relics()) + 1 >= config.MinRelicPickNumberToOffer &&
         !game.InGameRvData.RelicRerollRvCooldown.IsInCooldown(_time.GetCurrentUtcDateTime()) &&
         _random.Chance01(config.RerollOfferChance01);
}

}  // namespace engine
