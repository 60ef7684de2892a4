/*
 * Finds one piece of advice for a player who has lost a stage. LessonOfDefeat looks at the coins a
 * foe still holds, at the greatest setback that the appraiser reports, at sacrifices and at
 * unspent tokens, and returns the first that applies. If none does, the helpers for weakness judge
 * the satchel by its charms, its upgrades and the symbols that would suit its best earner. Without
 * a report from the appraiser the answer may be empty.
 */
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
#include "engine/model/player/player.h"
#include "engine/model/run/game.h"
#include "engine/model/run/session_data.h"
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
constexpr Term LookForFriends{"RunEnd/Look For Friends"};
constexpr Term FewCharms{"RunEnd/Few Charms"};
constexpr Term FewUpgrades{"RunEnd/Few Upgrades"};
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
    // Starts from 0, so a symbol without a positive counter never counts, and of two equal ones
    // the first stays. The cheap comparison also spares most lookups of the text.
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
  // The last price is taken for the dearest, which needs a list that isn't empty and that rises.
  // With prices 1, 2 and 3, two tokens left over are no reproach, but three are.
  const std::int32_t dearestReroll = resources.GetGameConfig().Data().EntityPick->SymbolRerollPrice->Prices.back();
  if (satchel.RerollTokens >= dearestReroll) return UnspentRerolls(satchel.RerollTokens);
  if (stage.IdleMarks > 0) return UnspentMarks(stage.IdleMarks);
  if (satchel.RemoveTokens > 0 && hasSurplus) return UnspentRemovals(satchel.RemoveTokens);
  return "";
}

// Who has paid most in the run, and symbols that would have made it pay more, of those that the player has met and
// that the run's rules didn't keep back.
std::string AdviceOnFriends(const engine::GameContext& context, const VarnholdResourceProvider& resources,
                            const auto& isBurden) {
  platform::Ptr<const SymbolAsset> best;
  std::int64_t most = 0;
  for (const auto& [id, coins] : context.Game()->GameSessionData.GameStatistics.PaidInRun) {
    const auto symbol = platform::As<const SymbolAsset>(resources.GetEntity(id));
    // The check for a symbol has to stand before isBurden, which looks the id up as a symbol and
    // dereferences the result. Of equal earners the first one found stays.
    if (coins > most && symbol && !isBurden(id)) best = symbol, most = coins;
  }
  if (!best) return LostToWeakness();
  constexpr int MostToldOf = 4;
  const auto& met = context.Player()->Progress.StatisticsTracker.EntitiesStatistics;
  const auto& keptBack = context.Game()->PickerGameData.ExcludedFromEntityPool;
  std::string friends;
  int told = 0;
  for (const auto& symbol : resources.GetAllSymbols()) {
    const auto* const record = met.Find(symbol->Id());
    // A symbol the player has never met has no record, so the pointer is tested before it is read.
    const bool couldBePicked = record && record->AppearedInPickerAmount > 0 && !keptBack.Contains(symbol->Id());
    // Curses and symbols that take others are no friends to recommend, and what remains must name
    // the best earner. After four names the rest are skipped, which keeps the advice short.
    if (told == MostToldOf || !couldBePicked || symbol->IsCurse() || !symbol->Takes().empty() || !symbol->Names(*best))
      continue;
    friends += "<#" + symbol->NonLocalizedName() + "> ";
    ++told;
  }
  return told > 0 ? LookForFriends(best->Name(), friends) : LostToWeakness();
}

// Told by what is scarce, or everybody would hear the same.
std::string AdviceOnWeakness(const engine::GameContext& context, const VarnholdResourceProvider& resources,
                             const auto& isBurden) {
  const engine::Game& run = *context.Game();
  constexpr std::int32_t StagesToKnowStalls = 4;
  // In the first stages, indices 0 to 3, charms and upgrades aren't held against the player, and
  // the advice goes straight to friends.
  if (run.StageData.StageMetaDataIndex < StagesToKnowStalls) return AdviceOnFriends(context, resources, isBurden);
  std::int32_t symbols = 0, charmed = 0, upgraded = 0;
  for (const engine::Symbol& symbol : run.Inventory.GetSymbols()) {
    // Burdens are left out of the total as well, so curses and debts don't make the share of
    // charmed symbols look smaller.
    if (isBurden(symbol.TypeId())) continue;
    ++symbols;
    charmed += symbol.References.BoosterId() ? 1 : 0;
    upgraded += symbol.References.IsUpgraded() ? 1 : 0;
  }
  // A quarter, rounded down: of 10 symbols, 2 are few. With 2 charmed and 3 upgraded the advice is
  // about charms; with 2 charmed and 1 upgraded it is about upgrades, because the scarcer of the
  // two is told.
  const std::int32_t few = symbols / 4;
  if (charmed <= few && charmed <= upgraded) return FewCharms(charmed, symbols);
  return upgraded <= few ? FewUpgrades(upgraded, symbols) : AdviceOnFriends(context, resources, isBurden);
}

}  // namespace

// The order of the checks is the order of importance, so moving one changes which advice wins. The
// stage is copied into the coroutine, but the references must stay valid until the task is done.
platform::Task<std::string> LessonOfDefeat(LostStage stage, const engine::GameContextProvider& contexts,
                                           const VarnholdResourceProvider& resources, Appraiser& appraiser) {
  // Villains, and debts.
  const auto isBurden = [&resources](const platform::Guid& id) {
    const SymbolAsset& symbol = *resources.GetSymbol(id);
    return symbol.IsCurse() || symbol.Data().RemovalType == engine::SymbolRemovalType::NonRemovable;
  };
  const std::optional<engine::Hindsight> lost = co_await appraiser.LookBack(stage.SkippedPicks, isBurden);
  // Fetched after the await, so it reflects the run as it is now. Nothing below suspends again, so
  // the references into it hold until the end.
  const engine::GameContext context = contexts.GetGameContext(nullptr, nullptr);
  const engine::Inventory& satchel = context.Game()->Inventory;
  const Spoils spoils = FindSpoils(satchel, resources);
  // With 50 missing, 60 held coins would have paid the toll and are told at once. 30 are told only
  // if they exceed the setback's cost, such as 20; against a cost of 40 the checks go on.
  if (spoils.Coins > 0 && (spoils.Coins >= stage.Missing || (lost && spoils.Coins > lost->Cost))) co_return spoils.Told;
  if (lost && lost->Greatest == engine::Setback::Curse) {
    const SymbolAsset& curse = *resources.GetSymbol(lost->Curse);
    // The curse is itself one that gives back, so the held coins are told even though they are
    // less than its cost.
    if (spoils.Coins > 0 && WordsForSpoils(curse)) co_return spoils.Told;
    co_return LostToCurse(curse.Name(), lost->Cost) + " " + curse.TranslatedInfo();
  }
  if (lost && lost->Greatest == engine::Setback::Surplus) co_return LostToSurplus(lost->Surplus, Roughly(lost->Cost));

  if (lost && lost->Greatest == engine::Setback::EmptyCells)
    co_return LostToEmptyCells(lost->EmptyCells, Roughly(lost->Cost));

  // Bad luck outranks a sacrifice but not unspent tokens, which are checked before it is told.
  const bool hadBadLuck = lost && lost->Greatest == engine::Setback::BadLuck;
  if (stage.Sacrifice.Symbols > 0 && !hadBadLuck)
    co_return LostToSacrifice(resources.GetSymbol(stage.Sacrifice.To)->Name(), stage.Sacrifice.Symbols);

  // Any surplus makes a removal useful, even where it wasn't the greatest setback.
  const std::string unspent = AdviceOnUnspent(satchel, stage, resources, /*hasSurplus=*/lost && lost->Surplus > 0);
  // Without hindsight the search ends here, possibly with an empty text, rather than calling the
  // satchel weak on no evidence.
  if (!unspent.empty() || !lost) co_return unspent;
  // Not even ten times out of ten are a promise.
  if (hadBadLuck) co_return LostToBadLuck(std::min(lost->TimesInTen, 9));
  co_return AdviceOnWeakness(context, resources, isBurden);
}

}  // namespace client
