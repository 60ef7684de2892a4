// Celebrates the player's new level, hands out its rewards and presents what it has unlocked.
#pragma once

#include <cstdint>
#include <optional>
#include <span>

#include "client/contracts/client_reward_data.h"
#include "client/contracts/doubling.h"
#include "client/contracts/screens/unlock_sequence.h"

namespace client {

class HeroAsset;

// Any number of level-ups as one.
struct HeroLevelUpProgressModel {
  // Absent for none.
  static std::optional<HeroLevelUpProgressModel> Create(
      const VarnholdResourceProvider& resourceProvider, const UnlockProgressionRepository& unlockProgressionRepository,
      IGrantBook& grants, std::span<const platform::Ref<engine::HeroLevelUpNotification>> levelUps);

  std::int32_t PreviousLevelIndex = 0;
  std::int32_t CurrentLevelIndex = 0;
  UnlockEntitiesAndFeaturesSequenceModel UnlockedSequenceModel;
  std::vector<ClientRewardData> Rewards;                   // with what has been doubled already
  std::vector<Doubling> Doublings;                         // of each level-up; none if the player has had one
  platform::Ptr<const HeroAsset> HasNewHeroUnlocked = {};  // for the caller to present after the run
  std::vector<ClientRewardData> DoubledBefore = {};        // which the player has had once, by the doubling
};

// Whether the player has watched an advert to double the currencies. The screen goes also when it fails. If the game is
// closed on it, it comes again, but its advert doesn't.
platform::Task<bool> ShowHeroLevelUp(ScenesController& scenes, HeroLevelUpProgressModel model);

}  // namespace client
