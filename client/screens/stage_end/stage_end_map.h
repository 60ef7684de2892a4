// The page between two stages: what has been paid, the stages ahead as stops across the water, along which the hero's
// boat sails on, and what waits at the next.
#pragma once

#include <vector>

#include "client/contracts/screens/stage_end.h"
#include "client/screens/stage_end/map_item.h"
#include "client/ui/scenes/scene_controller.h"
#include "platform/scene/template.h"

namespace engine {
class IGameInputState;
}

namespace platform {
class Animator;
class Button;
class CanvasGroup;
class Image;
}  // namespace platform

namespace client {

class AlreadyLocalizedVxText;
class FoeNotice;
class Foes;
class GameDataController;
class IMainGameStateController;
class Podium;
class ScenesControllerTransitionContext;
class SpecialStageContext;
class SpecialStageToolTipController;
class StageClearCelebration;
class VarnholdResourceProvider;
class VxTextTemplate;

class StageEndMapSceneController final : public SceneController, public IStageEndMap {
 public:
  void Inject(const VarnholdResourceProvider& resourceProvider, GameDataController& gameData,
              const SpecialStageContext& specialStages, const Foes& foes, const StageEndMapItemModel::Needs& stops,
              IMainGameStateController& mainGameStateController, ScenesController& scenes,
              ScenesControllerTransitionContext& transitions);

  platform::Task<> ShowUntilClose(StageEndMapModel model);
  platform::Task<> PlayExitAnimation(bool isVictory) override;
  float DelayShowVictoryScreen() const override { return _delayShowVictoryScreen; }

  static void Describe(platform::Description<StageEndMapSceneController>& type);

 private:
  void ShowTriumph(const StageCompletedData& data) const;
  void PraiseTheCrew() const;
  void TellOfTheNextStage(const StageCompletedData& data);
  void LayOutStops(const StageCompletedData& data);
  void LayTrail(platform::Vector2 from, platform::Vector2 to);
  platform::Task<> PutThePageAway(platform::Task<> left) const;
  platform::Task<> UntilLeft(float secondsIfAuto) const;
  void OnFastCloseButtonClicked();
  platform::Task<> SailOn();
  bool OpensAScreen(const engine::IGameInputState& state) const;
  platform::Task<> PlayExitTransition(platform::Hold mapIsUp);

  platform::Weak<platform::CanvasGroup> _screens;  // all but the exit
  platform::Weak<platform::Node> _page;
  platform::Weak<StageClearCelebration> _celebration;
  platform::Weak<platform::Node> _route;  // its lowest stop is the completed stage
  platform::Weak<platform::Node> _trail;
  platform::Template<StageEndMapItem> _stop;
  platform::Template<> _trailMark;
  platform::Weak<platform::Node> _boat;
  platform::Weak<platform::Image> _heroIcon;
  // Takes cost, spins, number, 1 if the spins are few, and how many are extra.
  platform::Weak<VxTextTemplate> _nextToll;
  platform::Weak<VxTextTemplate> _growth;  // tells that all symbols pay more with each stage
  platform::Weak<FoeNotice> _foe;
  platform::Weak<SpecialStageToolTipController> _stageTip;  // of a stop that is tapped
  platform::Weak<platform::Node> _triumph;                  // in place of all that, after the last stage of a world
  platform::Weak<VxTextTemplate> _worldNumber;
  platform::Weak<AlreadyLocalizedVxText> _surplus;
  platform::Weak<platform::Image> _victor;
  platform::Weak<Podium> _crew;  // who has earned most in the run
  platform::Weak<platform::Button> _fastCloseButton;
  platform::Weak<platform::Animator> _exitTransitionAnimation;
  float _secondsToArrive = 0;
  float _secondsToSail = 2;
  float _secondsToLookAhead = 2;
  float _secondsOfTriumph = 5;
  float _delayShowVictoryScreen = 6;
  float _delayHideClose = 0.3f;
  float _secondsToUncoverTheBoard = 0.25f;

  platform::Ptr<const VarnholdResourceProvider> _resourceProvider;
  platform::Ptr<GameDataController> _gameData;
  platform::Ptr<const SpecialStageContext> _specialStageContext;
  platform::Ptr<const Foes> _foes;
  platform::Ptr<const StageEndMapItemModel::Needs> _needsOfStops;
  platform::Ptr<IMainGameStateController> _mainGameStateController;
  platform::Ptr<ScenesController> _scenesController;
  platform::Ptr<ScenesControllerTransitionContext> _transitionContext;
  std::vector<platform::Weak<StageEndMapItem>> _stops;  // none after the last stage of a world
  bool _isAuto = false;
  bool _isHurried = false;
};

}  // namespace client
