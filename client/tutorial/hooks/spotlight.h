// The spotlight and the finger of the tutorial. Both follow the node of the present TutorialItemLink in each frame. If
// the player should tap that node, they are hidden while it can't be tapped, for example under a popup. So the player
// is never stuck.
#pragma once

#include "platform/scene/component.h"

namespace platform {
class Graphic;
}

namespace client {

class TutorialGlobalData;

// Darkens the screen except for the node, and puts the text beside or above it: templates/tutorial/spotlight.yaml.
class TutorialSpotlight final : public platform::Component {
 public:
  struct Needs {
    const TutorialGlobalData& Tutorial;
  };
  void Inject(const Needs& needs) { _needs = needs; }

  static void Describe(platform::Description<TutorialSpotlight>& type);

 private:
  void LateUpdate() override;
  void OnDisable() override;
  bool CanTapThroughShades(const platform::Node& target) const;
  void LayOutRound(platform::Rect spot) const;

  platform::Weak<platform::Node> _veil;
  std::vector<platform::Weak<platform::Graphic>> _shades;  // below, above, left and right of the node
  platform::Weak<platform::Node> _spot;
  platform::Weak<platform::Node> _speech;
  // Whether the player should tap the node. Texts that are only to be read are shown in the middle if there is no node.
  bool _isPointing = false;
  // Positions on the screen, which don't depend on the node's.
  bool _speaksAtBottom = false;
  bool _speaksAtTop = false;

  platform::Late<Needs> _needs;
};

// The finger comes from below if there is room.
class TutorialFinger final : public platform::Component {
 public:
  struct Needs {
    const TutorialGlobalData& Tutorial;
  };
  void Inject(const Needs& needs) { _needs = needs; }

  static void Describe(platform::Description<TutorialFinger>& type);

 private:
  void LateUpdate() override;
  // Runs after the spotlight, because the finger reaches through the spotlight's opening.
  int ExecutionOrder() const override { return 1; }

  platform::Weak<platform::Node> _hand;

  platform::Late<Needs> _needs;
};

}  // namespace client
