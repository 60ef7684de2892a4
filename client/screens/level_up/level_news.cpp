/*
 * Fills the news panel of a level up with a newly unlocked hero or, when there is none, with the
 * first entry of the unlock sequence. If there is neither, the whole node is switched off.
 */
#include "client/screens/level_up/level_news.h"

#include "client/contracts/screens/hero_level_up.h"
#include "client/infra/content/assets/world_assets.h"
#include "client/screens/rewards/unlock_display.h"
#include "client/ui/text/text.h"
#include "platform/scene/component_type.h"
#include "platform/ui/image.h"

namespace client {

void LevelNews::Describe(platform::Description<LevelNews>& type) {
  type.Members<&LevelNews::_newHero, &LevelNews::_newHeroImage, &LevelNews::_newHeroText, &LevelNews::_unlocked>();
}

platform::Task<> LevelNews::Show(HeroLevelUpProgressModel& model) {
  std::vector<Unlock>& unlocks = model.UnlockedSequenceModel.Unlocks;
  const auto hero = model.HasNewHeroUnlocked;
  const bool hasRoom = !unlocks.empty() && !hero;
  GetNode().SetActive(hero || hasRoom);
  _newHero->SetActive(static_cast<bool>(hero));
  _unlocked->GetNode().SetActive(hasRoom);
  if (hero) {
    _newHeroImage->SetPicture(hero->Sprite());
    _newHeroText->SetParams(hero->Name());
  }
  // With a hero the sequence stays untouched, so its first unlock remains in the model.
  if (!hasRoom) co_return;
  co_await _unlocked->Show(unlocks.front());
  // The reference leads into the caller's model, which must therefore outlive this task.
  unlocks.erase(unlocks.begin());
}

}  // namespace client
