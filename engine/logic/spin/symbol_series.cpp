/*
 * Finds a given number of matching symbols, either connected on the board or anywhere on it. For
 * connected ones, GetSeriesForSymbol starts a SeriesSearch at the item, and From walks depth-first
 * through the neighbours with one list of visited nodes for the whole search. At each node it
 * first tries a wild neighbour that fills the rest, then the direct neighbours together, and only
 * then goes deeper. The variant without adjacency scans the board once and fills at most one gap
 * with a wild symbol.
 */
#include "engine/logic/spin/symbol_series.h"

#include "engine/foundations/debug.h"
#include "engine/model/board/board.h"
#include "engine/model/board/entity_decorator.h"
#include "platform/core/description.h"

namespace engine {

using platform::Ptr;

namespace {

Ptr<const WildSymbolMergableComponent> Wildness(const IEntityDecorator& symbol) {
  return symbol.Components().Get<WildSymbolMergableComponent>(true);
}

bool IsRegular(const IEntityDecorator& symbol) { return symbol.State == SymbolStateType::Regular; }

// Narrower than Wildness: the symbol must also have a component with which it merges by itself.
bool IsWildAndMerges(Ptr<IEntityDecorator> symbol) {
  return Wildness(*symbol) && std::ranges::any_of(symbol->Components(), [](const auto& component) {
           return platform::Is<IMergingComponent>(component);
         });
}

// Use one object for each search, because the visited nodes are not cleared and would be missing
// from a second one.
class SeriesSearch {
 public:
  SeriesSearch(const IGameSpinContext& context, const platform::Guid& typeId, std::int32_t targetDepth)
      : _context(context), _typeId(typeId), _targetDepth(targetDepth) {}

  // The depth counts from 1 at the item. The result starts with `current` and is empty if this
  // branch finds nothing.
  SymbolSeries From(IEntityDecorator& current, std::int32_t depth, bool allowWild) {
    if (!IsRegular(current)) return {};
    if (depth == _targetDepth) return {current};
    _visitedNodes.emplace_back(current);
    // A path takes one wild symbol at most. After it, or if the item itself is wild, the next
    // neighbours must have the item's type.
    allowWild = allowWild && !Wildness(current);
    const SymbolSeries neighbors = GetMergeableNeighbors(current, allowWild);

    for (const Ptr<IEntityDecorator> neighbor : neighbors) {
      const auto wild = allowWild ? Wildness(*neighbor) : nullptr;
      // With a target of 3, a wild neighbour with a MergeSize of 2 stands for both other members,
      // so the series has only two entries.
      if (wild && wild->MergeSize->Get(_context) >= _targetDepth - 1) return {current, neighbor};
    }
    if (SymbolSeries series = CompleteDirectly(current, neighbors, allowWild); !series.empty()) return series;
    for (const Ptr<IEntityDecorator> neighbor : neighbors) {
      SymbolSeries series = From(*neighbor, depth + 1, allowWild);
      if (series.empty()) continue;
      series.insert(series.begin(), current);
      // CompleteDirectly aims at the full length at any depth, so a deeper result can be too long.
      // With a target of 3, A has only the neighbour B, and B returns {B, C, D}. Putting A in
      // front makes four, and dropping D leaves {A, B, C}.
      if (std::ssize(series) > _targetDepth) series.pop_back();
      return series;
    }
    return {};
  }

 private:
  SymbolSeries GetMergeableNeighbors(const IEntityDecorator& current, bool allowWild) const {
    SymbolSeries neighbors;
    if (!current.Container) return neighbors;
    for (IEntityDecorator& neighbor : _context.Board()->GetAdjacentEntities(*current.Container, 1, false)) {
      const bool fits = neighbor.TypeId() == _typeId || (allowWild && Wildness(neighbor));
      // CompleteDirectly and the wild shortcut take neighbours without checking their state, so
      // symbols that are not regular must be dropped here.
      if (fits && IsRegular(neighbor) && std::ranges::count(_visitedNodes, Ptr(neighbor)) == 0) {
        neighbors.emplace_back(neighbor);
      }
    }
    return neighbors;
  }

  SymbolSeries CompleteDirectly(IEntityDecorator& current, const SymbolSeries& neighbors, bool allowWild) const {
    if (std::ssize(neighbors) < _targetDepth - 1) return {};
    SymbolSeries series{current};
    for (const Ptr<IEntityDecorator> neighbor : neighbors) {
      // The exchange lets the first wild symbol through, if one is allowed, and blocks the later
      // ones. With a target of 3 and the neighbours wild, wild, B, the series is `current`, the
      // first wild symbol and B.
      if (Wildness(*neighbor) && !std::exchange(allowWild, false)) continue;
      series.push_back(neighbor);
      if (std::ssize(series) == _targetDepth) return series;
    }
    return {};
  }

  const IGameSpinContext& _context;
  platform::Guid _typeId;
  std::int32_t _targetDepth;
  SymbolSeries _visitedNodes;
};

}  // namespace

SymbolSeries SymbolSeriesController::GetSeriesForSymbol(const IGameSpinContext& context, Ptr<IEntityDecorator> item,
                                                        std::int32_t targetDepth, bool allowWildSymbol) const {
  // The search compares the depth with the target for equality and starts at 1, so a target below
  // 1 would never be met.
  if (!item || targetDepth < 1) return {};
  SymbolSeries series = SeriesSearch(context, item->TypeId(), targetDepth).From(*item, 1, allowWildSymbol);
  // Several merging wild symbols are accepted only if the item is wild too. Otherwise the whole
  // series is given up, not shortened.
  if (std::ranges::count_if(series, IsWildAndMerges) > 1 && !Wildness(*item)) {
    _debug.Log("More than 1 Wildsymbol in series", DebugMessageType::Error);
    return {};
  }
  return series;
}

SymbolSeries SymbolSeriesController::GetSeriesForSymbolNoAdjacency(const IGameSpinContext& context,
                                                                   const IEntityDecorator& item,
                                                                   std::int32_t targetDepth,
                                                                   bool allowWildSymbol) const {
  SymbolSeries series;
  Ptr<IEntityDecorator> firstWild;
  for (IEntityDecorator& symbol : context.Board()->CurrentSymbols()) {
    if (std::ssize(series) >= targetDepth) return series;
    if (!IsRegular(symbol)) continue;
    // A wild symbol of the item's own type is a regular member, and must not count twice.
    if (symbol.TypeId() == item.TypeId()) {
      series.emplace_back(symbol);
    } else if (allowWildSymbol && !firstWild && Wildness(symbol)) {
      firstWild = symbol;
    }
  }
  // The wild symbol goes last, wherever it was found, and counts as one member because MergeSize
  // is not read here. With a target of 3, two symbols of the type and a wild one succeed, but one
  // symbol and a wild one give an empty series.
  if (firstWild && std::ssize(series) < targetDepth) series.push_back(firstWild);
  return std::ssize(series) == targetDepth ? series : SymbolSeries();
}

void WildSymbolMergableComponent::AssertSetupValidity(IAssertTool& assert, IGameContainer&,
                                                      Ptr<const Object> source) const {
  assert.AssertIntegrity(MergeSize, source, false);
}

void WildSymbolMergableComponent::Describe(platform::Description<WildSymbolMergableComponent>& type) {
  type.Named("Varnhold.GameLogic.Logic.Components.WildSymbolMergableComponent", "Varnhold.GameLogic")
      .Base<IGameComponent>()
      .Member<&WildSymbolMergableComponent::MergeSize>("MergeSize");
}

}  // namespace engine
