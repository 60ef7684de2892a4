/*
 * Turns what a spin did to the player's symbols into short sentences with pictures. NewsOfSpin
 * gathers changes, arrivals, merges and losses and then puts them in order, while the functions
 * for robbers, idle symbols and absent earners give one piece of news or none. They read the
 * spin's context and change nothing in it. LostIn decides what counts as a loss, both for the news
 * and for SacrificeIn, which finds the symbol that many others were given up for.
 */
#include "client/run/stage/spin_news.h"

#include <fmt/ranges.h>

#include <algorithm>
#include <functional>
#include <iterator>
#include <ranges>

#include "client/infra/content/assets/entity_assets.h"
#include "client/infra/content/resource_provider.h"
#include "client/integration/mirrors/spin_context.h"
#include "client/run/stage/earners.h"
#include "client/ui/text/terms/term.h"
#include "engine/dto/board_dto.h"
#include "engine/dto/payments.h"
#include "engine/model/board/cell_history.h"

namespace client {

using engine::RarityType;
using platform::Ptr;
using platform::Ref;

namespace {

constexpr Term Became{"Picker/Modifiers/Became"};
constexpr Term Lost{"Picker/Modifiers/Lost"};
constexpr Term LostTo{"Picker/Modifiers/Lost To"};
constexpr Term GivenTo{"Picker/Modifiers/Given To"};
constexpr Term Come{"Picker/Modifiers/Come"};
constexpr Term AndOthers{"Picker/Modifiers/And Others"};
constexpr Term Idle{"Picker/Modifiers/Idle"};
constexpr Term SatOut{"Picker/Modifiers/Sat Out"};
constexpr Term Robbed{"Picker/Modifiers/Robbed"};
constexpr Term Kept{"Picker/Modifiers/Kept"};

using Symbols = std::vector<Ptr<const SymbolAsset>>;

std::string NamesOf(const Symbols& symbols) {
  return fmt::format("{}",
                     fmt::join(symbols | std::views::transform([](auto symbol) { return symbol->Name(); }), ", "));
}

// There may be others that aren't worth a name.
std::string BrieflyName(const Symbols& symbols, std::size_t others = 0) {
  constexpr std::size_t MostNames = 3;
  const Symbols named(symbols.begin(), symbols.begin() + std::min(std::ssize(symbols), std::ptrdiff_t{MostNames}));
  // Of 5 symbols and 2 others, 3 are named and 4 are counted.
  const std::size_t unnamed = symbols.size() + others - named.size();
  return unnamed > 0 ? AndOthers(NamesOf(named), unnamed) : NamesOf(named);
}

void TellOfAll(std::vector<SpinNews>& news, const Term& sentence, const Symbols& symbols) {
  // The picture is that of the last symbol, even if its name was cut from the sentence. An empty
  // list adds no news, so a caller can't rely on a new last element.
  if (!symbols.empty()) news.push_back({sentence(BrieflyName(symbols)), symbols.back()->Sprite()});
}

// Worth a name if its end has an animation to wait for, if it is Rare or better, or if it had a
// counter above 0.
bool IsMissed(const SymbolInstance& symbol) {
  const SymbolAsset& asset = symbol.Asset;
  return asset.VisualData().AwaitDestroyAnimation || asset.Rarity() >= RarityType::Rare || symbol.Counter > 0;
}

// A symbol without a known destroyer counts as its own, so callers compare the result with its id.
engine::InstanceId DestroyerOf(const SymbolInstance& symbol, const SpinContext& run) {
  return run.DestroyerOf(symbol.InstanceId).value_or(symbol.InstanceId);
}

// Whoever leaves in silence, of their own accord, is no loss, nor is what has become something else.
std::vector<Ref<const SymbolInstance>> LostIn(const SpinContext& run) {
  std::vector<Ref<const SymbolInstance>> lost;
  for (const auto& [id, symbol] : run.DestroyedSymbols()) {
    // Either its end was animated or somebody else caused it.
    const bool isSeen = symbol->Asset.VisualData().AwaitDestroyAnimation || DestroyerOf(*symbol, run) != id;
    if (isSeen && !symbol->Asset.IsCurse() && !run.WhatBecameOf(id)) lost.push_back(symbol);
  }
  return lost;
}

void TellOfMerged(std::vector<SpinNews>& news, const SpinContext& run) {
  for (const auto& [id, symbol] : run.DestroyedSymbols()) {
    const std::optional<engine::InstanceId> next = run.WhatBecameOf(id);
    // The result may be gone by now as well, and then there is nothing to show.
    const Ref<const SymbolInstance> result = next ? run.GetSymbol(*next) : nullptr;
    if (result && !symbol->Asset.IsCurse() && IsMissed(*symbol))
      news.push_back({Became(symbol->Asset.Name(), result->Asset.Name()), result->Asset.Sprite(), result});
  }
}

// Tells of all losses in one piece of news, either as a gift to one taker or as a loss with a line
// of details for each kind of destroyer. Without a loss worth a name it says nothing.
void TellOfLost(std::vector<SpinNews>& news, const SpinContext& run) {
  Symbols missed;
  // Keyed by asset, so two destroyers of the same kind share one entry.
  platform::OrderedMap<const SymbolAsset*, Symbols> byDestroyer;
  const std::vector<Ref<const SymbolInstance>> lost = LostIn(run);
  for (const Ref<const SymbolInstance>& symbol : lost) {
    if (IsMissed(*symbol)) missed.push_back(&symbol->Asset);
    const engine::InstanceId destroyer = DestroyerOf(*symbol, run);
    // A destroyer may itself have been destroyed later in the spin, so those are searched too.
    const auto culprit = destroyer == symbol->InstanceId ? nullptr : run.GetSymbol(destroyer, /*withDestroyed=*/true);
    if (culprit) byDestroyer[&culprit->Asset].push_back(&symbol->Asset);
  }
  if (missed.empty()) return;
  // If 5 are lost and 2 of them are missed, the sentence has 2 names and 3 others.
  const std::string names = BrieflyName(missed, lost.size() - missed.size());
  // What has gone to one of the player's own was mostly meant for it.
  if (byDestroyer.Count() == 1) {
    const auto& [taker, taken] = *byDestroyer.begin();
    // Speaks of a gift only if this kind took everything that was lost. If one symbol went in
    // another way, the general sentence follows.
    if (!taker->IsCurse() && taken.size() == lost.size()) {
      news.push_back({GivenTo(names, taker->Name()), taker->Sprite()});
      return;
    }
  }
  news.push_back({Lost(names), missed.back()->Sprite()});
  for (const auto& [destroyer, victims] : byDestroyer) {
    // Belongs to the news pushed just above. Its lines name each victim in full, also those that
    // the sentence merely counts.
    std::string& details = news.back().Details;
    details += (details.empty() ? "" : "\n") + LostTo(destroyer->Name(), NamesOf(victims));
  }
}

// Whoever was dealt has left a trace where they lay, also those who were eaten.
bool WasFull(const engine::BoardDTO& board) {
  return std::ranges::all_of(board.Cells, [](const engine::CellDTO& cell) {
    return cell.Item || (cell.History && !cell.History->History().empty());
  });
}

}  // namespace

// Needs a newcomer, so news of a lost Legendary symbol doesn't count.
bool SpinNews::IsOfALegend() const { return Newcomer && Newcomer->Asset.Rarity() == RarityType::Legendary; }

std::vector<SpinNews> NewsOfSpin(const SpinContext& run) {
  std::vector<SpinNews> news;
  // Symbols that kept their id but have become another kind. Merged ones have a new id and follow
  // in TellOfMerged.
  for (const auto& [id, former] : run.FormerSymbols()) {
    const Ref<const SymbolInstance> now = run.GetSymbol(id);
    // What comes out of an egg that was laid in the same spin has been nobody's egg.
    if (!now || now->Asset.Rarity() < RarityType::Rare || std::ranges::count(run.Newcomers(), id) > 0) continue;
    news.push_back({Became(former->Asset.Name(), now->Asset.Name()), now->Asset.Sprite(), now});
  }
  Symbols come;
  Ref<const SymbolInstance> newcomer;
  for (const engine::InstanceId id : run.Newcomers()) {
    const Ref<const SymbolInstance> symbol = run.GetSymbol(id);
    // What has come to the board was seen, but no Legendary one is ever too much.
    const RarityType least = run.GetSymbolPosition(id) ? RarityType::Legendary : RarityType::Rare;
    if (!symbol || symbol->Asset.IsCurse() || symbol->Asset.Rarity() < least) continue;
    // Each Legendary symbol gets its own sentence; the rest share one.
    if (symbol->Asset.Rarity() == RarityType::Legendary) {
      news.push_back({Come(symbol->Asset.Name()), symbol->Asset.Sprite(), symbol});
      continue;
    }
    come.push_back(&symbol->Asset);
    newcomer = symbol;
  }
  TellOfAll(news, Come, come);
  // Must come before more news is added, while the last element is still the one from TellOfAll.
  // With several arrivals, no single one could stand for the sentence.
  if (come.size() == 1) news.back().Newcomer = newcomer;
  TellOfMerged(news, run);
  TellOfLost(news, run);
  std::vector<SpinNews> legendsFirst;
  // Both passes run backwards, so what was added last comes first within its group. A change, a
  // Legendary arrival and a loss, added in this order, become arrival, loss, change.
  std::ranges::copy_if(news | std::views::reverse, std::back_inserter(legendsFirst), &SpinNews::IsOfALegend);
  std::ranges::remove_copy_if(news | std::views::reverse, std::back_inserter(legendsFirst), &SpinNews::IsOfALegend);
  return legendsFirst;
}

// Adds up by villain what each kind has taken, and tells of the greatest robber in the text and of
// the others in the details.
std::optional<SpinNews> NewsOfRobbers(const SpinContext& run, const VarnholdResourceProvider& resources) {
  if (!run.PostSpinBoard()) return std::nullopt;
  struct Robbery {
    Ptr<const SymbolAsset> Villain;
    std::int64_t Coins = 0;
  };
  std::vector<Robbery> robberies;
  for (const engine::Share& share : engine::SharesOf(*run.PostSpinBoard())) {
    // As it was during the spin: a boss turns after it.
    const auto villain = platform::As<const SymbolAsset>(resources.GetEntity(share.By.Kind));
    if (!villain || !villain->IsCurse()) continue;
    // For a villain that gives coins back, what it has taken counts; for the others, what Robbed
    // works out. Which of the two it is also chooses the sentence below.
    const std::int64_t coins = villain->GivesBack() ? share.Taken : share.Robbed();
    if (coins <= 0) continue;
    auto robbery = std::ranges::find(robberies, villain, &Robbery::Villain);
    // Inserting at the end returns the new element, so both cases can add their coins in the same
    // way. Shares of 5 and 3 by one kind become 8.
    if (robbery == robberies.end()) robbery = robberies.insert(robbery, {villain});
    robbery->Coins += coins;
  }
  if (robberies.empty()) return std::nullopt;
  std::ranges::sort(robberies, std::greater(), &Robbery::Coins);
  const auto tell = [](const Robbery& one) {
    return (one.Villain->GivesBack() ? Kept : Robbed)(one.Villain->Name(), one.Coins);
  };
  const auto others = robberies | std::views::drop(1) | std::views::transform(tell);
  return SpinNews{.Text = tell(robberies.front()),
                  .Picture = robberies.front().Villain->Sprite(),
                  .Details = fmt::format("{}", fmt::join(others, "\n"))};
}

// Tells of the first symbol on the board that needs a full one, if a cell stayed empty during the
// spin. Further idle symbols aren't mentioned.
std::optional<SpinNews> NewsOfIdle(const SpinContext& run) {
  if (!run.PostSpinBoard() || WasFull(*run.PostSpinBoard())) return std::nullopt;
  const auto isIdle = [&run](const auto& entry) {
    return entry.second->Asset.NeedsAFullBoard() && run.GetSymbolPosition(entry.first);
  };
  const auto idle = std::ranges::find_if(run.Symbols(), isIdle);
  if (idle == run.Symbols().end()) return std::nullopt;
  const SymbolAsset& symbol = idle->second->Asset;
  return SpinNews{Idle(symbol.Name()), symbol.Sprite()};
}

std::optional<SpinNews> NewsOfAbsent(const SpinContext& run, const GameDataController& gameData,
                                     const VarnholdResourceProvider& resources) {
  constexpr std::size_t BestEarners = 3;
  // Who has come since the spin wasn't dealt, either.
  if (!run.PostSpinBoard() || !WasFull(*run.PostSpinBoard())) return std::nullopt;
  Symbols absent;
  // The view takes over the returned vector, which therefore lives as long as the loop. Villains
  // are already left out, so they don't use up one of the three places.
  for (const Earner& earner : EarnersOfRun(gameData, resources) | std::views::take(BestEarners)) {
    // Compares the kind by the asset's address. A relic matches no symbol, so it never counts as
    // owned below.
    const auto isOne = [&](const auto& entry) { return &entry.second->Asset == earner.Item.Get(); };
    const auto hasShown = [&](const auto& entry) { return isOne(entry) && run.GetSymbolPosition(entry.first); };
    const bool isOwned = std::ranges::any_of(run.Symbols(), isOne);
    // The player must still have the kind, none of it may lie on the board, and none may have been
    // destroyed in this spin, as that one could have been dealt.
    if (isOwned && std::ranges::none_of(run.Symbols(), hasShown) && std::ranges::none_of(run.DestroyedSymbols(), isOne))
      absent.push_back(platform::As<const SymbolAsset>(earner.Item));
  }
  std::vector<SpinNews> news;
  TellOfAll(news, SatOut, absent);
  return news.empty() ? std::nullopt : std::optional(news.front());
}

void Sacrifice::Describe(platform::Description<Sacrifice>& type) {
  type.Member<&Sacrifice::To>("To").Member<&Sacrifice::Symbols>("Symbols");
}

// Finds the single symbol that has destroyed the most others, if there were at least 4. Unlike the
// news of losses, this counts by instance: two destroyers of one kind with 2 victims each make no
// sacrifice.
Sacrifice SacrificeIn(const SpinContext& run) {
  constexpr std::int32_t ToBeMissed = 4;
  const std::vector<Ref<const SymbolInstance>> lost = LostIn(run);
  Sacrifice sacrifice;
  // One below the threshold, so that the comparison in the loop lets the fourth victim through.
  std::int32_t most = ToBeMissed - 1;
  platform::OrderedMap<engine::InstanceId, std::int32_t> destroyed;
  for (const Ref<const SymbolInstance>& symbol : lost) {
    const engine::InstanceId by = DestroyerOf(*symbol, run);
    const Ref<const SymbolInstance> destroyer = run.GetSymbol(by, /*withDestroyed=*/true);
    // The count goes up only if the earlier conditions let it, so villains and symbols that ended
    // by themselves aren't counted. On a tie, whoever reached the number first stays.
    if (by == symbol->InstanceId || !destroyer || destroyer->Asset.IsCurse() || ++destroyed[by] <= most) continue;
    most = destroyed[by];
    // Takes the number of all that were lost: if 6 are lost and 4 of them went to one symbol, it
    // says 6.
    sacrifice = {destroyer->Asset.Id(), static_cast<std::int32_t>(lost.size())};
  }
  return sacrifice;
}

}  // namespace client
