/*
 * Measures three kinds of repeated work: frames with animators, changes of a reactive property,
 * and the mixing of sound. Each benchmark builds its objects before the timed loop, so that only
 * the repeated step is timed. The animators also report their allocations per iteration.
 */
#include <benchmark/benchmark.h>

#include "bench/allocations.h"
#include "platform/async/application.h"
#include "platform/core/files.h"
#include "platform/motion/animator.h"
#include "platform/reactive/property.h"
#include "platform/sound/audio_clip.h"
#include "platform/sound/mixer.h"

namespace platform {
namespace {

// Measures a frame with a hundred animators of three tracks each, either moving or at rest.
void FrameOfAnimators(benchmark::State& state) {
  Application application;
  const AnimatorState bobbing{
      .Seconds = 0.1f,
      .Loop = state.range() != 0,
      .Play = {{"self.y", "0 > 9 > 0"}, {"self.scale", "1 > 1.2 > 1"}, {"self.rotation", "0 > 5"}}};
  for (int i = 0; i < 100; ++i)
    Node::World().AddChild().Add<Animator>(AnimatorDefinition{.States = {{"bobbing", bobbing}}});
  const auto frame = [] { Application::Loop().RunFrame(std::chrono::milliseconds(16)); };
  // These 20 frames take 320 ms of game time, longer than the 0.1 s of the animation. With
  // argument 0 the animators have therefore ended before the timing starts, and with 1 they still
  // loop.
  for (int i = 0; i < 20; ++i) frame();
  const std::int64_t before = bench::AllocationsOfThisThread();
  for (auto _ : state) frame();
  state.counters["allocations"] = static_cast<double>(bench::AllocationsOfThisThread() - before) / state.iterations();
}
BENCHMARK(FrameOfAnimators)->Arg(0)->Arg(1)->Unit(benchmark::kMicrosecond);

void PropertyWithTenSubscribers(benchmark::State& state) {
  ReactiveProperty<int> coins;
  std::int64_t sum = 0;
  for (int i = 0; i < 10; ++i) coins.Subscribe([&sum](int value) { sum += value; }).Detach();
  // Each iteration sets a new value, so that there is a change to report to the subscribers.
  for (auto _ : state) coins.Set(coins.Value() + 1);
  // Keeps the compiler from dropping the additions, whose result is otherwise unused.
  benchmark::DoNotOptimize(sum);
}
BENCHMARK(PropertyWithTenSubscribers);

void SecondOfSixteenVoices(benchmark::State& state) {
  Application application;
  const auto mixer = Make<Mixer>();
  mixer->SetHasOutput(true);
  Voice voices[16];
  // Each voice has a clip of its own, because only one of several equal sounds is heard.
  for (Voice& voice : voices) {
    // Looping keeps the voices sounding, however many seconds the benchmark mixes.
    voice.Play(*mixer, Make<AudioClip>(SourcePath("assets/sounds/cues/coins_count.opus")),
               {.Pitch = 1.1f, .Loop = true});
  }
  // At 48000 samples per second this buffer holds one second. It is reused, so its allocation
  // isn't timed.
  std::vector<StereoSample> second(48000);
  for (auto _ : state) mixer->Mix(second, 48000);
}
BENCHMARK(SecondOfSixteenVoices)->Unit(benchmark::kMillisecond);

}  // namespace
}  // namespace platform
