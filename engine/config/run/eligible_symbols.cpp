/*
 * Selects symbols from the inventory of the current run by what content says about them and by
 * their own state. The public functions differ only in their condition; one shared loop applies it
 * and collects the instance ids. Results are computed anew on each call, so they go stale when the
 * inventory changes.
 */
#include "engine/config/run/eligible_symbols.h"

#include "engine/config/entities/symbol_metadata.h"
#include "engine/config/game_metadata_controller.h"
#include "engine/foundations/game_container.h"
#include "engine/model/entity/meta_components.h"
#include "engine/model/run/game.h"

namespace engine {

namespace {

// The context must have a current game, because it is used here without a test.
template <class Condition>
std::vector<InstanceId> SymbolsWhere(const IGameContext& context, Condition condition) {
  const auto& content = context.Container().GetInstance<GameMetadataController>();
  std::vector<InstanceId> found;
  for (const Symbol& symbol : context.Game()->Inventory.GetSymbols()) {
    const auto metadata = content.GetSymbolById(symbol.TypeId());
    // The metadata test must come first, because the condition receives a reference to that
    // object.
    if (metadata && condition(symbol.References, *metadata)) found.push_back(symbol.InstanceId);
  }
  return found;
}

bool CanBeUpgraded(const SymbolMetadataReferences& symbol, const SymbolEntityMetadata& metadata) {
  return !symbol.IsUpgraded() && metadata.IsUpgradable();
}

}  // namespace

std::vector<InstanceId> GetDuplicableSymbols(const IGameContext& context) {
  auto& content = context.Container().GetInstance<IGameMetadataController>();
  return SymbolsWhere(context, [&](const SymbolMetadataReferences& symbol, const SymbolEntityMetadata&) {
    return !symbol.GetComponents(content).Has<NonDuplicatableComponent>(true);
  });
}

std::vector<InstanceId> GetBoostableSymbols(const IGameContext& context) {
  return SymbolsWhere(context, [](const SymbolMetadataReferences& symbol, const SymbolEntityMetadata& metadata) {
    return !symbol.BoosterId() && metadata.IsBoostable;
  });
}

// Ignores the removal type, so this can return symbols that the UpgradeSymbol strategy below
// leaves out.
std::vector<InstanceId> GetUpgradableSymbols(const IGameContext& context) {
  return SymbolsWhere(context, CanBeUpgraded);
}

std::vector<InstanceId> GetRemovableSymbols(const IGameContext& context) {
  return GetEligibleSymbols(context, ReplacementStrategyType::RemoveOnly);
}

std::vector<InstanceId> GetEligibleSymbols(const IGameContext& context, ReplacementStrategyType strategy) {
  return SymbolsWhere(context, [&](const SymbolMetadataReferences& symbol, const SymbolEntityMetadata& metadata) {
    // Applies before the strategy is considered: a symbol with another removal type is refused
    // even if it could be upgraded.
    if (metadata.RemovalType != SymbolRemovalType::Default) return false;
    switch (strategy) {
      case ReplacementStrategyType::UpgradeSymbol:
        return CanBeUpgraded(symbol, metadata);
      case ReplacementStrategyType::RandomWithBumpedRarity:
        return metadata.Rarity != RarityType::Legendary;
      // RemoveOnly ends up here, as does a strategy without its own case, so a new strategy
      // accepts all removable symbols until it gets one.
      default:
        return true;
    }
  });
}

}  // namespace engine
