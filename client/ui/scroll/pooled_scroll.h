// A long vertical list in which only the visible rows exist. Each row has an empty container, so the list has its full
// length.
#pragma once

#include <optional>
#include <vector>

#include "platform/core/described.h"
#include "platform/reactive/property.h"
#include "platform/scene/component.h"

namespace platform {
class ScrollView;
}

namespace client {

class IPooledScrollProvider {
 public:
  // Called when the row becomes visible. Must put the row into the container.
  virtual void Spawn(int index, platform::Node& container) = 0;
  virtual void Despawn(int index) = 0;
  // The row's height, if it differs from the list's usual one.
  virtual std::optional<float> GetOverrideSize(int) const { return std::nullopt; }

 protected:
  virtual ~IPooledScrollProvider() = default;
};

class PooledScroll final : public platform::Component {
 public:
  // Empties the list at once, and fills it after the updates of this frame. The provider must exist until the next Bind
  // or Clear.
  void Bind(IPooledScrollProvider& provider, int itemsCount);
  void Clear();

  float ItemHeight() const { return _itemHeight; }
  platform::ReadOnlyReactiveProperty<int> ItemsCount() const { return _itemsCount; }
  platform::Node& ItemsHolder() const { return *_itemsHolder; }
  platform::ScrollView& ScrollRect() const { return *_scrollRect; }
  float GetLocalYPosition(int boughtLineIndex) const { return _itemsHolder->Child(boughtLineIndex).LocalPosition().Y; }

  static void Describe(platform::Description<PooledScroll>& type);

 private:
  void Awake() override;
  platform::Task<> Rebuild();
  void ChangeSize(int newSize);
  void UpdateVisibility();

  float _itemHeight = 400;
  platform::Weak<platform::ScrollView> _scrollRect;
  platform::Weak<platform::Node> _itemsHolder;
  float _paddingTop = 0;
  float _paddingBottom = 0;
  float _paddingSizes = 0;

  platform::Ptr<IPooledScrollProvider> _provider;
  std::optional<int> _itemsCountFoUpdate;  // set while a rebuild is due
  platform::ReactiveProperty<int> _itemsCount{0};
  std::vector<int> _items;  // the rows that exist
};

}  // namespace client
