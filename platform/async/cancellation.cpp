#include "platform/async/cancellation.h"

#include <atomic>
#include <condition_variable>
#include <map>
#include <mutex>
#include <thread>
#include <utility>

namespace platform {

class CancellationState {
 public:
  bool IsCancelled() const { return _isCancelled; }

  // The callback's number, or 0 when it ran at once.
  std::uint64_t Register(std::function<void()> callback) {
    {
      const std::lock_guard lock(_mutex);
      if (!_isCancelled) {
        _callbacks.emplace(++_lastNumber, std::move(callback));
        return _lastNumber;
      }
    }
    callback();
    return 0;
  }

  void Unregister(std::uint64_t number) {
    std::unique_lock lock(_mutex);
    const auto callback = _callbacks.extract(number);
    // A callback may end its own registration, so only other threads wait for it.
    if (_cancellingThread != std::this_thread::get_id()) {
      _callbackEnded.wait(lock, [&] { return _running != number; });
    }
    // What the callback holds is destroyed after the lock is gone: it may come back here.
    lock.unlock();
  }

  void Cancel() {
    std::unique_lock lock(_mutex);
    if (_isCancelled.exchange(true)) return;
    _cancellingThread = std::this_thread::get_id();
    std::exception_ptr firstError;
    while (!_callbacks.empty()) {
      auto callback = _callbacks.extract(_callbacks.begin());
      _running = callback.key();
      lock.unlock();
      try {
        callback.mapped()();
      } catch (...) {
        if (!firstError) firstError = std::current_exception();
      }
      callback = {};
      lock.lock();
      _running = 0;
      _callbackEnded.notify_all();
    }
    if (firstError) std::rethrow_exception(firstError);
  }

 private:
  std::atomic<bool> _isCancelled = false;
  std::mutex _mutex;
  std::condition_variable _callbackEnded;
  std::map<std::uint64_t, std::function<void()>> _callbacks;
  std::uint64_t _lastNumber = 0;
  std::uint64_t _running = 0;
  std::thread::id _cancellingThread;
};

CancellationRegistration::CancellationRegistration(std::shared_ptr<CancellationState> state, std::uint64_t number)
    : _state(std::move(state)), _number(number) {}

CancellationRegistration& CancellationRegistration::operator=(CancellationRegistration other) noexcept {
  std::swap(_state, other._state);
  std::swap(_number, other._number);
  return *this;
}

CancellationRegistration::~CancellationRegistration() {
  if (_state) _state->Unregister(_number);
}

CancellationToken::CancellationToken(std::shared_ptr<CancellationState> state) : _state(std::move(state)) {}

bool CancellationToken::IsCancelled() const { return _state && _state->IsCancelled(); }

void CancellationToken::ThrowIfCancelled() const {
  if (IsCancelled()) throw CancelledException();
}

CancellationRegistration CancellationToken::OnCancelled(std::function<void()> callback) const {
  if (!_state) return {};
  const std::uint64_t number = _state->Register(std::move(callback));
  return number == 0 ? CancellationRegistration() : CancellationRegistration(_state, number);
}

CancellationSource::CancellationSource() : _state(std::make_shared<CancellationState>()) {}

void CancellationSource::Cancel() const {
  const std::shared_ptr<CancellationState> state = _state;  // a callback may destroy this source
  state->Cancel();
}

}  // namespace platform
