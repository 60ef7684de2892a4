// What a clip is made of: channels, which are the properties of nodes and the described fields of components, and
// tracks of values for them. Texts that make no sense throw Exception. For this folder.
#pragma once

#include <array>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "platform/motion/ease.h"
#include "platform/scene/component.h"

namespace platform {

struct Type;

// Numbers are blended; a text, which is what everything else is kept as, jumps at the end.
struct ChannelValue {
  std::array<float, 4> Numbers{};
  std::string Text;

  bool operator==(const ChannelValue&) const = default;
};

class Channel {
 public:
  // "scroll.scale", "row/price.color", "self.Image.enabled"
  Channel(Node& root, std::string_view target);

  bool IsBlended() const;
  ChannelValue Parse(std::string_view text) const;
  ChannelValue Mix(const ChannelValue& from, const ChannelValue& to, float progress) const;
  // Of a destroyed thing these read nothing and write nothing.
  ChannelValue Read() const;
  void Write(const ChannelValue& value) const;

  bool operator==(const Channel& other) const;

  struct NodeProperty;

 private:
  Weak<Node> _node;
  const NodeProperty* _property = nullptr;
  Weak<Component> _component;
  void* _field = nullptr;  // none for a component's being enabled
  const Type* _type = nullptr;
  Vector2 _restingPosition;
};

class Track {
 public:
  // "0 > 1.1 @0.7 OutQuad > 1": values, each with its fraction of the clip and the ease that leads to it if wanted.
  Track(const Channel& channel, std::string_view keys);

  ChannelValue Sample(const Channel& channel, float fraction) const;

 private:
  struct Key {
    ChannelValue Value;
    float Time;
    Ease Approach;
  };

  std::vector<Key> _keys;
};

// "view.OnLanded @0.5": an operation of one of a node's components, and the fraction of the clip at which it is called.
struct ClipCall {
  ClipCall(Node& root, std::string_view text);
  void Run() const;

  Weak<Component> Receiver;
  void (*Call)(Component&) = nullptr;
  float Time = 0;
};

// Without the blanks round each part.
std::vector<std::string_view> SplitAt(std::string_view text, std::string_view separator);

}  // namespace platform
