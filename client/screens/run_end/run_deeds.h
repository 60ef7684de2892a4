// A spin to recall, which a tap opens, and who has earned the most in the run.
#pragma once

#include "platform/scene/component.h"

namespace platform {
class Button;
class Image;
class Label;
class Localize;
}  // namespace platform

namespace client {

class ScenesController;
class VxTextTemplate;
struct RunEndedModel;

class RunDeeds final : public platform::Component {
 public:
  void Inject(ScenesController& scenes) { _scenes = scenes; }
  void Show(const RunEndedModel& run);

  static void Describe(platform::Description<RunDeeds>& type);

 private:
  platform::Weak<platform::Node> _spin;
  platform::Weak<platform::Localize> _spinWord;
  platform::Weak<VxTextTemplate> _spinText;
  platform::Weak<platform::Button> _howItCameAbout;
  platform::Weak<platform::Node> _bestEarner;
  platform::Weak<platform::Label> _earnerName;
  platform::Weak<platform::Image> _earnerPicture;

  platform::Ptr<ScenesController> _scenes;
};

}  // namespace client
