// Layout is "measure, then place": first all widths, then all heights, parents before children. It runs by itself in
// each frame in which something has changed.
//
// Along an axis on which a node has a size of its own (`width: 200`), a group only moves it. Where the node would fill
// its parent, the group sizes it: across the group to the whole breadth, and along it to what its content asks for. An
// empty node takes what is left, and so pushes its neighbours apart. A LayoutElement overrules all that.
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

// As a point of a rectangle: (0, 0) for BottomLeft.
Vector2 FractionOf(Align align);

// The room that something wants along one axis.
struct Wish {
  float Least = 0;
  float Preferred = 0;
  float Flexible = 0;  // its share of what is left over
};

// A component with a natural size. Its height is asked once its node has its width.
class ILayoutContent {
 public:
  virtual Wish Measure(int axis) = 0;
  // Of several on one node the highest counts: a panel is as large as its column, not as its picture.
  virtual int LayoutPriority() const { return 0; }

 protected:
  ~ILayoutContent() = default;
};

// What the node's content and LayoutElement ask for, whatever size it has now.
Wish MeasureContent(const Node& node, int axis);

// For content whose wish has changed.
void InvalidateLayout();
// Lays out now what would be at the end of the frame.
void SettleLayout();
// The same for one subtree, and it puts back children that were moved since they were last placed.
void RebuildLayout(const Node& node);

// A component that sizes or places nodes.
class LayoutDriver : public Component {
 public:
  void OnFieldsChanged() override { InvalidateLayout(); }

 protected:
  friend class Layouts;

  void OnEnable() override;
  void OnDisable() override;
  virtual void Arrange(int axis, bool isForced) = 0;
  // On one node, those that size it go before those that place its children.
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
  // Its group leaves it where its anchors put it.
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

  // A negative number says nothing; plain numbers, so that clips can drive them.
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

// Gives its node the size that its content prefers: `Fit: height`. Content that needs more than the `most` there may be
// is drawn smaller.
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

// Fills its parent, but for the edges that a notch or a system bar covers.
class SafeArea final : public LayoutDriver {
 public:
  // A window has none.
  static Insets CoveredEdges();
  static void SetCoveredEdges(const Insets& edges);

 private:
  void Arrange(int axis, bool isForced) override;
};

// A child of a group, as the group sees it.
struct LayoutChild {
  bool IsSizedByGroup;
  platform::Wish Wish;
};
bool TakesPartInLayout(const Node& child);
LayoutChild MeasureChild(const Node& child, int axis);

}  // namespace platform
