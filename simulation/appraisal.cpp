/*
 * Plays one run and halts it at the wanted stages, where trials of the next spins give the gain of
 * a spin as it is and after a change. AppraiseSymbols does so before a spin with symbols from the
 * pool, AppraisePicks at a pick with the symbols on offer. The stages must ascend, since the same
 * run goes on from one to the next. The first one that it does not reach ends the loop, and the
 * result lacks it and those after it.
 */
#include "simulation/appraisal.h"

#include <algorithm>
#include <functional>

#include "engine/config/entities/symbol_metadata.h"
#include "engine/logic/pickers/entity_pool.h"
#include "engine/logic/spin/entity_factory.h"
#include "engine/model/run/input_states.h"

namespace engine {

std::map<int, Appraisal> AppraiseSymbols(TrialEngine& engine, const RunSetUp& setUp, const std::vector<int>& stages,
                                         std::uint32_t seed) {
  constexpr int spins = 12;  // what grows needs some
  constexpr int tries = 12;
  std::map<int, Appraisal> appraisals;
  BeginSingleRun(engine, setUp, seed);
  RunPlayer player(engine, setUp.Habits, seed);
  for (const int stage : stages) {
    const auto isThere = [&](const IGameInputState& state) {
      return platform::Is<PreSpinInputState>(state) && engine.Game().GameSessionData.StagesCompleted == stage;
    };
    if (!player.PlayUntil(isThere, stage + 1)) break;
    // The gain is that of all the spins together, so 240 coins in 12 spins make 20 a spin. Every
    // change is tried with the same seed, which keeps the results comparable.
    const auto gainAfter = [&](platform::FunctionRef<void(const GameContext&)> change) {
      return engine.GainAfter(change, spins, tries, static_cast<std::int32_t>(seed)) / spins;
    };
    const bool isUpgraded = stage >= 5;  // as picks offer all of them by then
    Appraisal& appraisal = appraisals[stage];
    appraisal.GainWithout = gainAfter([](const GameContext&) {});
    const auto pool = engine.Get<EntityPoolController>().GetFilteredEntityPool(engine.Context(), EntityType::Symbol);
    for (const platform::Guid& symbol : pool) {
      if (!engine.Content().GetSymbolById(symbol)->AppearsInPicker) continue;
      // Adds to the context that it is given, which belongs to the trial. With engine.Context()
      // the symbol would go into the run itself.
      const auto add = [&](const GameContext& context) {
        context.Container().GetInstance<EntityFactory>().Create(context,
                                                                SymbolMetadataReferences(symbol, {}, isUpgraded));
      };
      appraisal.GainWith[symbol] = gainAfter(add);
    }
  }
  return appraisals;
}

std::map<int, PickAppraisal> AppraisePicks(TrialEngine& engine, const RunSetUp& setUp, const std::vector<int>& stages,
                                           std::uint32_t seed) {
  constexpr int spins = 10;
  constexpr int tries = 120;  // the offers lie near each other, late in a run
  std::map<int, PickAppraisal> appraisals;
  BeginSingleRun(engine, setUp, seed);
  RunPlayer player(engine, setUp.Habits, seed);
  for (const int stage : stages) {
    // Requires a real choice of at least two offers, the first of them a symbol. The size is
    // tested before the first offer is read.
    const auto isThere = [&](const IGameInputState& state) {
      const auto pick = platform::As<const EntityPickInputState>(state);
      return pick && pick->EntityMetadataReferencesList.size() > 1 &&
             platform::Is<SymbolMetadataReferences>(*pick->EntityMetadataReferencesList[0]) &&
             engine.Game().GameSessionData.StagesCompleted == stage;
    };
    if (!player.PlayUntil(isThere, stage + 1)) break;
    const auto gainAfter = [&](platform::FunctionRef<void(const GameContext&)> change) {
      return engine.GainAfter(change, spins, tries, static_cast<std::int32_t>(seed)) / spins;
    };
    PickAppraisal& appraisal = appraisals[stage];
    appraisal.GainWithout = gainAfter([](const GameContext&) {});
    const auto state = engine.Game().InputQueue.CurrentState();
    for (const auto& offer : platform::As<const EntityPickInputState>(*state)->EntityMetadataReferencesList) {
      const auto add = [&](const GameContext& context) {
        context.Container().GetInstance<EntityFactory>().Create(context, *offer);
      };
      appraisal.Offers.push_back({.Symbol = offer->EntityId(), .Gain = gainAfter(add)});
    }
    // The order in which the game showed the offers is lost here.
    std::ranges::sort(appraisal.Offers, std::greater(), &PickAppraisal::Offer::Gain);
  }
  return appraisals;
}

}  // namespace engine
