// Presents a hero who has joined the player, and offers the chest that they bring.
#pragma once

#include "client/ui/windows/choice_popup.h"
#include "platform/core/guid.h"

namespace platform {
class Image;
class Label;
}  // namespace platform

namespace client {

class AlreadyLocalizedVxText;
class HeroAsset;
class PlayerDataController;
class TopBarRequestsQueueController;

struct HeroUnlockedModel {
  platform::Ptr<const client::HeroAsset> HeroAsset;
};

// Ends when the player has closed it, and the gift too if they went on to that.
platform::Task<> ShowHeroUnlocked(ScenesController& scenes, HeroUnlockedModel model);

class HeroUnlockedController final : public ChoicePopup {
 public:
  void Inject(TopBarRequestsQueueController& topBar, const PlayerDataController& playerData);
  // The chest that the player wants to open at once, if any.
  platform::Task<std::optional<platform::Guid>> Converse(HeroUnlockedModel model);

  static void Describe(platform::Description<HeroUnlockedController>& type);

 private:
  platform::Weak<platform::Image> _heroImage;
  platform::Weak<platform::Label> _heroNameText;
  platform::Weak<AlreadyLocalizedVxText> _heroDescription;
  platform::Weak<platform::Node> _openChest;

  platform::Ptr<TopBarRequestsQueueController> _topBar;
  platform::Ptr<const PlayerDataController> _playerData;
};

}  // namespace client
