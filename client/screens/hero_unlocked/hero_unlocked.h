// Presents another hero, and asks whether they take the boat next.
#pragma once

#include "client/ui/windows/choice_popup.h"
#include "engine/model/enumerations/run_types.h"

namespace platform {
class Image;
class Label;
}  // namespace platform

namespace client {

class AlreadyLocalizedVxText;
class HeroesData;
class TopBarRequestsQueueController;
class VarnholdResourceProvider;
class VxTextTemplate;

// Whether they set out at once.
platform::Task<bool> ShowHeroUnlocked(ScenesController& scenes, engine::HeroType hero);

class HeroUnlockedController final : public ChoicePopup {
 public:
  void Inject(TopBarRequestsQueueController& topBar, const HeroesData& heroes, const VarnholdResourceProvider& content);
  platform::Task<bool> Converse(engine::HeroType hero);

  static void Describe(platform::Description<HeroUnlockedController>& type);

 private:
  platform::Weak<platform::Image> _heroImage;
  platform::Weak<platform::Label> _heroNameText;
  platform::Weak<AlreadyLocalizedVxText> _heroDescription;
  platform::Weak<VxTextTemplate> _world;
  platform::Weak<VxTextTemplate> _sailLabel;

  platform::Ptr<TopBarRequestsQueueController> _topBar;
  platform::Ptr<const HeroesData> _heroes;
  platform::Ptr<const VarnholdResourceProvider> _content;
};

}  // namespace client
