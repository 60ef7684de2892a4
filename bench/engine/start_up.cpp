// Measures all that the engine does before its first request, with the game's own content.
#include <benchmark/benchmark.h>

#include "engine/config/loading/content_folder.h"
#include "engine/foundations/game_container.h"
#include "engine/module.h"
#include "platform/async/main_loop.h"
#include "platform/core/files.h"

namespace engine {

namespace {

// Run this benchmark alone to get the whole figure, because a process registers its types only once.
void StartUp(benchmark::State& state) {
  for (auto _ : state) {
    RegisterTypes();
    platform::MainLoop loop;
    DefaultGameContainer services;
    RegisterEngine(services, loop);
    ContentFolder content = ContentFolder::Read(platform::SourcePath("content"));
    content.LoadInto(services);
    services.Container().Verify();
    if (!content.Reports.empty()) state.SkipWithError("The content is not valid");
    state.SetLabel(std::to_string(content.FileOfRecord.Count()) + " records");
  }
}
BENCHMARK(StartUp)->Iterations(1)->UseRealTime()->Unit(benchmark::kMillisecond);

}  // namespace

}  // namespace engine
