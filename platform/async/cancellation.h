// Asking work to stop. A source's owner cancels; whoever works holds a token and looks at it, or registers a callback.
#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <source_location>
#include <string>

#include "platform/core/exception.h"

namespace platform {

// Ends work that was asked to stop. A task that ends with it is cancelled, not faulted.
class CancelledException : public Exception {
 public:
  explicit CancelledException(std::string message = "Cancelled",
                              std::source_location where = std::source_location::current())
      : Exception(std::move(message), where) {}
};

class CancellationState;

// Keeps a callback registered for as long as it lives. Once it is gone the callback neither runs nor will run: if
// another thread is in the middle of it, the destructor waits.
class CancellationRegistration {
 public:
  CancellationRegistration() = default;
  CancellationRegistration(CancellationRegistration&& other) noexcept = default;
  CancellationRegistration& operator=(CancellationRegistration other) noexcept;
  ~CancellationRegistration();

 private:
  friend class CancellationToken;
  CancellationRegistration(std::shared_ptr<CancellationState> state, std::uint64_t number);

  std::shared_ptr<CancellationState> _state;
  std::uint64_t _number = 0;
};

// A token that no source made is never cancelled.
class CancellationToken {
 public:
  CancellationToken() = default;

  bool IsCancelled() const;
  void ThrowIfCancelled() const;

  // Runs the callback once, on the thread that cancels; right here if that has already happened.
  [[nodiscard]] CancellationRegistration OnCancelled(std::function<void()> callback) const;

 private:
  friend class CancellationSource;
  explicit CancellationToken(std::shared_ptr<CancellationState> state);

  std::shared_ptr<CancellationState> _state;
};

class CancellationSource {
 public:
  CancellationSource();

  CancellationToken Token() const { return CancellationToken(_state); }
  bool IsCancelled() const { return Token().IsCancelled(); }

  // Runs the callbacks in the order of their registration. All of them run, then the first exception is thrown on.
  void Cancel() const;

 private:
  std::shared_ptr<CancellationState> _state;
};

}  // namespace platform
