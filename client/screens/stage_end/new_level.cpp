/*
 * Fills the level text and the reward tiles and starts their animation, or refuses before it has
 * touched anything, so that the caller can show the level elsewhere.
 */
#include "client/screens/stage_end/new_level.h"

#include "client/contracts/screens/hero_level_up.h"
#include "client/ui/rewards/reward_item_display.h"
#include "client/ui/text/text.h"
#include "platform/motion/animator.h"
#include "platform/scene/component_type.h"

namespace client {

void NewLevel::Describe(platform::Description<NewLevel>& type) {
  type.Members<&NewLevel::_reached, &NewLevel::_rewards>();
}

bool NewLevel::TryShow(const HeroLevelUpProgressModel& levelUps) const {
  const bool opensSomething = levelUps.HasNewHeroUnlocked || !levelUps.UnlockedSequenceModel.Unlocks.empty();
  if (opensSomething || levelUps.Rewards.size() > _rewards.size()) return false;
  // The index counts from 0 and the shown level from 1, so index 4 reads as 5.
  _reached->SetParams(levelUps.CurrentLevelIndex + 1);
  for (std::size_t i = 0; i < _rewards.size(); ++i) {
    RewardItemDisplay& tile = *_rewards[i];
    // With 3 tiles and 2 rewards, the third tile is hidden and then skipped.
    tile.GetNode().SetActive(i < levelUps.Rewards.size());
    if (i >= levelUps.Rewards.size()) continue;
    tile.Show({levelUps.Rewards[i]}, {.AlreadySetInData = false}).Forget();
    tile.LetterForVellum();
    tile.ShowPurpose();
  }
  GetNode().Get<platform::Animator>()->SetTrigger("NewLevel");
  return true;
}

}  // namespace client
