// Starts the service for live operations, and tells it the player's id and language. Failures are thrown to the caller,
// which has to report them.
#pragma once

#include <optional>
#include <string>

#include "client/state/liveops/player_state.h"

namespace client {

struct ServiceSettings;

class KinoaBridge {
 public:
  struct Needs {
    platform::ILiveOps& LiveOps;
    const ServiceSettings& Settings;
  };

  static constexpr std::chrono::seconds NetworkRequestsTimeout{10};

  explicit KinoaBridge(const Needs& needs) : _needs(needs) {}

  std::string SDKVersion() const { return _needs.LiveOps.Version(); }
  platform::Task<> Initialize(std::string engineId, std::string language);
  // Always validates messages, because they can give currency.
  platform::Task<> InitializeMessaging() { return _needs.LiveOps.InitializeMessaging(/*validatesMessages=*/true); }
  void SetLanguage(const std::string& language);
  void SetNewEnginePlayerID(std::string engineId);
  // The player's state on the service.
  platform::Task<std::optional<KinoaVarnholdPlayerState>> GetPlayerState();

 private:
  const Needs _needs;
  std::string _playerId;
  bool _isInitialized = false;
};

}  // namespace client
