#include "client/ui/tiles/worth.h"

#include "client/infra/content/assets/entity_assets.h"
#include "engine/config/tutorial/tutorial_config.h"
#include "engine/model/context/context_providers.h"
#include "engine/model/entity/metadata_references.h"

namespace client {

std::optional<engine::Worth> WorthBeforeSpin(const engine::GameContextProvider& context, const IBaseEntityAsset& asset,
                                             bool isUpgraded, std::optional<std::int32_t> count,
                                             std::optional<platform::Guid> boosterId) {
  const auto symbol = platform::As<const SymbolAsset>(asset);
  if (!symbol) return engine::Worth();
  if (symbol->HasRandomWorth()) return std::nullopt;
  try {
    return engine::WorthInNextSpin(context.GetGameContext(nullptr, nullptr), symbol->Data(), isUpgraded, count,
                                   boosterId);
  } catch (const platform::Exception&) {
    return std::nullopt;
  }
}

std::optional<std::int64_t> GainBeforeSpin(const engine::GameContextProvider& contexts, const IBaseEntityAsset& asset,
                                           bool isUpgraded, std::optional<platform::Guid> boosterId) {
  const engine::IGameContext& context = contexts.GetGameContext(nullptr, nullptr);
  const auto symbol = platform::As<const SymbolAsset>(asset);
  if (!symbol || !symbol->Data().AppearsInPicker || !context.Game() || engine::IsNextBoardLaidOut(context)) return {};
  return engine::MeanGainInNextSpin(context, engine::SymbolMetadataReferences(asset.Id(), boosterId, isUpgraded));
}

}  // namespace client
