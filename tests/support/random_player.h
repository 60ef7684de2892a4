// Plays a run at random: it answers each question with a request that the run should accept. Now and then it also
// changes symbols, watches an advert or accepts an offer, whatever the current question is. If the run is lost, it
// revives it.
#pragma once

#include <random>

#include "simulation/run_answers.h"
#include "tests/support/api_bench.h"

namespace engine {

class RandomPlayer {
 public:
  RandomPlayer(ApiBench& bench, std::uint32_t seed) : _bench(bench), _api(bench.Api), _dice(seed) {}

  // Sends one request. The test fails if the engine refuses it.
  void SendARequest();

  // Plays until the run has completed that many stages. It gets the coins for most tolls as a gift, and loses now and
  // then. Stops at the first error in the log.
  void PlayStages(std::int32_t stages, const std::function<void()>& afterEachRequest = [] {});

 private:
  using Choices = std::vector<std::function<void()>>;

  bool TryDoSomethingElse();
  // Changes that many symbols, or as many as there are, all in the same way.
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
  // Draws that many of the ids, or all if there are fewer.
  std::vector<InstanceId> SomeOf(std::vector<InstanceId> ids, std::int32_t amount);

  ApiBench& _bench;
  GameApi& _api;
  std::mt19937 _dice;
};

}  // namespace engine
