// Presents one special thing by itself. Its animator shows at StateAnimator 0 and hides at 1, and marks the ends of the
// two Finished and Exit.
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
  // Then it goes by itself, and the button cuts it short; else it waits for the button.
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
  // Ends when it has hidden again, or is skipped, or is given new data.
  platform::Task<> SetData(SpecialStageDisplayModel data, bool andActivate) override;

 private:
  platform::CancellationSource _cancellationTokenSource;
};

}  // namespace client
