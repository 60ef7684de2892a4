// Measures a popup over the showcase: it is built, injected, awakened, laid out, and drawn with its blur at 540 x 960.
#include <benchmark/benchmark.h>

#include "client/showcase/showcase.h"
#include "platform/host/host.h"
#include "platform/scene/scenes.h"
#include "platform/ui/renderer.h"

namespace {

void SceneLoadedAndShown(benchmark::State& state) {
  using namespace platform;
  constexpr std::chrono::milliseconds Frame(16);
  constexpr float Density = 0.5f;
  Host host(client::Showcase(), {});
  Renderer renderer;
  const auto show = [&] {
    TheScenes().LoadNow("ShowcaseOffer");
    host.RunFrame(Frame);
    host.RunFrame(std::chrono::seconds(1));  // until the popup has unrolled, because it is transparent at first
    if (state.range(0) != 0) renderer.Draw(Density);
  };
  const auto hide = [&] {
    TheScenes().Unload("ShowcaseOffer").Forget();
    host.RunFrame(Frame);
    renderer.Draw(Density);
  };
  // The first showing isn't measured, because it also reads files and paints pictures.
  show();
  state.counters["components"] = static_cast<double>(TheScenes().Find("ShowcaseOffer")->FindAll<Component>().size());
  for (auto _ : state) {
    state.PauseTiming();
    hide();
    state.ResumeTiming();
    show();
  }
}

BENCHMARK(SceneLoadedAndShown)->ArgName("drawn")->Arg(0)->Arg(1)->Unit(benchmark::kMillisecond);

}  // namespace
