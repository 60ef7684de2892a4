#include "engine/meta/online/sync_agent.h"

#include <fmt/format.h>

#include <algorithm>

#include "engine/foundations/debug.h"
#include "engine/foundations/time_utils.h"
#include "engine/meta/online/rest_client.h"
#include "engine/model/data_access/game_data_access.h"
#include "engine/model/notifications/notification.h"
#include "platform/async/main_loop.h"
#include "platform/async/task_extensions.h"
#include "platform/async/time_limit.h"
#include "platform/core/description.h"
#include "platform/core/type_name.h"

namespace engine {

using platform::CancellationToken;
using platform::DateTime;
using platform::Ref;
using platform::Task;

namespace {

constexpr std::chrono::seconds SendTimeLimit{5};
constexpr std::chrono::seconds IdlePause{1};
// The limit exists because each entry that moves is written to the device, and weeks without a connection make the
// backlog long.
constexpr std::uint32_t EntriesPerFrame = 8;
constexpr int BackOffInSeconds[] = {1, 2, 4, 8, 16};

}  // namespace

void ClientServerBacklogRequestModel::IncrementFailedAttempts(const ITimeUtils& timeProvider) {
  LastAttemptTime = timeProvider.GetCurrentUtcDateTime();
  ++FailedAttempts;
}

DateTime ClientServerBacklogRequestModel::EndOfBackOff() const {
  return LastAttemptTime.AddSeconds(BackOffInSeconds[std::clamp(FailedAttempts, 0, 4)]);
}

void ClientServerBacklogRequestModel::Describe(platform::Description<ClientServerBacklogRequestModel>& type) {
  type.Named("Varnhold.Core.Data.Game.Meta.Data.ClientServerBacklogRequestModel", "Varnhold.Core.Data")
      .Member<&ClientServerBacklogRequestModel::Request>("Request")
      .Member<&ClientServerBacklogRequestModel::RequestTime>("RequestTime")
      .Member<&ClientServerBacklogRequestModel::FailedAttempts>("FailedAttempts")
      .Member<&ClientServerBacklogRequestModel::LastAttemptTime>("LastAttemptTime");
}

void ClientServerSyncAgent::AddRequest(Ref<const IBacklogRequest> request) {
  const auto entry = platform::Make<ClientServerBacklogRequestModel>();
  entry->Request = std::move(request);
  entry->RequestTime = _timeUtils.GetCurrentUtcDateTime();
  _dataAccess.EnqueueClientServerSyncBacklog(entry);
  _hasNewRequest = true;
}

void ClientServerSyncAgent::StartService() {
  if (_server.HasServer() && _processing.IsCompleted()) _processing = ProcessRequestsAsync(_closing.Token());
}

Task<> ClientServerSyncAgent::ProcessRequestsAsync(CancellationToken closing) {
  // The first entry that was skipped since the last one was sent. When it comes up again, all entries have been
  // checked.
  Entry firstWaiting;
  DateTime nextDue = DateTime::Max();

  for (std::uint32_t step = 1;; ++step) {
    if (step % EntriesPerFrame == 0) co_await _loop.NextFrame(closing);
    if (!firstWaiting) {
      _hasNewRequest = false;
      nextDue = DateTime::Max();
    }
    const Entry entry = _dataAccess.TryPeekClientServerSyncBacklog();
    if (entry) EndFutureOfPast(*entry, _timeUtils.GetCurrentUtcDateTime());
    if (!entry || entry == firstWaiting) {
      co_await IdleUntil(nextDue, closing);
      firstWaiting = nullptr;
      step = 0;
    } else if (!entry->Request) {
      _debug.Log("ClientServerSyncAgent: Dropped a stored request that cannot be read", DebugMessageType::Error);
      _dataAccess.TryDequeueClientServerSyncBacklog();
    } else if (entry->EndOfBackOff() >= _timeUtils.GetCurrentUtcDateTime()) {
      if (!firstWaiting) firstWaiting = entry;
      nextDue = std::min(nextDue, entry->EndOfBackOff());
      MoveToBack(entry);
    } else {
      firstWaiting = nullptr;
      const std::optional<Notifications> answer = co_await TrySend(entry->Request, closing);
      // Another player may have taken over the device meanwhile, which replaces the backlog.
      if (_dataAccess.TryPeekClientServerSyncBacklog() != entry) continue;
      if (answer) {
        for (const Ref<INotification>& notification : *answer) _dataAccess.EnqueueNotificationToBacklog(notification);
        _dataAccess.TryDequeueClientServerSyncBacklog();
      } else {
        entry->IncrementFailedAttempts(_timeUtils);
        MoveToBack(entry);
      }
    }
  }
}

// Waits at most as long as the longest back-off, because the device's clock may be set back meanwhile.
Task<> ClientServerSyncAgent::IdleUntil(DateTime time, CancellationToken closing) {
  for (int seconds = 0; seconds <= BackOffInSeconds[4]; ++seconds) {
    const CancellationToken sendNow = _idling.Token();
    co_await platform::IgnoreCancellation(platform::AbandonOn(_loop.Delay(IdlePause, closing), sendNow), sendNow);
    if (_hasNewRequest || _timeUtils.GetCurrentUtcDateTime() > time) co_return;
  }
}

Task<std::optional<ClientServerSyncAgent::Notifications>> ClientServerSyncAgent::TrySend(
    Ref<const IBacklogRequest> request, CancellationToken closing) {
  const platform::TimeLimit limit(_loop, SendTimeLimit, closing);
  const Task<ClientServerSyncResult> sending = _mediator.Send(request, limit.Token());
  co_await sending.End();
  closing.ThrowIfCancelled();  // a handler that ignores its token may end later than this agent
  if (sending.IsCancelled()) co_return std::nullopt;
  try {
    const ClientServerSyncResult& result = sending.Result();
    co_return result.WasSuccessfullyProcessed ? std::optional(result.Notifications) : std::nullopt;
  } catch (...) {
    const IBacklogRequest& failed = *request;
    _debug.Log(fmt::format("ClientServerSyncAgent: Exception while executing request of type{} : {}",
                           platform::ShortTypeName(typeid(failed)), platform::DescribeCurrentException()),
               DebugMessageType::Error);
    co_return std::nullopt;
  }
}

// Adds before it removes, so that if the program ends in between, the request is sent twice instead of being lost.
void ClientServerSyncAgent::MoveToBack(const Entry& head) {
  _dataAccess.EnqueueClientServerSyncBacklog(head);
  _dataAccess.TryDequeueClientServerSyncBacklog();
}

}  // namespace engine
