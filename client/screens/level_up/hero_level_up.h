#pragma once

#include "client/contracts/screens/hero_level_up.h"
#include "client/integration/rewards/client_rewards.h"
#include "client/ui/scenes/scene_consts.h"
#include "client/ui/scenes/scene_controller.h"
#include "platform/async/answer.h"

namespace platform {
class Animator;
class Button;
class Image;
class Label;
}  // namespace platform

namespace client {

namespace SceneConsts {
constexpr SceneName HeroLevelUp = "HeroLevelUp";
}

class AdsManager;
class PlayerDataController;
class RewardRow;
class TopBarRequestsQueueController;
class TutorialGlobalEvents;
class UiFader;
class VxTextTemplate;

class HeroLevelUpSceneController final : public SceneController {
 public:
  struct Needs {
    ScenesController& Scenes;
    TopBarRequestsQueueController& TopBar;
    TutorialGlobalEvents& TutorialEvents;
    AdsManager& Ads;
    PlayerDataController& PlayerData;
  };

  static constexpr auto AdvertPlacement = "Level_up_rewards_multiplayer";

  void Inject(const Needs& needs) { _needs = needs; }

  // Returns whether the player has watched the advert.
  platform::Task<bool> ShowUntilClose(HeroLevelUpProgressModel model);

  static void Describe(platform::Description<HeroLevelUpSceneController>& type);

 private:
  // Lets the counters rise. The engine pays only after this screen has closed. Until then the caller holds the
  // counters. `counted` are the rewards that they include already.
  void CountIn(const ClientRewards& rewards, const ClientRewards& counted) const;
  platform::Task<bool> WaitForPressingContinue();
  platform::Task<> TryShowAdvert();

  platform::Weak<UiFader> _fader;
  platform::Weak<platform::Label> _previousLevelText;
  platform::Weak<platform::Label> _currentLevelText;
  platform::Weak<platform::Node> _rewardsArea;
  platform::Weak<RewardRow> _rewards;
  platform::Weak<platform::Node> _newHero;
  platform::Weak<platform::Image> _newHeroImage;
  platform::Weak<VxTextTemplate> _newHeroText;
  platform::Weak<platform::Animator> _buttons;
  platform::Weak<platform::Button> _tapToContinueButton;
  platform::Weak<platform::Button> _tapToSeeRVButton;
  float _delayBeforeLevelUpNotDoubleAbleRewardsFly = 3;  // gives the player time to see them

  platform::Late<Needs> _needs;
  platform::Answer<bool> _rvWatched;
};

}  // namespace client
