/*
 * Times how a signal reaches its receivers, and how numbers and whole picks are drawn from a
 * seeded random source. Each benchmark builds its own container, so coins and random state from
 * one never reach another. What is checked or put in a label doesn't depend on how many rounds the
 * library chooses to run.
 */
#include <benchmark/benchmark.h>

#include <numeric>

#include "engine/foundations/module.h"
#include "engine/foundations/random_provider.h"
#include "engine/foundations/signals.h"

namespace engine {

namespace {

struct CoinsPaid {
  std::int64_t Amount;
};

// The number only makes ten distinct types out of one body, so that each can be registered as a
// receiver of its own.
template <int Number>
struct Purse final : Receives<CoinsPaid> {
  void OnSignalReceived(const CoinsPaid& signal) override { Coins += signal.Amount; }
  std::int64_t Coins = 0;
};

struct Services final : IGameContainer {
  Services() {
    RegisterUtilServices(*this);
    RegisterSignalDispatcher(*this);
  }
};

void SignalToTenReceivers(benchmark::State& state) {
  Services services;
  AppendReceivers<Purse<0>, Purse<1>, Purse<2>, Purse<3>, Purse<4>, Purse<5>, Purse<6>, Purse<7>, Purse<8>, Purse<9>>(
      services.Container());
  // The check after the loop asks for this purse by its own type, and passes only if that is the
  // object which received the signals.
  services.Container().Register<Purse<9>>();
  auto& signals = services.GetInstance<GameSignalController>();
  for (auto _ : state) signals.SendSignal(CoinsPaid{3});
  if (services.GetInstance<Purse<9>>().Coins != 3 * state.iterations()) state.SkipWithError("Some signals got lost");
}
BENCHMARK(SignalToTenReceivers);

// The labels say what one seed leads to and must never change.
void DrawIndex(benchmark::State& state) {
  Services services;
  auto& random = services.GetInstance<IRandomProvider>();
  random.SetSeed(1);
  int outcome = 0;
  // These draws come before the timed loop, so their sum depends on the seed alone.
  for (int i = 0; i < 1000; ++i) outcome += random.Range(0, 60, false);
  state.SetLabel("1000 draws add up to " + std::to_string(outcome));
  for (auto _ : state) benchmark::DoNotOptimize(random.Range(0, 60, false));
  state.SetItemsProcessed(state.iterations());
}
BENCHMARK(DrawIndex);

void PickBoardFromInventory(benchmark::State& state) {
  Services services;
  auto& random = services.GetInstance<IRandomProvider>();
  std::vector<int> inventory(60);
  std::iota(inventory.begin(), inventory.end(), 0);
  int last = 0;
  for (auto _ : state) {
    // Seeding again in each round makes every round pick the same twenty, so the label holds for
    // any number of rounds. The time includes the seeding.
    random.SetSeed(1);
    last = random.PickRandom(inventory, 20).back();
  }
  state.SetLabel("the last is " + std::to_string(last));
}
BENCHMARK(PickBoardFromInventory);

}  // namespace

}  // namespace engine
