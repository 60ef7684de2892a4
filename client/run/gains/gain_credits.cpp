/*
 * Joins two sources to tell who stands behind a gain: the spin context, which knows ids, coins and
 * past payers, and the slot machine, which knows where things are drawn. HelpersOf takes the
 * sorted deeds from HelpIn and turns each new actor into a position and an item through Find.
 * GonePayer and PictureOf start from a cell's history instead. The class stores no results, so an
 * answer reflects the board and context at the time of the call.
 */
#include "client/run/gains/gain_credits.h"

#include <algorithm>
#include <functional>

#include "client/infra/content/assets/entity_assets.h"
#include "client/infra/content/resource_provider.h"
#include "client/integration/mirrors/spin_context.h"
#include "client/run/board/reel_items.h"
#include "client/run/board/slot_machine.h"
#include "client/run/items/slot_item.h"
#include "client/run/items/special_item.h"
#include "engine/dto/board_dto.h"

namespace client {

using namespace platform;

Ref<const SymbolInstance> GainCredits::GonePayer(engine::SimpleVector2Int cell) const {
  const auto history = _spinContext.GetHistory(cell);
  if (_slotMachine.GetSlotItemByIndexPosition(cell).Item() || !history || !history->Cell->History) return nullptr;
  // The payer may have been destroyed since it paid, and the lookup has to include such symbols to
  // find it.
  return _spinContext.GetSymbol(engine::PayerOf(*history->Cell).Id, /*withDestroyed=*/true);
}

std::vector<engine::Deed> GainCredits::HelpIn(const GainsDisplayModel& gain) const {
  const auto history = gain.SymbolPosition ? _spinContext.GetHistory(*gain.SymbolPosition) : std::nullopt;
  if (!history) return {};
  std::vector<engine::Deed> deeds = engine::DeedsIn(*history->Cell);
  // Deeds that brought no coins are dropped, and so is whatever the symbol in the paying cell did
  // for itself.
  std::erase_if(deeds, [&](const engine::Deed& deed) {
    return deed.Coins <= 0 || _spinContext.GetSymbolPosition(deed.Actor) == gain.SymbolPosition;
  });
  std::ranges::sort(deeds, std::greater(), &engine::Deed::Coins);
  return deeds;
}

auto GainCredits::Find(engine::InstanceId id) const -> std::optional<Helper> {
  // The id is tried as a symbol on the board first, then as equipment.
  if (const std::optional<engine::SimpleVector2Int> cell = _spinContext.GetSymbolPosition(id)) {
    const SlotReelItem& place = _slotMachine.GetSlotItemByIndexPosition(*cell);
    return Helper{id, place.GetNode().Position(), place.Item()};
  }
  if (!_spinContext.GetEquipment(id)) return std::nullopt;
  return Helper{id, _slotMachine.GetRelicPosition(id), _slotMachine.GetRelic(id)};
}

auto GainCredits::HelpersOf(const GainsDisplayModel& gain) const -> std::vector<Helper> {
  std::vector<Helper> helpers;
  for (const engine::Deed& deed : HelpIn(gain)) {
    // The deeds come greatest first, so an actor's best deed fixes its place. With A 5, A 3 and B
    // 4 the order is A, B, A, and the result is A, B.
    if (std::ranges::count(helpers, deed.Actor, &Helper::Id) > 0) continue;
    if (const std::optional<Helper> helper = Find(deed.Actor)) helpers.push_back(*helper);
  }
  return helpers;
}

std::string GainCredits::PictureOf(const GainsDisplayModel& gain) const {
  Ref<const BaseEntityInstance> payer;
  // A gain without a cell must carry an instance id, or value() throws.
  if (!gain.SymbolPosition) {
    payer = _spinContext.GetEquipment(gain.InstanceId.value());
  } else if (const auto history = _spinContext.GetHistory(*gain.SymbolPosition)) {
    payer = _spinContext.GetEntity(engine::PayerOf(*history->Cell).Id, /*withDestroyed=*/true);
  }
  return payer ? payer->BaseAsset.Sprite() : "coin";
}

}  // namespace client
