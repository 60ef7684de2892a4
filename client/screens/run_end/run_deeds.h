// What a run can be proud of: its best spin, which a tap opens, and who has earned the most.
#pragma once

#include "platform/scene/component.h"

namespace platform {
class Button;
class Image;
class Label;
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
  platform::Weak<platform::Node> _bestSpin;
  platform::Weak<VxTextTemplate> _bestSpinText;
  platform::Weak<platform::Button> _howItCameAbout;
  platform::Weak<platform::Node> _bestEarner;
  platform::Weak<platform::Label> _earnerName;
  platform::Weak<platform::Image> _earnerPicture;

  platform::Ptr<ScenesController> _scenes;
};

}  // namespace client
