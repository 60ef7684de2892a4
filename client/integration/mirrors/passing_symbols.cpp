/*
 * Compares the engine's current run with the symbols on the screens, to find those that will come
 * and those that have already gone.
 */
#include "client/integration/mirrors/passing_symbols.h"

#include "client/integration/mirrors/spin_context.h"
#include "engine/logic/modifiers/temporal_symbols.h"
#include "engine/model/context/context_providers.h"
#include "engine/model/run/game.h"

namespace client {

PassingSymbols FindPassingSymbols(const engine::GameContextProvider& contexts, const SpinContext& shown) {
  PassingSymbols passing;
  const engine::Game& run = *contexts.GetGameContext(nullptr, nullptr).Game();
  for (const auto& bargain : run.ActiveModifiers.GetAll<engine::TemporalSymbolsGameModifier>()) {
    // Counts copies: if two modifiers each add the same symbol once, its entry is 2.
    for (const platform::Guid& symbol : bargain.SymbolsToAdd) ++passing.Coming[symbol];
  }
  for (const auto& [id, symbol] : shown.Symbols()) {
    if (!run.Inventory.GetSymbolByInstanceId(id)) passing.Gone.insert(id);
  }
  return passing;
}

}  // namespace client
