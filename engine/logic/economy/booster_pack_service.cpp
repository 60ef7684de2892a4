/*
 * Checks whether a pack can be opened with the given choice, then puts boosters on the run's
 * symbols and reports which symbol got which booster. The check is a step of its own that changes
 * no symbol, so a caller can ask before it takes the payment, and applying a pack runs it again.
 * It judges the choice as a whole, so each symbol is looked at once more before it is boosted.
 */
#include "engine/logic/economy/booster_pack_service.h"

#include <fmt/format.h>

#include <algorithm>

#include "engine/config/entities/booster_pack.h"
#include "engine/config/entities/symbol_metadata.h"
#include "engine/config/game_metadata_controller.h"
#include "engine/config/run/eligible_symbols.h"
#include "engine/foundations/debug.h"
#include "engine/foundations/random_provider.h"
#include "engine/model/run/game.h"

namespace engine {

using platform::Ptr;

bool BoosterPackService::Accepts(const IGameContext& context, const BoosterPackMetadata& boosterPack,
                                 const Choice& symbolsToBoostInstanceIds) const {
  const std::vector<InstanceId> boostable = GetBoostableSymbols(context);
  if (boosterPack.Type != BoosterPackType::PlayerSelect) {
    if (boostable.empty()) _debug.Log("No symbol can take a booster", DebugMessageType::Error);
    return !boostable.empty();
  }
  if (!symbolsToBoostInstanceIds) {
    _debug.Log("Symbols to boost not provided for player select booster pack", DebugMessageType::Error);
    return false;
  }
  const std::vector<std::int32_t>& ids = *symbolsToBoostInstanceIds;
  // The limit is inclusive: with a BoostAmount of 2, one or two ids go on to the next check, while
  // none or three are refused.
  if (ids.empty() || std::ssize(ids) > boosterPack.BoostAmount) {
    _debug.Log(fmt::format("Amount of symbols to boost ({0}) needs to be > 0 and less than amount of entities to boost "
                           "in the booster pack ({1}",
                           ids.size(), boosterPack.BoostAmount),
               DebugMessageType::Error);
    return false;
  }
  // One suitable symbol is enough. Of two ids, one may already have a booster, and FindBoostable
  // drops that one later.
  if (std::ranges::any_of(ids, [&](InstanceId id) { return std::ranges::count(boostable, id) > 0; })) return true;
  _debug.Log("None of the chosen symbols can take a booster", DebugMessageType::Error);
  return false;
}

std::optional<BoostedSymbolList> BoosterPackService::ApplyBoosterPack(const IGameContext& context,
                                                                      const BoosterPackMetadata& boosterPack,
                                                                      const Choice& symbolsToBoostInstanceIds) {
  if (!Accepts(context, boosterPack, symbolsToBoostInstanceIds)) return std::nullopt;
  BoostedSymbolList boosted;
  const auto boost = [&](InstanceId id) {
    const Ptr<Symbol> symbol = FindBoostable(context, id);
    if (!symbol) return;
    // The provider is asked anew for each symbol, so the boosters of one pack can differ.
    symbol->References.Boost(boosterPack.BoosterIdProvider->Get(context), context, _signals);
    boosted.push_back({id, symbol->References.BoosterId().value_or(platform::Guid())});
  };
  if (boosterPack.Type == BoosterPackType::PlayerSelect) {
    // The choice can be dereferenced because Accepts has refused packs of this type without one.
    std::ranges::for_each(*symbolsToBoostInstanceIds, boost);
  } else {
    std::ranges::for_each(_random.PickRandom(GetBoostableSymbols(context), boosterPack.BoostAmount), boost);
  }
  return boosted;
}

// Looks at the symbol as it is now, so it also sees a booster that an earlier id of the same
// choice has brought.
Ptr<Symbol> BoosterPackService::FindBoostable(const IGameContext& context, InstanceId id) const {
  const auto refuse = [&](std::string_view reason) {
    _debug.Log(fmt::format("Symbol with instance id {} {}", id.Id, reason), DebugMessageType::Error);
    return Ptr<Symbol>();
  };
  const Ptr<Symbol> symbol = context.Game()->Inventory.GetSymbolByInstanceId(id);
  if (!symbol) return refuse("not found in inventory");
  if (symbol->References.BoosterId()) return refuse("already has a booster");
  const auto metadata = _content.GetSymbolById(symbol->TypeId());
  return metadata && metadata->IsBoostable ? symbol : refuse("is not boostable");
}

}  // namespace engine
