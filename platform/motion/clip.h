// The parts of a clip. Channels are properties of nodes and described fields of components. Tracks contain the values
// for a channel. Invalid texts throw an Exception. Only for this folder.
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

// Numbers can be blended. Other values are stored as text and change at the end.
struct ChannelValue {
  std::array<float, 4> Numbers{};
  std::string Text;

  bool operator==(const ChannelValue&) const = default;
};

class Channel {
 public:
  // For example "scroll.scale", "row/price.color" or "self.Image.enabled".
  Channel(Node& root, std::string_view target);

  bool IsBlended() const;
  ChannelValue Parse(std::string_view text) const;
  ChannelValue Mix(const ChannelValue& from, const ChannelValue& to, float progress) const;
  // If the node or component has been destroyed, these read nothing and write nothing.
  ChannelValue Read() const;
  void Write(const ChannelValue& value) const;

  bool operator==(const Channel& other) const;

  struct NodeProperty;

 private:
  Weak<Node> _node;
  const NodeProperty* _property = nullptr;
  Weak<Component> _component;
  void* _field = nullptr;  // null if the channel switches the component on and off
  const Type* _type = nullptr;
  Vector2 _restingPosition;
};

class Track {
 public:
  // For example "0 > 1.1 @0.7 OutQuad > 1": the values, each optionally with its time as a fraction of the clip, and
  // with the ease that leads to it.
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

// For example "view.OnLanded @0.5": an operation of a component of the node, and the time of the call as a fraction of
// the clip.
struct ClipCall {
  ClipCall(Node& root, std::string_view text);
  void Run() const;

  Weak<Component> Receiver;
  void (*Call)(Component&) = nullptr;
  float Time = 0;
};

// Removes the spaces around each part.
std::vector<std::string_view> SplitAt(std::string_view text, std::string_view separator);

}  // namespace platform
