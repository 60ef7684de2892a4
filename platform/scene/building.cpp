// Creates nodes from a blueprint.
#include <fmt/format.h>

#include <algorithm>
#include <array>

#include "platform/scene/blueprint.h"
#include "platform/scene/component_type.h"

namespace platform {

namespace {

// Min and Max are fractions of the parent's area, with x running from left to right and y from
// bottom to top, so "top" has y = 1. Where Min and Max are equal on an axis, the node isn't
// stretched along it.
struct Anchoring {
  std::string_view Name;
  Vector2 Min;
  Vector2 Max;
};

// The size of the array must match the number of entries. A surplus element would have an empty
// name, which an anchor with an empty text would then match.
constexpr std::array<Anchoring, 14> Anchorings{{{"fill", {0, 0}, {1, 1}},
                                                {"center", {0.5f, 0.5f}, {0.5f, 0.5f}},
                                                {"top", {0.5f, 1}, {0.5f, 1}},
                                                {"bottom", {0.5f, 0}, {0.5f, 0}},
                                                {"left", {0, 0.5f}, {0, 0.5f}},
                                                {"right", {1, 0.5f}, {1, 0.5f}},
                                                {"top-left", {0, 1}, {0, 1}},
                                                {"top-right", {1, 1}, {1, 1}},
                                                {"bottom-left", {0, 0}, {0, 0}},
                                                {"bottom-right", {1, 0}, {1, 0}},
                                                {"top-edge", {0, 1}, {1, 1}},
                                                {"bottom-edge", {0, 0}, {1, 0}},
                                                {"left-edge", {0, 0}, {0, 1}},
                                                {"right-edge", {1, 0}, {1, 1}}}};

// _made holds references into the blueprint and to the components, so the blueprint must outlive
// the builder, and the nodes must keep their components until Build is done.
class Builder {
 public:
  explicit Builder(YamlReader& reader) : _reader(reader) {}

  // All nodes and components are created before any field is read, because references may point to any of them.
  void Build(const Blueprint& blueprint, Node& top) {
    MakeNodes(blueprint, top);
    _reader.Top = top;
    for (const Made& made : _made) ReadFields(made);
    // The checks can rely on fields that were read without errors, so a single problem, even one
    // reported before this build, skips them all.
    if (!_reader.IsValidating || !_reader.Problems.Lines().empty()) return;
    for (const Made& made : _made) Check(made);
  }

 private:
  struct Made {
    const Yaml& Fields;
    const ComponentType& Type;
    platform::Component& Component;
  };

  // A missing key and an unreadable value both give nullopt, so the default of the caller covers
  // both cases.
  template <class T>
  std::optional<T> Setting(const Yaml& settings, std::string_view key) {
    T value{};
    const Yaml* const given = settings.Find(key);
    return given && _reader.Read(*given, value) ? std::optional(value) : std::nullopt;
  }

  void MakeNodes(const Blueprint& blueprint, Node& node) {
    node.SetActive(Setting<bool>(blueprint.Settings, "active").value_or(true));
    Place(blueprint.Settings, node);
    for (const Yaml& fields : blueprint.Components) {
      // The result is used without a test for null, so the key of each entry must already be known
      // as a registered component.
      const ComponentType& type = *FindComponentType(fields.Key);
      const Ref<Component> component = type.Create();
      component->SetPlace(fields.File, fields.Line);
      node.Attach(component);
      _made.push_back({fields, type, *component});
    }
    for (const Blueprint& child : blueprint.Children) MakeNodes(child, node.AddChild(child.Name));
  }

  // Only a named anchor also moves the pivot, to the middle of its area: "top-edge" gives (0.5,
  // 1). A text with three spaces, such as "0 0 1 1", counts as four numbers. A single point never
  // stretches the node.
  void Anchor(const Yaml& anchor, Node& node) {
    if (const auto named = std::ranges::find(Anchorings, anchor.Text, &Anchoring::Name); named != Anchorings.end()) {
      node.SetAnchors(named->Min, named->Max);
      node.SetPivot((named->Min + named->Max) / 2);
    } else if (Rect corners; anchor.Items.size() == 4 || std::ranges::count(anchor.Text, ' ') == 3) {
      if (_reader.Read(anchor, corners)) node.SetAnchors(corners.Min(), corners.Size());
    } else if (Vector2 point; _reader.Read(anchor, point)) {
      node.SetAnchors(point, point);
    }
  }

  // The order matters: the anchors decide which axes are stretched, a named anchor sets a pivot
  // that "pivot" may replace, and the position needs the final pivot.
  void Place(const Yaml& settings, Node& node) {
    std::array<std::optional<float>, 2> lengths{Setting<float>(settings, "width"), Setting<float>(settings, "height")};
    if (const std::optional<Vector2> size = Setting<Vector2>(settings, "size")) {
      // "width" and "height" win over "size": a width of 200 with a size of 100 by 50 gives 200 by
      // 50.
      lengths = {lengths[0].value_or(size->X), lengths[1].value_or(size->Y)};
    }
    if (const Yaml* const anchor = settings.Find("anchor")) {
      Anchor(*anchor, node);
    } else {
      // Without an anchor, an axis with a length is centred and the other one fills the parent.
      // With only a width, min is (0.5, 0) and max is (0.5, 1).
      const Vector2 min{lengths[0] ? 0.5f : 0, lengths[1] ? 0.5f : 0};
      node.SetAnchors(min, Vector2{1, 1} - min);
    }
    node.SetPivot(Setting<Vector2>(settings, "pivot").value_or(node.Pivot()));

    const Insets inset = Setting<Insets>(settings, "inset").value_or(Insets());
    const Vector2 before{inset.Left, inset.Bottom};
    Vector2 position = Setting<Vector2>(settings, "at").value_or(Vector2()), delta;
    for (const int axis : {0, 1}) {
      const bool isStretched = node.AnchorMin()[axis] != node.AnchorMax()[axis];
      // On a stretched axis the inset alone decides, and a given width or height has no effect.
      delta[axis] = isStretched ? -inset.Total()[axis] : lengths[static_cast<std::size_t>(axis)].value_or(0);
      // Shifts the pivot so that the inset falls on the correct sides. With Left 10, a horizontal
      // total of 40 and a pivot of 0.5, x changes by 10 - 20 = -10.
      position[axis] += before[axis] - inset.Total()[axis] * node.Pivot()[axis];
    }
    node.SetSizeDelta(delta);
    node.SetAnchoredPosition(position);

    if (const std::optional<Vector2> scale = Setting<Vector2>(settings, "scale")) node.SetLocalScale({*scale, 1});
    const Yaml* const rotation = settings.Find("rotation");
    // Three angles must be written as a list. Everything else is read as one number, the angle
    // around z.
    if (rotation && rotation->IsList()) {
      node.SetLocalRotation(Setting<Vector3>(settings, "rotation").value_or(Vector3()));
    } else {
      node.SetLocalRotation({0, 0, Setting<float>(settings, "rotation").value_or(0)});
    }
  }

  void ReadFields(const Made& made) {
    _reader.Here = made.Component.GetNode();
    const Yaml* fields = &made.Fields;
    Yaml others;
    if (const std::optional<bool> isEnabled = Setting<bool>(made.Fields, "enabled")) {
      made.Component.SetEnabled(*isEnabled);
      // "enabled" applies to every component and is not a described member, so it is removed from
      // a copy before the record is read. The copy is declared outside this block because `fields`
      // points to it afterwards.
      fields = &(others = made.Fields);
      std::erase_if(others.Items, [](const Yaml& field) { return field.Key == "enabled"; });
    }
    if (made.Type.Record) {
      _reader.Read(*fields, *made.Type.Record, made.Type.Fields(made.Component));
    } else if (fields->IsScalar() || !fields->Items.empty()) {
      // A component without a description may still have "enabled" as its only entry, because the
      // list is empty once that is removed.
      _reader.Complain(*fields, made.Type.Name + " has no fields");
    }
  }

  void Check(const Made& made) {
    _reader.Problems.Place = made.Fields.Place();
    _reader.Problems.Guard([&] { made.Component.Check(_reader.Problems); });
  }

  YamlReader& _reader;
  std::vector<Made> _made;
};

}  // namespace

Node& Blueprint::Build(Node& parent, Scope& scope, Problems& problems, bool isValidating) const {
  Node& top = parent.AddChild(Name);
  top.SetOwner(scope);
  // This must come before the builder attaches components, so that none of them wakes before its
  // fields are read and its services are injected.
  top.SetDormant(true);
  YamlReader reader(problems);
  reader.IsValidating = isValidating;
  Builder(reader).Build(*this, top);
  return top;
}

}  // namespace platform
