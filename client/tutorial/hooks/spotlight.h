// How the tutorial shows what it means. Both of these follow the node of the current TutorialItemLink, frame by frame.
// What asks for a tap keeps out of the way while that node can't be tapped, as under a popup, so it never shuts the
// player in.
#pragma once

#include "platform/scene/component.h"

namespace platform {
class Graphic;
}

namespace client {

class TutorialGlobalData;

// Shades the screen but for the node, and puts the speech beside it or on top: templates/tutorial/spotlight.yaml.
class TutorialSpotlight final : public platform::Component {
 public:
  void Inject(const TutorialGlobalData& tutorial) { _tutorial = tutorial; }

  static void Describe(platform::Description<TutorialSpotlight>& type);

 private:
  void LateUpdate() override;
  void OnDisable() override;
  bool CanTapThroughShades(const platform::Node& target) const;
  void LayOutRound(platform::Rect spot) const;

  platform::Weak<platform::Node> _veil;
  std::vector<platform::Weak<platform::Graphic>> _shades;  // below, above, left and right of the spot
  platform::Weak<platform::Node> _spot;
  platform::Weak<platform::Node> _speech;
  // It asks for a tap on the node. One that is only read speaks from the middle where there is none.
  bool _isPointing = false;
  // Of the screen, wherever the node is.
  bool _speaksAtBottom = false;
  bool _speaksAtTop = false;

  platform::Ptr<const TutorialGlobalData> _tutorial;
};

// It comes from below where there is room.
class TutorialFinger final : public platform::Component {
 public:
  void Inject(const TutorialGlobalData& tutorial) { _tutorial = tutorial; }

  static void Describe(platform::Description<TutorialFinger>& type);

 private:
  void LateUpdate() override;
  // After the spotlight, whose opening it reaches through.
  int ExecutionOrder() const override { return 1; }

  platform::Weak<platform::Node> _hand;

  platform::Ptr<const TutorialGlobalData> _tutorial;
};

}  // namespace client
