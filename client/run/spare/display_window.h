// Shows one special feature of a stage. Its animator has two states, StateAnimator 0 for showing and 1 for hiding,
// whose ends it marks with Finished and Exit.
#pragma once

#include <string>

#include "client/ui/controllers/controller.h"
#include "client/utils/reactive/reactive_action.h"

namespace platform {
class Animator;
class Image;
class Label;
}  // namespace platform

namespace client {

struct SpecialStageDisplayData;

struct SpecialStageDisplayModel {
  static SpecialStageDisplayModel Create(const SpecialStageDisplayData& data);

  std::string RewardName;
  std::string RewardSprite;
  // If true, the window closes by itself, and the button only closes it sooner. If false, it waits for the button.
  bool IsAnimationIsSkipped = false;
};

class SpecialStageDisplayView final : public View<SpecialStageDisplayModel> {
 public:
  platform::Observable<> SkipButtonAction() const { return _skipButtonAction; }
  platform::Task<> Activate() override;
  static void Describe(platform::Description<SpecialStageDisplayView>& type);

 private:
  void HandleDataInternal() override;

  platform::Weak<platform::Label> _rewardName;
  platform::Weak<platform::Image> _rewardSprite;
  platform::Weak<platform::Button> _skipButton;
  ReactiveAction _skipButtonAction;
};

class SpecialStageDisplayController final : public MonoController<SpecialStageDisplayModel, SpecialStageDisplayView> {
 public:
  // Ends when the window is hidden again, is skipped or gets new data.
  platform::Task<> SetData(SpecialStageDisplayModel data, bool andActivate) override;

 private:
  platform::CancellationSource _cancellationTokenSource;
};

}  // namespace client
