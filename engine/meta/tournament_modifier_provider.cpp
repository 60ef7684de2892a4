/*
 * Chooses a set from the starting date and the number of sets alone.
 */
#include "engine/meta/tournament_modifier_provider.h"

#include "engine/config/game_metadata_controller.h"
#include "engine/config/online/tournament_config.h"
#include "platform/core/exception.h"

namespace engine {

const TournamentModifiersConfig& TournamentModifierProvider::GetTournamentModifiers(
    platform::DateTime tournamentStartingDate) const {
  const auto& sets = _content.TournamentConfig().TournamentGlobalMetadata.DailyModifiers;
  // Without this check, the modulo below would divide by zero.
  if (sets.empty()) throw platform::Exception("The tournament has no daily modifiers");
  const auto day = static_cast<std::size_t>((tournamentStartingDate - platform::DateTime()).Days());
  // With 3 sets, day 7 gives set 1 and day 9 gives set 0.
  return sets[day % sets.size()];
}

}  // namespace engine
