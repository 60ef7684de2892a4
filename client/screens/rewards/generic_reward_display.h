#pragma once

#include "client/ui/scenes/scene_controller.h"

namespace platform {
class Localize;
}

namespace client {

class RewardsSummaryWindow;

// The component on the root node of a scene that contains only a summary of rewards.
class GenericRewardDisplayController final : public SceneController {
 public:
  RewardsSummaryWindow& Window() const { return *_rewardsSummaryWindow; }
  void SetTitle(std::string term) const;

  static void Describe(platform::Description<GenericRewardDisplayController>& type);

 private:
  platform::Weak<RewardsSummaryWindow> _rewardsSummaryWindow;
  platform::Weak<platform::Localize> _title;
};

}  // namespace client
