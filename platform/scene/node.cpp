/*
 * Maintains a tree of rectangles and carries changes of structure, activity and placement through
 * it. Setters reach NoteMoved, which drops cached placements down the tree; Placed rebuilds them
 * on demand, parents first. UpdateActivity lets SpreadActivity settle the flags of a subtree
 * before components hear of it. These paths share the stage's Revision, which they increment.
 * DestroyNow marks a subtree as dying, runs its hooks while it is still linked, and takes it apart
 * only afterwards.
 */
#include "platform/scene/node.h"

#include <algorithm>
#include <deque>

#include "platform/async/application.h"
#include "platform/scene/component.h"
#include "platform/scene/component_type.h"
#include "platform/scene/stage.h"

namespace platform {

Node& Node::World() { return TheStage().World(); }

std::uint64_t Node::Revision() { return TheStage().Revision; }

Node::Node(Stage& stage, std::string name) : _stage(stage), _name(std::move(name)) {}

Node::~Node() = default;

// The root is left out of the path. A nameless node shows its sibling index, so the third child is
// "#2".
std::string Node::ToString() const {
  const std::string name = _name.empty() ? "#" + std::to_string(SiblingIndex()) : _name;
  return _parent && _parent->_parent ? _parent->ToString() + "/" + name : name;
}

Node& Node::AddChild(std::string name) {
  if (_isDying) throw Exception(ToString() + " is destroyed and takes no children");
  Node& child = *_children.emplace_back(new Node(_stage, std::move(name)));
  child.SetOwner(*Owner());
  child._parent = this;
  // The child has no components yet, so there are no hooks to call and the flag can be copied
  // without UpdateActivity.
  child._isActive = _isActive;
  NoteChildrenChanged();
  return child;
}

Node& Node::Child(int index) const {
  if (index < 0 || index >= std::ssize(_children)) throw ArgumentException(ToString() + " has no such child", "index");
  return *_children[static_cast<std::size_t>(index)];
}

// Searches breadth-first, so a shallow match wins. For "row/price", each "row" is tried in that
// order with a new search for "price" at any depth below it; if that fails, the next "row" is
// tried.
Ptr<Node> Node::Find(std::string_view path) const {
  const std::size_t slash = path.find('/');
  for (std::deque<const Node*> open{this}; !open.empty(); open.pop_front()) {
    for (const Ref<Node>& child : open.front()->_children) {
      open.push_back(child.Get());
      if (child->_name != path.substr(0, slash)) continue;
      if (const Ptr<Node> found = slash == path.npos ? Ptr<Node>(child) : child->Find(path.substr(slash + 1))) {
        return found;
      }
    }
  }
  return nullptr;
}

bool Node::IsWithin(const Node& ancestor) const {
  return this == &ancestor || (_parent && _parent->IsWithin(ancestor));
}

// The owner stays the same: a node moved below a parent of another scope still belongs to its old
// one.
void Node::SetParent(Node& parent, Keep keep) {
  if (_isDying || parent.IsWithin(*this)) return;
  if (parent._isDying) throw Exception(parent.ToString() + " is destroyed and takes no children");
  // Read before Detach, because these values depend on the old parent.
  const Vector2 position = Position(), size = Size();
  const Vector3 scale = WorldScale(), rotation = WorldRotation();
  // Detach removes the old parent's reference, so `self` keeps the node alive until the new parent
  // holds it. `former` keeps the old parent alive while hooks run.
  const Ref<Node> self(this), former(_parent);
  Detach();
  _parent = &parent;
  parent._children.push_back(self);
  // Needed even if no field changes below, because the cached placement was computed under the old
  // parent.
  NoteMoved();
  if (keep == Keep::WorldPlacement) {
    // A world scale of 2 under a parent of scale 4 becomes 0.5. Under a parent of scale 0 no local
    // value can restore it, so the world value is used as it is.
    const auto relative = [](float own, float outer) { return outer == 0 ? own : own / outer; };
    const Vector3 outer = parent.WorldScale();
    SetLocalScale({relative(scale.X, outer.X), relative(scale.Y, outer.Y), relative(scale.Z, outer.Z)});
    SetLocalRotation(rotation - parent.WorldRotation());
    SetSize(size);
    SetPosition(position);
  }
  UpdateActivity();
  former->NoteChildrenChanged();
  parent.NoteChildrenChanged();
}

// The caller must hold a reference to the node, because the parent's list may contain the last
// one.
void Node::Detach() {
  if (Node* const parent = std::exchange(_parent, nullptr)) std::erase(parent->_children, Ref<Node>(this));
}

int Node::SiblingIndex() const {
  if (!_parent) return 0;
  return static_cast<int>(std::ranges::find(_parent->_children, this, &Ref<Node>::Get) - _parent->_children.begin());
}

// The index counts after the node has been taken out: in A B C D, moving A to 2 gives B C A D.
void Node::SetSiblingIndex(int index) {
  if (!_parent) return;
  std::vector<Ref<Node>>& siblings = _parent->_children;
  index = std::clamp(index, 0, static_cast<int>(siblings.size()) - 1);
  if (index == SiblingIndex()) return;
  Ref<Node> self(this);
  std::erase(siblings, self);
  siblings.insert(siblings.begin() + index, std::move(self));
  _parent->NoteChildrenChanged();
}

void Node::DontDestroyOnLoad() {
  Node& world = _stage.World();
  std::vector<Ref<Node>> subtree;
  Collect(subtree);
  // Nodes and components each have their own owner, so changing only the top node would leave the
  // rest with the old scope.
  for (const Ref<Node>& node : subtree) {
    node->SetOwner(*world.Owner());
    for (const Ref<Component>& component : node->_components) component->SetOwner(*world.Owner());
  }
  if (_parent != &world) SetParent(world, Keep::WorldPlacement);
}

void Node::NoteChildrenChanged() {
  ++_stage.Revision;
  // Uses an index and reads the size again each time, because a hook may add components and so
  // invalidate iterators.
  for (std::size_t i = 0; i < _components.size(); ++i) {
    if (_components[i]->IsActiveAndEnabled()) _components[i]->RunHook(&Component::OnChildrenChanged);
  }
}

void Node::SetActive(bool isActive) {
  if (std::exchange(_isActiveSelf, isActive) != isActive) UpdateActivity();
}

void Node::SetDormant(bool isDormant) {
  if (std::exchange(_isDormant, isDormant) != isDormant) UpdateActivity();
}

// Changes the whole subtree before the first hook is called, because a hook may change the activity again.
void Node::UpdateActivity() {
  if (IsDestroyed()) return;
  ++_stage.Revision;
  std::vector<Ref<Node>> changed;
  SpreadActivity(changed);
  for (const Ref<Node>& node : changed) {
    for (std::size_t i = 0; i < node->_components.size(); ++i) node->_components[i]->FollowNode();
    // The flag is read after the hooks, which may have activated the node again; its subscriptions
    // are then kept.
    if (!node->_isActive) RunGuarded([&node] { node->_untilDisabled.DisposeItemsAndClear(); });
  }
}

// An inactive node has no active descendants, so the walk can stop where the result stays the
// same. Parents are listed before their children, and their components are told in that order.
void Node::SpreadActivity(std::vector<Ref<Node>>& changed) {
  const bool isActive = _isActiveSelf && !_isDormant && !_isDying && (!_parent || _parent->_isActive);
  if (std::exchange(_isActive, isActive) == isActive) return;
  changed.emplace_back(this);
  for (const Ref<Node>& child : _children) child->SpreadActivity(changed);
}

void Node::Attach(Ref<Component> component) {
  if (_isDying) throw Exception(ToString() + " is destroyed and takes no components");
  component->_node = Ref<Node>(this);
  component->_origin = Ref<Lifetime>(Owner().Get());
  component->SetOwner(*Owner());
  _components.push_back(std::move(component));
  ++_stage.Revision;
}

void Node::AddAndWake(Ref<Component> component, bool needsInjection) {
  // Checked before Attach, so that a failure leaves the node unchanged.
  if (needsInjection && !FindComponentType(*component)) {
    throw Exception(component->ToString() + " cannot be injected: its module does not register it");
  }
  Attach(component);
  if (const Ptr<Scope> scope = As<Scope>(Owner())) InjectComponent(*scope, *component);
  // Comes after the injection, so that hooks called from here find the services in place.
  component->FollowNode();
}

// Visits a node before its children. The starting node is visited even if it is inactive, and
// children are judged by their own flag, so a search inside an inactive subtree still finds
// components. `visit` must not add components or children, which would invalidate the loops.
void Node::ForEachComponent(Inactive inactive, FunctionRef<void(Component&)> visit) const {
  for (const Ref<Component>& component : _components) visit(*component);
  for (const Ref<Node>& child : _children) {
    if (child->_isActiveSelf || inactive == Inactive::Include) child->ForEachComponent(inactive, visit);
  }
}

void Node::Collect(std::vector<Ref<Node>>& subtree) {
  subtree.emplace_back(this);
  for (const Ref<Node>& child : _children) child->Collect(subtree);
}

void Node::NoteMoved() {
  if (IsDestroyed()) return;
  ++_stage.Revision;
  _hasMoved = true;
  // Without a placement here, no descendant has one, so there is nothing to drop below. Several
  // setters in a row therefore walk the subtree only once.
  if (!_placement) return;
  _placement.reset();
  for (const Ref<Node>& child : _children) child->NoteMoved();
}

const Node::Placement& Node::Placed() const {
  if (!_placement) {
    const Placement outer = _parent ? _parent->Placed() : Placement();
    // With a parent 200 wide, anchors at 0.25 and 0.75 and a size delta of 10, the width is 200 *
    // 0.5 + 10 = 110.
    _placement = {outer.Size * (_anchorMax - _anchorMin) + _sizeDelta,
                  outer.World * Affine::Placement(LocalPosition(), _rotation, _scale.XY())};
  }
  return *_placement;
}

Vector2 Node::AnchorPoint() const {
  return _parent ? _parent->LocalRect().At(_anchorMin + (_anchorMax - _anchorMin) * _pivot) : Vector2();
}

void Node::SetAnchors(Vector2 min, Vector2 max) {
  SetAnchorMin(min);
  SetAnchorMax(max);
}

// Solves the formula in Placed for the size delta: 150 inside a parent 200 wide with anchors 0 and
// 1 gives -50. The size still follows the parent if that is resized later.
void Node::SetSize(Vector2 size) { SetSizeDelta(_parent ? size - _parent->Size() * (_anchorMax - _anchorMin) : size); }

Vector2 Node::LocalPosition() const { return AnchorPoint() + _anchoredPosition; }

void Node::SetLocalPosition(Vector2 position) { SetAnchoredPosition(position - AnchorPoint()); }

void Node::SetOffsets(Vector2 min, Vector2 max) {
  // Must come first, because the next line uses the new size delta. Offsets 10 and -20 with a
  // pivot of 0.5 give a delta of -30 and a position of 10 - 15 = -5.
  SetSizeDelta(max - min);
  SetAnchoredPosition(min + _sizeDelta * _pivot);
}

Rect Node::LocalRect() const {
  const Vector2 size = Size();
  return {-size.X * _pivot.X, -size.Y * _pivot.Y, size.X, size.Y};
}

void Node::SetPosition(Vector2 position) {
  if (const std::optional<Vector2> local = _parent ? _parent->ToLocal(position) : position) SetLocalPosition(*local);
}

Vector3 Node::WorldScale() const { return _parent ? _parent->WorldScale() * _scale : _scale; }

Vector3 Node::WorldRotation() const { return _parent ? _parent->WorldRotation() + _rotation : _rotation; }

std::array<Vector2, 4> Node::WorldCorners() const {
  const auto corner = [this](float x, float y) { return WorldTransform().Apply(LocalRect().At({x, y})); };
  return {corner(0, 0), corner(0, 1), corner(1, 1), corner(1, 0)};
}

std::optional<Vector2> Node::ToLocal(Vector2 worldPoint) const {
  const std::optional<Affine> inverse = WorldTransform().Inverse();
  return inverse ? std::optional(inverse->Apply(worldPoint)) : std::nullopt;
}

bool Node::Contains(Vector2 worldPoint) const {
  const std::optional<Vector2> local = ToLocal(worldPoint);
  return local && LocalRect().Contains(*local);
}

bool Node::TakeHasMoved() {
  Placed();  // known from now on, because only then is a node notified when an ancestor moves
  return std::exchange(_hasMoved, false);
}

// The queued function holds a reference to the node. Repeated calls may queue it more than once,
// but DestroyNow returns early after the first.
void Node::Destroy() {
  if (!_isDying) _stage.DestroyLater([node = Ref<Node>(this)] { node->DestroyNow(); });
}

void Node::DestroyNow() {
  if (_isDying) return;
  std::vector<Ref<Node>> subtree;
  Collect(subtree);
  // From here on AddChild, Attach and SetParent refuse these nodes, so hooks cannot make the
  // collected list incomplete.
  for (const Ref<Node>& node : subtree) node->_isDying = true;
  UpdateActivity();
  for (const Ref<Node>& node : subtree) {
    for (const Ref<Component>& component : std::vector(node->_components)) component->RunDestroyHooks();
    if (node->_destruction) RunGuarded([&node] { node->_destruction->Cancel(); });
    RunGuarded([&node] { node->_untilDisabled.Dispose(); });
    RunGuarded([&node] { node->_untilDestroyed.Dispose(); });
  }

  const Ref<Node> former(_parent);
  Detach();
  std::vector<Ref<Component>> components;
  for (const Ref<Node>& node : subtree) {
    node->MarkDestroyed();
    // A child that is still referenced elsewhere would otherwise keep a raw pointer to a parent
    // that may be gone.
    node->_parent = nullptr;
    node->_children.clear();
    std::ranges::move(std::exchange(node->_components, {}), std::back_inserter(components));
  }
  for (const Ref<Component>& component : components) component->MarkDestroyed();
  for (const Ref<Component>& component : components) component->_origin = nullptr;
  // Hooks may have destroyed the former parent in the meantime.
  if (former && !former->IsDestroyed()) former->NoteChildrenChanged();
}

CancellationToken Node::DestroyToken() {
  if (!_destruction) _destruction.emplace();
  // DestroyNow may already have passed this node without finding a source, so a token requested
  // that late is cancelled here.
  if (_isDying) _destruction->Cancel();
  return _destruction->Token();
}

}  // namespace platform
