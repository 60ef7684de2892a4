/*
 * Derives the game's time from the device's clock and a stored offset, and consults the server's
 * cached time where the device alone shouldn't decide.
 */
#include "client/infra/time/client_time_provider.h"

#include <algorithm>
#include <limits>

#include "client/utils/data/json_pref_fields.h"
#include "client/utils/time/remote_time.h"
#include "platform/async/application.h"

namespace client {

namespace {

StructPlayerPrefField<platform::TimeSpan> StoredOffset() {
  return StructPlayerPrefField<platform::TimeSpan>(OfDevice("ClientTimeProviderOffset"));
}

}  // namespace

ClientTimeProvider::ClientTimeProvider(engine::IDebug& debug)
    : ITimeUtils(debug), _loop(platform::Application::Loop()), _offset(StoredOffset().Value()) {}

platform::DateTime ClientTimeProvider::GetDeviceUtcDateTime() const { return _loop.UtcNow(); }

bool ClientTimeProvider::IsSurelyOver(platform::DateTime end) const {
  // If there is a server, its time must have passed the end, too. While that time is unknown, the
  // comparison is false and nothing counts as surely over.
  return ITimeUtils::IsSurelyOver(end) && (!RemoteTime::HasServer() || end < RemoteTime::GetCachedRemoteTime());
}

std::optional<platform::DateTime> ClientTimeProvider::StartOfFuture() const {
  const platform::DateTime now = GetCurrentUtcDateTime();
  if (!RemoteTime::HasServer()) return now;
  const auto remote = RemoteTime::GetCachedRemoteTime();
  // Takes the later clock: with no offset, 12:00 here and 12:05 on the server give 12:05.
  return remote ? std::optional(std::max(now, *remote + _offset)) : std::nullopt;
}

std::int32_t ClientTimeProvider::GetRemainingSeconds(platform::DateTime until) const {
  using Limits = std::numeric_limits<std::int32_t>;
  // The division cuts towards zero, so 1.9 seconds give 1 and half a second past the end gives 0.
  const std::int64_t seconds = (until - GetCurrentUtcDateTime()).Ticks() / platform::TimeSpan::TicksPerSecond;
  return static_cast<std::int32_t>(std::clamp<std::int64_t>(seconds, Limits::min(), Limits::max()));
}

void ClientTimeProvider::SetLocalOffset(platform::TimeSpan offset) {
  StoredOffset().Set(offset);
  _offset = offset;
}

}  // namespace client
