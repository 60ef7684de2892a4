/*
 * Fills a hero's portrait and two level labels from a model, and shows the hero's state by sending
 * one integer to an animator. PlayLevelUpAnimation changes only that integer, so the labels must
 * already have been filled by SetData.
 */
#include "client/screens/spare/hero_icon.h"

#include "platform/motion/animator.h"
#include "platform/scene/component_type.h"
#include "platform/ui/image.h"
#include "platform/ui/label.h"

namespace client {

void HeroIconLevelUpController::Describe(platform::Description<HeroIconLevelUpController>& type) {
  using This = HeroIconLevelUpController;
  type.Members<&This::_animator, &This::_heroIcon, &This::_heroCurrentLevelText, &This::_heroNextLevelText>();
}

void HeroIconLevelUpController::SetData(const HeroIconLevelUpModel& model) {
  _heroIcon->SetPicture(model.HeroIcon);
  // With index 4, a level-up shows 4 and 5, and no level-up shows 5 in both labels. Without an
  // index, the labels keep their text.
  if (const std::optional<std::int32_t> index = model.NewHeroLevelIndex) {
    _heroCurrentLevelText->SetText(std::to_string(model.HasLevelUp ? *index : *index + 1));
    _heroNextLevelText->SetText(std::to_string(*index + 1));
  }
  SetState(model.IsLocked ? HeroIconAnimatorState::Locked : HeroIconAnimatorState::Unlocked);
}

void HeroIconLevelUpController::PlayLevelUpAnimation() { SetState(HeroIconAnimatorState::LevelUp); }

void HeroIconLevelUpController::SetState(HeroIconAnimatorState state) {
  // The animator gets the enumerator's position, so reordering the enum changes what is sent.
  _animator->SetInteger("HeroState", static_cast<std::int32_t>(state));
}

}  // namespace client
