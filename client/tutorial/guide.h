// The tutorial's voice and hand: templates/tutorial/guide.yaml. It shades the screen but for one thing, which it finds
// by its node's name, and says a sentence beside it. It stands in the common scene, since the run is not drawn behind a
// tab.
#pragma once

#include <functional>

#include "client/utils/scene/singleton.h"
#include "platform/reactive/subject.h"

namespace platform {
class Graphic;
class Label;
}  // namespace platform

namespace client {

class DescriptionParser;

class TutorialGuide final : public VxSingleton<TutorialGuide> {
 public:
  struct Cue {
    std::string Target;
    std::string Term;
    std::function<void()> OnShown = {};
  };

  void Inject(DescriptionParser& parser) { _parser = parser; }

  // Until the player taps anywhere. Without a target it speaks from the middle.
  platform::Task<> Say(Cue cue);
  // At the last of them that the player could tap, and lets no other tap through. While there is none, as under a
  // popup, it keeps out of the way.
  platform::Hold PointAt(std::vector<Cue> cues);
  bool IsBusy() const { return !_cues.empty(); }

  static void Describe(platform::Description<TutorialGuide>& type);

 private:
  platform::Hold Begin(std::vector<Cue> cues, bool isPointing);
  void LateUpdate() override;
  platform::Ptr<platform::Node> FindTarget(const Cue& cue) const;
  void Show(const Cue* cue);
  void LayOutRound(platform::Rect spot) const;
  void OnTapped() { _tapped.OnNext(); }

  platform::Weak<platform::Node> _veil;
  std::vector<platform::Weak<platform::Graphic>> _shades;  // below, above, left and right of the spot
  platform::Weak<platform::Node> _spot;
  platform::Weak<platform::Node> _finger;
  platform::Weak<platform::Node> _bubble;
  platform::Weak<platform::Label> _words;
  std::vector<platform::Weak<platform::Node>> _whileSaying;

  platform::Ptr<DescriptionParser> _parser;
  std::vector<Cue> _cues;
  const Cue* _shown = nullptr;
  bool _isPointing = false;
  platform::Subject<> _tapped;
};

}  // namespace client
