// The page between two stages. First it shows what the stage has cost and given, then a map with the next stages as
// stops across the water, along which the hero's boat moves.
#pragma once

#include <vector>

#include "client/contracts/screens/stage_end.h"
#include "client/ui/scenes/scene_controller.h"
#include "platform/async/answer.h"
#include "platform/scene/template.h"

namespace platform {
class Animator;
class Button;
class CanvasGroup;
class Image;
}  // namespace platform

namespace client {

class GameDataController;
class IMainGameStateController;
class PlayerDataController;
class ScenesControllerTransitionContext;
class SpecialStageContext;
class StageClearCelebration;
class StageEndMapItem;
class VarnholdResourceProvider;
class VxTextTemplate;

class StageEndMapSceneController final : public SceneController, public IStageEndMap {
 public:
  struct Needs {
    const VarnholdResourceProvider& Resources;
    GameDataController& GameData;
    PlayerDataController& PlayerData;
    const SpecialStageContext& SpecialStages;
    IMainGameStateController& Loop;
    ScenesController& Scenes;
    ScenesControllerTransitionContext& Transition;
  };
  void Inject(const Needs& needs) { _needs = needs; }

  platform::Task<> ShowUntilClose(StageEndMapModel model);
  platform::Task<> PlayExitAnimation(bool isVictory) override;
  float DelayShowVictoryScreen() const override { return _delayShowVictoryScreen; }

  static void Describe(platform::Description<StageEndMapSceneController>& type);

 private:
  void ShowHeading(const StageCompletedData& data) const;
  void LayOutStops(const StageCompletedData& data);
  void LayTrail(platform::Vector2 from, platform::Vector2 to);
  void OnFastCloseButtonClicked();
  platform::Task<> SailOn();
  platform::Task<> PlayExitTransition(platform::Hold mapIsUp);

  platform::Weak<platform::CanvasGroup> _screens;  // everything except the exit
  platform::Weak<StageClearCelebration> _celebration;
  platform::Weak<platform::Node> _stageNumberArea;
  platform::Weak<VxTextTemplate> _worldNumberArea;  // replaces it after a world's last stage
  platform::Weak<platform::Node> _finishLineArea;   // replaces it in a tournament
  platform::Weak<platform::Animator> _mapArea;
  platform::Weak<platform::Node> _route;  // the completed stage is at the bottom
  platform::Weak<platform::Node> _trail;
  platform::Template<StageEndMapItem> _stop;
  platform::Template<> _trailMark;
  platform::Weak<platform::Node> _boat;
  platform::Weak<platform::Image> _heroIcon;
  platform::Weak<platform::Button> _fastCloseButton;
  platform::Weak<platform::Animator> _exitTransitionAnimation;
  float _secondsToSail = 2;
  float _delayBeforeFakeFastCloseIfPlayerLevelUp = 1.5f;
  float _delayShowVictoryScreen = 6;
  float _delayHideClose = 0.3f;
  float _secondsToUncoverTheBoard = 0.25f;

  platform::Late<Needs> _needs;
  std::vector<platform::Weak<StageEndMapItem>> _stops;  // not empty when the map is visible
  platform::Answer<> _fastClose;
};

}  // namespace client
