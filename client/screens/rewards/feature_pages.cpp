/*
 * Maps a feature to the navigation tab or the popup where the player finds it, and returns the
 * task of that screen for the caller to await.
 */
#include "client/screens/rewards/feature_pages.h"

#include "client/contracts/screens/consecutive_login.h"
#include "client/contracts/screens/daily_rewards.h"
#include "client/contracts/screens/progress_map.h"
#include "client/contracts/screens/quests.h"
#include "client/state/unlocks/unlock_progression.h"

namespace client {

platform::Task<> FeaturePages::Show(UnlockFeaturesType feature) const {
  const auto tab = [this](NavigationButtonType type) { return FindTab(_tabs, type)->Show(); };
  switch (feature) {
    case UnlockFeaturesType::SeasonPass:
      return tab(NavigationButtonType::SeasonPass);
    // Quests and achievements open in windows of their own, not through a tab.
    case UnlockFeaturesType::DailyQuest:
      return ShowQuestsWindow(_scenes);
    case UnlockFeaturesType::DailyReward:
      return ShowDailyReward(_scenes);
    case UnlockFeaturesType::Shop:
      return tab(NavigationButtonType::Shop);
    case UnlockFeaturesType::Achievements:
      return ShowAchievements(_scenes);
    case UnlockFeaturesType::RetentionMilestones:
      return ShowRetentionMilestoneReward(_scenes);
    case UnlockFeaturesType::ConsecutiveLogins:
      return ShowConsecutiveLoginPopUp(_scenes);
    case UnlockFeaturesType::Tournament:
      return tab(NavigationButtonType::TournamentCenter);
    // Relics have no tab to themselves and are found in the equipment tab.
    case UnlockFeaturesType::RelicTab:
      return tab(NavigationButtonType::Equipment);
  }
  // Show isn't a coroutine, so this reaches the caller at the call itself and not through the
  // task. A new feature needs a case above.
  throw platform::Exception("No page shows " + platform::ToString(feature));
}

}  // namespace client
