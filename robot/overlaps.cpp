#include "robot/overlaps.h"

#include <fmt/format.h>

#include <algorithm>
#include <array>
#include <optional>

#include "platform/scene/node.h"
#include "platform/ui/backdrop.h"
#include "platform/ui/draw_order.h"
#include "platform/ui/image.h"
#include "platform/ui/input/button.h"
#include "platform/ui/input/scroll_view.h"
#include "platform/ui/label.h"
#include "platform/ui/renderer.h"

namespace robot {

using namespace platform;

namespace {

// Where a graphic paints so strongly that nothing is seen through it. Glows, shadows and light don't count.
class Paint {
 public:
  explicit Paint(const ShownGraphic& shown) : _sheet(Renderer::SheetOf(shown, Density)) {
    for (const Stamp& stamp : _sheet.Stamps()) {
      const std::optional<Affine> toStamp = stamp.Transform.Inverse();
      if (!toStamp || stamp.AddsLight || stamp.Paint.A < Solid) continue;
      _layers.push_back({&stamp, *toStamp});
      _bounds = _bounds.Union(stamp.Transform.Bounds(stamp.Part).Intersection(stamp.Clip));
    }
  }

  const Rect& Bounds() const { return _bounds; }

  bool Covers(Vector2 point) const {
    return _bounds.Contains(point) && std::ranges::any_of(_layers, [point](const Layer& layer) {
             const Vector2 own = layer.ToStamp.Apply(point);
             return layer.What->Clip.Contains(point) && layer.What->Part.Contains(own) &&
                    OpacityAt(*layer.What, own) > Solid;
           });
  }

 private:
  static constexpr float Density = 0.5f;
  static constexpr float Solid = 0.55f;

  struct Layer {
    const Stamp* What;
    Affine ToStamp;
  };

  static float OpacityAt(const Stamp& stamp, Vector2 point) {
    if (!stamp.Source) return stamp.Paint.A;
    const Vector2 from = point - stamp.Area.Min();
    const auto pixel = [](float fraction, int size) {
      return static_cast<int>((fraction - std::floor(fraction)) * static_cast<float>(size));
    };
    return stamp.Paint.A * stamp.Source
                               ->Pixel(pixel(from.X / stamp.Area.Width, stamp.Source->Width()),
                                       pixel(1 - from.Y / stamp.Area.Height, stamp.Source->Height()))
                               .A;
  }

  Sheet _sheet;
  std::vector<Layer> _layers;
  Rect _bounds;
};

float SpaceOf(const Rect& rect) { return rect.Width * rect.Height; }

enum class Kind : std::uint8_t { Decoration, Text, Thing, Sign };

Kind KindOf(Graphic& graphic) {
  if (const Ptr<Label> label = As<Label>(graphic))
    return label->Words().find_first_not_of(' ') == std::string::npos ? Kind::Decoration : Kind::Text;
  const Ptr<Image> image = As<Image>(graphic);
  if (!image) return Kind::Decoration;
  static constexpr std::array Things{"items/", "icons/", "heroes/", "chests/", "boosters/", "bundles/", "events/"};
  if (std::ranges::any_of(Things, [&](const char* folder) { return image->PictureName().starts_with(folder); }))
    return Kind::Thing;
  // The ground of what can be tapped or read.
  constexpr float TallestSign = 260;
  const Node& node = graphic.GetNode();
  const Rect place = node.WorldRect();
  const bool isFurniture = place.Width >= Node::World().WorldRect().Width;
  const bool isSign =
      !isFurniture && (node.Get<Button>() || (place.Height < TallestSign && node.GetInChildren<Label>()));
  return isSign && !image->PictureName().empty() ? Kind::Sign : Kind::Decoration;
}

// A tile, a card, a stop of the route: whatever holds both of them is small itself.
bool IsOneWidget(const Node& below, const Node& above) {
  constexpr float MostOfScreen = 0.15f;
  Ptr<const Node> both = &below;
  while (!above.IsWithin(*both)) both = both->Parent();
  return SpaceOf(both->WorldRect()) < MostOfScreen * SpaceOf(Node::World().WorldRect());
}

// What is scrolled under a list's edge can be brought out again.
bool CanBeScrolledOut(const Node& below, const Node& above) {
  const Ptr<ScrollView> scroll = below.GetInParent<ScrollView>();
  if (!scroll || above.IsWithin(scroll->Content())) return false;
  const Vector2 content = scroll->Content().Size(), room = scroll->Viewport().Size();
  return content.X > room.X + 1 || content.Y > room.Y + 1;
}

bool IsBelow(const Node& node, std::string_view name) {
  return node.Name() == name || (node.Parent() && IsBelow(*node.Parent(), name));
}

// Effects let taps through. The others come over everything for a moment, to tell some news or to point at something.
bool IsPassing(const ShownGraphic& above) {
  static constexpr std::array Scenes{"Toasts", "Tutorial", "Global"};
  const std::string path = above.Graphic->GetNode().ToString();
  return !above.State.TakesTaps || std::ranges::count(Scenes, std::string_view(path).substr(0, path.find('/'))) != 0;
}

// A popup's crest stands behind its ribbon, an old price is struck through, and a tooltip has been asked for.
bool IsMeant(const Node& below, const Node& above) {
  return IsBelow(below, "crest") || IsBelow(above, "strike") || IsBelow(above, "tooltipBody");
}

float MostHidden(Kind kind, bool isOneWidget) {
  switch (kind) {
    case Kind::Text:
      return 0.02f;
    case Kind::Thing:
      return isOneWidget ? 0.4f : 0.03f;
    case Kind::Sign:
      return isOneWidget ? 0.3f : 0.015f;
    case Kind::Decoration:
      break;
  }
  return 1;
}

Overlap::Party PartyOf(Graphic& graphic, const Rect& place) {
  const Ptr<Label> label = As<Label>(graphic);
  const Ptr<Image> image = As<Image>(graphic);
  return {graphic.GetNode().ToString(), label ? label->Words() : image ? image->PictureName() : "", place};
}

// Where a grid of points over it is painted.
std::vector<Vector2> PointsOf(const Paint& paint, Kind kind) {
  constexpr float MostPoints = 4000;
  const Rect& place = paint.Bounds();
  const float step = std::max(kind == Kind::Text ? 3.0f : 5.0f, std::sqrt(place.Width * place.Height / MostPoints));
  std::vector<Vector2> points;
  for (float y = place.Y + step / 2; y < place.Max().Y; y += step) {
    for (float x = place.X + step / 2; x < place.Max().X; x += step) {
      if (paint.Covers({x, y})) points.push_back({x, y});
    }
  }
  return points;
}

}  // namespace

std::string Overlap::ToString() const {
  return fmt::format("{:.0f} % of {} ({}) lies under {} ({})", Hidden * 100, Below.Path, Below.Look, Above.Path,
                     Above.Look);
}

std::vector<Overlap> FindOverlaps() {
  std::vector<ShownGraphic> shown = VisibleGraphics();
  // Nothing is to be seen through the blur.
  const auto backdrop =
      std::find_if(shown.rbegin(), shown.rend(), [](const ShownGraphic& one) { return Is<Backdrop>(*one.Graphic); });
  shown.erase(shown.begin(), backdrop.base());
  std::vector<Paint> paints;
  paints.reserve(shown.size());
  for (const ShownGraphic& one : shown) paints.emplace_back(one);

  const Rect screen = Node::World().WorldRect();
  std::vector<Overlap> overlaps;
  for (std::size_t index = 0; index < shown.size(); ++index) {
    const Kind kind = KindOf(*shown[index].Graphic);
    const Paint& paint = paints[index];
    if (kind == Kind::Decoration || paint.Bounds().IsEmpty()) continue;
    const std::vector<Vector2> points = PointsOf(paint, kind);
    const auto share = [all = static_cast<float>(points.size())](auto count) {
      return static_cast<float>(count) / all;
    };
    std::vector<bool> isHidden(points.size());
    std::vector<Overlap> ofThis;
    const Node& node = shown[index].Graphic->GetNode();
    const auto add = [&](Overlap::Party above, float hidden) {
      ofThis.push_back({PartyOf(*shown[index].Graphic, paint.Bounds()), std::move(above), hidden});
    };
    for (std::size_t other = index + 1; other < shown.size(); ++other) {
      const Node& above = shown[other].Graphic->GetNode();
      if (!paints[other].Bounds().Overlaps(paint.Bounds()) || above.IsWithin(node) || IsPassing(shown[other]) ||
          IsMeant(node, above)) {
        continue;
      }
      int hidden = 0;
      for (std::size_t at = 0; at < points.size(); ++at) {
        if (!paints[other].Covers(points[at])) continue;
        isHidden[at] = true;
        ++hidden;
      }
      if (share(hidden) > MostHidden(kind, IsOneWidget(node, above)) && !CanBeScrolledOut(node, above))
        add(PartyOf(*shown[other].Graphic, paints[other].Bounds()), share(hidden));
    }
    const auto outside = std::ranges::count_if(points, [&](Vector2 point) { return !screen.Contains(point); });
    if (share(outside) > 0.02f && !CanBeScrolledOut(node, Node::World())) add({"the edge", "", screen}, share(outside));
    // What is hidden altogether is so on purpose.
    if (share(std::ranges::count(isHidden, true) + outside) < 0.9f)
      std::ranges::move(ofThis, std::back_inserter(overlaps));
  }
  return overlaps;
}

void OverlapWatch::Look() {
  constexpr int FramesToTheNext = 10;
  constexpr int LooksAtRest = 4;
  constexpr float Trembling = 8;
  if (++_frames % FramesToTheNext != 0) return;
  const auto rests = [](const Rect& before, const Rect& now) {
    return (before.Min() - now.Min()).Length() + (before.Max() - now.Max()).Length() < Trembling;
  };
  const std::map<Paths, Sighting> before = std::exchange(_sightings, {});
  std::vector<Overlap> found;
  for (Overlap& overlap : FindOverlaps()) {
    const Paths paths{overlap.Below.Path, overlap.Above.Path};
    Sighting now{std::move(overlap)};
    const auto last = before.find(paths);
    if (last != before.end() && rests(last->second.What.Below.Place, now.What.Below.Place) &&
        rests(last->second.What.Above.Place, now.What.Above.Place)) {
      now.Looks = last->second.Looks + 1;
    }
    if (now.Looks == LooksAtRest && _told.insert(paths).second) found.push_back(now.What);
    _sightings.emplace(paths, std::move(now));
  }
  if (!found.empty()) _report(found);
}

}  // namespace robot
