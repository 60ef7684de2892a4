// Sets the live-operations service up, and tells it who plays in which language. It reports nothing of its own
// failures: its caller does.
#pragma once

#include <optional>
#include <string>

#include "client/state/liveops/player_state.h"

namespace client {

struct ServiceSettings;

class KinoaBridge {
 public:
  static constexpr std::chrono::seconds NetworkRequestsTimeout{10};

  KinoaBridge(platform::ILiveOps& service, const ServiceSettings& settings) : _service(service), _settings(settings) {}

  std::string SDKVersion() const { return _service.Version(); }
  platform::Task<> Initialize(std::string engineId, std::string language);
  // Always with validation, since messages give currency.
  platform::Task<> InitializeMessaging() { return _service.InitializeMessaging(/*validatesMessages=*/true); }
  void SetLanguage(const std::string& language);
  void SetNewEnginePlayerID(std::string engineId);
  // As the service has it.
  platform::Task<std::optional<KinoaVarnholdPlayerState>> GetPlayerState();

 private:
  platform::ILiveOps& _service;
  const ServiceSettings& _settings;
  std::string _playerId;
  bool _isInitialized = false;
};

}  // namespace client
