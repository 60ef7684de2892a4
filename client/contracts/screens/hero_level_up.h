// Celebrates the player's new level, gives its rewards and shows what it has unlocked.
#pragma once

#include <cstdint>
#include <optional>
#include <span>

#include "client/contracts/client_reward_data.h"
#include "client/contracts/doubling.h"
#include "client/contracts/screens/unlock_sequence.h"

namespace client {

class HeroAsset;

// One or more level-ups that are shown together.
struct HeroLevelUpProgressModel {
  // Returns nothing if there are no level-ups.
  static std::optional<HeroLevelUpProgressModel> Create(
      const VarnholdResourceProvider& resourceProvider, const UnlockProgressionRepository& unlockProgressionRepository,
      IGrantBook& grants, std::span<const platform::Ref<engine::HeroLevelUpNotification>> levelUps);

  std::int32_t PreviousLevelIndex = 0;
  std::int32_t CurrentLevelIndex = 0;
  UnlockEntitiesAndFeaturesSequenceModel UnlockedSequenceModel;
  std::vector<ClientRewardData> Rewards;                   // includes what has been doubled already
  std::vector<Doubling> Doublings;                         // one for each level-up that hasn't been doubled yet
  platform::Ptr<const HeroAsset> HasNewHeroUnlocked = {};  // the caller has to present it after the run
  std::vector<ClientRewardData> DoubledBefore = {};        // the rewards that have been doubled already
};

// Returns whether the player has doubled the currencies by watching an advert. The screen closes even if it fails. If
// the game is closed while the screen is open, the screen comes again, but without the advert.
platform::Task<bool> ShowHeroLevelUp(ScenesController& scenes, HeroLevelUpProgressModel model);

}  // namespace client
