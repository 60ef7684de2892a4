// Presents another hero, and asks whether they take the boat next.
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

// Whether they set out at once.
platform::Task<bool> ShowHeroUnlocked(ScenesController& scenes, const HeroAsset& hero);

class HeroUnlockedController final : public ChoicePopup {
 public:
  void Inject(TopBarRequestsQueueController& topBar) { _topBar = topBar; }
  platform::Task<bool> Converse(platform::Ptr<const HeroAsset> hero);

  static void Describe(platform::Description<HeroUnlockedController>& type);

 private:
  platform::Weak<platform::Image> _heroImage;
  platform::Weak<platform::Label> _heroNameText;
  platform::Weak<AlreadyLocalizedVxText> _heroDescription;
  platform::Weak<VxTextTemplate> _sailLabel;

  platform::Ptr<TopBarRequestsQueueController> _topBar;
};

}  // namespace client
