// Asks running work to stop. The owner of a source cancels it. The work has a token, and either checks it or registers
// a callback.
#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <source_location>
#include <string>

#include "platform/core/exception.h"

namespace platform {

// Ends work that was asked to stop. The work's task then counts as cancelled and not as failed.
class CancelledException : public Exception {
 public:
  explicit CancelledException(std::string message = "Cancelled",
                              std::source_location where = std::source_location::current())
      : Exception(std::move(message), where) {}
};

class CancellationState;

// Keeps a callback registered until this object is destroyed. After that the callback is not running and will not run.
// If another thread is running it, the destructor waits until it has ended.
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

// A default token has no source and is never cancelled.
class CancellationToken {
 public:
  CancellationToken() = default;

  bool IsCancelled() const;
  void ThrowIfCancelled() const;

  // Runs the callback once, on the thread that cancels. If the token is already cancelled, it runs at once.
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

  // Runs the callbacks in the order in which they were registered. If some of them throw, all others still run, and
  // then the first exception is rethrown.
  void Cancel() const;

 private:
  std::shared_ptr<CancellationState> _state;
};

}  // namespace platform
