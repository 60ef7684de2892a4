/*
 * Lets one thread cancel work and run the callbacks that others registered. Source, tokens and
 * registrations share one CancellationState, in which a mutex guards the callbacks and an atomic
 * flag can be read without it. A callback leaves the map either through Unregister, and then never
 * runs, or through Cancel, which runs it without holding the lock.
 */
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

  // Returns the callback's number, or 0 if it was run at once.
  std::uint64_t Register(std::function<void()> callback) {
    {
      // Cancel sets the flag under the same mutex. A callback is therefore either in the map
      // before Cancel empties it, or finds the flag set and runs below, so none is lost in
      // between.
      const std::lock_guard lock(_mutex);
      if (!_isCancelled) {
        _callbacks.emplace(++_lastNumber, std::move(callback));
        return _lastNumber;
      }
    }
    // The lock is released by now, because the callback may use this state again and the mutex
    // isn't recursive.
    callback();
    return 0;
  }

  void Unregister(std::uint64_t number) {
    std::unique_lock lock(_mutex);
    // Finds nothing if Cancel has already taken the callback out.
    const auto callback = _callbacks.extract(number);
    // A callback may remove its own registration, so only other threads wait until it has ended.
    if (_cancellingThread != std::this_thread::get_id()) {
      _callbackEnded.wait(lock, [&] { return _running != number; });
    }
    // Unlocks before the callback is destroyed, because the destructors of its captures may call this class again.
    lock.unlock();
  }

  void Cancel() {
    std::unique_lock lock(_mutex);
    // Only the first call goes on. A later one returns at once, even if callbacks are still
    // running.
    if (_isCancelled.exchange(true)) return;
    _cancellingThread = std::this_thread::get_id();
    std::exception_ptr firstError;
    while (!_callbacks.empty()) {
      // The lowest number is the earliest registration. The loop starts from begin() each time,
      // because callbacks can add no more entries but may remove others while the lock is open.
      auto callback = _callbacks.extract(_callbacks.begin());
      _running = callback.key();
      lock.unlock();
      try {
        callback.mapped()();
      } catch (...) {
        if (!firstError) firstError = std::current_exception();
      }
      // Destroys the captures while the lock is open, as their destructors may call Unregister,
      // and before _running is cleared, so that a waiting thread continues only when they are
      // gone.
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
  // Raised before use, so numbers start at 1, and 0 can mean "run at once" or, in _running, that
  // no callback is running.
  std::uint64_t _lastNumber = 0;
  std::uint64_t _running = 0;
  std::thread::id _cancellingThread;
};

CancellationRegistration::CancellationRegistration(std::shared_ptr<CancellationState> state, std::uint64_t number)
    : _state(std::move(state)), _number(number) {}

// The swap leaves the old registration in the parameter, whose destructor then removes it.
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
  // Keeps the state alive, because a callback may destroy this source.
  const std::shared_ptr<CancellationState> state = _state;
  state->Cancel();
}

}  // namespace platform
