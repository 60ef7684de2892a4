// What a run needs to know of the tournament that it is played in.
#pragma once

#include "platform/core/date_time.h"

namespace engine {

struct TournamentModifiersConfig;

class ITournamentModifierProvider {
 public:
  virtual ~ITournamentModifierProvider() = default;

  // The same for every player whose tournament begins on that day. Throws where content has no sets of modifiers.
  virtual const TournamentModifiersConfig& GetTournamentModifiers(platform::DateTime tournamentStartingDate) const = 0;
};

}  // namespace engine
