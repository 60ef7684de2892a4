// Lends containers for simulated spins to threads, each to one thread at a time, and creates more when none is free.
// Any thread may borrow one. After login the pool creates some in the background, until the first one is borrowed.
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
  // Borrows a container for as long as this object lives. The pool must outlive it.
  using Scope = std::unique_ptr<LightWeightSpinContainer, GiveBack>;

  LightWeightSpinContainerPool(IDebug& debug, ITimeUtils& time, GameMetadataController& content,
                               EntityUnlockedController& unlocks)
      : _shared{debug, time, content, unlocks} {}
  ~LightWeightSpinContainerPool() override;

  // Throws if a new container is needed and cannot be created.
  Scope GetContainerScope();

  // Returns the gain of a spin for each of these seeds. Uses all threads, and returns when all spins are done.
  using Trial = std::function<std::int64_t(LightWeightSpinContainer& container, std::int32_t seed)>;
  std::vector<std::int64_t> Try(std::span<const std::int32_t> seeds, const Trial& trial);

  void OnSignalReceived(const PlayerLoggedInSignal& signal) override;

 private:
  void InitPool(std::size_t needed);

  const LightWeightSpinContainer::SharedServices _shared;
  std::mutex _mutex;
  // A thread gets the container that it used last, if that is free, or else the one that was returned last. Sharing
  // memory between cores is slow, and a container's memory lies near what its last thread has allocated.
  struct Idle {
    std::unique_ptr<LightWeightSpinContainer> Container;
    std::thread::id LastUser = {};
  };
  std::vector<Idle> _idle;
  std::stop_source _warmUpStop;
  std::jthread _warmUp;  // declared last, so that the thread ends before the members that it uses are destroyed
};

}  // namespace engine
