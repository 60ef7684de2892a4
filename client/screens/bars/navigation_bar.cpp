/*
 * Drives the tabs and the back button from two sources, the index of open scenes and the latest
 * request for a back button. A tap only loads and unloads scenes. The change of the index then
 * reaches FollowOpenScenes, which marks the selected buttons and renews or drops the bar's own
 * request. SyncView turns the latest request and the fold flag into what is visible, and keeps the
 * action that the back button will run.
 */
#include "client/screens/bars/navigation_bar.h"

#include "client/state/bars/nav_bar_context.h"
#include "client/state/tutorial/tutorial_global_events.h"
#include "client/ui/ordering/canvas_order.h"
#include "platform/async/task_extensions.h"
#include "platform/scene/component_type.h"
#include "platform/ui/input/button.h"
#include "platform/ui/localize.h"

namespace client {
namespace {

using platform::Task;

constexpr PageHeight HeightOfTabs(static_cast<int>(CanvasSortingOrderType::NavBarScenes));

std::string TermOfTab(NavigationButtonType tab) {
  using enum NavigationButtonType;
  switch (tab) {
    case Equipment:
      return "Code/Perma_Items";
    case TournamentCenter:
      return "Code/Tournament";
    case Shop:
      return "Code/Shop";
    case HeroCenter:
      return "Code/Hero_Center";
    case SeasonPass:
      return "Code/Season_Pass";
    default:
      return "Code/Back";
  }
}

// Scenes that aren't tabs, such as popups, are left out, so opening one leaves this list
// unchanged.
std::vector<NavigationButtonType> OpenTabs(const ScenesController& scenes) {
  const auto& tabs = ScenesController::NavigationScenesDictionary();
  std::vector<NavigationButtonType> open;
  for (const SceneName& scene : scenes.OpenedScenesIndex()) {
    if (const auto tab = tabs.find(scene); tab != tabs.end()) open.push_back(tab->second);
  }
  return open;
}

}  // namespace

void NavigationBar::Describe(platform::Description<NavigationBar>& type) {
  type.Members<&NavigationBar::_buttons, &NavigationBar::_navBarViewAnimatorState, &NavigationBar::_returnBackButton,
               &NavigationBar::_returnBackText, &NavigationBar::_shortCutNavBar>();
}

void NavigationBar::Awake() {
  for (const auto& button : _buttons) {
    button->Clicked().Add([this, type = button->Type()] { OnTabTapped(type).Forget(); }).AddTo(UntilDestroyed());
  }
  _returnBackButton->Clicked.Add([this] { ReturnBack(); }).AddTo(UntilDestroyed());
  _shortCutNavBar->Clicked.Add([this] { Fold(false); }).AddTo(UntilDestroyed());

  _needs->NavigationBarSize.IsMinimizeNavbarModeEnabled()
      .Subscribe([this](bool isOn) { Fold(isOn); })
      .AddTo(UntilDestroyed());
  _needs->NavigationBar.LastRequest().Subscribe([this] { SyncView(); }).AddTo(UntilDestroyed());
  _needs->Scenes.OpenedScenesIndex()
      .ObserveAnyChange()
      .Subscribe([this] { FollowOpenScenes(); })
      .AddTo(UntilDestroyed());
  // Takes in the scenes that were open before the bar awoke.
  FollowOpenScenes();
}

Task<> NavigationBar::OnTabTapped(NavigationButtonType type) {
  // The order of the two checks matters. While the tabs are covered the exchange isn't evaluated.
  // If it were, the flag would stay raised, because the hold that lowers it is created only
  // afterwards, and later taps would be ignored.
  if (AreTabsCovered() || std::exchange(_isHandlingButtonNavigationEvent, true)) co_return;
  const platform::Hold handling([this] { _isHandlingButtonNavigationEvent = false; });
  // Needs a tab for this type. A button whose type has none never counts as unlocked and keeps its
  // node inactive.
  INavigationTab& tapped = *FindTab(_needs->Tabs, type);
  // The new tab opens before the others close. With Shop open and a tap on HeroCenter, the open
  // tabs go from Shop to both and then to HeroCenter alone, and FollowOpenScenes renews the
  // request at each change.
  co_await (IsOpen(tapped) ? _needs->Scenes.UnloadScene(tapped.Scene()) : tapped.Show());
  for (const INavigationTab* const other : _needs->Tabs) {
    // Errors aren't logged, because this also asks to unload tabs that aren't open.
    if (other != &tapped) co_await _needs->Scenes.UnloadScene(other->Scene(), /*logError=*/false);
  }
}

Task<> NavigationBar::CloseTabs() {
  std::vector<Task<>> closing;
  for (const auto& [scene, type] : ScenesController::NavigationScenesDictionary()) {
    closing.push_back(_needs->Scenes.UnloadScene(scene, /*logError=*/false));
  }
  co_await platform::WhenAll(std::move(closing));
  // The tutorial hears of the click only when all the tabs' scenes have been unloaded.
  _needs->TutorialEvents.OnNavBarBackButtonClicked();
}

void NavigationBar::ReturnBack() {
  // The action is cleared before it runs. A second tap then does nothing, and if the action leads
  // to a new request, the action stored by SyncView isn't wiped afterwards.
  if (const auto action = std::exchange(_returnAction, nullptr)) action();
}

bool NavigationBar::IsOpen(const INavigationTab& tab) const {
  return _needs->Scenes.OpenedScenesIndex().Contains(tab.Scene());
}

void NavigationBar::FollowOpenScenes() {
  for (const auto& button : _buttons) {
    const auto tab = FindTab(_needs->Tabs, button->Type());
    button->SetSelected(tab && IsOpen(*tab));
  }
  // Does this only when the open tabs have changed. Otherwise each popup would replace the requests of the tab's own
  // screen.
  std::vector<NavigationButtonType> openTabs = OpenTabs(_needs->Scenes);
  if (openTabs == _openTabs) return;
  _openTabs = std::move(openTabs);
  // Undoes what the player did with the small button. It comes before the request changes, because
  // such a change runs SyncView, which reads this flag.
  _tempMinimizeNavBar = _needs->NavigationBarSize.IsMinimizeNavbarModeEnabled().Value();
  // The old request goes before the early return, so closing the last tab leaves the bar with no
  // request of its own.
  _returnBackRequest.Dispose();
  if (_openTabs.empty()) return;
  _returnBackRequest = _needs->NavigationBar.Request(ReturnBackButtonModel::CreateNavBarSceneOpen(
      "NavigationBar", HeightOfTabs, TermOfTab(_openTabs.front()), [this] { CloseTabs().Forget(); }));
}

// Serves both the mode and the small button. Unfolding by hand lasts until the mode changes or the
// set of open tabs does.
void NavigationBar::Fold(bool isFolded) {
  _tempMinimizeNavBar = isFolded;
  SyncView();
}

void NavigationBar::SyncView() {
  if (!_navBarViewAnimatorState) return;
  const auto request = _needs->NavigationBar.LastRequest().Value();
  // With no request the action becomes empty, so a press on the back button can't run an outdated
  // one.
  _returnAction = request ? request->Clicked : nullptr;
  if (_returnAction) _returnBackText->SetTerm(request->Term);
  const NavBarViewType tabs = _tempMinimizeNavBar ? NavBarViewType::Minimize : NavBarViewType::ShowNavBarButtons;
  const NavBarViewType view = request ? request->OverrideNavBarAnimatorState : tabs;
  _navBarViewAnimatorState->SetState(view);
  // During a pick the small button belongs to the pick's layer, so popups over the pick cover it.
  using enum CanvasSortingOrderType;
  // Judged by the final view and not by the fold flag, since a request overrides the flag. If the
  // bar is folded but a request shows another view, the bar stays on its normal layer with order
  // 0.
  const bool isFolded = view == NavBarViewType::Minimize;
  GetNode().Get<CanvasOrderSorter>()->SetSortingOrder(isFolded ? GameFlowPopup : NavigationBar, isFolded ? 9 : 0);
}

}  // namespace client
