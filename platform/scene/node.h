// The tree of everything on the stage. A node is a named rectangle in its parent's, and carries components.
//
// Its anchors are two points of the parent's rectangle, as fractions of it. Its size is the distance between them plus
// the size delta; its pivot lies at the anchored position, counted from the same fraction of the space between them.
// A new node fills its parent. World space is the screen, with the origin at the lower left.
//
// A parent owns its children and a node its components; everybody else holds them by Weak.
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
// What stays as it is when a node changes parents.
enum class Keep : std::uint8_t { LocalPlacement, WorldPlacement };

class Node final : public Scoped {
 public:
  // The root of all: as large as the screen, and the parent of every scene's top nodes.
  static Node& World();
  // Goes up whenever a node's placement, activity, parent or components change. A frame at rest leaves it as it is.
  static std::uint64_t Revision();

  ~Node() override;

  const std::string& Name() const { return _name; }
  void SetName(std::string name) { _name = std::move(name); }
  // "OutOfSpins/buttons/pay"
  std::string ToString() const override;

  // The tree. Later children are drawn over earlier ones.

  // It belongs to the same scope.
  Node& AddChild(std::string name = {});
  Ptr<Node> Parent() const { return _parent; }
  // (Half of all files include this; to find out that a vector is a range would take the compiler 50 ms in each.)
  std::span<const Ref<Node>> Children() const { return {_children.data(), _children.size()}; }
  Node& Child(int index) const;
  // The nearest descendant of that name; "row/price" is a price below a row.
  Ptr<Node> Find(std::string_view path) const;
  // True of itself too.
  bool IsWithin(const Node& ancestor) const;
  // Becomes the last child. Under itself or a descendant it does nothing.
  void SetParent(Node& parent, Keep keep = Keep::LocalPlacement);
  int SiblingIndex() const;
  void SetSiblingIndex(int index);  // clamped
  // Moves to the top and is handed to the application, so that it outlives its scene.
  void DontDestroyOnLoad();

  // Activity. Components wake, and are enabled and disabled, inside these calls.

  bool IsActiveSelf() const { return _isActiveSelf; }
  // It and all of its ancestors.
  bool IsActive() const { return _isActive; }
  void SetActive(bool isActive);
  // A dormant node is inactive whatever it says itself: so loading keeps components asleep until they are injected.
  void SetDormant(bool isDormant);

  // Components. T may be any base or interface.

  // Injected and, on an active node, awake when this returns.
  template <std::derived_from<Component> T, class... Arguments>
  T& Add(Arguments&&... arguments) {
    const Ref<T> component = Make<T>(std::forward<Arguments>(arguments)...);
    AddAndWake(component, requires { &T::Inject; });
    return *component;
  }
  // For loading: neither injected nor awakened.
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
  // These three begin with the node itself.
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

  // Placement in the parent.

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

  // The same in other terms; the anchors stay as they are.

  Vector2 Size() const { return Placed().Size; }
  void SetSize(Vector2 size);
  // Of its pivot, from the parent's pivot.
  Vector2 LocalPosition() const;
  void SetLocalPosition(Vector2 position);
  // Its lower left corner from the lower anchor, and its upper right one from the upper anchor.
  Vector2 OffsetMin() const { return _anchoredPosition - _sizeDelta * _pivot; }
  void SetOffsets(Vector2 min, Vector2 max);
  // Its rectangle in its own space, whose origin is the pivot.
  Rect LocalRect() const;

  // Placement on the screen.

  const Affine& WorldTransform() const { return Placed().World; }
  Vector2 Position() const { return WorldTransform().Origin; }
  // Does nothing below a scale of zero.
  void SetPosition(Vector2 position);
  Vector3 WorldScale() const;
  Vector3 WorldRotation() const;
  // The upright rectangle round it.
  Rect WorldRect() const { return WorldTransform().Bounds(LocalRect()); }
  // Lower left, upper left, upper right, lower right.
  std::array<Vector2, 4> WorldCorners() const;
  // Absent below a scale of zero.
  std::optional<Vector2> ToLocal(Vector2 worldPoint) const;
  bool Contains(Vector2 worldPoint) const;
  // Whether it or an ancestor has been placed anew since this was last asked.
  bool TakeHasMoved();

  // The end. All hooks of the subtree run before any of it tests absent.

  // In this frame's destruction phase.
  void Destroy();
  // Not from inside one of its own components' hooks or handlers.
  void DestroyNow();
  // These act also on a node that was never active.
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

  // Lets this header do without the definition of Component.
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
  mutable std::optional<Placement> _placement;  // where one lacks it, so do all of its descendants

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
