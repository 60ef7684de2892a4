#include "tests/content/cards/card_bench.h"

#include <fmt/ranges.h>

#include <ranges>

#include "engine/config/worlds/stage.h"
#include "engine/config/worlds/world.h"

namespace engine::cards {

void CompareWithTheMachine(std::span<const Story> stories) {
  for (const Story& story : stories) {
    SCOPED_TRACE(story.Row);
    std::vector<std::string> names;
    for (const auto part : std::views::split(story.Row, std::string_view(", ")))
      names.emplace_back(part.begin(), part.end());
    CardBench bench({static_cast<std::int32_t>(names.size()), 1});
    if (story.IsLowest) bench.Fate.Drawn = Fate::Lowest;
    bench.Stake = story.Stake;
    // Some items depend on the toll. It is fixed here, because the toll in content changes with the game's balance.
    constexpr float toldToll = 46.5f;  // is cut to a whole number
    const float ownToll = static_cast<float>(GetStageMetadata(bench.Context())->Cost);
    bench.Game->ActiveModifiers.NumericModifiers().ChangeModifierValue(NumericParameterType::StageCurrencyCost,
                                                                       toldToll / ownToll - 1);
    const auto& content = bench.Get<GameMetadataController>();
    for (std::int32_t x = 0; x < std::ssize(names); ++x) {
      std::string& name = names[static_cast<std::size_t>(x)];
      const bool isUpgraded = name.ends_with('^'), isBoosted = name.ends_with('*');
      if (isUpgraded || isBoosted) name.pop_back();
      if (name == "-") continue;
      const auto type = platform::As<const SymbolEntityMetadata>(content.GetAnyEntityById(bench.IdOf(name)));
      const auto booster = isBoosted ? std::optional(bench.BoosterOf("pressed_flower")) : std::nullopt;
      bench.Place({x, 0}, *type).References = SymbolMetadataReferences(type->Id, booster, isUpgraded);
    }
    if (!story.Relic.empty()) bench.Carry(story.Relic, story.Level - 1);
    for (IEntityDecorator& item : bench.Board().CurrentEntities()) {
      item.TryActivate(ComponentLifecycleType::OnCreated, bench.ContextOf(item, item));
    }
    Gains paid = story.Paid;
    const auto toll = GetStageMetadata(bench.Context())->GetModifiedCost(bench.Context());
    if (story.IsAFifthPaid) paid.back() += (toll + 4) / 5;
    Gains earned;
    while (earned.size() < paid.size()) {
      earned.push_back(bench.Spin());
      bench.Game->StageData.Balance += earned.back() * story.Stake;
    }
    EXPECT_EQ(earned, paid);
    std::vector<std::string> owned;
    for (const Symbol& symbol : bench.Game->Inventory.GetSymbols()) {
      owned.push_back(content.GetAnyEntityById(symbol.TypeId())->Name + (symbol.References.BoosterId() ? "*" : ""));
    }
    std::ranges::sort(owned);
    EXPECT_EQ(fmt::format("{}", fmt::join(owned, ", ")), story.Owned);
  }
}

}  // namespace engine::cards
