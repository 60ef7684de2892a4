// Content's sets of modifiers alternate daily. The lobby and the run both use this class, so they always agree.
#pragma once

#include "engine/contracts/tournament.h"

namespace engine {

class GameMetadataController;

class TournamentModifierProvider final : public ITournamentModifierProvider {
 public:
  explicit TournamentModifierProvider(const GameMetadataController& content) : _content(content) {}

  const TournamentModifiersConfig& GetTournamentModifiers(platform::DateTime tournamentStartingDate) const override;

 private:
  const GameMetadataController& _content;
};

}  // namespace engine
