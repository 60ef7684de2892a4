#include "engine/module.h"
#include "engine/config/entities/booster_metadata.h"
#include "engine/config/entities/relic_metadata.h"
#include "engine/config/entities/symbol_metadata.h"
#include "engine/config/game_config.h"
#include "engine/config/hero_metadata.h"
#include "engine/config/worlds/stage.h"
#include "engine/config/worlds/world.h"
#include "platform/description.h"

namespace engine {

void RegisterConfigTypes() {
  platform::RegisterTypes<GameConfigMetadata, HeroMetadata>();
  // Worlds
  platform::RegisterTypes<WorldMetadata, TournamentWorldMetadata, StageMetadata, ChallengeStageMetadata,
                          StageMilestoneMetadata>();
  // Entities
  platform::RegisterTypes<SymbolEntityMetadata, AdditiveUpgradeSymbolComponent, ReplacingUpgradeSymbolComponent,
                          EntityBoosterMetadata, RelicEntityMetadata, IntRelicParameter, FloatRelicParameter,
                          IntSetRelicParameter, EntityGuidRelicParameter, EntityGroupGuidRelicParameter>();
}

}  // namespace engine
