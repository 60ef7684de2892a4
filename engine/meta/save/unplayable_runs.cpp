#include "engine/meta/save/unplayable_runs.h"

#include <algorithm>

#include "engine/config/game_metadata_controller.h"
#include "engine/model/entity/entity.h"
#include "engine/model/run/game.h"
#include "engine/model/run/in_game_shop.h"
#include "engine/model/run/input_states.h"

namespace engine {

namespace {

using platform::As;

bool CanBeSold(const platform::Ref<IInGameShopOfferMetaData>& offer, const GameMetadataController& content) {
  if (const auto entity = As<InGameEntityShopOffer>(offer))
    return entity->MetadataReferences && content.GetAnyEntityById(entity->GetMetaDataId());
  if (const auto pack = As<InGameBoosterPackShopOffer>(offer))
    return bool(content.GetBoosterPackById(pack->BoosterPackId));
  return bool(offer);
}

bool CanBeAsked(const IGameInputState& state, const GameMetadataController& content) {
  if (const auto pick = As<const EntityPickInputState>(state)) return bool(pick->PickMetadata);
  if (const auto shop = As<const InGameShopInputState>(state)) {
    const auto canBeSold = [&](const auto& offer) { return CanBeSold(offer, content); };
    return std::ranges::all_of(shop->Symbols, canBeSold) && std::ranges::all_of(shop->Items, canBeSold) &&
           std::ranges::all_of(shop->BoosterPacks, canBeSold);
  }
  if (const auto boost = As<const BoostSymbolInstancesInputState>(state))
    return std::ranges::all_of(boost->BoosterIds,
                               [&](const auto& id) { return bool(content.GetEntityBoosterById(id)); });
  if (const auto offer = As<const PostPickerBoostRvOfferInputState>(state))
    return bool(content.GetEntityBoosterById(offer->PickedBoosterId));
  if (const auto offer = As<const BoosterPackIAPOfferInputState>(state))
    return bool(content.GetBoosterPackById(offer->PackId));
  if (const auto event = As<const QuestionMarkInputState>(state))
    return bool(content.GetQuestionMarkEventById(event->QuestionMarkMetadataId));
  return true;
}

}  // namespace

std::optional<std::string> FindWhyUnplayable(const Game& run, const GameMetadataController& content) {
  if (!content.GetWorld(run.WorldId)) return "there is no world " + run.WorldId.ToString();
  if (run.InputQueue.Count() == 0) return "it waits for nothing";
  if (!run.InputQueue.Query([&](const IGameInputState& state) { return !CanBeAsked(state, content); }).empty())
    return "it offers something that there is not";
  return std::nullopt;
}

}  // namespace engine
