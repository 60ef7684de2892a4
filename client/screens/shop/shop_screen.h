// The shop's tab: one scroll of sections, to one of which every way in leads.
#pragma once

#include "client/contracts/screens/shop.h"
#include "client/ui/scenes/navigation_tab.h"
#include "client/ui/scenes/scene_controller.h"
#include "platform/core/ordered_map.h"

namespace platform {
class Button;
}

namespace client {

class AnalyticsHandlers;
class HasInternetCached;
class ScrollRectExtended;
class ShopContext;
class TopBarRequestsQueueController;
struct ShopVisit;

class ShopTab final : public INavigationTab {
 public:
  explicit ShopTab(ScenesController& scenes) : _scenes(scenes) {}

  NavigationButtonType Type() const override { return NavigationButtonType::Shop; }
  SceneName Scene() const override { return SceneConsts::Shop; }
  platform::Task<> Show() override;

 private:
  ScenesController& _scenes;
};

class PurchasesUI final : public SceneController {
 public:
  void Inject(const ShopVisit& visit, ShopContext& shopContext, TopBarRequestsQueueController& topBar,
              HasInternetCached& internet, AnalyticsHandlers& analytics);

  // It scrolls until that section is at the top, or the player drags. One that the scene doesn't have is ignored.
  platform::Task<> MoveToShopSection(ShopSectionType section, std::optional<float> overrideSpeed = {});
  float ScrollSeconds() const { return _scrollSpeed; }

  // From when the first such move has ended.
  bool ReadyToCheckOfferExposure() const { return _readyToCheckOfferExposure; }
  bool IsInSight(const platform::Node& ware) const;

  static void Describe(platform::Description<PurchasesUI>& type);

 private:
  void Start() override;
  void CancelScroll() const;
  float PositionThatShows(const platform::Node& section) const;

  platform::Weak<ScrollRectExtended> _scrollRect;
  float _scrollSpeed = 0.75f;  // seconds
  platform::OrderedMap<ShopSectionType, platform::Weak<platform::Node>> _shopSectionPositions;
  platform::OrderedMap<ShopSectionType, platform::Weak<platform::Button>> _shopSectionToButton;

  platform::Ptr<const ShopVisit> _visit;
  platform::Ptr<ShopContext> _shopContext;
  platform::Ptr<TopBarRequestsQueueController> _topBar;
  platform::Ptr<HasInternetCached> _internet;
  platform::Ptr<AnalyticsHandlers> _analytics;
  bool _readyToCheckOfferExposure = false;
};

}  // namespace client
