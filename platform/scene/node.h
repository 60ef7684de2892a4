// The tree of everything on the screen. A node is a rectangle with a name inside its parent's rectangle, and has
// components.
//
// Its anchors are two points of the parent's rectangle, as fractions of its size. The node's size is the distance
// between them plus the size delta. Its pivot is at the anchored position, which is measured from the point at the same
// fraction between the anchors. A new node fills its parent. World coordinates are those of the screen, with the origin
// at the lower left.
//
// A parent owns its children, and a node owns its components. All other references must be Weak.
#pragma once

#include <array>
#include <concepts>
#include <cstdint>
#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "platform/async/lifetime.h"
#include "platform/core/function_ref.h"
#include "platform/drawing/geometry.h"
#include "platform/reactive/subscription.h"

namespace platform {

class Component;
class Stage;

enum class Inactive : std::uint8_t { Skip, Include };
// What doesn't change when a node gets another parent.
enum class Keep : std::uint8_t { LocalPlacement, WorldPlacement };

class Node final : public Scoped {
 public:
  // The root of the tree. It is as large as the screen, and the parent of the top nodes of all scenes.
  static Node& World();
  // Changes whenever the placement, activity, parent or components of a node change. If nothing changes in a frame, it
  // stays the same.
  static std::uint64_t Revision();

  ~Node() override;

  const std::string& Name() const { return _name; }
  void SetName(std::string name) { _name = std::move(name); }
  // For example "OutOfSpins/buttons/pay".
  std::string ToString() const override;

  // The tree. Later children are drawn on top of earlier ones.

  // The child belongs to the same scope.
  Node& AddChild(std::string name = {});
  Ptr<Node> Parent() const { return _parent; }
  // (Begin and size are passed separately. Half of all files include this header, and checking that a vector is a range
  // would take the compiler 50 ms in each.)
  std::span<const Ref<Node>> Children() const { return {_children.data(), _children.size()}; }
  Node& Child(int index) const;
  // Finds the nearest descendant with this name. "row/price" is a node "price" below a node "row".
  Ptr<Node> Find(std::string_view path) const;
  // Also true for the node itself.
  bool IsWithin(const Node& ancestor) const;
  // The node becomes the last child. Does nothing if `parent` is the node itself or one of its descendants.
  void SetParent(Node& parent, Keep keep = Keep::LocalPlacement);
  int SiblingIndex() const;
  void SetSiblingIndex(int index);  // limited to the valid range
  // Moves the node to the top of the tree. It then belongs to the application and is not destroyed with its scene.
  void DontDestroyOnLoad();

  // Activity. These functions call the hooks of components before they return.

  bool IsActiveSelf() const { return _isActiveSelf; }
  // True if the node and all of its ancestors are active.
  bool IsActive() const { return _isActive; }
  void SetActive(bool isActive);
  // A dormant node is always inactive. This keeps components inactive until they have their services.
  void SetDormant(bool isDormant);

  // Components. T may be any base class or interface.

  // The component has its services when this returns. If the node is active, Awake has been called too.
  template <std::derived_from<Component> T, class... Arguments>
  T& Add(Arguments&&... arguments) {
    const Ref<T> component = Make<T>(std::forward<Arguments>(arguments)...);
    AddAndWake(component, requires { &T::Inject; });
    return *component;
  }
  // For loading. The component gets no services and is not activated.
  void Attach(Ref<Component> component);
  std::span<const Ref<Component>> Components() const { return {_components.data(), _components.size()}; }

  template <class T>
  Ptr<T> Get() const {
    for (const Ref<Component>& component : _components) {
      if (T* const found = dynamic_cast<T*>(Dependent<T>(component.Get()))) return found;
    }
    return nullptr;
  }
  template <class T>
  T& GetOrAdd() {
    const Ptr<T> found = Get<T>();
    return found ? *found : Add<T>();
  }
  // These three also search the node itself.
  template <class T>
  Ptr<T> GetInParent() const {
    const Ptr<T> found = Get<T>();
    return found || !_parent ? found : _parent->GetInParent<T>();
  }
  template <class T>
  Ptr<T> GetInChildren(Inactive inactive = Inactive::Skip) const {
    const std::vector<Ptr<T>> all = GetAllInChildren<T>(inactive);
    return all.empty() ? nullptr : all.front();
  }
  template <class T>
  std::vector<Ptr<T>> GetAllInChildren(Inactive inactive = Inactive::Skip) const {
    std::vector<Ptr<T>> all;
    ForEachComponent(inactive, [&all](Component& component) {
      if (T* const found = dynamic_cast<T*>(Dependent<T>(&component))) all.push_back(found);
    });
    return all;
  }

  // Placement inside the parent.

  Vector2 AnchorMin() const { return _anchorMin; }
  Vector2 AnchorMax() const { return _anchorMax; }
  Vector2 Pivot() const { return _pivot; }
  Vector2 AnchoredPosition() const { return _anchoredPosition; }
  Vector2 SizeDelta() const { return _sizeDelta; }
  Vector3 LocalScale() const { return _scale; }
  Vector3 LocalRotation() const { return _rotation; }  // degrees
  void SetAnchorMin(Vector2 anchor) { Place(_anchorMin, anchor); }
  void SetAnchorMax(Vector2 anchor) { Place(_anchorMax, anchor); }
  void SetAnchors(Vector2 min, Vector2 max);
  void SetPivot(Vector2 pivot) { Place(_pivot, pivot); }
  void SetAnchoredPosition(Vector2 position) { Place(_anchoredPosition, position); }
  void SetSizeDelta(Vector2 delta) { Place(_sizeDelta, delta); }
  void SetLocalScale(Vector3 scale) { Place(_scale, scale); }
  void SetLocalRotation(Vector3 degrees) { Place(_rotation, degrees); }

  // The same values in other terms. The anchors are not changed.

  Vector2 Size() const { return Placed().Size; }
  void SetSize(Vector2 size);
  // The position of the node's pivot relative to the parent's pivot.
  Vector2 LocalPosition() const;
  void SetLocalPosition(Vector2 position);
  // The offsets of the lower left corner from the lower anchor, and of the upper right corner from the upper anchor.
  Vector2 OffsetMin() const { return _anchoredPosition - _sizeDelta * _pivot; }
  void SetOffsets(Vector2 min, Vector2 max);
  // The node's rectangle in its own coordinates, whose origin is the pivot.
  Rect LocalRect() const;

  // Placement on the screen.

  const Affine& WorldTransform() const { return Placed().World; }
  Vector2 Position() const { return WorldTransform().Origin; }
  // Does nothing if a parent has a scale of zero.
  void SetPosition(Vector2 position);
  Vector3 WorldScale() const;
  Vector3 WorldRotation() const;
  // The smallest upright rectangle that contains the node.
  Rect WorldRect() const { return WorldTransform().Bounds(LocalRect()); }
  // The order is lower left, upper left, upper right, lower right.
  std::array<Vector2, 4> WorldCorners() const;
  // Returns nothing if the node or a parent has a scale of zero.
  std::optional<Vector2> ToLocal(Vector2 worldPoint) const;
  bool Contains(Vector2 worldPoint) const;
  // Whether the node or an ancestor has moved since the last call.
  bool TakeHasMoved();

  // Destruction. All hooks of the subtree are called before any of its weak references become absent.

  // The node is destroyed in the destruction phase of this frame.
  void Destroy();
  // Must not be called from hooks or handlers of the node's own components.
  void DestroyNow();
  // These also work on a node that was never active.
  CancellationToken DestroyToken();
  DisposalList& UntilDestroyed() { return _untilDestroyed; }
  DisposalList& UntilDisabled() { return _untilDisabled; }

 private:
  friend class Component;
  friend class Stage;

  struct Placement {
    Vector2 Size;
    Affine World;
  };

  Node(Stage& stage, std::string name);

  // Allows this header to use Component without its definition.
  template <class T>
  static std::conditional_t<true, Component, T>* Dependent(Component* component) {
    return component;
  }

  template <class T>
  void Place(T& field, T value) {
    if (field == value) return;
    field = value;
    NoteMoved();
  }
  void NoteMoved();
  const Placement& Placed() const;
  Vector2 AnchorPoint() const;

  void AddAndWake(Ref<Component> component, bool needsInjection);
  void ForEachComponent(Inactive inactive, FunctionRef<void(Component&)> visit) const;
  void Collect(std::vector<Ref<Node>>& subtree);
  void UpdateActivity();
  void SpreadActivity(std::vector<Ref<Node>>& changed);
  void Detach();
  void NoteChildrenChanged();

  Stage& _stage;
  std::string _name;
  Node* _parent = nullptr;
  std::vector<Ref<Node>> _children;
  std::vector<Ref<Component>> _components;

  Vector2 _anchorMin{0, 0};
  Vector2 _anchorMax{1, 1};
  Vector2 _pivot{0.5f, 0.5f};
  Vector2 _anchoredPosition;
  Vector2 _sizeDelta;
  Vector3 _scale{1, 1, 1};
  Vector3 _rotation;
  mutable std::optional<Placement> _placement;  // if a node has none, its descendants have none either

  bool _hasMoved = true;
  bool _isActiveSelf = true;
  bool _isActive = false;
  bool _isDormant = false;
  bool _isDying = false;
  std::optional<CancellationSource> _destruction;
  DisposalList _untilDestroyed;
  DisposalList _untilDisabled;
};

}  // namespace platform
