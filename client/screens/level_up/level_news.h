// What a new level opens beside its gifts: a hero, or else the first of its symbols and features: `use: level_up/news`.
#pragma once

#include "platform/scene/component.h"

namespace platform {
class Image;
}  // namespace platform

namespace client {

class UnlockDisplay;
class VxTextTemplate;
struct HeroLevelUpProgressModel;

class LevelNews final : public platform::Component {
 public:
  // What has been shown leaves the model's sequence.
  platform::Task<> Show(HeroLevelUpProgressModel& model);

  static void Describe(platform::Description<LevelNews>& type);

 private:
  platform::Weak<platform::Node> _newHero;
  platform::Weak<platform::Image> _newHeroImage;
  platform::Weak<VxTextTemplate> _newHeroText;
  platform::Weak<UnlockDisplay> _unlocked;
};

}  // namespace client
