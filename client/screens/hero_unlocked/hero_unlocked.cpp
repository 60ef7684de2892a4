#include "client/screens/hero_unlocked/hero_unlocked.h"

#include "client/infra/content/assets/world_assets.h"
#include "client/state/bars/top_bar_requests.h"
#include "client/ui/text/text.h"
#include "platform/scene/component_type.h"
#include "platform/ui/image.h"
#include "platform/ui/label.h"

namespace client {

platform::Task<bool> ShowHeroUnlocked(ScenesController& scenes, const HeroAsset& hero) {
  return ShowChoicePopup<HeroUnlockedController>(scenes, "HeroUnlocked", platform::Ptr<const HeroAsset>(hero));
}

void HeroUnlockedController::Describe(platform::Description<HeroUnlockedController>& type) {
  type.Base<ChoicePopup>()
      .Members<&HeroUnlockedController::_heroImage, &HeroUnlockedController::_heroNameText,
               &HeroUnlockedController::_heroDescription, &HeroUnlockedController::_sailLabel>();
}

platform::Task<bool> HeroUnlockedController::Converse(platform::Ptr<const HeroAsset> hero) {
  enum Choices : std::size_t { Sail, Stay };
  const platform::Hold noTopBar = _topBar->HideAll();
  _heroImage->SetPicture(hero->Sprite());
  _heroNameText->SetText(hero->Name());
  _heroDescription->SetText(hero->Description());
  _sailLabel->SetParams(hero->Name());
  co_return co_await NextChoice() == Sail;
}

}  // namespace client
