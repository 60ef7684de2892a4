// What a run can be proud of: its best spin, and who has earned the most.
#pragma once

#include "platform/scene/component.h"

namespace platform {
class Image;
class Label;
}  // namespace platform

namespace client {

class VxTextTemplate;
struct RunEndedModel;

class RunDeeds final : public platform::Component {
 public:
  void Show(const RunEndedModel& run) const;

  static void Describe(platform::Description<RunDeeds>& type);

 private:
  platform::Weak<platform::Node> _bestSpin;
  platform::Weak<VxTextTemplate> _bestSpinText;
  platform::Weak<platform::Node> _bestEarner;
  platform::Weak<platform::Label> _earnerName;
  platform::Weak<platform::Image> _earnerPicture;
  platform::Weak<VxTextTemplate> _earnedText;
};

}  // namespace client
