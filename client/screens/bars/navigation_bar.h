// The row of tabs at the bottom. A tap opens a tab's screen and closes the others, or closes the one that is open. Over
// such a screen the bar is one button that leads back, and during a pick an arrow in a corner folds and unfolds it.
#pragma once

#include <map>
#include <vector>

#include "client/screens/bars/navigation_button.h"
#include "client/state/bars/return_back.h"

namespace client {

class MinimizeNavigationBarController;
class NavBarContext;
class TabStatuses;
class TutorialGlobalEvents;

class NavBarViewAnimatorState final : public StateAnimator<NavBarViewType> {};

class NavigationBar final : public platform::Component {
 public:
  void Inject(ScenesController& scenes, NavigationTabs tabs, NavigationBarReturnBackHandler& returnBack,
              MinimizeNavigationBarController& minimizer, const NavBarContext& wishes,
              TutorialGlobalEvents& tutorialEvents, const TabStatuses& statuses);

  static void Describe(platform::Description<NavigationBar>& type);

 private:
  void Awake() override;
  void OnDestroy() override { _waysBack.clear(); }

  platform::Task<> OnTabTapped(NavigationButtonType type);
  platform::Task<> CloseTab(SceneName tab);
  void ReturnBack();
  bool IsOpen(const INavigationTab& tab) const;
  void FollowOpenScenes();
  void SyncView();

  std::vector<platform::Weak<NavigationButton>> _buttons;
  platform::Weak<NavBarViewAnimatorState> _navBarViewAnimatorState;
  platform::Weak<platform::Button> _returnBackButton;
  platform::Weak<platform::Button> _shortCutNavBar;
  // Seen while the tabs are folded.
  platform::Weak<platform::Node> _relicsDue;
  platform::Weak<platform::Node> _chestsWait;

  platform::Ptr<ScenesController> _scenes;
  NavigationTabs _tabs;
  platform::Ptr<NavigationBarReturnBackHandler> _returnBack;
  platform::Ptr<MinimizeNavigationBarController> _minimizer;
  platform::Ptr<const NavBarContext> _wishes;
  platform::Ptr<TutorialGlobalEvents> _tutorialEvents;
  platform::Ptr<const TabStatuses> _statuses;

  bool _isHandlingButtonNavigationEvent = false;
  std::map<SceneName, platform::Hold> _waysBack;  // of the open tabs, each of which leads back to the one below it
  ReturnBackButtonModel::Action _returnAction;    // good for one tap
};

}  // namespace client
