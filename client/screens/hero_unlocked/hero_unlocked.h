// Presents a hero who has joined the player, and asks who takes the boat next.
#pragma once

#include "client/ui/windows/choice_popup.h"

namespace platform {
class Image;
class Label;
}  // namespace platform

namespace client {

class AlreadyLocalizedVxText;
class HeroAsset;
class TopBarRequestsQueueController;
class VxTextTemplate;

struct HeroUnlockedModel {
  platform::Ptr<const client::HeroAsset> HeroAsset;
  std::string Usual;  // the name of who sails otherwise
};

// Whether it is the new hero.
platform::Task<bool> ShowHeroUnlocked(ScenesController& scenes, HeroUnlockedModel model);

class HeroUnlockedController final : public ChoicePopup {
 public:
  void Inject(TopBarRequestsQueueController& topBar) { _topBar = topBar; }
  platform::Task<bool> Converse(HeroUnlockedModel model);

  static void Describe(platform::Description<HeroUnlockedController>& type);

 private:
  platform::Weak<platform::Image> _heroImage;
  platform::Weak<platform::Label> _heroNameText;
  platform::Weak<AlreadyLocalizedVxText> _heroDescription;
  platform::Weak<VxTextTemplate> _sailLabel;
  platform::Weak<VxTextTemplate> _stayLabel;

  platform::Ptr<TopBarRequestsQueueController> _topBar;
};

}  // namespace client
