#include "engine/module.h"
#include "engine/model/entity/component_controller.h"
#include "engine/model/entity/entity.h"
#include "engine/model/entity/meta_components.h"
#include "engine/model/rewards/reward_dto.h"
#include "engine/model/run/game.h"
#include "platform/description.h"

namespace engine {

void RegisterModelTypes() {
  // Entities
  platform::RegisterTypes<Symbol, Relic, SymbolMetadataReferences, RelicMetadataReferences,
                          EntityGameComponentController, IdentifierWildCardComponent>();
  // Rewards
  platform::RegisterTypes<RewardDTO, ExtendedRewardDTO<platform::Guid>, ExtendedRewardDTO<platform::TimeSpan>,
                          ExtendedRewardDTO<RelicInstanceRewardData>>();
  // The run
  platform::RegisterTypes<Game>();
}

}  // namespace engine
