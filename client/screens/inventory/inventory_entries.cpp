#include "client/screens/inventory/inventory_entries.h"

#include <algorithm>
#include <tuple>

#include "client/infra/content/assets/entity_assets.h"
#include "client/infra/content/resource_provider.h"
#include "client/integration/mirrors/spin_context.h"
#include "client/ui/descriptions/description_parser.h"
#include "client/ui/text/terms/term.h"
#include "client/ui/tiles/worth.h"
#include "engine/config/entities/symbol_metadata.h"
#include "engine/dto/game_dto.h"
#include "engine/model/context/context_providers.h"
#include "platform/core/log.h"

namespace client {

namespace {

constexpr Term NameAndDescription{"Items/What It Does"};
constexpr Term WorthGrows{"Items/Worth Grows"};

struct Likeness {
  platform::Ref<const SymbolInstance> First;
  std::int32_t BaseWorth;
  std::size_t Appearance;
  std::vector<engine::InstanceId> Symbols = {};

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
  return {.Entity = std::move(entity),
          .AdditionalParams = {.HideBaseValueText = true, .Count = count},
          .ShowInformationWhenClicked = false};
}

std::string NameOf(const EntityUIOptionModel& tile) { return client::NameOf(tile.Asset(), tile.IsUpgraded()); }

}  // namespace

std::vector<SymbolStack> GetSymbolStacks(const engine::InventoryDTO& inventory, std::int32_t freeCells,
                                         const SpinContext& spinContext,
                                         const VarnholdResourceProvider& resourceProvider,
                                         const engine::GameContextProvider& gameContextProvider) {
  std::vector<Likeness> alike;
  for (const auto& entity : inventory.Symbols) {
    if (!entity) continue;
    const platform::Ref<const SymbolInstance> symbol = spinContext.GetSymbol(entity->InstanceId);
    if (!symbol) {
      // While a spin is played back, the board has yet to hear of the newest.
      platform::Log::Warning("Unable to show item " + entity->ToString() + " in inventory");
      continue;
    }
    auto same = std::ranges::find_if(alike, [&](const Likeness& other) { return other.Takes(*symbol); });
    if (same == alike.end()) {
      const auto worth = WorthBeforeSpin(gameContextProvider, symbol->Asset, symbol->IsUpgraded);
      same = alike.insert(same, {symbol, worth.value_or(0), alike.size()});
    }
    same->Symbols.push_back(symbol->InstanceId);
  }
  std::ranges::sort(alike, {}, &Likeness::Rank);

  std::vector<SymbolStack> stacks;
  if (freeCells > 0)
    stacks.push_back({InventoryTile(OptionalEntityInstance(resourceProvider.EmptySymbol()), freeCells), {}});
  for (Likeness& kind : alike) {
    const auto count = static_cast<std::int32_t>(kind.Symbols.size());
    stacks.push_back({InventoryTile(OptionalEntityInstance(kind.First), count), std::move(kind.Symbols)});
    stacks.back().Tile.AdditionalParams.HideBaseValueText = false;
  }
  return stacks;
}

void MarkBestPayers(std::vector<EntityUIOptionModel>& tiles) {
  const auto coinsOf = [](const EntityUIOptionModel& tile) {
    const StageShare share = tile.AdditionalParams.Share.value_or(StageShare());
    return tile.AdditionalParams.IsGrey ? 0 : std::max(share.Paid, share.Helped);
  };
  std::int64_t best = 1;  // nobody is best at nothing
  for (const EntityUIOptionModel& tile : tiles) best = std::max(best, coinsOf(tile));
  for (EntityUIOptionModel& tile : tiles) tile.AdditionalParams.IsBestPayer = coinsOf(tile) == best;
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

std::string NameWithDescription(const EntityUIOptionModel& tile, DescriptionParser& parser) {
  return NameAndDescription(NameOf(tile), parser.GetItemDescription(tile.Asset().Id(), tile.IsUpgraded(), false));
}

std::string WhatItBecomes(const EntityUIOptionModel& tile, const EntityUIOptionModel& outcome,
                          const engine::GameContextProvider& gameContextProvider, DescriptionParser& parser) {
  const auto worthOf = [&](const EntityUIOptionModel& symbol) {
    return WorthBeforeSpin(gameContextProvider, symbol.Asset(), symbol.IsUpgraded());
  };
  const auto before = worthOf(tile), after = worthOf(outcome);
  const bool doesWorthGrow = before && after && *before != *after;
  const bool isUpgrade = outcome.IsUpgraded() && !tile.IsUpgraded();
  const platform::Guid& symbol = outcome.Asset().Id();
  return NameAndDescription(
      NameOf(outcome),
      (doesWorthGrow ? WorthGrows(*before, *after) : "") +
          (isUpgrade ? parser.TellUpgrade(symbol) : parser.GetItemDescription(symbol, outcome.IsUpgraded(), false)));
}

}  // namespace client
