// A hero's portrait with a level that can rise: `use: level_up/hero_icon`. No screen uses it now, because levels belong
// to the player and not to heroes.
#pragma once

#include <cstdint>
#include <optional>
#include <string>

#include "platform/scene/component.h"

namespace platform {
class Animator;
class Image;
class Label;
}  // namespace platform

namespace client {

struct HeroIconLevelUpModel {
  std::string HeroIcon;
  bool IsLocked = false;
  std::optional<std::int32_t> NewHeroLevelIndex = {};
  bool HasLevelUp = false;
};

class HeroIconLevelUpController final : public platform::Component {
 public:
  // Shows the old level.
  void SetData(const HeroIconLevelUpModel& model);
  void PlayLevelUpAnimation();

  static void Describe(platform::Description<HeroIconLevelUpController>& type);

 private:
  enum class HeroIconAnimatorState : std::int32_t { Unlocked, Locked, LevelUp };

  void SetState(HeroIconAnimatorState state);

  platform::Weak<platform::Animator> _animator;
  platform::Weak<platform::Image> _heroIcon;
  platform::Weak<platform::Label> _heroCurrentLevelText;
  platform::Weak<platform::Label> _heroNextLevelText;
};

}  // namespace client
