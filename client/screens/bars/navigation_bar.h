// The row of tabs at the bottom. A tap opens a tab's screen and closes the others, or closes the one that is open. Over
// such a screen the bar is one button that leads back, and during a pick it folds into a corner.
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
  void Inject(ScenesController& scenes, NavigationTabs tabs, NavigationBarReturnBackHandler& returnBack,
              MinimizeNavigationBarController& minimizer, TutorialGlobalEvents& tutorialEvents);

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

  platform::Ptr<ScenesController> _scenes;
  NavigationTabs _tabs;
  platform::Ptr<NavigationBarReturnBackHandler> _returnBack;
  platform::Ptr<MinimizeNavigationBarController> _minimizer;
  platform::Ptr<TutorialGlobalEvents> _tutorialEvents;

  bool _isHandlingButtonNavigationEvent = false;
  bool _tempMinimizeNavBar = false;
  std::vector<NavigationButtonType> _openTabs;  // the one that has been open longest comes first
  platform::Hold _returnBackRequest;
  ReturnBackButtonModel::Action _returnAction;  // good for one tap
};

}  // namespace client
