// Requests for replacing the tabs of the navigation bar by a button that leads back, or by nothing. The topmost page
// decides. Without a request the tabs are shown.
#pragma once

#include <cstdint>
#include <functional>
#include <string>

#include "client/infra/requests/request_queue.h"
#include "platform/core/enumeration.h"

namespace client {

enum class NavBarViewType : std::int32_t {
  Default,
  ShowReturnButton,
  ShowNavBarButtons,
  HideNavBar,
  ReturnBack,
  Minimize
};
constexpr auto ValuesOf(NavBarViewType) {
  using enum NavBarViewType;
  return platform::Enumeration<Default, ShowReturnButton, ShowNavBarButtons, HideNavBar, ReturnBack, Minimize>;
}

struct ReturnBackButtonModel {
  using Action = std::function<void()>;

  // Closes a tab. The button shows the tab's name.
  static ReturnBackButtonModel CreateNavBarSceneOpen(RequestKey key, PageHeight page, std::string tabTerm,
                                                     Action action) {
    return {std::move(key), page, NavBarViewType::ShowReturnButton, std::move(tabTerm), std::move(action)};
  }
  // Goes one step back inside a tab.
  static ReturnBackButtonModel CreateReturnBack(RequestKey key, PageHeight page, Action action) {
    return {std::move(key), page, NavBarViewType::ReturnBack, "Code/Back", std::move(action)};
  }
  static ReturnBackButtonModel CreateHideNavBar(RequestKey key, PageHeight page) {
    return {std::move(key), page, NavBarViewType::HideNavBar};
  }

  RequestKey Key;
  PageHeight Height;
  NavBarViewType OverrideNavBarAnimatorState{};
  std::string Term = {};
  Action Clicked = {};
};

class NavigationBarReturnBackHandler final : public BaseRequestQueueController<ReturnBackButtonModel> {};

}  // namespace client
