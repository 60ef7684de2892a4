// Groups that arrange their children in rows, columns and grids. layout.h explains how they size them.
//
// A group only moves its children if the result differs from the last time. So if a tween moves a child away, it stays
// there until something in the group changes.
#pragma once

#include <array>
#include <vector>

#include "platform/drawing/fingerprint.h"
#include "platform/ui/layout.h"

namespace platform {

class LayoutGroup : public LayoutDriver, public ILayoutContent {
 public:
  const Insets& Padding() const { return _padding; }
  void SetPadding(const Insets& padding);
  float Gap() const { return _gap; }

  int LayoutPriority() const override { return 2; }
  static void Describe(Description<LayoutGroup>& type);

 protected:
  struct Place {
    Node* Child;
    LayoutChild Measured;
    float Begin = 0;  // measured from the left or from the top, inside the padding
    float Size = 0;
  };

  // The children that are arranged, with the space that they want.
  std::span<Place> MeasureChildren(int axis);
  // The part of the free space that is to the left of the children, or above them.
  float Lead(int axis) const;
  virtual void Distribute(std::span<Place> places, int axis, float room) = 0;

 private:
  void Arrange(int axis, bool isForced) final;
  bool PlacesChildren() const final { return true; }
  void OnChildrenChanged() override { _placed = {}; }

  Insets _padding;
  float _gap = 0;
  Align _align = Align::Center;
  std::vector<Place> _places;
  std::array<Fingerprint, 2> _placed;
};

// If the children want more space than there is, they shrink towards their smallest size. If there is space left, the
// flexible ones share it.
class LineGroup : public LayoutGroup {
 public:
  Wish Measure(int axis) override;
  static void Describe(Description<LineGroup>& type);

 protected:
  explicit LineGroup(int axis) : _axis(axis) {}

 private:
  void Distribute(std::span<Place> places, int axis, float room) override;
  Wish Total(std::span<const Place> places) const;

  int _axis;
  bool _evenly = false;    // all children get the same space
  bool _reversed = false;  // the first child is on the right or at the bottom
};

class Row final : public LineGroup {
 public:
  Row() : LineGroup(0) {}
};

class Column final : public LineGroup {
 public:
  Column() : LineGroup(1) {}
};

// Cells of equal size in rows, starting at the top.
class Grid final : public LayoutGroup {
 public:
  void SetCellSize(Vector2 size);
  void SetColumns(int columns);  // 0 means as many as fit

  Wish Measure(int axis) override;
  static void Describe(Description<Grid>& type);

 private:
  void Distribute(std::span<Place> places, int axis, float room) override;
  int Columns() const;
  float LengthOf(int cells, int axis) const;

  Vector2 _cell{100, 100};
  int _columns = 0;             // 0 means as many as fit
  bool _alignsLastRow = false;  // aligns a last row that is not full; otherwise it starts at the first column
};

}  // namespace platform
