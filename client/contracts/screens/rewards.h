// The screens that present what the player has won.
#pragma once

#include <span>
#include <string>
#include <vector>

#include "client/contracts/client_reward_data.h"
#include "platform/async/task.h"
#include "platform/drawing/geometry.h"

namespace client {

class ScenesController;

// Lines the rewards up, and flies them to their places. The player's mirror has them already. The title, a term, may
// tell what they are for.
platform::Task<> ShowGenericRewardDisplayPopup(ScenesController& scenes, std::vector<ClientRewardData> rewards,
                                               std::string title = "");

// What a tap on a reward's tile opens, where the screen in question has bound itself in the application's scope.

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
