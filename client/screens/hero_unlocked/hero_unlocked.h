// Presents a hero who has joined the player, and offers the chest that they bring.
#pragma once

#include "client/ui/scenes/popups.h"
#include "client/ui/windows/rolling_popup.h"
#include "platform/core/guid.h"

namespace platform {
class Image;
class Label;
}  // namespace platform

namespace client {

class HeroAsset;
class PlayerDataController;
class TopBarRequestsQueueController;

struct HeroUnlockedModel {
  platform::Ptr<const client::HeroAsset> HeroAsset;
};

// Ends when the player has closed it.
platform::Task<> ShowHeroUnlocked(ScenesController& scenes, HeroUnlockedModel model);

class HeroUnlockedController final : public DisplayStaticInfoController {
 public:
  using Model = HeroUnlockedModel;

  void Inject(TopBarRequestsQueueController& topBar, ScenesController& scenes, const PlayerDataController& playerData);
  platform::Task<> SetData(HeroUnlockedModel model, bool andActivate);

  static void Describe(platform::Description<HeroUnlockedController>& type);

 private:
  platform::Task<> ActivateInternal() override;
  platform::Task<> OnChestClicked();

  platform::Weak<platform::Image> _heroImage;
  platform::Weak<platform::Label> _heroNameText;
  platform::Weak<platform::Label> _heroDescription;
  platform::Weak<platform::Button> _openChest;

  platform::Ptr<TopBarRequestsQueueController> _topBar;
  platform::Ptr<ScenesController> _scenesController;
  platform::Ptr<const PlayerDataController> _playerData;
  std::optional<platform::Guid> _chestId;
};

class HeroUnlockedSceneController final : public PopupRoot<HeroUnlockedController> {};

}  // namespace client
