// A booster's picture, and as much of its name and of what it does as there is room for.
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
  void Inject(DescriptionParser& parser) { _parser = parser; }

  // Without a booster it hides.
  void Show(platform::Ptr<const EntityBoosterAsset> booster) const;

  static void Describe(platform::Description<BoosterUiController>& type);

 private:
  platform::Ptr<DescriptionParser> _parser;
  platform::Weak<platform::Image> _icon;
  platform::Weak<platform::Label> _name;
  platform::Weak<platform::Label> _gist;
  platform::Weak<platform::Label> _description;
};

}  // namespace client
