// The automatic layout. It measures and places nodes in two steps: first all widths and then all heights, with parents
// before children. It runs in each frame in which something has changed.
//
// If a node has a size of its own along an axis (`width: 200`), a group only moves it along this axis. If the node
// would fill its parent, the group sets its size: across the group it gets the whole width, and along the group it gets
// what its content needs. An empty node gets the remaining space, and so moves its neighbours apart. A LayoutElement
// overrides all this.
#pragma once

#include <cstdint>
#include <optional>

#include "platform/core/described.h"
#include "platform/core/enumeration.h"
#include "platform/scene/component.h"

namespace platform {

enum class Align : std::int32_t { Center, Left, Right, Top, Bottom, TopLeft, TopRight, BottomLeft, BottomRight };
constexpr auto ValuesOf(Align) {
  using enum Align;
  return Enumeration<Center, Left, Right, Top, Bottom, TopLeft, TopRight, BottomLeft, BottomRight>;
}

// Returns the alignment as a fraction of a rectangle, for example (0, 0) for BottomLeft.
Vector2 FractionOf(Align align);

// The space that something needs along one axis.
struct Wish {
  float Least = 0;
  float Preferred = 0;
  float Flexible = 0;  // the weight with which it shares the remaining space
};

// A component with a natural size. Its height is requested after the node has got its width.
class ILayoutContent {
 public:
  virtual Wish Measure(int axis) = 0;
  // If a node has several such components, the one with the highest priority is used. So the size of a panel depends on
  // its column and not on its picture.
  virtual int LayoutPriority() const { return 0; }

 protected:
  ~ILayoutContent() = default;
};

// Returns the space that the node's content and LayoutElement need, independently of its current size.
Wish MeasureContent(const Node& node, int axis);

// Call it if the needed space of some content has changed.
void InvalidateLayout();
// Runs the layout now instead of at the end of the frame.
void SettleLayout();
// The same for one subtree. It also moves children back that were moved since the last layout.
void RebuildLayout(const Node& node);

// The base of components that size or place nodes.
class LayoutDriver : public Component {
 public:
  void OnFieldsChanged() override { InvalidateLayout(); }

 protected:
  friend class Layouts;

  void OnEnable() override;
  void OnDisable() override;
  virtual void Arrange(int axis, bool isForced) = 0;
  // If a node has several of these, those that size the node run before those that place its children.
  virtual bool PlacesChildren() const { return false; }
};

class LayoutElement final : public Component {
 public:
  struct Limits {
    std::optional<float> Least;
    std::optional<float> Preferred;
    std::optional<float> Flexible;

    bool operator==(const Limits&) const = default;
  };

  Limits Along(int axis) const;
  void SetMinWidth(float width) { Set(_minWidth, width); }
  void SetMinHeight(float height) { Set(_minHeight, height); }
  void SetPreferredWidth(float width) { Set(_preferredWidth, width); }
  void SetPreferredHeight(float height) { Set(_preferredHeight, height); }
  void SetFlexibleWidth(float share) { Set(_flexibleWidth, share); }
  // The group doesn't place this node; its anchors do.
  bool IsIgnored() const { return _ignore; }
  void SetIgnored(bool isIgnored) { Set(_ignore, isIgnored); }

  void OnFieldsChanged() override { InvalidateLayout(); }
  static void Describe(Description<LayoutElement>& type);

 private:
  void OnEnable() override { InvalidateLayout(); }
  void OnDisable() override { InvalidateLayout(); }

  template <class T>
  void Set(T& field, T value) {
    field = value;
    InvalidateLayout();
  }

  // A negative number means that the value is not set. They are plain numbers, so that clips can change them.
  float _minWidth = -1;
  float _minHeight = -1;
  float _preferredWidth = -1;
  float _preferredHeight = -1;
  float _flexibleWidth = -1;
  float _flexibleHeight = -1;
  bool _ignore = false;
};

enum class FitAxes : std::int32_t { Both, Width, Height };
constexpr auto ValuesOf(FitAxes) { return Enumeration<FitAxes::Both, FitAxes::Width, FitAxes::Height>; }

// Gives its node the size that its content needs: `Fit: height`. If the content needs more than `most`, it is scaled
// down.
class Fit final : public LayoutDriver {
 public:
  explicit Fit(FitAxes axes = FitAxes::Both) : _axes(axes) {}

  bool Drives(int axis) const { return IsEnabled() && _axes != (axis == 0 ? FitAxes::Height : FitAxes::Width); }
  Wish Measure(int axis) const;

  static void Describe(Description<Fit>& type);

 private:
  void Arrange(int axis, bool isForced) override;

  static constexpr float Endless = 1e5f;

  FitAxes _axes;
  Vector2 _most{Endless, Endless};
};

// Fills its parent, except for the edges that a notch or a system bar covers.
class SafeArea final : public LayoutDriver {
 public:
  // All zero for a window.
  static Insets CoveredEdges();
  static void SetCoveredEdges(const Insets& edges);

 private:
  void Arrange(int axis, bool isForced) override;
};

// A child of a group, with the data that the group needs.
struct LayoutChild {
  bool IsSizedByGroup;
  platform::Wish Wish;
};
bool TakesPartInLayout(const Node& child);
LayoutChild MeasureChild(const Node& child, int axis);

}  // namespace platform
