#include "client/run/stage/spin_news.h"

#include <fmt/ranges.h>

#include <ranges>

#include "client/infra/content/assets/entity_assets.h"
#include "client/integration/mirrors/spin_context.h"
#include "client/ui/text/terms/term.h"

namespace client {

using engine::RarityType;
using platform::Ptr;
using platform::Ref;

namespace {

constexpr Term GoneForGood{"Picker/Modifiers/Gone"};
constexpr Term Became{"Picker/Modifiers/Became"};
constexpr Term Lost{"Picker/Modifiers/Lost"};
constexpr Term Come{"Picker/Modifiers/Come"};

// With the picture of the last.
void TellOfAll(std::vector<SpinNews>& news, const Term& sentence, const std::vector<Ptr<const SymbolAsset>>& symbols) {
  if (symbols.empty()) return;
  constexpr std::size_t MostNames = 3;
  const auto nameOf = [](const auto symbol) { return symbol->Name(); };
  std::string names =
      fmt::format("{}", fmt::join(symbols | std::views::take(MostNames) | std::views::transform(nameOf), ", "));
  if (symbols.size() > MostNames) names += fmt::format(" +{}", symbols.size() - MostNames);
  news.push_back({sentence(names), symbols.back()->Sprite()});
}

}  // namespace

std::vector<SpinNews> NewsOfSpin(const SpinContext& run) {
  std::vector<SpinNews> news;
  for (const auto& [id, former] : run.FormerSymbols()) {
    const Ref<const SymbolInstance> now = run.GetSymbol(id);
    if (!now || now->Asset.Rarity() < RarityType::Rare) continue;
    news.push_back({Became(former->Asset.Name(), now->Asset.Name()), now->Asset.Sprite()});
  }
  std::vector<Ptr<const SymbolAsset>> lost, come;
  for (const auto& [id, symbol] : run.DestroyedSymbols()) {
    const SymbolAsset& asset = symbol->Asset;
    if (asset.IsCurse()) continue;
    if (asset.VisualData().AwaitDestroyAnimation) {
      news.push_back({GoneForGood(asset.Name()), asset.Sprite()});
    } else if ((asset.Rarity() >= RarityType::Rare || symbol->Counter > 0) && run.DestroyerOf(id).value_or(id) != id) {
      const std::optional<engine::InstanceId> merged = run.MergedInto(id);
      const Ref<const SymbolInstance> result = merged ? run.GetSymbol(*merged) : nullptr;
      if (result) {
        news.push_back({Became(asset.Name(), result->Asset.Name()), result->Asset.Sprite()});
      } else {
        lost.push_back(&asset);
      }
    }
  }
  for (const engine::InstanceId id : run.SymbolsWithoutRoom()) {
    const Ref<const SymbolInstance> symbol = run.GetSymbol(id);
    if (symbol && symbol->Asset.Rarity() >= RarityType::Rare) come.push_back(&symbol->Asset);
  }
  TellOfAll(news, Come, come);
  TellOfAll(news, Lost, lost);
  return news;
}

}  // namespace client
