#include "platform/ui/layout.h"

#include <algorithm>

#include "platform/async/application.h"
#include "platform/scene/component_type.h"
#include "platform/ui/kind_of.h"

namespace platform {
namespace {

template <class T>
T* EnabledOn(const Node& node) {
  for (const Ref<Component>& component : node.Components()) {
    if (T* const found = KindOf<T>(*component); found && component->IsEnabled()) return found;
  }
  return nullptr;
}

ILayoutContent* ContentOf(const Node& node) {
  ILayoutContent* best = nullptr;
  for (const Ref<Component>& component : node.Components()) {
    ILayoutContent* const content = KindOf<ILayoutContent>(*component);
    if (content && component->IsEnabled() && (!best || content->LayoutPriority() > best->LayoutPriority()))
      best = content;
  }
  return best;
}

LayoutElement::Limits LimitsOf(const Node& node, int axis) {
  const LayoutElement* const element = EnabledOn<LayoutElement>(node);
  return element ? element->Along(axis) : LayoutElement::Limits();
}

Wish Limited(Wish wish, const LayoutElement::Limits& limits) {
  const float least = limits.Least.value_or(std::min(wish.Least, limits.Preferred.value_or(wish.Least)));
  return {least, std::max(least, limits.Preferred.value_or(wish.Preferred)), limits.Flexible.value_or(wish.Flexible)};
}

int DepthOf(const Node& node) { return node.Parent() ? 1 + DepthOf(*node.Parent()) : 0; }

}  // namespace

class Layouts {
 public:
  void Add(LayoutDriver& driver) {
    _drivers.push_back({driver});
    IsInvalid = true;
  }

  void Remove(LayoutDriver& driver) {
    std::erase_if(_drivers, [&driver](const Entry& entry) { return !entry.Driver || entry.Driver.Get() == &driver; });
    IsInvalid = true;
  }

  void Settle() {
    if (!IsInvalid && _revision == Node::Revision()) return;
    Arrange(Node::World(), false);
    IsInvalid = false;
    _revision = Node::Revision();
  }

  void Arrange(const Node& within, bool isForced) {
    std::erase_if(_drivers, [](const Entry& entry) { return !entry.Driver; });
    for (Entry& entry : _drivers) entry.Turn = 2 * DepthOf(entry.Driver->GetNode()) + entry.Driver->PlacesChildren();
    if (!std::ranges::is_sorted(_drivers, {}, &Entry::Turn)) std::ranges::sort(_drivers, {}, &Entry::Turn);
    for (const int axis : {0, 1}) {
      for (const Entry& entry : _drivers) {
        if (!isForced || entry.Driver->GetNode().IsWithin(within)) entry.Driver->Arrange(axis, isForced);
      }
    }
  }

  bool IsInvalid = false;
  Insets CoveredEdges;

 private:
  struct Entry {
    Weak<LayoutDriver> Driver;
    int Turn = 0;
  };

  std::vector<Entry> _drivers;
  std::uint64_t _revision = 0;
  FrameStep _step = Application::Loop().EveryFrame(FramePhase::Layout, [this] { Settle(); });
};

Vector2 FractionOf(Align align) {
  constexpr Vector2 Fractions[] = {{0.5f, 0.5f}, {0, 0.5f}, {1, 0.5f}, {0.5f, 1}, {0.5f, 0},
                                   {0, 1},       {1, 1},    {0, 0},    {1, 0}};
  const auto index = static_cast<std::size_t>(align);
  return Fractions[index < std::size(Fractions) ? index : 0];
}

Wish MeasureContent(const Node& node, int axis) {
  ILayoutContent* const content = ContentOf(node);
  return Limited(content ? content->Measure(axis) : Wish(), LimitsOf(node, axis));
}

bool TakesPartInLayout(const Node& child) {
  if (!child.IsActiveSelf()) return false;
  const LayoutElement* const element = EnabledOn<LayoutElement>(child);
  return !element || !element->IsIgnored();
}

LayoutChild MeasureChild(const Node& child, int axis) {
  if (const Fit* const fit = EnabledOn<Fit>(child); fit && fit->Drives(axis)) return {false, fit->Measure(axis)};
  const bool isLimited = LimitsOf(child, axis) != LayoutElement::Limits();
  if (!isLimited && child.AnchorMin()[axis] == child.AnchorMax()[axis]) {
    const float size = child.SizeDelta()[axis];
    return {false, {size, size}};
  }
  return {true, isLimited || ContentOf(child) ? MeasureContent(child, axis) : Wish{.Flexible = 1}};
}

void InvalidateLayout() { PerApplication<Layouts>().IsInvalid = true; }
void SettleLayout() { PerApplication<Layouts>().Settle(); }
void RebuildLayout(const Node& node) { PerApplication<Layouts>().Arrange(node, true); }

void LayoutDriver::OnEnable() { PerApplication<Layouts>().Add(*this); }
void LayoutDriver::OnDisable() { PerApplication<Layouts>().Remove(*this); }

LayoutElement::Limits LayoutElement::Along(int axis) const {
  const auto said = [axis](float width, float height) {
    const float value = axis == 0 ? width : height;
    return value >= 0 ? std::optional(value) : std::nullopt;
  };
  return {said(_minWidth, _minHeight), said(_preferredWidth, _preferredHeight), said(_flexibleWidth, _flexibleHeight)};
}

void LayoutElement::Describe(Description<LayoutElement>& type) {
  type.Members<&LayoutElement::_minWidth, &LayoutElement::_minHeight, &LayoutElement::_preferredWidth,
               &LayoutElement::_preferredHeight, &LayoutElement::_flexibleWidth, &LayoutElement::_flexibleHeight,
               &LayoutElement::_ignore>();
}

Wish Fit::Measure(int axis) const {
  const float size = std::min(MeasureContent(GetNode(), axis).Preferred, _most[axis]);
  return {size, size};
}

void Fit::Arrange(int axis, bool) {
  if (!Drives(axis)) return;
  Vector2 size = GetNode().Size();
  const float least = MeasureContent(GetNode(), axis).Least;
  size[axis] = std::max(Measure(axis).Preferred, least);
  if (_most[axis] < Endless) {
    const float scale = std::min(1.0f, _most[axis] / std::max(least, 1.0f));
    if (GetNode().LocalScale().X != scale) GetNode().SetLocalScale({scale, scale, 1});
  }
  if ((size - GetNode().Size()).Length() > 0.01f) GetNode().SetSize(size);
}

void Fit::Describe(Description<Fit>& type) { type.Members<&Fit::_axes, &Fit::_most>().Tagged(Shorthand{"_axes"}); }

Insets SafeArea::CoveredEdges() { return PerApplication<Layouts>().CoveredEdges; }

void SafeArea::SetCoveredEdges(const Insets& edges) {
  PerApplication<Layouts>().CoveredEdges = edges;
  InvalidateLayout();
}

void SafeArea::Arrange(int, bool) {
  const Insets edges = CoveredEdges();
  GetNode().SetAnchors({0, 0}, {1, 1});
  GetNode().SetOffsets({edges.Left, edges.Bottom}, {-edges.Right, -edges.Top});
}

}  // namespace platform
