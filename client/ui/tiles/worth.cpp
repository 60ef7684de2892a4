#include "client/ui/tiles/worth.h"

#include "client/infra/content/assets/entity_assets.h"
#include "engine/model/context/context_providers.h"

namespace client {

std::optional<std::int32_t> WorthBeforeSpin(const engine::GameContextProvider& context, const IBaseEntityAsset& asset,
                                            bool isUpgraded) {
  const auto symbol = platform::As<const SymbolAsset>(asset);
  if (symbol && symbol->HasRandomWorth()) return std::nullopt;
  try {
    return asset.BaseWorth(engine::ContextOnEntity(context.GetGameContext(nullptr, nullptr), asset.EntityMetadata()),
                           isUpgraded);
  } catch (const platform::Exception&) {
    return std::nullopt;
  }
}

}  // namespace client
