/*
 * Asks an asset for its base worth in the current context, and turns the cases where no number can
 * be given yet into an absent value.
 */
#include "client/ui/tiles/worth.h"

#include "client/infra/content/assets/entity_assets.h"
#include "engine/model/context/context_providers.h"

namespace client {

std::optional<std::int32_t> WorthBeforeSpin(const engine::GameContextProvider& context, const IBaseEntityAsset& asset,
                                            bool isUpgraded) {
  const engine::GameContext run = context.GetGameContext(nullptr, nullptr);
  const auto symbol = platform::As<const SymbolAsset>(asset);
  // Random worth is refused even during a run; a symbol that goes by the toll is refused only
  // while there is no game.
  if (symbol && (symbol->HasRandomWorth() || (!run.Game() && symbol->GoesByTheToll()))) return std::nullopt;
  try {
    return asset.BaseWorth(engine::ContextOnEntity(run, asset.EntityMetadata()), isUpgraded);
  } catch (const platform::Exception&) {
    return std::nullopt;
  }
}

}  // namespace client
