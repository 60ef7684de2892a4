// Screens that show what the player has won.
#pragma once

#include <span>
#include <string>
#include <vector>

#include "client/contracts/client_reward_data.h"
#include "platform/async/task.h"
#include "platform/drawing/geometry.h"

namespace client {

class ScenesController;

// Shows the rewards side by side and lets them fly to their counters. The player's mirror must contain them already.
// The title is a term that may say what they are for.
platform::Task<> ShowGenericRewardDisplayPopup(ScenesController& scenes, std::vector<ClientRewardData> rewards,
                                               std::string title = "");

// Opens what a tap on a reward's tile shows. Each screen that can show something binds itself in the application's
// scope.

class IRewardPackToolTip {
 public:
  virtual ~IRewardPackToolTip() = default;
  virtual void ShowRewardPack(std::span<const ClientRewardData> rewards, platform::Vector2 screenPosition) = 0;
};

class IEquipmentRewardInformation {
 public:
  virtual ~IEquipmentRewardInformation() = default;
  virtual void ShowEquipment(platform::Guid typeId, bool allowUpgradeOption) = 0;
};

}  // namespace client
