/*
 * Describes the configuration record by a single number, so its parts are not reached through this
 * description, and its check accepts whatever values the record holds.
 */
#include "engine/config/game_config.h"

#include "platform/description.h"

namespace engine {

GameConfigMetadata::GameConfigMetadata() = default;

void GameConfigMetadata::AssertSetupValidity(IAssertTool&, IGameContainer&,
                                             platform::Ptr<const platform::Object>) const {}

void GameConfigMetadata::Describe(platform::Description<GameConfigMetadata>& type) {
  type.Named("Varnhold.Core.Data.Metadata.GameConfigMetadata", "Varnhold.Core.Data");
  type.Member<&GameConfigMetadata::MidRunShopTokensPerSpinRemaining>("MidRunShopTokensPerSpinRemaining");
}

}  // namespace engine
