// The window with all banners, sorted by their types. A tap on a banner leads to its subject. If that is a tab or the
// quests' window, this window closes, because they would open behind it.
#pragma once

#include <cstdint>
#include <vector>

#include "client/screens/objectives/banner_model.h"
#include "client/ui/buttons/feature_button.h"
#include "client/ui/scenes/navigation_tab.h"
#include "client/ui/windows/choice_popup.h"
#include "platform/async/answer.h"
#include "platform/core/ordered_map.h"
#include "platform/scene/template.h"

namespace platform {
class Image;
}

namespace client {

class ExternalIdLoginManager;
class IAPManager;
class IKinoaController;
class IKinoaMessagesController;
class ILoadingScreen;
class IToastProvider;
class ObjectiveCenterContext;
class PlayerDataController;
class RewardItemDisplayPrefabsProvider;
enum class ShopSectionType : std::int32_t;

// The text may contain the amount, the remaining time and the reward. If the message has a picture, that replaces the
// banner's own.
class ObjectiveBannerView final : public platform::Component {
 public:
  using Banner = platform::Ref<const ObjectiveBannerModel>;

  void SetData(Banner model);
  const Banner& GetData() const { return _model; }
  platform::Button& Button() const { return *_button; }

  static void Describe(platform::Description<ObjectiveBannerView>& type);

 private:
  platform::Weak<platform::Button> _button;
  platform::Weak<VxTextTemplate> _bannerText;
  platform::Weak<platform::Label> _descriptionText;
  platform::Weak<platform::Image> _bannerImage;
  platform::Weak<platform::Image> _stickerImage;
  platform::Weak<platform::Label> _stickerText;

  Banner _model;
};

class ObjectiveCenterWindow final : public ChoicePopup {
 public:
  struct Needs {
    ObjectiveCenterContext& Objectives;
    ScenesController& Scenes;
    NavigationTabs Tabs;
    IKinoaController& Kinoa;
    IKinoaMessagesController& Messages;
    const ShopContext& Shop;
    IAPManager& Store;
    ExternalIdLoginManager& Login;
    PlayerDataController& PlayerData;
    const RewardItemDisplayPrefabsProvider& RewardTiles;
    IToastProvider& Toasts;
    ILoadingScreen& LoadingScreen;
  };
  void Inject(const Needs& needs) { _needs = needs; }
  platform::Task<> Converse();

  static void Describe(platform::Description<ObjectiveCenterWindow>& type);

 private:
  using Banner = ObjectiveBannerView::Banner;

  void GenerateBanner(const Banner& model);
  void RemoveBanner(const Banner& model);
  platform::Task<> HandleBannerPressed(Banner banner);
  platform::Task<> LeaveFor(platform::Task<> screen);
  platform::Task<> LeaveForShop(ShopSectionType section);
  platform::Task<> WatchAdvert(Banner banner);
  platform::Task<> FlyA2BRewards(platform::Ref<const KinoaRewardsModel> rewards);

  platform::OrderedMap<ObjectiveBannerType, platform::Template<ObjectiveBannerView>> _bannerTemplates;
  platform::Weak<platform::Node> _bannerArea;
  float _flyA2BSpeed = 0.6f;  // seconds
  float _delayBetweenSpawningRewards = 0.15f;

  platform::Late<Needs> _needs;
  std::vector<platform::Weak<ObjectiveBannerView>> _rows;  // in the order in which they are shown
  platform::Answer<> _leaving;
};

class ObjectiveCenterButton final : public FeatureButton {
 public:
  struct Needs {
    const ObjectiveCenterContext& Objectives;
    ScenesController& Scenes;
  };
  void Inject(const Needs& needs) { _needs = needs; }

  static void Describe(platform::Description<ObjectiveCenterButton>& type);

 private:
  void Start() override;
  platform::Task<> Open() override;

  platform::Late<Needs> _needs;
};

}  // namespace client
