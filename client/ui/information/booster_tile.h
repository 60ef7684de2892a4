// A booster's picture, with its name and its effect as far as there is room.
#pragma once

#include "platform/scene/component.h"

namespace platform {
class Image;
class Label;
}  // namespace platform

namespace client {

class DescriptionParser;
class EntityBoosterAsset;

class BoosterUiController final : public platform::Component {
 public:
  struct Needs {
    DescriptionParser& Descriptions;
  };
  void Inject(const Needs& needs) { _needs = needs; }

  // Hides itself if `booster` is absent.
  void Show(platform::Ptr<const EntityBoosterAsset> booster) const;

  static void Describe(platform::Description<BoosterUiController>& type);

 private:
  platform::Late<Needs> _needs;
  platform::Weak<platform::Image> _icon;
  platform::Weak<platform::Label> _name;
  platform::Weak<platform::Label> _gist;
  platform::Weak<platform::Label> _description;
};

}  // namespace client
