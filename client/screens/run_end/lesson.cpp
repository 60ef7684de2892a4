#include "client/screens/run_end/lesson.h"

#include <algorithm>

#include "client/infra/content/assets/config_assets.h"
#include "client/infra/content/assets/entity_assets.h"
#include "client/infra/content/resource_provider.h"
#include "client/ui/text/currency.h"
#include "client/ui/text/terms/term.h"
#include "client/ui/tiles/worth.h"
#include "engine/api/hindsight.h"
#include "engine/config/entities/symbol_metadata.h"
#include "engine/config/game_config.h"
#include "engine/config/pickers/symbol_picker.h"
#include "engine/model/context/context_providers.h"
#include "engine/model/run/game.h"
#include "platform/text/format.h"
#include "platform/text/localization.h"

namespace client {

namespace {

constexpr Term LostToCurse{"RunEnd/Lost To Curse"};
constexpr Term LostToSurplus{"RunEnd/Lost To Surplus"};
constexpr Term LostToEmptyCells{"RunEnd/Lost To Empty Cells"};
constexpr Term LostToSacrifice{"RunEnd/Lost To Sacrifice"};
constexpr Term LostToBadLuck{"RunEnd/Lost To Bad Luck"};
constexpr Term LostToWeakness{"RunEnd/Lost To Weakness"};
constexpr Term UnspentRerolls{"RunEnd/Unspent Rerolls"};
constexpr Term UnspentRemovals{"RunEnd/Unspent Removals"};
constexpr Term UnspentMarks{"RunEnd/Unspent Marks"};

// Only a foe who gives back what he takes has any.
std::optional<std::string> WordsForSpoils(const SymbolAsset& foe) {
  return platform::TheLocalization().Find(foe.GetTerm("Kept"));
}

// What a foe still holds.
struct Spoils {
  std::int64_t Coins = 0;
  std::string Told;
};

Spoils FindSpoils(const engine::Inventory& satchel, const VarnholdResourceProvider& resources) {
  Spoils greatest;
  for (const engine::Symbol& symbol : satchel.GetSymbols()) {
    if (symbol.Counter() <= greatest.Coins) continue;
    if (const auto told = WordsForSpoils(*resources.GetSymbol(symbol.TypeId())))
      greatest = {symbol.Counter(), platform::Format(*told, symbol.Counter())};
  }
  return greatest;
}

// What might have helped a satchel that was too weak. Nobody is blamed for what couldn't be used: a few rerolls are
// left when the next one asks for more, and a removal helps only where some symbols have no room.
std::string AdviceOnUnspent(const engine::Inventory& satchel, const LostStage& stage,
                            const VarnholdResourceProvider& resources, bool hasSurplus) {
  const std::int32_t dearestReroll = resources.GetGameConfig().Data().EntityPick->SymbolRerollPrice->Prices.back();
  if (satchel.RerollTokens >= dearestReroll) return UnspentRerolls(satchel.RerollTokens);
  if (stage.IdleMarks > 0) return UnspentMarks(stage.IdleMarks);
  if (satchel.RemoveTokens > 0 && hasSurplus) return UnspentRemovals(satchel.RemoveTokens);
  return "";
}

}  // namespace

platform::Task<std::string> LessonOfDefeat(LostStage stage, const engine::GameContextProvider& contexts,
                                           const VarnholdResourceProvider& resources, Appraiser& appraiser) {
  // Villains, and debts.
  const auto isBurden = [&resources](const platform::Guid& id) {
    const SymbolAsset& symbol = *resources.GetSymbol(id);
    return symbol.IsCurse() || symbol.Data().RemovalType == engine::SymbolRemovalType::NonRemovable;
  };
  const std::optional<engine::Hindsight> lost = co_await appraiser.LookBack(stage.SkippedPicks, isBurden);
  const engine::GameContext context = contexts.GetGameContext(nullptr, nullptr);
  const engine::Inventory& satchel = context.Game()->Inventory;
  const Spoils spoils = FindSpoils(satchel, resources);
  if (spoils.Coins > 0 && (spoils.Coins >= stage.Missing || (lost && spoils.Coins > lost->Cost))) co_return spoils.Told;
  if (lost && lost->Greatest == engine::Setback::Curse) {
    const SymbolAsset& curse = *resources.GetSymbol(lost->Curse);
    if (spoils.Coins > 0 && WordsForSpoils(curse)) co_return spoils.Told;
    co_return LostToCurse(curse.Name(), lost->Cost) + " " + curse.TranslatedInfo();
  }
  if (lost && lost->Greatest == engine::Setback::Surplus) co_return LostToSurplus(lost->Surplus, Roughly(lost->Cost));

  if (lost && lost->Greatest == engine::Setback::EmptyCells) co_return LostToEmptyCells(lost->EmptyCells);

  const bool hadBadLuck = lost && lost->Greatest == engine::Setback::BadLuck;
  if (stage.Sacrifice.Symbols > 0 && !hadBadLuck)
    co_return LostToSacrifice(resources.GetSymbol(stage.Sacrifice.To)->Name(), stage.Sacrifice.Symbols);

  const std::string unspent = AdviceOnUnspent(satchel, stage, resources, /*hasSurplus=*/lost && lost->Surplus > 0);
  if (!unspent.empty() || !lost) co_return unspent;
  // Not even ten times out of ten are a promise.
  co_return hadBadLuck ? LostToBadLuck(std::min(lost->TimesInTen, 9)) : LostToWeakness();
}

}  // namespace client
