#include "client/screens/run_end/lesson.h"

#include <fmt/format.h>
#include <fmt/ranges.h>

#include <algorithm>

#include "client/infra/content/assets/config_assets.h"
#include "client/infra/content/assets/entity_assets.h"
#include "client/infra/content/resource_provider.h"
#include "client/ui/text/currency.h"
#include "client/ui/text/terms/term.h"
#include "engine/api/forecast.h"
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
constexpr Term Unspent{"RunEnd/Unspent"};
constexpr Term UnspentRerolls{"RunEnd/Unspent Rerolls"};
constexpr Term UnspentRemovals{"RunEnd/Unspent Removals"};
constexpr Term UnspentMarks{"RunEnd/Unspent Marks"};

std::string CauseOf(const engine::Hindsight& lost, const engine::GameContext& context,
                    const VarnholdResourceProvider& resources) {
  switch (lost.Greatest) {
    case engine::Setback::Curse: {
      const SymbolAsset& curse = *resources.GetSymbol(lost.Curse);
      return LostToCurse(curse.Name(), Roughly(lost.Cost)) + " " + curse.TranslatedInfo();
    }
    case engine::Setback::Surplus:
      return LostToSurplus(lost.Surplus, Roughly(lost.Cost));
    case engine::Setback::BadLuck:
      return LostToBadLuck();
    case engine::Setback::Weakness:
      break;
  }
  const engine::Toll toll = engine::GetToll(context, context.Game()->StageData.StageMetaDataIndex);
  return LostToWeakness(toll.Coins / std::max(toll.Spins, 1), lost.AverageSpin);
}

// What might have helped. Marks that no stall sells anything for are none of it.
std::string UnspentOf(const engine::Inventory& satchel, std::int32_t lowestPrice) {
  std::vector<std::string> left;
  if (satchel.RerollTokens > 0) left.push_back(UnspentRerolls(satchel.RerollTokens));
  if (satchel.RemoveTokens > 0) left.push_back(UnspentRemovals(satchel.RemoveTokens));
  if (satchel.InGameCurrencyAmount >= lowestPrice) left.push_back(UnspentMarks(satchel.InGameCurrencyAmount));
  return left.empty() ? "" : Unspent(fmt::format("{}", fmt::join(left, ", ")));
}

}  // namespace

std::string LessonOfDefeat(const engine::GameContextProvider& contexts, const VarnholdResourceProvider& resources) {
  const engine::GameContext context = contexts.GetGameContext(nullptr, nullptr);
  const auto isCurse = [&resources](const platform::Guid& symbol) { return resources.GetSymbol(symbol)->IsCurse(); };
  const std::optional<engine::Hindsight> lost = engine::LookBack(context, isCurse);
  const std::string unspent =
      UnspentOf(context.Game()->Inventory, resources.GetGameConfig().Data().InGameShopConfig->LowestPrice());
  if (!lost) return unspent;
  return CauseOf(*lost, context, resources) + (unspent.empty() ? "" : "\n" + unspent);
}

}  // namespace client
