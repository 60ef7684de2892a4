#include "robot/overlaps.h"

#include <fmt/format.h>

#include <algorithm>
#include <array>
#include <optional>
#include <span>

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

// A graphic, and the places where it is opaque. Glows, shadows and light don't count.
class Paint {
 public:
  explicit Paint(const ShownGraphic& shown) : _shown(shown), _sheet(Renderer::SheetOf(shown, Density)) {
    for (const Stamp& stamp : _sheet.Stamps()) {
      const std::optional<Affine> toStamp = stamp.Transform.Inverse();
      if (!toStamp || stamp.AddsLight || stamp.Paint.A < Solid) continue;
      _layers.push_back({&stamp, *toStamp});
      _bounds = _bounds.Union(stamp.Transform.Bounds(stamp.Part).Intersection(stamp.Clip));
    }
  }

  const ShownGraphic& Shown() const { return _shown; }
  const Node& Where() const { return _shown.Graphic->GetNode(); }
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

  ShownGraphic _shown;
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
  // Pictures behind something that can be tapped or read count as signs, up to this height.
  constexpr float TallestSign = 260;
  const Node& node = graphic.GetNode();
  const Rect place = node.WorldRect();
  const bool isFurniture = place.Width >= Node::World().WorldRect().Width;
  const bool isSign =
      !isFurniture && (node.Get<Button>() || (place.Height < TallestSign && node.GetInChildren<Label>()));
  return isSign && !image->PictureName().empty() ? Kind::Sign : Kind::Decoration;
}

// Whether both belong to one small thing, such as a tile, a card or a stop of the route. Its parts may overlap.
bool IsOneWidget(const Node& below, const Node& above) {
  constexpr float MostOfScreen = 0.15f;
  Ptr<const Node> both = &below;
  while (!above.IsWithin(*both)) both = both->Parent();
  return SpaceOf(both->WorldRect()) < MostOfScreen * SpaceOf(Node::World().WorldRect());
}

// Whether the player can scroll the lower one out from under the list's edge.
bool CanBeScrolledOut(const Node& below, const Node& above) {
  const Ptr<ScrollView> scroll = below.GetInParent<ScrollView>();
  if (!scroll || above.IsWithin(scroll->Content())) return false;
  const Vector2 content = scroll->Content().Size(), room = scroll->Viewport().Size();
  return content.X > room.X + 1 || content.Y > room.Y + 1;
}

bool IsBelow(const Node& node, std::string_view name) {
  return node.Name() == name || (node.Parent() && IsBelow(*node.Parent(), name));
}

// Effects don't count, because they let taps through. The other scenes cover everything only for a moment, for some
// news or a hint.
bool IsPassing(const ShownGraphic& above) {
  static constexpr std::array Scenes{"Toasts", "Tutorial", "Global"};
  const std::string path = above.Graphic->GetNode().ToString();
  return !above.State.TakesTaps || IsBelow(above.Graphic->GetNode(), "symbolsFxContainer") ||
         std::ranges::count(Scenes, std::string_view(path).substr(0, path.find('/'))) != 0;
}

// These overlap on purpose: a popup's crest stands behind its ribbon, its paper may be tapped beside the text, an old
// price is struck through, and the player has asked for a tooltip.
bool IsMeant(const Node& below, const Node& above) {
  return IsBelow(below, "crest") || below.Name() == "paper" || IsBelow(above, "strike") ||
         IsBelow(above, "tooltipBody");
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

Overlap::Party PartyOf(const Paint& paint) {
  const Ptr<Label> label = As<Label>(*paint.Shown().Graphic);
  const Ptr<Image> image = As<Image>(*paint.Shown().Graphic);
  return {paint.Where().ToString(), label ? label->Words() : image ? image->PictureName() : "", paint.Bounds()};
}

// The points of a grid over the graphic at which it is opaque.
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

// Finds what covers the first graphic, which is drawn below all others.
std::vector<Overlap> OverlapsOfTheLowest(std::span<const Paint> paints) {
  const Paint& lowest = paints.front();
  const Kind kind = KindOf(*lowest.Shown().Graphic);
  if (kind == Kind::Decoration || lowest.Bounds().IsEmpty()) return {};
  const std::vector<Vector2> points = PointsOf(lowest, kind);
  const auto share = [all = static_cast<float>(points.size())](auto count) { return static_cast<float>(count) / all; };

  std::vector<Overlap> overlaps;
  std::vector<bool> isHidden(points.size());
  for (const Paint& above : paints.subspan(1)) {
    if (!above.Bounds().Overlaps(lowest.Bounds()) || above.Where().IsWithin(lowest.Where()) ||
        IsPassing(above.Shown()) || IsMeant(lowest.Where(), above.Where())) {
      continue;
    }
    int hidden = 0;
    for (std::size_t at = 0; at < points.size(); ++at) {
      if (!above.Covers(points[at])) continue;
      isHidden[at] = true;
      ++hidden;
    }
    const float most = MostHidden(kind, IsOneWidget(lowest.Where(), above.Where()));
    if (share(hidden) > most && !CanBeScrolledOut(lowest.Where(), above.Where()))
      overlaps.push_back({PartyOf(lowest), PartyOf(above), share(hidden)});
  }
  const Rect screen = Node::World().WorldRect();
  const auto outside = std::ranges::count_if(points, [&](Vector2 point) { return !screen.Contains(point); });
  if (share(outside) > 0.02f && !CanBeScrolledOut(lowest.Where(), Node::World()))
    overlaps.push_back({PartyOf(lowest), {"the edge", "", screen}, share(outside)});
  // Something that is hidden almost completely is hidden on purpose.
  const bool isMeant = share(std::ranges::count(isHidden, true) + outside) >= 0.9f;
  return isMeant ? std::vector<Overlap>() : overlaps;
}

}  // namespace

std::string Overlap::ToString() const {
  return fmt::format("{:.0f} % of {} ({}) lies under {} ({})", Hidden * 100, Below.Path, Below.Look, Above.Path,
                     Above.Look);
}

std::vector<Overlap> FindOverlaps() {
  std::vector<ShownGraphic> shown = VisibleGraphics();
  // What lies under the blur isn't checked, because it can't be seen anyway.
  const auto backdrop =
      std::find_if(shown.rbegin(), shown.rend(), [](const ShownGraphic& one) { return Is<Backdrop>(*one.Graphic); });
  shown.erase(shown.begin(), backdrop.base());
  const std::vector<Paint> paints(shown.begin(), shown.end());
  std::vector<Overlap> overlaps;
  for (auto lowest = paints.begin(); lowest != paints.end(); ++lowest)
    std::ranges::move(OverlapsOfTheLowest({lowest, paints.end()}), std::back_inserter(overlaps));
  return overlaps;
}

}  // namespace robot
