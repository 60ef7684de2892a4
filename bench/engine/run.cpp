/*
 * Times the copying of a run with sixty symbols, ten relics and one queued input. The run is built
 * once and then only read, so all threads can share it, while each thread keeps its own copy.
 * After the timing, both inventories are written as JSON and must match.
 */
#include "engine/model/run/game.h"

#include <benchmark/benchmark.h>

#include "engine/model/run/input_states.h"
#include "engine/module.h"
#include "platform/core/json.h"

namespace engine {

namespace {

using platform::Guid;
using platform::Make;

platform::Ref<Game> LateRun() {
  RegisterTypes();
  auto run = Make<Game>();
  for (int i = 0; i < 60; ++i) {
    // Every fourth symbol gets a booster: 0, 4, 8 and so on up to 56, which makes 15 of the 60.
    const auto booster = i % 4 == 0 ? std::optional(Guid::New()) : std::nullopt;
    run->Inventory.Symbols().push_back(Make<Symbol>(SymbolMetadataReferences(Guid::New(), booster)));
    run->Inventory.Symbols().back()->InstanceId = run->Inventory.GenerateNextInstanceId();
  }
  for (int i = 0; i < 10; ++i) {
    run->Inventory.Relics().push_back(Make<Relic>(RelicMetadataReferences(Guid::New())));
    run->Inventory.Relics().back()->InstanceId = run->Inventory.GenerateNextInstanceId();
  }
  run->InputQueue.AddNewInputState(Make<PreSpinInputState>(std::vector{1, 2, 3}), false);
  return run;
}

// Each round copies the run and frees the last copy. Several threads copy the same run, as in the engine's search for a
// seed.
void CloneForSimulation(benchmark::State& state) {
  // A static local is initialised once, even if eight threads arrive together: the others wait
  // until the run is complete.
  static const platform::Ref<Game> run = LateRun();
  platform::Ref<Game> clone;
  for (auto _ : state) clone = run->CloneForSimulation();
  if (platform::WriteJson(clone->Inventory) != platform::WriteJson(run->Inventory)) {
    state.SkipWithError("The copy differs");
  }
  state.SetItemsProcessed(state.iterations());
}
BENCHMARK(CloneForSimulation)->Threads(1)->Threads(8)->UseRealTime();

}  // namespace

}  // namespace engine
