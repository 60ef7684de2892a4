// The row of tabs at the bottom of the screen. A tap opens a tab's screen and closes the others, or closes the screen
// that is open. While such a screen is open, the bar is a single button that leads back. During a pick it is a small
// button in a corner.
#pragma once

#include <vector>

#include "client/screens/bars/navigation_button.h"
#include "client/state/bars/return_back.h"

namespace platform {
class Localize;
}

namespace client {

class MinimizeNavigationBarController;
class TutorialGlobalEvents;

class NavBarViewAnimatorState final : public StateAnimator<NavBarViewType> {};

class NavigationBar final : public platform::Component {
 public:
  struct Needs {
    ScenesController& Scenes;
    NavigationTabs Tabs;
    NavigationBarReturnBackHandler& NavigationBar;
    MinimizeNavigationBarController& NavigationBarSize;
    TutorialGlobalEvents& TutorialEvents;
  };
  void Inject(const Needs& needs) { _needs = needs; }

  static void Describe(platform::Description<NavigationBar>& type);

 private:
  void Awake() override;
  void OnDestroy() override { _returnBackRequest.Dispose(); }

  platform::Task<> OnTabTapped(NavigationButtonType type);
  platform::Task<> CloseTabs();
  void ReturnBack();
  bool IsOpen(const INavigationTab& tab) const;
  void FollowOpenScenes();
  void Fold(bool isFolded);
  void SyncView();

  std::vector<platform::Weak<NavigationButton>> _buttons;
  platform::Weak<NavBarViewAnimatorState> _navBarViewAnimatorState;
  platform::Weak<platform::Button> _returnBackButton;
  platform::Weak<platform::Localize> _returnBackText;
  platform::Weak<platform::Button> _shortCutNavBar;

  platform::Late<Needs> _needs;

  bool _isHandlingButtonNavigationEvent = false;
  bool _tempMinimizeNavBar = false;
  std::vector<NavigationButtonType> _openTabs;  // the one that was opened first comes first
  platform::Hold _returnBackRequest;
  ReturnBackButtonModel::Action _returnAction;  // can be used only once
};

}  // namespace client
