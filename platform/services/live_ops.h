// The external service for live operations. It receives information about the player and sends messages that depend on
// it. Each call may throw. Answers and messages arrive on the main loop and never inside a call.
#pragma once

#include <chrono>
#include <cstdint>
#include <optional>
#include <string>
#include <vector>

#include "platform/async/task.h"
#include "platform/reactive/event.h"
#include "platform/services/live_ops_message.h"
#include "platform/services/typed_parameters.h"

namespace platform {

struct LiveOpsConfiguration {
  std::string GameId;
  std::string GameToken;
  bool AllowsPersonalData = false;
  bool LogsOnlyWarnings = false;
  std::chrono::seconds NetworkTimeout{};
  int MaxAttempts = 1;  // only connection errors are repeated; the pause doubles each time
  std::chrono::milliseconds Tick{};
  bool ValidatesEvents = false;
};

// The data that the service uses to choose its messages.
struct LiveOpsPlayerState {
  struct PlayerIdentifiers {
    std::string NativeId, FacebookId, GoogleId, AppleId, ExtraId1, ExtraId2, ExtraId3;
  };

  std::int32_t Level = 0;  // starting at 0
  OrderedMap<std::string, std::int64_t> Balance = {};
  PlayerIdentifiers Identifiers = {};
  TypedParameters CustomFields = {};
};

struct LiveOpsEvent {
  enum class Kind : std::int32_t { Custom, LevelUp, Payment, Progression, InAppClose, SocialConnect };
  struct PaymentData {
    std::string ProductId;
    double Spent = 0;
    std::string Currency;
  };

  Kind Is = Kind::Custom;
  std::string Name = {};  // only for custom events
  std::optional<PaymentData> Payment = {};
  TypedParameters Parameters = {};
};
constexpr auto ValuesOf(LiveOpsEvent::Kind) {
  using enum LiveOpsEvent::Kind;
  return Enumeration<Custom, LevelUp, Payment, Progression, InAppClose, SocialConnect>;
}

enum class LiveOpsStatus : std::int32_t {
  Success,
  ConnectionError,
  ProtocolError,
  DataProcessingError,
  Failure,
  Cancelled
};
constexpr auto ValuesOf(LiveOpsStatus) {
  using enum LiveOpsStatus;
  return Enumeration<Success, ConnectionError, ProtocolError, DataProcessingError, Failure, Cancelled>;
}

struct LiveOpsResponse {
  LiveOpsStatus Status = LiveOpsStatus::Success;
  std::string Error = {};

  bool IsSuccessful() const { return Status == LiveOpsStatus::Success; }
};

template <class T>
struct LiveOpsAnswer : LiveOpsResponse {
  T Data = {};
};

struct LiveOpsCommand {
  enum class Kind : std::int32_t { Other, RemovedInboxMessages, NewResource, ReloadPeerToPeer, PlayerStateChanged };

  std::string Uuid;
  Kind Is = Kind::Other;
  std::vector<std::string> RemovedUuids = {};
};
constexpr auto ValuesOf(LiveOpsCommand::Kind) {
  using enum LiveOpsCommand::Kind;
  return Enumeration<Other, RemovedInboxMessages, NewResource, ReloadPeerToPeer, PlayerStateChanged>;
}

class ILiveOps {
 public:
  virtual ~ILiveOps() = default;

  virtual std::string Version() const = 0;
  virtual Task<> Initialize(LiveOpsConfiguration configuration) = 0;
  // With validation, messages without the service's signature are dropped.
  virtual Task<> InitializeMessaging(bool validatesMessages) = 0;
  virtual void SetPlayerId(std::string playerId) = 0;
  virtual void SetLanguage(std::string languageCode) = 0;
  // Returns the state that was sent last. Absent if none was ever sent.
  virtual Task<LiveOpsAnswer<std::optional<LiveOpsPlayerState>>> GetPlayerState() = 0;

  // One of the two events is raised before the task ends.
  virtual Task<> StartSession(std::optional<LiveOpsPlayerState> state) = 0;
  Event<const LiveOpsResponse&> SessionStarted;
  Event<const LiveOpsResponse&> SessionStartFailed;

  // Also works before the service is initialised.
  virtual void SendEvent(const LiveOpsEvent& event, const std::optional<LiveOpsPlayerState>& state) = 0;
  virtual bool SupportsCurrency(std::string_view isoCode) const = 0;

  virtual Task<LiveOpsAnswer<std::vector<LiveOpsMessage>>> GetInboxMessages() = 0;
  virtual Task<LiveOpsResponse> DeleteInboxMessage(std::string uuid) = 0;
  // Stores the message's custom parameters in the service.
  virtual Task<LiveOpsResponse> UpdateInboxMessage(LiveOpsMessage message) = 0;
  Event<const std::vector<LiveOpsMessage>&> MessagesReceived;
  Event<const LiveOpsCommand&> CommandReceived;
};

}  // namespace platform
