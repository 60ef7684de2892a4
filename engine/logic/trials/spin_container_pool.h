// Lends containers for simulations, each to one thread at a time, and makes more when none is idle. Any thread may
// borrow. After login it makes some ahead in the background, until the first one is borrowed.
#pragma once

#include <functional>
#include <memory>
#include <mutex>
#include <span>
#include <stop_token>
#include <thread>
#include <vector>

#include "engine/contracts/signals.h"
#include "engine/foundations/signals.h"
#include "engine/logic/trials/spin_container.h"

namespace engine {

class LightWeightSpinContainerPool final : public Receives<PlayerLoggedInSignal> {
 public:
  struct GiveBack {
    LightWeightSpinContainerPool* Pool;
    void operator()(LightWeightSpinContainer* container) const;
  };
  // The container is the borrower's for as long as this lives, which is not longer than the pool does.
  using Scope = std::unique_ptr<LightWeightSpinContainer, GiveBack>;

  LightWeightSpinContainerPool(IDebug& debug, ITimeUtils& time, GameMetadataController& content,
                               EntityUnlockedController& unlocks)
      : _shared{debug, time, content, unlocks} {}
  ~LightWeightSpinContainerPool() override;

  // Throws when a container is needed and cannot be made.
  Scope GetContainerScope();

  // What a spin gains with each of these seeds, on as many threads as there are. Returns when all have been tried.
  using Trial = std::function<std::int64_t(LightWeightSpinContainer& container, std::int32_t seed)>;
  std::vector<std::int64_t> Try(std::span<const std::int32_t> seeds, const Trial& trial);

  void OnSignalReceived(const PlayerLoggedInSignal& signal) override;

 private:
  void InitPool(std::size_t needed);

  const LightWeightSpinContainer::SharedServices _shared;
  std::mutex _mutex;
  // Each thread gets its own one again, if it is there, else the one given back last. Two cores that write to the same
  // piece of memory wait for each other, and a container's lies among what its user has made.
  struct Idle {
    std::unique_ptr<LightWeightSpinContainer> Container;
    std::thread::id LastUser = {};
  };
  std::vector<Idle> _idle;
  std::stop_source _warmUpStop;
  std::jthread _warmUp;  // last, so that it ends before what it uses
};

}  // namespace engine
