#include "client/screens/hero_unlocked/hero_unlocked.h"

#include "client/contracts/screens/chests.h"
#include "client/infra/content/assets/world_assets.h"
#include "client/state/bars/top_bar_requests.h"
#include "client/ui/text/text.h"
#include "engine/config/worlds/hero_metadata.h"
#include "platform/scene/component_type.h"
#include "platform/ui/image.h"
#include "platform/ui/label.h"

namespace client {

platform::Task<bool> ShowHeroUnlocked(ScenesController& scenes, HeroUnlockedModel model) {
  const bool isAccepted = co_await ShowChoicePopup<HeroUnlockedController>(scenes, "HeroUnlocked", model);
  const std::optional<platform::Guid> gift = model.HeroAsset->Data().UnlockChestId;
  // Nothing comes of it if it has been opened already.
  if (isAccepted && gift)
    co_await ShowGatchaScene(scenes, *gift, /*onlyIfHasFree=*/true, /*isHeroUnlockedGiftChest=*/true);
  co_return isAccepted;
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
  _stayLabel->SetParams(model.Usual->Name());
  co_return co_await NextChoice() == Sail;
}

}  // namespace client
