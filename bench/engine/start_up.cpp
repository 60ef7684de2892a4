// All that the engine does before it takes its first request, with the game's own content.
#include <benchmark/benchmark.h>

#include "engine/config/loading/content_folder.h"
#include "engine/foundations/game_container.h"
#include "engine/module.h"
#include "platform/async/main_loop.h"
#include "platform/core/files.h"

namespace engine {

namespace {

// A process starts once, and registers its types once: the figure is whole when this benchmark runs alone.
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
