// Measures a frame with 600 nodes: 100 tiles in a grid over the marsh, each a column of a framed item, a seal and a
// caption.
#include <benchmark/benchmark.h>

#include <array>

#include "bench/allocations.h"
#include "platform/async/application.h"
#include "platform/scene/assets.h"
#include "platform/scene/scenes.h"
#include "platform/text/format.h"
#include "platform/ui/module.h"
#include "platform/ui/renderer.h"

namespace bench {
namespace {

using namespace platform;

// Builds the scene once, then lets a benchmark move parts of it between frames. The application is
// declared before the grid reference, so it exists before the constructor's body loads the scene,
// and it is destroyed last.
class CrowdedScreen {
 public:
  CrowdedScreen() {
    RegisterUiComponents();
    constexpr std::array Items{"heron", "lantern", "frog", "pearl", "owl", "duck", "moon"};
    constexpr std::array Rarities{"common", "rare", "epic", "legendary"};
    std::string scene =
        "root:\n  Image: {picture: marsh, fit: cover}\n  children:\n  - Grid: {cell: [104, 186], gap: 2}\n    "
        "children:\n";
    // The two lists have 4 and 7 entries, so a pair of rarity and icon repeats only after 28
    // tiles. Tile 45 gets rarity 45 % 4 = 1, rare, and icon 45 % 7 = 3, pearl.
    for (std::size_t tile = 0; tile < 100; ++tile) {
      scene += Format(
          "    - {{Column: , children: [{{use: rarity_frame, rarity: {0}, icon: {1}, size: [100, 120], children: "
          "[{{use: seal, text: '{2}', size: 44, anchor: top-right}}]}}, {{use: caption, on: scenery, text: x{2}}}]}}\n",
          Rarities[tile % Rarities.size()], Items[tile % Items.size()], tile);
    }
    TheAssets().Add("scenes/crowded.yaml", scene);
    _grid = TheScenes().LoadNow("Crowded").TopNodes().at(0)->Child(0);
    // These frames run before a benchmark starts counting, so that work done just after loading
    // stays out of the results.
    for (int frame = 0; frame < 3; ++frame) RunFrame();
  }

  void RunFrame() { Application::Loop().RunFrame(std::chrono::milliseconds(16)); }
  void MoveAll() { Sway(*_grid); }
  // Moves a single icon inside tile 45, near the middle of the grid, while everything around it
  // stays where it is.
  void MoveOne() { Sway(*_grid->Child(45).Find("icon")); }

 private:
  // Switches X between 0 and 4, so that each call is a real change: 0, 4, 0, 4. A fixed target
  // would move the node only once.
  static void Sway(Node& node) { node.SetAnchoredPosition({node.AnchoredPosition().X == 0 ? 4.0f : 0.0f, 0}); }

  Application _application;
  Weak<Node> _grid;
};

using Movement = void (*)(CrowdedScreen&);
void AtRest(CrowdedScreen&) {}
void OneMoves(CrowdedScreen& screen) { screen.MoveOne(); }
void AllMove(CrowdedScreen& screen) { screen.MoveAll(); }

// The library divides this counter by the number of iterations, so 1200 allocations in 400
// iterations are shown as 3. The value of `before` must come from the same thread, because the
// count is kept per thread.
void CountAllocations(benchmark::State& state, std::int64_t before) {
  const auto count = static_cast<double>(AllocationsOfThisThread() - before);
  state.counters["allocations"] = {count, benchmark::Counter::kAvgIterations};
}

void FrameLogic(benchmark::State& state, Movement move) {
  CrowdedScreen screen;
  const std::int64_t before = AllocationsOfThisThread();
  for (auto _ : state) {
    move(screen);
    screen.RunFrame();
  }
  CountAllocations(state, before);
}

// Measures logic and drawing at a given width in pixels.
void FrameDrawn(benchmark::State& state, Movement move) {
  CrowdedScreen screen;
  Renderer renderer;
  // Pixels per unit of the world's width: in a world 1080 units wide, an argument of 540 gives
  // 0.5.
  const float density = static_cast<float>(state.range(0)) / Node::World().Size().X;
  // Draws once before the count starts, so that the cost of the first drawing isn't part of the
  // result.
  renderer.Draw(density);
  int pixels = 0;
  const std::int64_t before = AllocationsOfThisThread();
  for (auto _ : state) {
    move(screen);
    screen.RunFrame();
    // Starts again in each iteration, so the counter shows the area of the last frame and not a
    // sum. Rectangles of 10 x 20 and 5 x 4 give 220.
    pixels = 0;
    for (const PixelRect& rect : renderer.Draw(density)) pixels += rect.Width * rect.Height;
  }
  CountAllocations(state, before);
  state.counters["pixels"] = pixels;
}

BENCHMARK_CAPTURE(FrameLogic, AtRest, &AtRest)->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(FrameLogic, AllMove, &AllMove)->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(FrameDrawn, AtRest, &AtRest)->Arg(540)->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(FrameDrawn, OneMoves, &OneMoves)->Arg(540)->Unit(benchmark::kMillisecond);
// Runs at two widths, which shows how the cost grows with the number of pixels.
BENCHMARK_CAPTURE(FrameDrawn, AllMove, &AllMove)->Arg(540)->Arg(1080)->Unit(benchmark::kMillisecond);

}  // namespace
}  // namespace bench
