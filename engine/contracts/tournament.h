// The interface of tournaments for runs.
#pragma once

#include "platform/core/date_time.h"

namespace engine {

struct TournamentModifiersConfig;

class ITournamentModifierProvider {
 public:
  virtual ~ITournamentModifierProvider() = default;

  // The modifiers are the same for all players whose tournament starts on that day. Throws if content has no sets of
  // modifiers.
  virtual const TournamentModifiersConfig& GetTournamentModifiers(platform::DateTime tournamentStartingDate) const = 0;
};

}  // namespace engine
