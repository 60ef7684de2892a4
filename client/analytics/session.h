// The analytics session: a stretch of play that a pause or ten idle minutes end.
#pragma once

#include <cstdint>

namespace client {

class IAnalyticsSessionManagerV2 {
 public:
  virtual ~IAnalyticsSessionManagerV2() = default;

  virtual std::int64_t SessionDurationInSeconds() = 0;
  // Drawn when it is first asked for in a session.
  virtual std::int64_t SessionId() = 0;
  // Calendar days since the player was made; -1 until there is one.
  virtual std::int64_t Retention() const = 0;
  // Before each request to spin.
  virtual void AddSpin(bool isTournamentSpin) = 0;
};

}  // namespace client
