// The analytics session: a period of play. It ends with a pause of the game or after ten idle minutes.
#pragma once

#include <cstdint>

namespace client {

class IAnalyticsSessionManagerV2 {
 public:
  virtual ~IAnalyticsSessionManagerV2() = default;

  virtual std::int64_t SessionDurationInSeconds() = 0;
  // A random id. It is drawn when it is first needed in a session.
  virtual std::int64_t SessionId() = 0;
  // Calendar days since the player was created. -1 if there is no player yet.
  virtual std::int64_t Retention() const = 0;
  // To be called before each spin is requested.
  virtual void AddSpin(bool isTournamentSpin) = 0;
};

}  // namespace client
