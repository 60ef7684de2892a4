/*
 * Lists the members of the difficulty record and of the per-run entries nested in it. Each type
 * describes itself, and GameResultHistory holds the entries.
 */
#include "engine/model/player/dynamic_difficulty.h"

#include "platform/core/description.h"

namespace engine {

void MetaDynamicDifficultyData::GameDdaData::Describe(platform::Description<GameDdaData>& type) {
  // The plus sign is how .NET writes a type that is nested in another one.
  type.Named("Varnhold.Core.Data.Game.Meta.Data.MetaDynamicDifficultyData+GameDdaData", "Varnhold.Core.Data")
      .Member<&GameDdaData::TargetToFail>("TargetToFail")
      .Member<&GameDdaData::Fail>("Fail")
      .Member<&GameDdaData::SpinAmount>("SpinAmount");
}

void MetaDynamicDifficultyData::Describe(platform::Description<MetaDynamicDifficultyData>& type) {
  type.Named("Varnhold.Core.Data.Game.Meta.Data.MetaDynamicDifficultyData", "Varnhold.Core.Data")
      .Member<&MetaDynamicDifficultyData::LastGameMddaTarget>("LastGameMddaTarget")
      .Member<&MetaDynamicDifficultyData::CurrentGameSpinCounter>("CurrentGameSpinCounter")
      .Member<&MetaDynamicDifficultyData::GameResultHistory>("GameResultHistory");
}

}  // namespace engine
