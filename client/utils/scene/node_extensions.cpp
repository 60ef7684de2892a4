/*
 * Works on nodes of the scene tree: it destroys and lists children, moves nodes between parents
 * and scenes, places them by their anchors and waits until they are active. The functions keep no
 * state of their own. Sizes and screen rectangles come from GetScreenSpaceRect, and the layout
 * refresh begins with WaitForSceneObjectActiveAsync.
 */
#include "client/utils/scene/node_extensions.h"

#include <fmt/format.h>

#include <sstream>

#include "platform/async/application.h"
#include "platform/core/log.h"
#include "platform/scene/scenes.h"
#include "platform/ui/canvas.h"
#include "platform/ui/input/input_field.h"
#include "platform/ui/layout.h"

namespace client {

using namespace platform;

void DestroyAllChildren(Node& node, const std::function<bool(Node&)>& filter) {
  // Destroy takes effect at the end of the frame, so the list of children doesn't shrink under the
  // iterator. Without a filter, every child goes.
  for (auto child = node.Children().rbegin(); child != node.Children().rend(); ++child) {
    if (!filter || filter(**child)) (*child)->Destroy();
  }
}

// Takes the first child again and again instead of iterating, because each DestroyNow changes the
// list at once and would leave an iterator invalid.
void DestroyAllChildrenNow(Node& node) {
  while (!node.Children().empty()) node.Child(0).DestroyNow();
}

void DestroySceneObject(Component& component) { component.GetNode().Destroy(); }

// The node itself is not in the result, and a null node gives an empty one. If a node has the
// children A and B, and B has the child C, the result is B, C, A.
std::vector<Weak<Node>> IterateOnAllChildren(Ptr<Node> node) {
  std::vector<Weak<Node>> all;
  if (!node) return all;
  for (auto child = node->Children().rbegin(); child != node->Children().rend(); ++child) {
    all.emplace_back(*child);
    std::ranges::move(IterateOnAllChildren(*child), std::back_inserter(all));
  }
  return all;
}

void SetGlobalScale(Node& node, Vector3 globalScale) {
  // With a local scale of 1, the world scale read next is that of the ancestors alone. For a
  // wanted scale of 3 under ancestors of scale 2, the local scale becomes 1.5. Where the
  // ancestors' scale is 0, the wanted value is used as it is, which avoids a division by zero.
  ResetLocalScale(node);
  const Vector3 outer = node.WorldScale();
  const auto share = [](float wanted, float given) { return given == 0 ? wanted : wanted / given; };
  node.SetLocalScale({share(globalScale.X, outer.X), share(globalScale.Y, outer.Y), share(globalScale.Z, outer.Z)});
}

void MoveToScene(Node& node, const Node& anyNodeInScene) {
  const Ptr<Scene> scene = Scene::Of(anyNodeInScene);
  // If the other node belongs to no scene, this one is detached from the scenes too.
  if (!scene) return node.DontDestroyOnLoad();
  node.SetParent(Node::World(), Keep::WorldPlacement);
  node.SetOwner(*scene);
}

void SetParentAndResetLocal(Node& node, Node& parent) {
  // The kept placement doesn't last: the reset that follows overwrites position, rotation and
  // scale.
  node.SetParent(parent, Keep::WorldPlacement);
  ResetLocalTransforms(node);
}

void ResetLocalTransforms(Node& node) {
  node.SetLocalPosition({});
  node.SetLocalRotation({});
  ResetLocalScale(node);
}

void ResetLocalScale(Node& node) { node.SetLocalScale({1, 1, 1}); }

int GetParentCanvasSortingOrder(const Node& node, bool ignoreSelf) {
  const Ptr<const Node> start = ignoreSelf ? node.Parent().Get() : &node;
  // The parent of a top node is the world node, which counts here as having no parent.
  if (!start || start.Get() == &Node::World()) {
    Log::Error(fmt::format("Parent is null for {0}", node.Name()));
    return 0;
  }
  // Starts at the nearest canvas and climbs past those without an order of their own. A canvas
  // without one inside a canvas of order 5 gives 5. If none of them has an order, the result is 0
  // and no error is logged.
  Ptr<Canvas> canvas = start->GetInParent<Canvas>();
  if (!canvas) Log::Error(fmt::format("Tried to get Canvas for {0} but it doesn't exist", node.Name()));
  while (canvas && !canvas->Order()) canvas = canvas->GetNode().Parent()->GetInParent<Canvas>();
  return canvas ? *canvas->Order() : 0;
}

Ptr<Canvas> GetRootCanvas(const Node& node) { return Canvas::RootOf(node); }

Rect GetScreenSpaceRect(const Node& node) { return Rect::Between(node.WorldCorners()[0], node.WorldCorners()[2]); }

Vector2 GetWorldSpaceSize(const Node& node) { return GetScreenSpaceRect(node).Size(); }

// These values are relative to the parent, so both nodes cover the same area only if their parents
// do. Rotation and scale are not copied.
void CopyFromRectTransform(Node& to, const Node& from) {
  to.SetAnchors(from.AnchorMin(), from.AnchorMax());
  to.SetAnchoredPosition(from.AnchoredPosition());
  to.SetSizeDelta(from.SizeDelta());
  to.SetPivot(from.Pivot());
}

void SetScreenSpaceRectAccordingToRectTransform(Node& toChange, const Node& toGetPointsFrom) {
  const Rect rect = GetScreenSpaceRect(toGetPointsFrom);
  SetScreenSpaceRectAccordingToScreenPositions(toChange, rect.Min(), rect.Max());
}

void SetScreenSpaceRectAccordingToScreenPositions(Node& toChange, Vector2 bottomLeft, Vector2 topRight) {
  // Anchors are fractions of the parent, hence the division. On a screen 1000 wide, a rectangle
  // from 250 to 750 gets the anchors 0.25 and 0.75. Position and size delta are not set here.
  const Vector2 screen = Node::World().Size();
  toChange.SetAnchors({bottomLeft.X / screen.X, bottomLeft.Y / screen.Y},
                      {topRight.X / screen.X, topRight.Y / screen.Y});
}

Task<> WaitForSceneObjectActiveAsync(Weak<Node> node, float timeout) {
  MainLoop& loop = Application::Loop();
  const float limit = loop.Seconds(Clock::Real) + timeout;
  // A destroyed node ends the wait early. The check afterwards tells success from destruction and
  // timeout, so a node that becomes active just at the limit still counts.
  co_await loop.WaitUntil([&] { return !node || node->IsActive() || loop.Seconds(Clock::Real) >= limit; });
  if (!node || !node->IsActive()) throw CancelledException();
}

Task<> ForceContentSizeFittersRefresh(Weak<Node> node) {
  co_await WaitForSceneObjectActiveAsync(node, 5);
  co_await Application::Loop().Yield(FramePhase::EndOfFrame);
  // The node may have been destroyed while this waited for the end of the frame.
  if (node) RebuildLayout(*node);
}

std::string GetSceneObjectHierarchyPath(const Node& node) {
  const Ptr<Scene> scene = Scene::Of(node);
  return "/" + node.ToString() + "/" + (scene ? scene->Name() : "Global");
}

int GetTextAsInt(const InputField& field) {
  int number = 0;
  std::istringstream text(field.Text());
  // The second extraction must fail, since it finds whatever follows the number. "12" and "12 "
  // pass, while "12a", "1.5", an empty text and a number too large for int throw.
  if (std::string rest; !(text >> number) || text >> rest)
    throw Exception("\"" + field.Text() + "\" is not a whole number");
  return number;
}

}  // namespace client
