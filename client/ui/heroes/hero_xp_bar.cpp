/*
 * Shows a hero's picture and progress from two sources: the followed selection sets the picture
 * and the visibility, while the caller supplies the numbers separately.
 */
#include "client/ui/heroes/hero_xp_bar.h"

#include <algorithm>

#include "client/infra/content/assets/world_assets.h"
#include "client/infra/content/resource_provider.h"
#include "client/ui/text/text.h"
#include "platform/scene/component_type.h"
#include "platform/ui/image.h"
#include "platform/ui/input/slider.h"

namespace client {

using namespace platform;

void HeroXPView::Describe(Description<HeroXPView>& type) {
  type.Members<&HeroXPView::_heroImage, &HeroXPView::_fillArea, &HeroXPView::_heroExperience,
               &HeroXPView::_heroLevel>();
}

void HeroXPView::Follow(const Observable<std::optional<engine::HeroType>>& selectedHero) {
  // Following another selection replaces the earlier subscription.
  _following = selectedHero.Subscribe([this](std::optional<engine::HeroType> hero) {
    GetNode().SetActive(hero.has_value());
    if (hero) _heroImage->SetPicture(_needs->Resources.GetHero(*hero).Sprite());
  });
}

void HeroXPView::SyncHeroBarText(std::int32_t experience, std::int32_t levelIndex, std::int32_t maxExperience) const {
  // 30 of 120 fills a quarter. A maximum of 0 is divided as 1, so 0 of 0 gives an empty bar.
  _fillArea->SetValue(static_cast<float>(experience) / static_cast<float>(std::max(maxExperience, 1)));
  _heroExperience->SetParams(experience, maxExperience);
  // The index starts at 0, so index 4 is shown as level 5.
  _heroLevel->SetParams(levelIndex + 1);
}

}  // namespace client
