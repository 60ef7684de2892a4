// Lessons that don't leave the run.
#pragma once

#include "client/tutorial/lessons/feature_controller.h"
#include "client/tutorial/lessons/steps.h"
#include "client/utils/data/player_pref_field.h"

namespace engine {
struct PreSpinInputState;
}  // namespace engine

namespace client {

class PlayerDataController;
struct MidRunShopModel;

// Starts at the player's first visits to the run's shop, while a booster pack is free there.
class TutorialBoosterPackFeatureStateController final : public TutorialFeatureStateController {
 public:
  struct Needs : TutorialFeatureStateController::Needs {
    const PlayerDataController& PlayerData;
  };

  TutorialBoosterPackFeatureStateController() : TutorialFeatureStateController(TutorialFeatureType::ShowBoosterPack) {}
  void Inject(const Needs& needs) { _needs = needs; }

  void Init() override;

  static void Describe(platform::Description<TutorialBoosterPackFeatureStateController>& type);

 private:
  void OnMidRunShopOpened(const MidRunShopModel& midRunShopModel);
  platform::Task<> PlayBoosterPackTutorialFeature();
  platform::Task<> SetStateWithFinger(TutorialBoosterPackFeatureStepType state, float preDelay);

  platform::Late<Needs> _needs;
};

// Starts when the player can choose a higher stake for the first time. Only once on each device.
class TutorialSpinMultiplierFeatureStateController final : public TutorialFeatureStateController {
 public:
  TutorialSpinMultiplierFeatureStateController()
      : TutorialFeatureStateController(TutorialFeatureType::ShowSpinMultiplier) {}

  void Init() override;

  static void Describe(platform::Description<TutorialSpinMultiplierFeatureStateController>& type);

 private:
  platform::Task<> OnPreSpinInputStateChange(platform::Ref<const engine::PreSpinInputState> preSpinInputState);
  bool IsTheBoardInView() const;
  platform::Task<> ShowExplain();
  platform::Task<> ShowFinger();

  platform::Weak<platform::Node> _firstText;
  platform::Weak<platform::Node> _secondText;

  BooleanPlayerPrefField _isFirstTimePlayerPrefField{
      OfPlayer("TutorialSpinMultiplierFeatureStateController_IsFirstTime"), [] { return true; }};
};

}  // namespace client
