#include "client/screens/bars/navigation_bar.h"

#include <fmt/format.h>

#include <algorithm>

#include "client/screens/bars/tab_statuses.h"
#include "client/state/bars/nav_bar_context.h"
#include "client/state/tutorial/tutorial_global_events.h"
#include "client/ui/ordering/canvas_order.h"
#include "platform/async/task_extensions.h"
#include "platform/motion/animator.h"
#include "platform/scene/component_type.h"
#include "platform/ui/input/button.h"

namespace client {

using platform::Task;

namespace {
constexpr PageHeight HeightOfTabs(static_cast<int>(CanvasSortingOrderType::NavBarScenes));
}

void NavigationBar::Describe(platform::Description<NavigationBar>& type) {
  type.Members<&NavigationBar::_buttons, &NavigationBar::_navBarViewAnimatorState, &NavigationBar::_returnBackButton,
               &NavigationBar::_shortCutNavBar, &NavigationBar::_relicsDue, &NavigationBar::_chestsWait>();
}

void NavigationBar::Inject(ScenesController& scenes, NavigationTabs tabs, NavigationBarReturnBackHandler& returnBack,
                           MinimizeNavigationBarController& minimizer, const NavBarContext& wishes,
                           TutorialGlobalEvents& tutorialEvents, const TabStatuses& statuses) {
  _scenes = scenes;
  _tabs = tabs;
  _returnBack = returnBack;
  _minimizer = minimizer;
  _wishes = wishes;
  _tutorialEvents = tutorialEvents;
  _statuses = statuses;
}

void NavigationBar::Awake() {
  for (const auto& button : _buttons) {
    button->Clicked().Add([this, type = button->Type()] { OnTabTapped(type).Forget(); }).AddTo(UntilDestroyed());
    button->IsUnlocked().Subscribe([this](bool) { SyncView(); }).AddTo(UntilDestroyed());
  }
  _returnBackButton->Clicked.Add([this] { ReturnBack(); }).AddTo(UntilDestroyed());
  _shortCutNavBar->Clicked.Add([this] { _minimizer->Toggle(); }).AddTo(UntilDestroyed());

  _statuses->Of(NavigationButtonType::Equipment)
      .Count.Subscribe([this](std::int32_t due) { _relicsDue->SetActive(due > 0); })
      .AddTo(UntilDestroyed());
  _statuses->Of(NavigationButtonType::Shop)
      .Count.Subscribe([this](std::int32_t waiting) { _chestsWait->SetActive(waiting > 0); })
      .AddTo(UntilDestroyed());
  _minimizer->IsMinimizeNavbarModeEnabled()
      .Subscribe([this](bool isOn) { _minimizer->IsFolded.Set(isOn); })
      .AddTo(UntilDestroyed());
  MergeWithoutReturnValue(_minimizer->IsFolded, _minimizer->IsMinimizeNavbarModeEnabled(),
                          _minimizer->IsFoldingOffered(), _wishes->IsCornerKeptFree())
      .Subscribe([this] { SyncView(); })
      .AddTo(UntilDestroyed());
  _returnBack->LastRequest().Subscribe([this] { SyncView(); }).AddTo(UntilDestroyed());
  _scenes->OpenedScenesIndex().ObserveAnyChange().Subscribe([this] { FollowOpenScenes(); }).AddTo(UntilDestroyed());
  FollowOpenScenes();
}

Task<> NavigationBar::OnTabTapped(NavigationButtonType type) {
  if (AreTabsCovered() || std::exchange(_isHandlingButtonNavigationEvent, true)) co_return;
  const platform::Hold handling([this] { _isHandlingButtonNavigationEvent = false; });
  INavigationTab& tapped = *FindTab(_tabs, type);
  co_await (IsOpen(tapped) ? _scenes->UnloadScene(tapped.Scene()) : tapped.Show());
  for (const INavigationTab* const other : _tabs) {
    if (other != &tapped) co_await _scenes->UnloadScene(other->Scene(), /*logError=*/false);
  }
}

Task<> NavigationBar::CloseTab(SceneName tab) {
  co_await _scenes->UnloadScene(tab, /*logError=*/false);
  if (_waysBack.empty()) _tutorialEvents->OnNavBarBackButtonClicked();
}

void NavigationBar::ReturnBack() {
  if (const auto action = std::exchange(_returnAction, nullptr)) action();
}

bool NavigationBar::IsOpen(const INavigationTab& tab) const {
  return _scenes->OpenedScenesIndex().Contains(tab.Scene());
}

void NavigationBar::FollowOpenScenes() {
  for (const auto& button : _buttons) {
    const auto tab = FindTab(_tabs, button->Type());
    button->SetSelected(tab && IsOpen(*tab));
  }
  for (const auto& [scene, type] : ScenesController::NavigationScenesDictionary()) {
    const bool isOpen = _scenes->OpenedScenesIndex().Contains(scene);
    if (isOpen == _waysBack.contains(scene)) continue;
    if (!isOpen) {
      _waysBack.erase(scene);
      continue;
    }
    // By the time that it is left: for whoever has opened the tabs by hand, one look may follow another.
    _minimizer->IsFolded.Set(_minimizer->IsMinimizeNavbarModeEnabled().Value() && !_minimizer->IsLeftOpen.Value());
    _waysBack[scene] = _returnBack->Request(ReturnBackButtonModel::CreateNavBarSceneOpen(
        fmt::format("{} of the navigation bar", scene), HeightOfTabs, [this, tab = scene] { CloseTab(tab).Forget(); }));
  }
  SyncView();
}

void NavigationBar::SyncView() {
  if (!_navBarViewAnimatorState) return;
  const auto request = _returnBack->LastRequest().Value();
  _returnAction = request ? request->Clicked : nullptr;
  auto& looks = *GetNode().Get<platform::Animator>();
  const bool isBoardCovered = std::ranges::any_of(_tabs, [this](const INavigationTab* tab) { return IsOpen(*tab); });
  const bool mayFold = _minimizer->IsMinimizeNavbarModeEnabled().Value() || _minimizer->IsFoldingOffered().Value();
  looks.SetBool("CanFold", mayFold && !isBoardCovered);
  looks.SetBool("IsCornerFree", _wishes->IsCornerKeptFree().Value() && !isBoardCovered);
  looks.SetBool("HasMore", std::ranges::any_of(_buttons, [](const auto& button) {
                  return button->IsUnlocked().Value() && button->Type() != NavigationButtonType::PlayerProgressionMap;
                }));
  const NavBarViewType tabs =
      _minimizer->IsFolded.Value() ? NavBarViewType::Minimize : NavBarViewType::ShowNavBarButtons;
  const NavBarViewType view = request ? request->OverrideNavBarAnimatorState : tabs;
  _navBarViewAnimatorState->SetState(view);
  // Folded, or left open under way, it belongs to the run's pages, and goes beneath what is asked over them.
  using enum CanvasSortingOrderType;
  const bool isLeftOpen = _minimizer->IsLeftOpen.Value() && mayFold && !isBoardCovered;
  const bool isOfTheRun = view == NavBarViewType::Minimize || isLeftOpen;
  GetNode().Get<CanvasOrderSorter>()->SetSortingOrder(isOfTheRun ? GameFlowPopup : NavigationBar, isOfTheRun ? 9 : 0);
}

}  // namespace client
