#include "client/run/stage/spin_news.h"

#include <fmt/ranges.h>

#include <ranges>

#include "client/infra/content/assets/entity_assets.h"
#include "client/integration/mirrors/spin_context.h"
#include "client/ui/text/terms/term.h"

namespace client {

using engine::RarityType;
using platform::Ref;

namespace {

constexpr Term GoneForGood{"Picker/Modifiers/Gone"};
constexpr Term Became{"Picker/Modifiers/Became"};
constexpr Term Lost{"Picker/Modifiers/Lost"};

}  // namespace

std::vector<SpinNews> NewsOfSpin(const SpinContext& run) {
  std::vector<SpinNews> news;
  for (const auto& [id, former] : run.FormerSymbols()) {
    const Ref<const SymbolInstance> now = run.GetSymbol(id);
    if (!now || now->Asset.Rarity() < RarityType::Rare) continue;
    news.push_back({Became(former->Asset.Name(), now->Asset.Name()), now->Asset.Sprite()});
  }
  std::vector<std::string> lost;
  std::string lastOfThem;
  for (const auto& [id, symbol] : run.DestroyedSymbols()) {
    const SymbolAsset& asset = symbol->Asset;
    if (asset.IsCurse()) continue;
    if (asset.VisualData().AwaitDestroyAnimation) {
      news.push_back({GoneForGood(asset.Name()), asset.Sprite()});
    } else if ((asset.Rarity() >= RarityType::Rare || symbol->Counter > 0) && run.DestroyerOf(id).value_or(id) != id) {
      lost.push_back(asset.Name());
      lastOfThem = asset.Sprite();
    }
  }
  if (lost.empty()) return news;
  constexpr std::size_t MostNames = 3;
  std::string names = fmt::format("{}", fmt::join(lost | std::views::take(MostNames), ", "));
  if (lost.size() > MostNames) names += fmt::format(" +{}", lost.size() - MostNames);
  news.push_back({Lost(names), lastOfThem});
  return news;
}

}  // namespace client
