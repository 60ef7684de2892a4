// What the navigation bar shows in place of its tabs: a button that leads back, or nothing. The newest request counts,
// and without any the tabs are there.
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

  // The way out of a tab.
  static ReturnBackButtonModel CreateNavBarSceneOpen(RequestKey key, Action action) {
    return {std::move(key), NavBarViewType::ShowReturnButton, std::move(action)};
  }
  // One step back within a tab.
  static ReturnBackButtonModel CreateReturnBack(RequestKey key, Action action) {
    return {std::move(key), NavBarViewType::ReturnBack, std::move(action)};
  }
  static ReturnBackButtonModel CreateHideNavBar(RequestKey key) { return {std::move(key), NavBarViewType::HideNavBar}; }

  RequestKey Key;
  NavBarViewType OverrideNavBarAnimatorState{};
  Action Clicked = {};
};

class NavigationBarReturnBackHandler final : public BaseRequestQueueController<ReturnBackButtonModel> {};

}  // namespace client
