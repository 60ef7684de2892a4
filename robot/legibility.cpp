#include "robot/legibility.h"

#include <fmt/format.h>

#include <algorithm>

#include "platform/ui/backdrop.h"
#include "platform/ui/draw_order.h"
#include "platform/ui/groups.h"
#include "platform/ui/image.h"
#include "platform/ui/label.h"

namespace robot {

using namespace platform;

namespace {

struct Writing {
  std::string Words;
  Rect Whole;  // on the screen
  Rect Place;  // without the parts that masks or the screen's edges cut off
  float SmallestLetters;
  bool IsPassing;  // over the board, where sums fly and symbols come and go
  bool IsNews;     // in a scene that covers everything for a moment, as toasts do
};

// The smallest distance between two lines: 1.5 mm on a phone that is 6 cm wide.
constexpr float SmallestThatCanBeRead = 28;

float AreaOf(const Rect& rect) { return rect.IsEmpty() ? 0 : rect.Width * rect.Height; }

// Letters may touch, but not lie on one another, unless both texts say the same. Texts that are mostly scrolled out of
// a list never collide.
bool Collide(const Writing& below, const Writing& above) {
  constexpr float Tolerated = 0.12f;
  return !below.IsPassing && !above.IsNews && below.Words != above.Words &&
         AreaOf(below.Place.Intersection(above.Place)) > Tolerated * std::min(AreaOf(below.Whole), AreaOf(above.Whole));
}

// Whether the row's children lie outside its edges, because they need more room than it has.
bool Spills(const Row& row) {
  constexpr float Tolerated = 4;
  const Node& node = row.GetNode();
  const Rect room = node.LocalRect().Grown(Tolerated);
  return std::ranges::any_of(node.Children(), [&](const Ref<Node>& child) {
    if (!TakesPartInLayout(*child)) return false;
    const Rect place = Rect::Between(child->LocalPosition() - child->Size() * child->Pivot(),
                                     child->LocalPosition() + child->Size() * (Vector2{1, 1} - child->Pivot()));
    return place.X < room.X || place.Max().X > room.Max().X;
  });
}

}  // namespace

std::vector<std::string> IllegibleTexts(const Node& within) {
  std::vector<std::string> faults;
  std::vector<Writing> texts;
  for (const ShownGraphic& shown : VisibleGraphics()) {
    const Node& node = shown.Graphic->GetNode();
    if (Is<Backdrop>(*shown.Graphic)) texts.clear();
    const Ptr<Label> label = As<Label>(*shown.Graphic);
    if (!label) {
      // A text under a picture isn't reported, because it is usually covered on purpose.
      if (Is<Image>(*shown.Graphic) && shown.State.Opacity * shown.Graphic->Color().A > 0.5f) {
        std::erase_if(texts, [cover = node.WorldRect()](const Writing& text) {
          return cover.Intersection(text.Place) == text.Place;
        });
      }
      continue;
    }
    if (!node.IsWithin(within) || label->Words().find_first_not_of(' ') == std::string::npos) continue;
    if (!label->Fits()) faults.push_back(fmt::format("\"{}\" is too long for its place", label->Words()));
    const Rect whole = label->WorldRectOfWords();
    const std::string path = node.ToString();
    texts.push_back({.Words = label->Words(),
                     .Whole = whole,
                     .Place = whole.Intersection(shown.State.Clip).Intersection(Node::World().WorldRect()),
                     .SmallestLetters = label->WorldSizeOfSmallestLetters(),
                     .IsPassing = !shown.State.TakesTaps || path.find("Item: ") != path.npos,
                     .IsNews = path.starts_with("Toasts/")});
  }
  const float smallest = SmallestThatCanBeRead * within.WorldScale().Y;
  for (auto text = texts.begin(); text != texts.end(); ++text) {
    const bool isCut = AreaOf(text->Place) < 0.99f * AreaOf(text->Whole);  // scrolled out, or on a neighbouring page
    if (!isCut && text->SmallestLetters < smallest - 0.1f)
      faults.push_back(fmt::format("\"{}\" is too small: {:.1f}", text->Words, text->SmallestLetters));
    for (auto below = texts.begin(); below != text; ++below) {
      if (Collide(*below, *text)) faults.push_back(fmt::format("\"{}\" lies over \"{}\"", text->Words, below->Words));
    }
  }
  for (const Ptr<Row> row : within.GetAllInChildren<Row>()) {
    if (row->IsActiveAndEnabled() && Spills(*row)) faults.push_back(row->GetNode().ToString() + " is too full");
  }
  return faults;
}

}  // namespace robot
