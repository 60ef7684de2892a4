/*
 * Turns short texts into targets, keys and calls, and applies them while a clip plays. Channel
 * resolves a target to a row of the property table or to a component field, and carries its values
 * as up to four floats or a text. Track parses its keys through a channel; Sample finds the keys
 * around a fraction, eases between them and mixes through the channel it is given. Resolving and
 * parsing throw on bad texts, whereas Read, Write and Run tolerate a target that is gone.
 */
#include "platform/motion/clip.h"

#include <fmt/core.h>

#include <algorithm>
#include <charconv>
#include <cstring>

#include "platform/drawing/color.h"
#include "platform/scene/component_type.h"

namespace platform {

struct Channel::NodeProperty {
  using Numbers = std::array<float, 4>;

  std::string_view Name;
  TypeGetter Type;
  Numbers (*Get)(const Node&);
  void (*Set)(Node&, const Numbers&);
};

namespace {

using NodeProperty = Channel::NodeProperty;
using Numbers = NodeProperty::Numbers;

template <Vector2 (Node::*Get)() const, void (Node::*Set)(Vector2)>
constexpr NodeProperty PointProperty(std::string_view name) {
  return {name, &TypeOf<Vector2>, [](const Node& node) { return Numbers{(node.*Get)().X, (node.*Get)().Y}; },
          [](Node& node, const Numbers& value) { (node.*Set)({value[0], value[1]}); }};
}

template <auto Get, auto Set, auto Axis>
constexpr NodeProperty AxisProperty(std::string_view name) {
  return {name, &TypeOf<float>, [](const Node& node) { return Numbers{(node.*Get)().*Axis}; },
          [](Node& node, const Numbers& value) {
            // Reads the whole vector first and replaces one axis, so that separate channels for x
            // and y can drive the same node without undoing each other.
            auto whole = (node.*Get)();
            whole.*Axis = value[0];
            (node.*Set)(whole);
          }};
}

constexpr NodeProperty NodeProperties[] = {
    {"active", &TypeOf<bool>, [](const Node& node) { return Numbers{node.IsActiveSelf() ? 1.0f : 0.0f}; },
     [](Node& node, const Numbers& value) { node.SetActive(value[0] != 0); }},
    {"scale", &TypeOf<Vector2>, [](const Node& node) { return Numbers{node.LocalScale().X, node.LocalScale().Y}; },
     [](Node& node, const Numbers& value) { node.SetLocalScale({value[0], value[1], node.LocalScale().Z}); }},
    PointProperty<&Node::AnchoredPosition, &Node::SetAnchoredPosition>("position"),
    PointProperty<&Node::AnchoredPosition, &Node::SetAnchoredPosition>("shift"),  // relative to the position at rest
    PointProperty<&Node::SizeDelta, &Node::SetSizeDelta>("size"),
    PointProperty<&Node::Pivot, &Node::SetPivot>("pivot"),
    PointProperty<&Node::AnchorMin, &Node::SetAnchorMin>("anchorMin"),
    PointProperty<&Node::AnchorMax, &Node::SetAnchorMax>("anchorMax"),
    AxisProperty<&Node::AnchoredPosition, &Node::SetAnchoredPosition, &Vector2::X>("x"),
    AxisProperty<&Node::AnchoredPosition, &Node::SetAnchoredPosition, &Vector2::Y>("y"),
    AxisProperty<&Node::SizeDelta, &Node::SetSizeDelta, &Vector2::X>("width"),
    AxisProperty<&Node::SizeDelta, &Node::SetSizeDelta, &Vector2::Y>("height"),
    AxisProperty<&Node::LocalRotation, &Node::SetLocalRotation, &Vector3::Z>("rotation"),
    AxisProperty<&Node::LocalRotation, &Node::SetLocalRotation, &Vector3::X>("rotationX"),
    AxisProperty<&Node::LocalRotation, &Node::SetLocalRotation, &Vector3::Y>("rotationY"),
};

// Whether the type consists only of up to four floats.
bool IsFloats(const Type& type) {
  // Types are compared by address. Read and Write rely on this list when they copy _type->Size
  // bytes to or from four floats, so a larger type or one with other members must not be added.
  return &type == &TypeOf<float>() || &type == &TypeOf<Vector2>() || &type == &TypeOf<Vector3>() ||
         &type == &TypeOf<Color>() || &type == &TypeOf<Insets>() || &type == &TypeOf<Rect>();
}

bool IsWhole(const Type& type) { return &type == &TypeOf<std::int32_t>() || type.Kind == TypeKind::Enumeration; }

float ParseKeyNumber(std::string_view text) {
  float number = 0;
  const auto [end, error] = std::from_chars(text.begin(), text.end(), number);
  // from_chars accepts "nan" and "inf", and the negated comparison rejects both. The check of end
  // refuses trailing text, as in "1.5px".
  if (error != std::errc() || end != text.end() || !(std::abs(number) < 1e9f)) {
    throw Exception(fmt::format("'{}' is no number", text));
  }
  return number;
}

Node& FindTarget(Node& root, std::string_view path) {
  const Ptr<Node> node = path == "self" ? &root : root.Find(path);
  if (!node) throw Exception(fmt::format("there is no node '{}'", path));
  return *node;
}

// Removes a last part such as "@0.7" from the text and returns its number.
std::optional<float> TakeTime(std::string_view& text) {
  const std::vector<std::string_view> parts = SplitAt(text, "@");
  if (parts.size() != 2) return std::nullopt;
  text = parts[0];
  const float time = ParseKeyNumber(parts[1]);
  if (time < 0 || time > 1) throw Exception("times are fractions of the clip, from 0 to 1");
  return time;
}

std::optional<Ease> TakeEase(std::string_view& text) {
  // Only a known name after the last blank is taken: "1.1 @0.7 OutQuad" becomes "1.1 @0.7". A key
  // of a single word stays a value, even if it is the name of an ease.
  const std::size_t blank = text.rfind(' ');
  const std::optional<Ease> ease =
      blank == std::string_view::npos ? std::nullopt : ParseName<Ease>(text.substr(blank + 1));
  if (ease) text = text.substr(0, blank);
  return ease;
}

}  // namespace

// Returns at least one part, even for an empty text, and keeps empty parts between neighbouring
// separators. The parts are views, valid only as long as the characters of the text.
std::vector<std::string_view> SplitAt(std::string_view text, std::string_view separator) {
  std::vector<std::string_view> parts;
  while (true) {
    const std::size_t end = text.find(separator);
    std::string_view part = text.substr(0, end);
    while (part.starts_with(' ')) part.remove_prefix(1);
    while (part.ends_with(' ')) part.remove_suffix(1);
    parts.push_back(part);
    if (end == std::string_view::npos) return parts;
    text.remove_prefix(end + separator.size());
  }
}

Channel::Channel(Node& root, std::string_view target) {
  const std::vector<std::string_view> parts = SplitAt(target, ".");
  if (parts.size() < 2 || parts.size() > 3) throw Exception("write node.property or node.Component.field");
  Node& node = FindTarget(root, parts.front());
  const std::string_view name = parts.back();
  _node = node;

  const auto property = std::ranges::find(NodeProperties, name, &NodeProperty::Name);
  // With two parts, a node property hides a component field of the same name. Naming the component
  // as well reaches the field.
  if (parts.size() == 2 && property != std::end(NodeProperties)) {
    _property = property;
    _type = &property->Type();
    if (name == "shift") _restingPosition = node.AnchoredPosition();
    return;
  }
  for (const Ref<Component>& component : node.Components()) {
    const ComponentType* const kind = FindComponentType(*component);
    if (parts.size() == 3 && (!kind || kind->Name != parts[1])) continue;
    const std::optional<Field> field = FindField(*component, name);
    // A described field called "enabled" goes first. Otherwise the name means the switch of the
    // component itself, but only if the target names the component.
    if (!field && !(parts.size() == 3 && name == "enabled")) continue;
    _component = component;
    // A raw address inside the component, so it may be used only after checking that _component
    // still exists.
    _field = field ? field->Address : nullptr;
    _type = field ? &field->Type : &TypeOf<bool>();
    if (IsFloats(*_type) || IsWhole(*_type) || _type->Kind == TypeKind::Boolean || _type->Kind == TypeKind::Text)
      return;
    throw Exception(fmt::format("a clip cannot drive a field of the kind of '{}'", name));
  }
  throw Exception(fmt::format("'{}' has no such property or field", parts.front()));
}

bool Channel::operator==(const Channel& other) const {
  return _node == other._node && _property == other._property && _component == other._component &&
         _field == other._field;
}

// Integers are blended as floats and rounded in Write. Enumerations are stored as whole numbers
// too, but they switch, because a number between two values could be an unrelated one.
bool Channel::IsBlended() const { return IsFloats(*_type) || _type->Kind == TypeKind::Integer; }

ChannelValue Channel::Parse(std::string_view text) const {
  ChannelValue value;
  if (_type->Kind == TypeKind::Text) {
    value.Text = text;
    return value;
  }
  if (_type->Kind == TypeKind::Real || _type->Kind == TypeKind::Integer) return {{ParseKeyNumber(text)}, {}};
  if (_type->Kind == TypeKind::Boolean && (text == "true" || text == "false"))
    return {{text == "true" ? 1.0f : 0.0f}, {}};
  if (_type->Kind == TypeKind::Coded && static_cast<const CodedType*>(_type)->Read(text, value.Numbers.data()))
    return value;
  if (_type->Kind == TypeKind::Enumeration) {
    for (const auto& [number, name] : static_cast<const EnumerationType*>(_type)->Values) {
      if (name == text) return {{static_cast<float>(number)}, {}};
    }
  }
  throw Exception(fmt::format("'{}' is no value for it", text));
}

ChannelValue Channel::Mix(const ChannelValue& from, const ChannelValue& to, float progress) const {
  // Progress 1 returns the target exactly, without rounding. Eases may also go beyond it: from 10
  // to 20, a progress of 1.1 gives 21.
  if (progress == 1 || !IsBlended()) return progress < 1 ? from : to;
  ChannelValue mixed;
  for (std::size_t i = 0; i < mixed.Numbers.size(); ++i) {
    mixed.Numbers[i] = from.Numbers[i] + (to.Numbers[i] - from.Numbers[i]) * progress;
  }
  return mixed;
}

ChannelValue Channel::Read() const {
  ChannelValue value;
  if (_property && _node) {
    value.Numbers = _property->Get(*_node);
    // Only "shift" sets a resting position. If the node rested at (100, 40) and is now at (110,
    // 40), this reads (10, 0), and Write adds the resting position again.
    for (const int axis : {0, 1}) value.Numbers[axis] -= _restingPosition[axis];
  } else if (!_component) {
    return value;
  } else if (_type->Kind == TypeKind::Boolean) {
    value.Numbers[0] = _field ? *static_cast<const bool*>(_field) : _component->IsEnabled();
  } else if (_type->Kind == TypeKind::Text) {
    value.Text = *static_cast<const std::string*>(_field);
  } else if (IsWhole(*_type)) {
    std::int32_t number = 0;
    std::memcpy(&number, _field, sizeof number);
    value.Numbers[0] = static_cast<float>(number);
  } else {
    std::memcpy(value.Numbers.data(), _field, _type->Size);
  }
  return value;
}

void Channel::Write(const ChannelValue& value) const {
  if (_property && _node) {
    Numbers numbers = value.Numbers;
    for (const int axis : {0, 1}) numbers[axis] += _restingPosition[axis];
    return _property->Set(*_node, numbers);
  }
  if (!_component) return;
  if (!_field) return _component->SetEnabled(value.Numbers[0] != 0);
  if (_type->Kind == TypeKind::Boolean) {
    *static_cast<bool*>(_field) = value.Numbers[0] != 0;
  } else if (_type->Kind == TypeKind::Text) {
    *static_cast<std::string*>(_field) = value.Text;
  } else if (IsWhole(*_type)) {
    // Halves are rounded away from zero: the middle between 0 and 3 is 1.5 and writes 2.
    const auto number = static_cast<std::int32_t>(std::llround(value.Numbers[0]));
    std::memcpy(_field, &number, sizeof number);
  } else {
    std::memcpy(_field, value.Numbers.data(), _type->Size);
  }
  _component->OnFieldsChanged();
}

Track::Track(const Channel& channel, std::string_view keys) {
  std::vector<std::optional<float>> times;
  for (std::string_view text : SplitAt(keys, " > ")) {
    // The ease is taken first because it stands last: TakeTime would try to read "0.7 OutQuad" as
    // a number and throw. The ease of the first key has no effect, since Sample uses that of the
    // key it approaches.
    const Ease approach = TakeEase(text).value_or(Ease::InOutSine);
    times.push_back(TakeTime(text));
    _keys.push_back({channel.Parse(text), 0, approach});
  }
  // With both ends fixed, the search below finds a time for each key.
  if (!times.front()) times.front() = 0;
  if (!times.back()) times.back() = 1;
  // Keys without a time are distributed evenly between those that have one.
  for (std::size_t i = 0; i < _keys.size(); ++i) {
    const std::size_t next =
        std::find_if(times.begin() + i, times.end(), [](auto time) { return time.has_value(); }) - times.begin();
    const float before = i == 0 ? 0 : _keys[i - 1].Time;
    if (*times[next] < before) throw Exception("the times of its keys go backwards");
    // In "0 > 1 > 2 > 3 @0.6 > 0", the second key gets 0 + 0.6 / 3 = 0.2 and the third 0.2 + 0.4 /
    // 2 = 0.4.
    _keys[i].Time = next == i ? *times[i] : before + (*times[next] - before) / static_cast<float>(next - i + 1);
  }
}

ChannelValue Track::Sample(const Channel& channel, float fraction) const {
  // Finds the first key later than the fraction. Keys with equal times make a jump, where the last
  // of them counts. Since next->Time is greater than last.Time, the division below is never by
  // zero.
  const auto next = std::ranges::upper_bound(_keys, fraction, {}, &Key::Time);
  if (next == _keys.begin()) return next->Value;
  const Key& last = next[-1];
  if (next == _keys.end()) return last.Value;
  // Between "0" and "1.1 @0.7 OutQuad", the fraction 0.35 is halfway, is eased to 0.75 and gives
  // 0.825.
  return channel.Mix(last.Value, next->Value,
                     Evaluate(next->Approach, (fraction - last.Time) / (next->Time - last.Time)));
}

// The time must be removed before the body splits the text at its dots, or "view.OnLanded @0.5"
// would have three parts. The first component of the node with such an operation receives the
// call.
ClipCall::ClipCall(Node& root, std::string_view text) : Time(TakeTime(text).value_or(0)) {
  const std::vector<std::string_view> parts = SplitAt(text, ".");
  if (parts.size() > 2) throw Exception("write Operation or node.Operation");
  for (const Ref<Component>& component : FindTarget(root, parts.size() == 2 ? parts.front() : "self").Components()) {
    if (const Operation* const operation = FindOperation(*component, parts.back())) {
      Receiver = component;
      Call = operation->Call;
      return;
    }
  }
  throw Exception("no component of that node has such an operation");
}

void ClipCall::Run() const {
  // The strong reference keeps the component in memory until its operation returns, even if the
  // operation destroys it.
  const Ref<Component> receiver = Receiver.Lock();
  if (!receiver) return;
  const Lifetime::Entered entered(*receiver->Owner());
  RunGuarded([&] { Call(*receiver); });
}

}  // namespace platform
