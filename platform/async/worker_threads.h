// Runs functions on separate threads. Threads are started when there is work for them, and are then reused.
#pragma once

#include <condition_variable>
#include <cstddef>
#include <deque>
#include <functional>
#include <mutex>
#include <thread>
#include <vector>

namespace platform {

class WorkerThreads {
 public:
  WorkerThreads() = default;
  // Waits for the running functions and drops those that have not started.
  ~WorkerThreads();

  // The function must not throw.
  void Post(std::function<void()> function);

 private:
  void Work();

  std::mutex _mutex;
  std::condition_variable _wake;
  std::deque<std::function<void()>> _queue;
  std::vector<std::thread> _threads;
  std::size_t _idleThreads = 0;
  bool _isClosing = false;
};

}  // namespace platform
