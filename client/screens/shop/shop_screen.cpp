/*
 * Opens the shop at a section and scrolls its list there. ShowShopAndCloseNavBarScenes checks that
 * the shop is unlocked, loads the scene and then unloads the other tabs; ShopTab takes the same
 * path. Inside the scene, openers and section buttons both use MoveToShopSection, which moves the
 * content with a single tween. The end of a tween or the start of a drag sets
 * `_readyToCheckOfferExposure`, which the scroll items wait for before they report offers.
 */
#include "client/screens/shop/shop_screen.h"

#include "client/analytics/analytics_handlers.h"
#include "client/contracts/client_reward_data.h"
#include "client/infra/connectivity/has_internet_cached.h"
#include "client/screens/shop/shop_section.h"
#include "client/state/bars/top_bar_requests.h"
#include "client/state/shop/shop_context.h"
#include "client/state/store/iap_manager.h"
#include "client/ui/fader/game_event_system.h"
#include "client/ui/scenes/show_scene_as.h"
#include "client/ui/scroll/scroll_rect_extended.h"
#include "client/ui/scroll/scroll_utils.h"
#include "client/utils/async/handles_and_taps.h"
#include "platform/motion/tween.h"
#include "platform/scene/component_type.h"
#include "platform/scene/scenes.h"
#include "platform/ui/input/button.h"
#include "platform/ui/layout.h"

namespace client {

using platform::Node;
using platform::Task;

namespace {

Task<> ShowShop(ScenesController& scenes, AnalyticsOffersExposureSourceType source, ShopSectionType section,
                std::optional<float> overrideSpeed) {
  // PurchasesUI needs a ShopVisit, and the scope of its scene gets it here.
  platform::ExtraBindings bindings{.Early = [source](platform::Scope& shop) { shop.RegisterValue(ShopVisit{source}); }};
  const auto shop = co_await ShowSceneAs<PurchasesUI>(scenes, SceneConsts::Shop, bindings, /*mayBeLoaded=*/true);
  // Doesn't wait for the scroll, so the caller can close the other tabs while the list is still
  // moving.
  shop->MoveToShopSection(section, overrideSpeed).Forget();
}

}  // namespace

bool IsShopOpen() { return platform::TheScenes().Global().Get<ShopContext>().IsFeatureUnlocked().Value(); }

Task<> ShowShopAndCloseNavBarScenes(ScenesController& scenes, AnalyticsOffersExposureSourceType source,
                                    ShopSectionType section, std::optional<float> overrideSpeed) {
  // Many buttons lead to the shop, even while it is still locked.
  if (!IsShopOpen()) co_return;
  // Held until the coroutine ends, so it also covers the unloading of the other tabs.
  const platform::Hold lock = GameEventSystemSingleton::instance()->LockGameEventSystem();
  // The other tabs stay open until the shop covers them.
  co_await ShowShop(scenes, source, section, overrideSpeed);
  // If the shop opens at a certain section, ignores taps for a moment. The player may still be tapping, and could hit a
  // price.
  constexpr float SecondsOfRest = 1;
  // Not awaited, so the rest doesn't delay the unloading below.
  if (section != ShopSectionType::Regular) RefuseHastyTaps(SecondsOfRest).Forget();
  for (const auto& [scene, tab] : ScenesController::NavigationScenesDictionary()) {
    // The loop goes through the tabs without asking which are loaded, so a failure to unload one
    // isn't logged as an error.
    if (scene != SceneConsts::Shop) co_await scenes.UnloadScene(scene, /*logError=*/false);
  }
}

Task<> ShopTab::Show() {
  return ShowShopAndCloseNavBarScenes(_needs.Scenes, AnalyticsOffersExposureSourceType::StoreTab,
                                      ShopSectionType::Regular);
}

void PurchasesUI::Start() {
  _needs->TopBar.ShowResourcesOnly(*this, {TopBarItemType::Coins, TopBarItemType::Gem}, SettingsIcon::Shown)
      .AddTo(UntilDestroyed());
  // Asks the network only if the last known answer was no, and doesn't hold up the screen for the
  // result.
  if (!_needs->Internet.HasInternetConnection().Value()) _needs->Internet.CheckInternetConnectionNoCache().Forget();
  _needs->Store.TryReinitializeIfCantPurchase();
  _needs->Shop.SetHourlyGiftsSeen();

  for (const auto& [section, button] : _shopSectionToButton)
    button->Clicked.Add([this, section] { MoveToShopSection(section).Forget(); }).AddTo(UntilDestroyed());
  // The player's finger takes over from a running scroll. Otherwise the tween would go on setting
  // the position against the drag.
  _scrollRect->DragBegan
      .Add([this] {
        CancelScroll();
        // Set here too, because a cancelled scroll no longer reaches its end.
        _readyToCheckOfferExposure = true;
      })
      .AddTo(UntilDestroyed());

  const AnalyticsOffersExposureEvent visit(_needs->Visit.Source, "", AnalyticsOffersExposureEvent::ShopName);
  // Sends the event when the screen is destroyed, not now. The lambda holds a copy of the event
  // and a pointer to the analytics, so it doesn't need this component's members by then.
  platform::Hold([analytics = &_needs->Analytics, visit] { analytics->Send(visit); }).AddTo(UntilDestroyed());
}

Task<> PurchasesUI::MoveToShopSection(ShopSectionType section, std::optional<float> overrideSpeed) {
  const auto* const anchor = _shopSectionPositions.Find(section);
  if (!anchor) co_return;
  // Waits for a frame, so that a shop that has just opened has its contents.
  co_await platform::Application::Loop().NextFrame();
  // The scene may have closed during that frame. `anchor` points into a member, so it must not be
  // used before this test.
  if (IsDestroyed()) co_return;

  // Both the earlier tween and the list's own movement must stop before the starting position is
  // read, or they would compete with the new tween.
  CancelScroll();
  _scrollRect->StopMovement();
  Node& content = _scrollRect->Content();
  const auto step = [&content](float y) { content.SetAnchoredPosition({content.AnchoredPosition().X, y}); };
  // Despite the parameter's name, this is a duration: 0.5 means half a second, however far away
  // the section is.
  const float seconds = overrideSpeed.value_or(_scrollSpeed);
  // Runs on real time, so a stopped game clock doesn't hold it up. CancelScroll finds the tween by
  // its target, the content.
  platform::TweenValue(content.AnchoredPosition().Y, PositionThatShows(**anchor), seconds, step)
      .SetClock(platform::Clock::Real)
      .SetTarget(content)
      .OnComplete([this] { _readyToCheckOfferExposure = true; });
}

bool PurchasesUI::IsInSight(const Node& ware) const {
  const Node& viewport = _scrollRect->Viewport();
  return IsImageVisibleWithinMask(ware, viewport, viewport.LocalRect());
}

void PurchasesUI::CancelScroll() const { platform::KillTweensOf(_scrollRect->Content()); }

float PurchasesUI::PositionThatShows(const Node& section) const {
  // The positions and sizes below are only right once the layout is settled.
  platform::SettleLayout();
  const Node& content = _scrollRect->Content();
  // Y points upwards, so places further down the content are negative. A section at -900 whose top
  // edge is 100 above that point gives 900 - 100 = 800.
  const float top = -LocalPositionWithinAncestor(content, section).Y - section.LocalRect().Max().Y;
  // Keeps the list from scrolling past its end. With a content of 2000 and a viewport of 1200, a
  // section at 1400 gives 800. If the content is shorter than the viewport, the limit is negative
  // and the result is 0.
  return std::max(0.f, std::min(top, content.Size().Y - _scrollRect->Viewport().Size().Y));
}

void PurchasesUI::Describe(platform::Description<PurchasesUI>& type) {
  type.Base<SceneController>()
      .Members<&PurchasesUI::_scrollRect, &PurchasesUI::_scrollSpeed, &PurchasesUI::_shopSectionPositions,
               &PurchasesUI::_shopSectionToButton>();
}

}  // namespace client
