/*
 * Runs posted functions on a pool that grows on demand. Post() queues under the mutex and wakes a
 * worker, and Work() releases the mutex while a function runs. The destructor sets a flag, wakes
 * the workers and joins them.
 */
#include "platform/async/worker_threads.h"

#include <algorithm>

namespace platform {

WorkerThreads::~WorkerThreads() {
  {
    const std::lock_guard lock(_mutex);
    _isClosing = true;
  }
  _wake.notify_all();
  for (std::thread& thread : _threads) thread.join();
}

void WorkerThreads::Post(std::function<void()> function) {
  const std::lock_guard lock(_mutex);
  _queue.push_back(std::move(function));
  const std::size_t mostThreads = std::max(2u, std::thread::hardware_concurrency());
  // A woken worker counts as idle until it has the lock again. So with one idle thread, a second
  // quick Post() sees 2 > 1 and starts another.
  if (_queue.size() > _idleThreads && _threads.size() < mostThreads) _threads.emplace_back([this] { Work(); });
  _wake.notify_one();
}

void WorkerThreads::Work() {
  std::unique_lock lock(_mutex);
  while (true) {
    ++_idleThreads;
    _wake.wait(lock, [this] { return _isClosing || !_queue.empty(); });
    --_idleThreads;
    if (_isClosing) return;
    std::function<void()> function = std::move(_queue.front());
    _queue.pop_front();
    lock.unlock();
    function();
    function = nullptr;  // destroyed without the lock, because destructors of its captures may call this class again
    lock.lock();
  }
}

}  // namespace platform
