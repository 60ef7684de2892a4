/*
 * Measures and places the children of a node, one axis at a time. Measure turns the wishes of the
 * children into one for the group. Arrange measures them again, lets the derived class choose
 * Begin and Size in Distribute, and then writes these to the nodes. A line shrinks or stretches
 * its children to the room, while a grid gives them equal cells. The width must be settled before
 * the height of a grid is measured, because the number of columns can depend on it.
 */
#include "platform/ui/groups.h"

#include "platform/scene/component_type.h"

namespace platform {

void LayoutGroup::SetPadding(const Insets& padding) {
  _padding = padding;
  InvalidateLayout();
}

// The span points into `_places`, so the next call, even for the other axis, overwrites it.
std::span<LayoutGroup::Place> LayoutGroup::MeasureChildren(int axis) {
  _places.clear();
  for (const Ref<Node>& child : GetNode().Children()) {
    if (TakesPartInLayout(*child)) _places.push_back({child.Get(), MeasureChild(*child, axis)});
  }
  return _places;
}

// The fraction of the free space that goes before the children. It is flipped for y, because Begin
// counts from the top there.
float LayoutGroup::Lead(int axis) const { return axis == 0 ? FractionOf(_align).X : 1 - FractionOf(_align).Y; }

void LayoutGroup::Arrange(int axis, bool isForced) {
  const Rect room = GetNode().LocalRect().Inset(_padding);
  const std::span<Place> places = MeasureChildren(axis);
  Distribute(places, axis, room.Size()[axis]);

  Fingerprint outcome = Fingerprint().Add(room.Min()[axis], room.Size()[axis]);
  for (const Place& place : places) outcome.Add(place.Child, place.Begin, place.Size, place.Child->Pivot());
  // If nothing has changed since the last time, the nodes are not touched. So a child that was
  // moved by other code stays there until the outcome differs or the call is forced.
  if (std::exchange(_placed[axis], outcome) == outcome && !isForced) return;

  for (const Place& place : places) {
    Node& child = *place.Child;
    if (Vector2 size = child.Size(); place.Measured.IsSizedByGroup) {
      size[axis] = place.Size;
      child.SetSize(size);
    }
    // Begin counts downwards but y points up: in a room from 0 to 100, a Begin of 10 and a Size of
    // 30 give a low edge of 60. With a pivot of 0.5, the position is then 75.
    const float lowEdge = axis == 0 ? room.X + place.Begin : room.Max().Y - place.Begin - place.Size;
    Vector2 position = child.LocalPosition();
    position[axis] = lowEdge + place.Size * child.Pivot()[axis];
    child.SetLocalPosition(position);
  }
}

void LayoutGroup::Describe(Description<LayoutGroup>& type) {
  type.Members<&LayoutGroup::_padding, &LayoutGroup::_gap, &LayoutGroup::_align>();
}

Wish LineGroup::Total(std::span<const Place> places) const {
  const float gaps = places.empty() ? 0 : Gap() * static_cast<float>(places.size() - 1);
  Wish total{gaps, gaps};
  float widest = 0;
  for (const Place& place : places) {
    const Wish& wish = place.Measured.Wish;
    total = {total.Least + wish.Least, total.Preferred + wish.Preferred, total.Flexible + wish.Flexible};
    widest = std::max(widest, wish.Preferred);
  }
  // All shares must be as large as the widest child: three children of at most 50 with gaps of 10
  // prefer 170.
  if (_evenly) total.Preferred = gaps + widest * static_cast<float>(places.size());
  return total;
}

Wish LineGroup::Measure(int axis) {
  const std::span<const Place> places = MeasureChildren(axis);
  Wish wish = axis == _axis ? Total(places) : Wish();
  if (axis != _axis) {
    for (const Place& place : places) {
      wish.Least = std::max(wish.Least, place.Measured.Wish.Least);
      wish.Preferred = std::max(wish.Preferred, place.Measured.Wish.Preferred);
    }
  }
  const float padding = Padding().Total()[axis];
  return {wish.Least + padding, wish.Preferred + padding, wish.Flexible};
}

void LineGroup::Distribute(std::span<Place> places, int axis, float room) {
  // If the child has a size of its own, it keeps that size inside its share.
  const auto put = [](Place& place, float begin, float share, float lead) {
    // A child may be larger than its share. With a share of 40, a Least of 50 and a lead of 0.5,
    // it begins 5 before the share.
    place.Size =
        place.Measured.IsSizedByGroup ? std::max(share, place.Measured.Wish.Least) : place.Measured.Wish.Preferred;
    place.Begin = begin + (share - place.Size) * lead;
  };
  if (axis != _axis) {
    for (Place& place : places) put(place, 0, room, Lead(axis));
    return;
  }

  const Wish total = Total(places);
  const float spare = room - total.Preferred;
  // The part of the way from Preferred to Least that all children go. With 300 and 200 in a room
  // of 250 it is 0.5. The second condition prevents a division by zero.
  const float squeeze =
      spare < 0 && total.Preferred > total.Least ? std::min(-spare / (total.Preferred - total.Least), 1.0f) : 0;
  const float stretch = spare > 0 && total.Flexible > 0 ? spare / total.Flexible : 0;
  // What is left over, or negative if even the least sizes don't fit: with 300 and 200 in a room
  // of 150 it is -50, and a lead of 0.5 spreads the overflow over both ends.
  const float unused = spare + squeeze * (total.Preferred - total.Least) - stretch * total.Flexible;
  float next = _evenly ? 0 : unused * Lead(axis);
  for (Place& place : places) {
    const Wish& wish = place.Measured.Wish;
    // One gap is added to the room so that each share has its own: 320 with gaps of 10 gives three
    // children 330 / 3 - 10 = 100.
    const float share = _evenly ? (room + Gap()) / static_cast<float>(places.size()) - Gap()
                                : std::lerp(wish.Preferred, wish.Least, squeeze) + wish.Flexible * stretch;
    put(place, next, share, 0.5f);
    // Mirrors the finished place, so `next` can keep counting forwards.
    if (_reversed) place.Begin = room - place.Begin - place.Size;
    next += share + Gap();
  }
}

void LineGroup::Describe(Description<LineGroup>& type) {
  type.Base<LayoutGroup>().Members<&LineGroup::_evenly, &LineGroup::_reversed>();
}

void Grid::SetCellSize(Vector2 size) {
  _cell = size;
  InvalidateLayout();
}

void Grid::SetColumns(int columns) {
  _columns = columns;
  InvalidateLayout();
}

int Grid::Columns() const {
  if (_columns > 0) return _columns;
  // With one more gap, n columns need exactly n * (cell + gap): 320 holds three cells of 100 with
  // gaps of 10. The 0.01 absorbs rounding errors.
  const float fitting = (GetNode().Size().X - Padding().Total().X + Gap() + 0.01f) / (_cell.X + Gap());
  // The result is at least 1, because others divide by it. The upper limit keeps the conversion to
  // int in range if cell and gap are almost 0.
  return fitting >= 1 ? static_cast<int>(std::min(fitting, 1e4f)) : 1;
}

float Grid::LengthOf(int cells, int axis) const {
  return cells == 0 ? 0 : static_cast<float>(cells) * (_cell[axis] + Gap()) - Gap();
}

Wish Grid::Measure(int axis) {
  const auto count = static_cast<int>(
      std::ranges::count_if(GetNode().Children(), [](const Ref<Node>& child) { return TakesPartInLayout(*child); }));
  const auto padded = [&](int cells) { return LengthOf(cells, axis) + Padding().Total()[axis]; };
  // With a free number of columns, one column is the least width and a single row the preferred
  // one.
  if (axis == 0 && _columns <= 0) return {padded(std::min(count, 1)), padded(count)};
  // Rows are rounded up: 7 children in 3 columns need (7 + 2) / 3 = 3.
  const float length = padded(axis == 0 ? std::min(count, _columns) : (count + Columns() - 1) / Columns());
  return {length, length};
}

void Grid::Distribute(std::span<Place> places, int axis, float room) {
  const int count = static_cast<int>(places.size()), columns = Columns();
  const int longest = axis == 0 ? std::min(count, columns) : (count + columns - 1) / columns;
  for (int index = 0; index < count; ++index) {
    const int row = index / columns;
    // Of 8 children in 3 columns, the last row has 2, and is aligned by that length instead of the
    // full 3.
    const int cells = axis == 0 && _alignsLastRow ? std::min(count - row * columns, columns) : longest;
    Place& place = places[index];
    // Makes Arrange write the cell size even to children that have a size of their own.
    place.Measured.IsSizedByGroup = true;
    place.Size = _cell[axis];
    place.Begin = (room - LengthOf(cells, axis)) * Lead(axis) +
                  static_cast<float>(axis == 0 ? index % columns : row) * (_cell[axis] + Gap());
  }
}

void Grid::Describe(Description<Grid>& type) {
  type.Base<LayoutGroup>().Members<&Grid::_cell, &Grid::_columns, &Grid::_alignsLastRow>();
}

}  // namespace platform
