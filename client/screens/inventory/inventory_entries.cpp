#include "client/screens/inventory/inventory_entries.h"

#include <algorithm>
#include <tuple>

#include "client/infra/content/assets/entity_assets.h"
#include "client/infra/content/resource_provider.h"
#include "client/integration/mirrors/game_data.h"
#include "client/integration/mirrors/spin_context.h"
#include "client/ui/tiles/worth.h"
#include "engine/config/entities/symbol_metadata.h"
#include "engine/dto/game_dto.h"
#include "engine/model/context/context_providers.h"
#include "platform/core/log.h"

namespace client {

namespace {

struct SymbolStack {
  platform::Ref<const SymbolInstance> First;
  std::int32_t BaseWorth;
  std::size_t Appearance;
  std::int32_t Count = 0;

  bool Takes(const SymbolInstance& symbol) const {
    return &symbol.Asset == &First->Asset && symbol.Counter == First->Counter && symbol.BoosterId == First->BoosterId &&
           symbol.IsUpgraded == First->IsUpgraded;
  }
  auto Rank() const {
    return std::tuple(First->Asset.Rarity(), BaseWorth, -std::max(First->Counter, 0), First->Asset.Id().ToString(),
                      Appearance);
  }
};

EntityUIOptionModel InventoryTile(OptionalEntityInstance entity, std::int32_t count) {
  return {.Entity = std::move(entity), .AdditionalParams = {.Count = count}, .ShowInformationWhenClicked = false};
}

}  // namespace

std::vector<EntityUIOptionModel> GetSymbolStacks(const GameDataController& game, const SpinContext& spinContext,
                                                 const VarnholdResourceProvider& resourceProvider,
                                                 const engine::GameContextProvider& gameContextProvider,
                                                 bool onlyRemovable) {
  const auto& slots = game.Inventory().Value().Symbols;
  std::vector<SymbolStack> stacks;
  for (const auto& entity : slots) {
    if (!entity) continue;
    const platform::Ref<const SymbolInstance> symbol = spinContext.GetSymbol(entity->InstanceId);
    if (!symbol) {
      // While a spin is being played, the board doesn't know the newest symbols yet.
      platform::Log::Warning("Unable to show item " + entity->ToString() + " in inventory");
      continue;
    }
    if (onlyRemovable && symbol->Asset.Data().RemovalType != engine::SymbolRemovalType::Default) continue;
    auto stack = std::ranges::find_if(stacks, [&](const SymbolStack& other) { return other.Takes(*symbol); });
    if (stack == stacks.end()) {
      const std::int32_t worth = WorthBeforeSpin(gameContextProvider, symbol->Asset, symbol->IsUpgraded).value_or(0);
      stack = stacks.insert(stack, {symbol, worth, stacks.size()});
    }
    ++stack->Count;
  }
  std::ranges::sort(stacks, {}, &SymbolStack::Rank);

  std::vector<EntityUIOptionModel> tiles;
  // Some removals also take the symbol's slot away, but its cell stays on the board.
  const engine::SimpleVector2Int board = game.BoardSize().Value();
  const auto lost = std::max<std::ptrdiff_t>(board.x * board.y - std::ssize(slots), 0);
  if (const auto empty = lost + std::ranges::count_if(slots, [](const auto& entity) { return !entity; })) {
    tiles.push_back(
        InventoryTile(OptionalEntityInstance(resourceProvider.EmptySymbol()), static_cast<std::int32_t>(empty)));
    tiles.back().AdditionalParams.HideBaseValueText = true;
  }
  for (const SymbolStack& stack : stacks)
    tiles.push_back(InventoryTile(OptionalEntityInstance(stack.First), stack.Count));
  return tiles;
}

std::vector<EntityUIOptionModel> GetActiveRelics(const engine::InventoryDTO& inventory,
                                                 const SpinContext& spinContext) {
  std::vector<EntityUIOptionModel> tiles;
  for (const auto& entity : inventory.ActiveEquipment) {
    if (const auto relic = spinContext.GetEquipment(entity->InstanceId)) {
      tiles.push_back(InventoryTile(OptionalEntityInstance(relic), 0));
    }
  }
  return tiles;
}

}  // namespace client
