#include "client/screens/run_end/lesson.h"

#include "client/infra/content/assets/config_assets.h"
#include "client/infra/content/assets/entity_assets.h"
#include "client/infra/content/resource_provider.h"
#include "client/ui/text/currency.h"
#include "client/ui/text/terms/term.h"
#include "engine/api/hindsight.h"
#include "engine/config/game_config.h"
#include "engine/config/run/in_game_shop_config.h"
#include "engine/model/context/context_providers.h"
#include "engine/model/run/game.h"

namespace client {

namespace {

constexpr Term LostToCurse{"RunEnd/Lost To Curse"};
constexpr Term LostToSurplus{"RunEnd/Lost To Surplus"};
constexpr Term LostToBadLuck{"RunEnd/Lost To Bad Luck"};
constexpr Term LostToWeakness{"RunEnd/Lost To Weakness"};
constexpr Term UnspentRerolls{"RunEnd/Unspent Rerolls"};
constexpr Term UnspentRemovals{"RunEnd/Unspent Removals"};
constexpr Term UnspentMarks{"RunEnd/Unspent Marks"};

// What might have helped a satchel that was too weak. Marks that no stall sells anything for are none of it.
std::string AdviceOnUnspent(const engine::Inventory& satchel, std::int32_t lowestPrice) {
  if (satchel.RerollTokens > 0) return UnspentRerolls(satchel.RerollTokens);
  if (satchel.InGameCurrencyAmount >= lowestPrice) return UnspentMarks(satchel.InGameCurrencyAmount);
  if (satchel.RemoveTokens > 0) return UnspentRemovals(satchel.RemoveTokens);
  return "";
}

}  // namespace

std::string LessonOfDefeat(const engine::GameContextProvider& contexts, const VarnholdResourceProvider& resources) {
  const engine::GameContext context = contexts.GetGameContext(nullptr, nullptr);
  const auto isCurse = [&resources](const platform::Guid& symbol) { return resources.GetSymbol(symbol)->IsCurse(); };
  const std::optional<engine::Hindsight> lost = engine::LookBack(context, isCurse);
  if (lost && lost->Greatest == engine::Setback::Curse) {
    const SymbolAsset& curse = *resources.GetSymbol(lost->Curse);
    return LostToCurse(curse.Name(), Roughly(lost->Cost)) + " " + curse.TranslatedInfo();
  }
  if (lost && lost->Greatest == engine::Setback::Surplus) return LostToSurplus(lost->Surplus, Roughly(lost->Cost));

  const std::int32_t lowestPrice = resources.GetGameConfig().Data().InGameShopConfig->LowestPrice();
  const std::string unspent = AdviceOnUnspent(context.Game()->Inventory, lowestPrice);
  if (!unspent.empty() || !lost) return unspent;
  return lost->Greatest == engine::Setback::BadLuck ? LostToBadLuck() : LostToWeakness();
}

}  // namespace client
