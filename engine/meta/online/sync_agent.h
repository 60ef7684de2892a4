// Sends messages to the server in the background. Requests don't send them directly: they add them to a backlog in the
// store. A loop sends one at a time, and repeats this until the message has arrived, even after a restart. What the
// server has to tell the player waits in a second backlog for the next answer to the client.
#pragma once

#include <cstdint>
#include <optional>
#include <utility>
#include <vector>

#include "engine/foundations/mediator.h"
#include "engine/foundations/past.h"
#include "platform/core/described.h"

namespace platform {
class MainLoop;
}

namespace engine {

class IDebug;
class IGameDataAccess;
class INotification;
class ITimeUtils;
class RestClient;

struct ClientServerSyncResult {
  bool WasSuccessfullyProcessed = false;  // if false, it is tried again later
  std::vector<platform::Ref<INotification>> Notifications = {};
};

using IBacklogRequest = IMediatorRequest<ClientServerSyncResult>;

class ClientServerBacklogRequestModel final : public platform::Object {
 public:
  platform::Ref<const IBacklogRequest> Request;
  Past<platform::DateTime> RequestTime;
  std::int32_t FailedAttempts = 0;
  Past<platform::DateTime> LastAttemptTime;

  void IncrementFailedAttempts(const ITimeUtils& timeProvider);
  // The next attempt may start after this time. Each failure makes the wait longer.
  platform::DateTime EndOfBackOff() const;

  static void Describe(platform::Description<ClientServerBacklogRequestModel>& type);
};

class ClientServerSyncAgent {
 public:
  ClientServerSyncAgent(IDebug& debug, const ITimeUtils& timeUtils, MediatorService& mediator,
                        IGameDataAccess& dataAccess, platform::MainLoop& loop, const RestClient& server)
      : _debug(debug),
        _timeUtils(timeUtils),
        _mediator(mediator),
        _dataAccess(dataAccess),
        _loop(loop),
        _server(server) {}
  // Ends the loop. A request that is being sent stays in the backlog.
  ~ClientServerSyncAgent() { _closing.Cancel(); }

  void AddRequest(platform::Ref<const IBacklogRequest> request);

  // Does nothing if the loop is running, or if there is no server.
  void StartService();

  // Sends new requests at once instead of in one of the next frames, because a game that was put away runs none.
  void SendNow() { std::exchange(_idling, platform::CancellationSource()).Cancel(); }

 private:
  using Entry = platform::Ref<ClientServerBacklogRequestModel>;
  using Notifications = std::vector<platform::Ref<INotification>>;

  platform::Task<> ProcessRequestsAsync(platform::CancellationToken closing);
  platform::Task<> IdleUntil(platform::DateTime time, platform::CancellationToken closing);
  // Returns the server's notifications, or nothing if the request was not processed.
  platform::Task<std::optional<Notifications>> TrySend(platform::Ref<const IBacklogRequest> request,
                                                       platform::CancellationToken closing);
  void MoveToBack(const Entry& head);

  IDebug& _debug;
  const ITimeUtils& _timeUtils;
  MediatorService& _mediator;
  IGameDataAccess& _dataAccess;
  platform::MainLoop& _loop;
  const RestClient& _server;
  platform::CancellationSource _closing;
  platform::CancellationSource _idling;  // ends the wait for new requests
  platform::Task<> _processing = platform::Task<>::CompletedTask();
  bool _hasNewRequest = false;
};

}  // namespace engine
