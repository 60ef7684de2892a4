// Answers whatever a run asks with one of the requests that it should accept, drawn by dice of its own. Now and then,
// whatever is being asked, it also changes symbols, watches an advert or lets an offer in. It never gives up: a lost
// run is revived.
#pragma once

#include <random>

#include "simulation/run_answers.h"
#include "tests/support/api_bench.h"

namespace engine {

class RandomPlayer {
 public:
  RandomPlayer(ApiBench& bench, std::uint32_t seed) : _bench(bench), _api(bench.Api), _dice(seed) {}

  // The test fails if it is refused.
  void SendARequest();

  // Until the run has completed so many stages, with coins from nowhere in all but every fourth. Stops at the first
  // thing that is logged as wrong.
  void PlayStages(std::int32_t stages, const std::function<void()>& afterEachRequest = [] {});

 private:
  using Choices = std::vector<std::function<void()>>;

  bool TryDoSomethingElse();
  // As many as are given, or as there are, all in the same way.
  void ChangeSymbols(std::int32_t amount);

  template <class Response>
  void Send(Reply<Response> request) {
    EXPECT_THAT(_bench(std::move(request))->Result,
                testing::AnyOf(ResponseResultType::Ok, ResponseResultType::OkSameInputState));
  }

  std::size_t Draw(std::size_t count) { return _dice() % count; }
  bool OneIn(std::size_t count) { return Draw(count) == 0; }
  template <class List>
  const typename List::value_type& OneOf(const List& list) {
    return list.at(Draw(list.size()));
  }
  // Fewer where there aren't so many.
  std::vector<InstanceId> SomeOf(std::vector<InstanceId> ids, std::int32_t amount);

  ApiBench& _bench;
  GameApi& _api;
  std::mt19937 _dice;
};

}  // namespace engine
