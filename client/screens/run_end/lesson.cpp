#include "client/screens/run_end/lesson.h"

#include <algorithm>

#include "client/infra/content/assets/entity_assets.h"
#include "client/infra/content/resource_provider.h"
#include "client/ui/text/currency.h"
#include "client/ui/text/terms/term.h"
#include "engine/api/forecast.h"
#include "engine/api/hindsight.h"
#include "engine/model/context/context_providers.h"
#include "engine/model/run/game.h"

namespace client {

namespace {

constexpr Term LostToCurse{"RunEnd/Lost To Curse"};
constexpr Term LostToSurplus{"RunEnd/Lost To Surplus"};
constexpr Term LostToBadLuck{"RunEnd/Lost To Bad Luck"};
constexpr Term LostToWeakness{"RunEnd/Lost To Weakness"};
constexpr Term RerollsLeft{"RunEnd/Rerolls Left"};

}  // namespace

std::string LessonOfDefeat(const engine::GameContextProvider& contexts, const VarnholdResourceProvider& resources) {
  const engine::GameContext context = contexts.GetGameContext(nullptr, nullptr);
  const auto isCurse = [&resources](const platform::Guid& symbol) { return resources.GetSymbol(symbol)->IsCurse(); };
  const std::optional<engine::Hindsight> lost = engine::LookBack(context, isCurse);
  if (!lost) return "";
  switch (lost->Greatest) {
    case engine::Setback::Curse: {
      const SymbolAsset& curse = *resources.GetSymbol(lost->Curse);
      return LostToCurse(curse.Name(), Roughly(lost->Cost)) + " " + curse.TranslatedInfo();
    }
    case engine::Setback::Surplus:
      return LostToSurplus(lost->Surplus, Roughly(lost->Cost));
    case engine::Setback::BadLuck:
      return LostToBadLuck();
    case engine::Setback::Weakness:
      break;
  }
  constexpr std::int32_t Plenty = 5;
  const std::int32_t rerolls = context.Game()->Inventory.RerollTokens;
  const engine::Toll toll = engine::GetToll(context, context.Game()->StageData.StageMetaDataIndex);
  return LostToWeakness(Roughly(toll.Coins / std::max(toll.Spins, 1)), Roughly(lost->AverageSpin)) +
         (rerolls >= Plenty ? " " + RerollsLeft(rerolls) : "");
}

}  // namespace client
