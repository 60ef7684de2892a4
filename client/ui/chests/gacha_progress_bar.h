// The level of the chest shop and the experience towards the next: `use: chests/level_bar`. A tap opens the chances.
#pragma once

#include "client/ui/progress/progress_bar_model.h"
#include "platform/scene/component.h"

namespace client {

class GachaLevelContext;
class ProgressBarController;
class ScenesController;
class VarnholdResourceProvider;

// The index of the shop's last level.
std::int32_t LastGachaLevelIndex(const VarnholdResourceProvider& resourceProvider);

// Starts with the shown values whenever it is enabled.
class GachaProgressBarController final : public platform::Component {
 public:
  struct Needs {
    GachaLevelContext& GachaLevel;
    const VarnholdResourceProvider& Resources;
    ScenesController& Scenes;
  };
  void Inject(const Needs& needs) { _needs = needs; }

  // Waits for the callback at each new level.
  platform::Task<> SlideToDataValues(ProgressBarModel::LevelUp levelUpCallback = {});

  static void Describe(platform::Description<GachaProgressBarController>& type);

 private:
  void OnEnable() override;
  platform::Task<> SlideAfterTheAnswer();
  ProgressBarModel::LevelTest IsMaxLevel() const;
  ProgressBarModel::MaxOfLevel LevelToMax() const;

  platform::Weak<ProgressBarController> _progressBarController;
  platform::Weak<platform::Node> _lastLevel;  // covers the numbers
  bool _follows = true;                       // the bar moves by itself when the shown values change

  platform::Late<Needs> _needs;
};

}  // namespace client
