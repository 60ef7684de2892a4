// Rows, columns and grids; layout.h says how they treat their children.
//
// A group places its children only when that would come out differently from the last time, so a child that is
// tweened away stays away until something in the group changes.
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
    float Begin = 0;  // from the left or the top of the room inside the padding
    float Size = 0;
  };

  // The children that take part, each with its wish.
  std::span<Place> MeasureChildren(int axis);
  // How much of the free room lies left of, or above, the children.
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

// Children that want more than there is shrink towards their least; the flexible ones share what is left over.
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
  bool _evenly = false;    // each child gets the same room
  bool _reversed = false;  // the first child stands at the right, or at the bottom
};

class Row final : public LineGroup {
 public:
  Row() : LineGroup(0) {}
};

class Column final : public LineGroup {
 public:
  Column() : LineGroup(1) {}
};

// Cells of one size, row after row from the top.
class Grid final : public LayoutGroup {
 public:
  void SetCellSize(Vector2 size);
  void SetColumns(int columns);  // 0 for as many as fit

  Wish Measure(int axis) override;
  static void Describe(Description<Grid>& type);

 private:
  void Distribute(std::span<Place> places, int axis, float room) override;
  int Columns() const;
  float LengthOf(int cells, int axis) const;

  Vector2 _cell{100, 100};
  int _columns = 0;             // as many as fit
  bool _alignsLastRow = false;  // one that isn't full; else it stays under the first columns
};

}  // namespace platform
