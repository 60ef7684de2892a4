// The accounts that players may have outside of the game. Answers arrive on the main loop.
#pragma once

#include <cstdint>
#include <optional>
#include <span>
#include <string>
#include <string_view>

#include "platform/async/task.h"
#include "platform/core/enumeration.h"
#include "platform/reactive/event.h"

namespace platform {

enum class LocalPlayerAuthStatus : std::int32_t { NotAvailable, Authenticating, Authenticated };
constexpr auto ValuesOf(LocalPlayerAuthStatus) {
  using enum LocalPlayerAuthStatus;
  return Enumeration<NotAvailable, Authenticating, Authenticated>;
}

struct AuthStatusChange {
  LocalPlayerAuthStatus Status{};
  std::string LocalPlayerId = {};
  std::optional<std::string> Error = {};
};

// The device's own service for games. It signs in without asking.
class IPlatformGameService {
 public:
  virtual ~IPlatformGameService() = default;

  virtual bool IsAvailable() const = 0;
  virtual void Authenticate() = 0;

  // Raised after Authenticate, and whenever the device's account changes.
  Event<const AuthStatusChange&> AuthStatusChanged;
};

// If there is neither an id nor an error, the player has cancelled.
struct SocialLoginResult {
  std::optional<std::string> UserId = {};
  std::optional<std::string> Error = {};
};

class ISocialNetwork {
 public:
  virtual ~ISocialNetwork() = default;
  virtual Task<SocialLoginResult> LogInWithReadPermissions(std::span<const std::string_view> permissions) = 0;
  // Returns the account that is still signed in from an earlier start, if there is one. The player is not asked.
  virtual Task<SocialLoginResult> RetrieveLoginStatus() = 0;
  // Call it when the game becomes active.
  virtual void ActivateApp() = 0;
  virtual void LogOut() = 0;
};

}  // namespace platform
