/*
 * Keeps one container per row and asks the provider to fill only those near the viewport. Bind
 * empties the list, stores the provider and the count, and starts Rebuild, which later adjusts the
 * containers and then calls UpdateVisibility. Scrolling calls UpdateVisibility directly. _items
 * holds the indices of the spawned rows, while _itemsCount tells how many containers exist.
 */
#include "client/ui/scroll/pooled_scroll.h"

#include <fmt/format.h>

#include <algorithm>

#include "client/ui/scroll/scroll_utils.h"
#include "client/utils/scene/node_extensions.h"
#include "platform/async/application.h"
#include "platform/scene/component_type.h"
#include "platform/ui/input/scroll_view.h"
#include "platform/ui/layout.h"

namespace client {

using namespace platform;

void PooledScroll::Describe(Description<PooledScroll>& type) {
  type.Members<&PooledScroll::_itemHeight, &PooledScroll::_scrollRect, &PooledScroll::_itemsHolder,
               &PooledScroll::_paddingTop, &PooledScroll::_paddingBottom, &PooledScroll::_paddingSizes>();
}

void PooledScroll::Awake() {
  _scrollRect->ValueChanged.Add([this](Vector2) { UpdateVisibility(); }).AddTo(UntilDestroyed());
}

void PooledScroll::Bind(IPooledScrollProvider& provider, int itemsCount) {
  // Removes sample rows that the scene contains for its author.
  if (!_provider) DestroyAllChildrenNow(*_itemsHolder);
  Clear();
  _provider = provider;
  // Only the first Bind before a rebuild starts one. Bind with 5 rows and then with 8 gives a
  // single rebuild with 8. A pending count of 0 also counts as set.
  if (!std::exchange(_itemsCountFoUpdate, itemsCount)) Rebuild().Forget();
}

void PooledScroll::Clear() {
  for (const int index : std::exchange(_items, {})) _provider->Despawn(index);
}

Task<> PooledScroll::Rebuild() {
  co_await Application::Loop().Yield(FramePhase::Routines);
  // The pending count must be emptied here, because UpdateVisibility returns at once while it is
  // set.
  const int count = *std::exchange(_itemsCountFoUpdate, std::nullopt);
  if (IsDestroyed()) co_return;
  ChangeSize(count);
  UpdateVisibility();
}

void PooledScroll::ChangeSize(int newSize) {
  for (int index = _itemsCount.Value(); index < newSize; ++index) {
    _itemsHolder->AddChild(fmt::format("{0} item {1}", _itemsHolder->Name(), index)).Add<LayoutElement>();
  }
  for (int index = _itemsCount.Value() - 1; index >= newSize; --index) _itemsHolder->Child(index).DestroyNow();
  for (int index = 0; index < newSize; ++index) {
    const float height = _provider->GetOverrideSize(index).value_or(_itemHeight);
    _itemsHolder->Child(index).Get<LayoutElement>()->SetPreferredHeight(height);
  }
  // UpdateVisibility measures the containers, so their new heights must be laid out first.
  RebuildLayout(_scrollRect->GetNode());
  _itemsCount.Set(newSize);
}

void PooledScroll::UpdateVisibility() {
  // A rebuild is due, so the containers still belong to the last provider.
  if (_itemsCountFoUpdate) return;
  const Node& viewport = _scrollRect->Viewport();
  const Rect seen = viewport.LocalRect();
  const float upright = std::max(_paddingTop, _paddingBottom);
  const Rect area{seen.X - _paddingSizes, seen.Y - upright, seen.Width + 2 * _paddingSizes, seen.Height + 2 * upright};

  // If no container passes the test, the range stays empty: every row is despawned and none is
  // spawned. Rows between the first and last hit are spawned even if they fail the test
  // themselves.
  int first = _itemsCount.Value(), end = 0;
  for (int index = 0; index < _itemsCount.Value(); ++index) {
    if (!IsImageVisibleWithinMask(_itemsHolder->Child(index), viewport, area)) continue;
    first = std::min(first, index);
    end = index + 1;
  }
  // Loops over a copy, because the body erases from _items.
  for (const int index : std::vector(_items)) {
    if (index >= first && index < end) continue;
    std::erase(_items, index);
    _provider->Despawn(index);
  }
  for (int index = first; index < end; ++index) {
    if (std::ranges::count(_items, index) != 0) continue;
    _provider->Spawn(index, _itemsHolder->Child(index));
    _items.push_back(index);
  }
}

}  // namespace client
