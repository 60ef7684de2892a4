#include "engine/logic/trials/spin_container_pool.h"

#include <tbb/parallel_for.h>
#include <tbb/task_arena.h>

#include <algorithm>
#include <atomic>
#include <chrono>
#include <condition_variable>

#include "engine/config/game_config.h"
#include "engine/config/game_metadata_controller.h"
#include "engine/config/run/dynamic_difficulty_config.h"
#include "platform/core/exception.h"

namespace engine {

namespace {

// The work is spread over this time, so that it doesn't disturb the start of the game.
constexpr std::chrono::milliseconds WarmUpDuration = std::chrono::seconds(8);

}  // namespace

LightWeightSpinContainerPool::~LightWeightSpinContainerPool() { _warmUpStop.request_stop(); }

LightWeightSpinContainerPool::Scope LightWeightSpinContainerPool::GetContainerScope() {
  _warmUpStop.request_stop();
  std::unique_ptr<LightWeightSpinContainer> container;
  if (const std::lock_guard lock(_mutex); !_idle.empty()) {
    const auto own = std::ranges::find(_idle, std::this_thread::get_id(), &Idle::LastUser);
    const auto chosen = own != _idle.end() ? own : std::prev(_idle.end());
    container = std::move(chosen->Container);
    _idle.erase(chosen);
  }
  if (!container) container = std::make_unique<LightWeightSpinContainer>(_shared);
  return Scope(container.release(), GiveBack{this});
}

void LightWeightSpinContainerPool::GiveBack::operator()(LightWeightSpinContainer* container) const {
  const std::lock_guard lock(Pool->_mutex);
  Pool->_idle.push_back({std::unique_ptr<LightWeightSpinContainer>(container), std::this_thread::get_id()});
}

std::vector<std::int64_t> LightWeightSpinContainerPool::Try(std::span<const std::int32_t> seeds, const Trial& trial) {
  std::vector<std::int64_t> gains(seeds.size());
  // Each thread that finishes a spin takes the next seed, so that at the end no thread waits longer than for a single
  // spin.
  std::atomic<std::size_t> next = 0;
  tbb::parallel_for(0, tbb::this_task_arena::max_concurrency(), [&](int) {
    if (next >= seeds.size()) return;  // other threads have taken all seeds
    const auto container = GetContainerScope();
    for (std::size_t i = next++; i < seeds.size(); i = next++) gains[i] = trial(*container, seeds[i]);
  });
  return gains;
}

void LightWeightSpinContainerPool::OnSignalReceived(const PlayerLoggedInSignal&) {
  // At most this many containers are in use at once, because there are no more threads.
  const std::int32_t needed =
      std::min(_shared.Content.GameConfig().DynamicDifficultyConfig->AmountOfSpinSimulations.value_or(0),
               tbb::this_task_arena::max_concurrency());
  if (needed <= 0 || _warmUp.joinable()) return;
  _warmUp = std::jthread([this, needed] {
    try {
      InitPool(static_cast<std::size_t>(needed));
    } catch (...) {
      _shared.Debug.Log("Error during spin environment warmup: " + platform::DescribeCurrentException(),
                        DebugMessageType::Exception);
    }
  });
}

void LightWeightSpinContainerPool::InitPool(std::size_t needed) {
  std::condition_variable_any pause;
  std::unique_lock lock(_mutex);
  while (_idle.size() < needed && !_warmUpStop.stop_requested()) {
    lock.unlock();
    auto container = std::make_unique<LightWeightSpinContainer>(_shared);
    lock.lock();
    _idle.push_back({std::move(container)});
    if (_idle.size() + 1 < needed) {
      pause.wait_for(lock, _warmUpStop.get_token(), WarmUpDuration / static_cast<int>(needed - 1),
                     [] { return false; });
    }
  }
}

}  // namespace engine
