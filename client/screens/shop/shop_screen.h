// The shop's tab: a list of sections. Each button for the shop opens it at one of them.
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
class IAPManager;
class ScrollRectExtended;
class ShopContext;
class TopBarRequestsQueueController;
struct ShopVisit;

class ShopTab final : public INavigationTab {
 public:
  struct Needs {
    ScenesController& Scenes;
  };
  explicit ShopTab(const Needs& needs) : _needs(needs) {}

  NavigationButtonType Type() const override { return NavigationButtonType::Shop; }
  SceneName Scene() const override { return SceneConsts::Shop; }
  platform::Task<> Show() override;

 private:
  const Needs _needs;
};

class PurchasesUI final : public SceneController {
 public:
  struct Needs {
    const ShopVisit& Visit;
    ShopContext& Shop;
    TopBarRequestsQueueController& TopBar;
    HasInternetCached& Internet;
    IAPManager& Store;
    AnalyticsHandlers& Analytics;
  };
  void Inject(const Needs& needs) { _needs = needs; }

  // Scrolls until the section is at the top, or until the player drags. Does nothing if the scene doesn't have the
  // section.
  platform::Task<> MoveToShopSection(ShopSectionType section, std::optional<float> overrideSpeed = {});
  float ScrollSeconds() const { return _scrollSpeed; }

  // True after the first such movement has ended.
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

  platform::Late<Needs> _needs;
  bool _readyToCheckOfferExposure = false;
};

}  // namespace client
