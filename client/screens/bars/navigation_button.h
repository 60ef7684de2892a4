// One tab of the navigation bar. It is hidden until its feature is unlocked. It is locked in the tutorial, and while
// the bar is blocked. Its animator disables taps then.
#pragma once

#include "client/ui/scenes/navigation_tab.h"
#include "client/ui/states/state_animator.h"
#include "engine/model/enumerations/run_types.h"
#include "platform/reactive/event.h"

namespace platform {
class Button;
class Image;
class Label;
}  // namespace platform

namespace client {

class GameDataController;
class IDelayedHeroLevelUpCoordinator;
class NavBarContext;
class TabStatuses;
class VarnholdResourceProvider;

class NavigationButton final : public platform::Component {
 public:
  struct Needs {
    TabStatuses& Statuses;
    NavigationTabs Tabs;
    GameDataController& GameData;
    NavBarContext& NavBar;
    IDelayedHeroLevelUpCoordinator& LevelUps;
    VarnholdResourceProvider& Resources;
  };
  void Inject(const Needs& needs);

  NavigationButtonType Type() const { return _type; }
  platform::ReadOnlyReactiveProperty<bool> IsUnlocked() const { return _isUnlocked; }
  const platform::Event<>& Clicked() const;
  // A selected tab has no badge.
  void SetSelected(bool isSelected) { _isSelected.Set(isSelected); }

  static void Describe(platform::Description<NavigationButton>& type);

 private:
  void Awake() override;
  void OnProgressChange(bool isLevelUpDelayed);
  void ShowCount(std::int32_t count);
  void ShowHero(std::optional<engine::HeroType> hero);

  NavigationButtonType _type{};
  platform::Weak<platform::Button> _button;
  platform::Weak<LockedFeaturesStateAnimator> _stateAnimator;
  platform::Weak<platform::Node> _notificationContainer;
  platform::Weak<platform::Label> _notificationCounterText;
  platform::Weak<platform::Node> _heroPimple;
  platform::Weak<platform::Image> _heroPimpleImage;

  platform::Late<Needs> _needs;
  bool _hasScreen = false;
  platform::ReactiveProperty<bool> _isSelected;
  platform::ReactiveProperty<bool> _isUnlocked;
  LockedFeature _lastLockedFeatureState = LockedFeature::Locked;
};

}  // namespace client
