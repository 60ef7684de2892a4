#include "client/screens/hero_unlocked/hero_unlocked.h"

#include "client/infra/content/assets/world_assets.h"
#include "client/state/bars/top_bar_requests.h"
#include "client/ui/text/text.h"
#include "platform/scene/component_type.h"
#include "platform/ui/image.h"
#include "platform/ui/label.h"

namespace client {

platform::Task<bool> ShowHeroUnlocked(ScenesController& scenes, HeroUnlockedModel model) {
  return ShowChoicePopup<HeroUnlockedController>(scenes, "HeroUnlocked", model);
}

void HeroUnlockedController::Describe(platform::Description<HeroUnlockedController>& type) {
  type.Base<ChoicePopup>()
      .Members<&HeroUnlockedController::_heroImage, &HeroUnlockedController::_heroNameText,
               &HeroUnlockedController::_heroDescription, &HeroUnlockedController::_sailLabel,
               &HeroUnlockedController::_stayLabel>();
}

platform::Task<bool> HeroUnlockedController::Converse(HeroUnlockedModel model) {
  enum Choices : std::size_t { Sail, Stay };
  const platform::Hold noTopBar = _topBar->HideAll();
  const HeroAsset& hero = *model.HeroAsset;
  _heroImage->SetPicture(hero.Sprite());
  _heroNameText->SetText(hero.Name());
  _heroDescription->SetText(hero.Description());
  _sailLabel->SetParams(hero.Name());
  _stayLabel->SetParams(model.Usual);
  co_return co_await NextChoice() == Sail;
}

}  // namespace client
