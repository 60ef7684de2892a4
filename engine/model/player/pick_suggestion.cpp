/*
 * Lists the three constants of the pick suggestion under fixed names; their default values are set
 * in the struct itself.
 */
#include "engine/model/player/pick_suggestion.h"

#include "platform/description.h"

namespace engine {

void EntityPickSuggestionConfig::Describe(platform::Description<EntityPickSuggestionConfig>& type) {
  type.Named("Varnhold.Core.Data.Game.Meta.Data.EntityPickSuggestionConfig", "Varnhold.Core.Data")
      .Member<&EntityPickSuggestionConfig::MinSkipPower>("MinSkipPower")
      .Member<&EntityPickSuggestionConfig::SkipInitialAmount>("SkipInitialAmount")
      .Member<&EntityPickSuggestionConfig::SkipGrowthRate>("SkipGrowthRate");
}

}  // namespace engine
