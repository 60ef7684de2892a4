/*
 * Works out what can be read and tapped on the screen at this moment. Texts come from the visible
 * graphics. For taps, a node is probed at up to fifteen points, and a TapMap tells which handler
 * each would reach. The searches by words first gather nodes and then pass them to Reach, which
 * gives the point to tap. No result is kept between calls, so an answer holds only until the next
 * frame.
 */
#include "robot/sight.h"

#include <fmt/format.h>

#include <algorithm>
#include <cmath>
#include <sstream>

#include "platform/scene/scenes.h"
#include "platform/text/characters.h"
#include "platform/text/localization.h"
#include "platform/ui/backdrop.h"
#include "platform/ui/draw_order.h"
#include "platform/ui/input/pointer.h"
#include "platform/ui/input/tap_map.h"
#include "platform/ui/label.h"

namespace robot {

using namespace platform;

namespace {

// Holds a reference to a live node, so it mustn't be kept while frames run.
struct VisibleText {
  const platform::Node& Node;
  std::string Words;
};

// Relies on graphics that come in drawing order, from back to front: a Backdrop drops the texts
// gathered so far, and those after it stay.
std::vector<VisibleText> TextsOnScreen() {
  std::vector<VisibleText> texts;
  for (const ShownGraphic& shown : VisibleGraphics()) {
    // Texts under the blur can't be read.
    if (Is<Backdrop>(*shown.Graphic)) texts.clear();
    const Ptr<Label> label = As<Label>(*shown.Graphic);
    if (!label) continue;
    std::string words;
    std::istringstream stream(label->Words());
    // Joins the words with single spaces, so that a line break inside a label doesn't hide "3
    // spins left" from a search.
    for (std::string word; stream >> word;) words += (words.empty() ? "" : " ") + word;
    if (!words.empty()) texts.push_back({label->GetNode(), std::move(words)});
  }
  return texts;
}

// Finds whole words, in any case: "level 1" is in "Level 1!" but not in "Level 12", where a 2
// follows. The spaces around the text give each match a neighbour on both sides, so the ends need
// no special case.
bool SaysAmongOthers(std::string_view text, std::string_view words) {
  const std::string all = " " + platform::Lowered(text) + " ", part = platform::Lowered(words);
  const auto isInWord = [&all](std::size_t at) { return std::isalnum(static_cast<unsigned char>(all[at])) != 0; };
  for (std::size_t at = all.find(part, 1); at != all.npos && at + part.size() < all.size();
       at = all.find(part, at + 1)) {
    if (!isInWord(at - 1) && !isInWord(at + part.size())) return true;
  }
  return false;
}

// Finds the point of the node, nearest to its middle, at which a tap reaches a wanted handler.
std::optional<Tappable> Reach(const TapMap& taps, const Node& node, FunctionRef<bool(const Node& handler)> isWanted) {
  // Only the part on the screen is probed. A node wholly outside has none.
  const Rect area = node.WorldRect().Intersection(Node::World().WorldRect());
  if (area.IsEmpty()) return std::nullopt;
  for (const float y : {0.5f, 0.85f, 0.15f, 0.97f, 0.03f}) {
    for (const float x : {0.5f, 0.15f, 0.85f}) {
      const Vector2 point = area.At({x, y});
      const Ptr<Node> target = taps.TargetAt(point);
      // The result holds the handler that takes the tap, which may be another node than the one
      // searched. Its words are left empty for the caller to fill.
      if (target && Pointer::IsInteractable(*target) && isWanted(*target)) return Tappable{target, {}, point};
    }
  }
  return std::nullopt;
}

// Stricter than the Reach below: the node must take the tap itself, and not a parent or child.
std::optional<Tappable> ReachItself(const TapMap& taps, const Node& node) {
  if (!Pointer::IsInteractable(node)) return std::nullopt;
  return Reach(taps, node, [&node](const Node& handler) { return &handler == &node; });
}

// A card is tapped beside the links in its text.
std::optional<Tappable> Reach(const TapMap& taps, const Node& node) {
  if (auto itself = ReachItself(taps, node)) return itself;
  // Otherwise a handler around or inside the node will do, so the text on a button leads to the
  // button.
  return Reach(taps, node, [&node](const Node& handler) { return node.IsWithin(handler) || handler.IsWithin(node); });
}

// Whether the words can only be a text: names of nodes are one word that begins with a small letter.
bool IsText(std::string_view name) {
  // The name mustn't be empty, because front() needs a character. A yes doesn't rule out a node,
  // as "TopBar" passes too, so FindTappable and TappablesNamed also search the names.
  return std::isupper(static_cast<unsigned char>(name.front())) != 0 || name.find(' ') != name.npos;
}

// Whether the node has this name. One of several equal nodes has a suffix that says which one it is.
bool IsNamed(const Node& node, std::string_view name) {
  const std::string_view its = node.Name();
  // Both "Card(Clone)" and "Card: 3" answer to "Card". Without a suffix, find gives npos and the
  // whole name is compared again.
  return its == name || its.substr(0, its.find("(Clone)")) == name || its.substr(0, its.find(": ")) == name;
}

// Lists parents before their children, and leaves out everything below an inactive node.
void CollectNamed(const Node& node, std::string_view name, std::vector<const Node*>& found) {
  if (!node.IsActive()) return;
  if (IsNamed(node, name)) found.push_back(&node);
  for (const Ref<Node>& child : node.Children()) CollectNamed(*child, name, found);
}

}  // namespace

std::vector<std::string> VisibleTexts() {
  std::vector<std::string> texts;
  for (VisibleText& text : TextsOnScreen()) texts.push_back(std::move(text.Words));
  return texts;
}

bool IsVisible(std::string_view words) {
  return std::ranges::any_of(VisibleTexts(), [words](const std::string& text) { return SaysAmongOthers(text, words); });
}

std::vector<Tappable> Tappables() {
  const std::vector<VisibleText> texts = TextsOnScreen();
  const TapMap taps;
  std::vector<Tappable> all;
  for (const Ptr<IPointerHandler> handler : Node::World().GetAllInChildren<IPointerHandler>()) {
    const Node& node = As<Component>(handler)->GetNode();
    // A node may have several handlers. They are expected one after another, so a look at the last
    // entry is enough to list the node once.
    if (!all.empty() && all.back().Node.Get() == &node) continue;
    std::optional<Tappable> tappable = ReachItself(taps, node);
    if (!tappable) continue;
    // A button with the labels "Buy" and "100" gets the words "Buy 100", in drawing order.
    for (const VisibleText& text : texts) {
      if (text.Node.IsWithin(node)) tappable->Words += (tappable->Words.empty() ? "" : " ") + text.Words;
    }
    if (tappable->Words.empty()) tappable->Words = node.Name().empty() ? node.ToString() : node.Name();
    all.push_back(std::move(*tappable));
  }
  return all;
}

bool CanTapAnythingBut(FunctionRef<bool(const Node&)> isLeftOut) {
  const auto handlers = Node::World().GetAllInChildren<IPointerHandler>();
  const TapMap taps;
  // Searches from the end, because the newest handler is most likely on top.
  return std::any_of(handlers.rbegin(), handlers.rend(), [&](Ptr<IPointerHandler> handler) {
    const Node& node = As<Component>(handler)->GetNode();
    // The cheap question comes first, since ReachItself may probe fifteen points. The search ends
    // at the first find.
    return !isLeftOut(node) && ReachItself(taps, node);
  });
}

std::optional<Tappable> FindTappable(std::string_view words) {
  std::vector<const Node*> candidates;  // the best one is last
  const std::vector<VisibleText> texts = TextsOnScreen();
  // Candidates are gathered from worst to best: texts that contain the words, then nodes of that
  // name, then texts that are equal to them. They are tried from the end, so "Play" prefers a
  // label "Play" to "Play again", and falls back on the latter if the first can't be reached.
  for (const VisibleText& text : texts) {
    if (IsText(words) && SaysAmongOthers(text.Words, words)) candidates.push_back(&text.Node);
  }
  CollectNamed(Node::World(), words, candidates);
  for (const VisibleText& text : texts) {
    if (platform::Lowered(text.Words) == platform::Lowered(words)) candidates.push_back(&text.Node);
  }
  if (candidates.empty()) return std::nullopt;
  // The map is built once for all candidates, and not at all if there are none.
  for (const TapMap taps; !candidates.empty(); candidates.pop_back()) {
    if (std::optional<Tappable> tappable = Reach(taps, *candidates.back())) return tappable;
  }
  return std::nullopt;
}

std::string Translated(std::string_view words) {
  Localization& texts = TheLocalization();
  // Words are taken to be in the first language of the list, so nothing is looked up while that
  // one is in use, nor for names of nodes.
  if (!IsText(words) || texts.Current().Name == texts.Languages().front().Name) return std::string(words);
  const std::vector<std::string> translations = texts.TranslationsOf(words);
  if (translations.empty()) return std::string(words);
  // One text may have several translations. The one on the screen wins, and without any the first
  // is used.
  const auto visible = std::ranges::find_if(translations, IsVisible);
  return visible == translations.end() ? translations.front() : *visible;
}

std::vector<Tappable> TappablesNamed(const Scene& scene, std::string_view name) {
  const std::string words = Translated(name);
  std::vector<const Node*> named;
  for (const Ptr<Node> top : scene.TopNodes()) {
    CollectNamed(*top, name, named);
    if (!IsText(name)) continue;
    for (const Ptr<Label> label : top->GetAllInChildren<Label>()) {
      // Nodes are compared with the name as given, labels with its translation. Unlike in
      // FindTappable, the whole label must match, case included. Two finds that lead to one
      // handler give two entries.
      if (label->Words() == words) named.push_back(&label->GetNode());
    }
  }
  if (named.empty()) return {};
  const TapMap taps;
  std::vector<Tappable> all;
  for (const Node* const node : named) {
    if (std::optional<Tappable> tappable = Reach(taps, *node)) all.push_back(std::move(*tappable));
  }
  return all;
}

// Being shown means being active here: whether the node is covered or off the screen isn't
// checked. Of several, the first in tree order is taken.
Ptr<const Node> FindShown(const Scene& scene, std::string_view name) {
  std::vector<const Node*> named;
  for (const Ptr<Node> top : scene.TopNodes()) CollectNamed(*top, name, named);
  return named.empty() ? nullptr : named.front();
}

std::string DescribeScreen() {
  // Rounds places, so that the screen counts as unchanged while a picture moves a little.
  const auto place = [](Vector2 point) {
    // So 543 becomes 540, and 547 becomes 550.
    return fmt::format("({} {})", std::lround(point.X / 10) * 10, std::lround(point.Y / 10) * 10);
  };
  std::string report = "scenes:";
  for (const Ref<Scene>& scene : TheScenes().Loaded()) report += " " + scene->Name();
  report += "\ntexts:\n";
  for (const VisibleText& text : TextsOnScreen()) {
    report += fmt::format("  {} {}\n", text.Words, place(text.Node.WorldRect().Center()));
  }
  report += "can be tapped:\n";
  for (const Tappable& tappable : Tappables()) {
    report += fmt::format("  {} {}\n", tappable.Words, place(tappable.Point));
  }
  if (TheInput().IsLocked()) report += fmt::format("locked by: {}\n", fmt::join(TheInput().LockKeys(), ", "));
  return report;
}

}  // namespace robot
