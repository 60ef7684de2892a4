/*
 * Presents a newly unlocked hero in a popup and, if the player wishes, goes on to the hero's gift
 * chest. `Converse` fills the popup and waits for one choice, which it turns into a chest id or
 * nothing. `ShowHeroUnlocked` opens the chest scene only when it gets an id.
 */
#include "client/screens/hero_unlocked/hero_unlocked.h"

#include "client/contracts/screens/chests.h"
#include "client/infra/content/assets/world_assets.h"
#include "client/state/bars/top_bar_requests.h"
#include "client/state/chests/chest_stock.h"
#include "client/state/heroes/heroes_data.h"
#include "client/ui/text/text.h"
#include "engine/config/worlds/hero_metadata.h"
#include "platform/scene/component_type.h"
#include "platform/ui/image.h"
#include "platform/ui/label.h"

namespace client {

platform::Task<> ShowHeroUnlocked(ScenesController& scenes, engine::HeroType hero) {
  const auto chest = co_await ShowChoicePopup<HeroUnlockedController>(scenes, "HeroUnlocked", hero);
  if (chest) co_await ShowGatchaScene(scenes, *chest, /*onlyIfHasFree=*/true, /*isHeroUnlockedGiftChest=*/true);
}

void HeroUnlockedController::Describe(platform::Description<HeroUnlockedController>& type) {
  type.Base<ChoicePopup>()
      .Members<&HeroUnlockedController::_heroImage, &HeroUnlockedController::_heroNameText,
               &HeroUnlockedController::_heroDescription, &HeroUnlockedController::_openChest>();
}

platform::Task<std::optional<platform::Guid>> HeroUnlockedController::Converse(engine::HeroType hero) {
  // The result of `NextChoice` is compared with `OpenChest`, which is 1 by its place here, so the
  // order matters.
  enum Choices : std::size_t { Accept, OpenChest };
  // Keeps the top bar hidden until this coroutine ends.
  const platform::Hold noTopBar = _needs->TopBar.HideAll(*this);
  const HeroAsset& asset = _needs->Heroes.HeroVisualModels().At(hero)->HeroAsset;
  _heroImage->SetPicture(asset.Sprite());
  _heroNameText->SetText(asset.Name());
  _heroDescription->SetText(asset.Description());
  // Hides the button if the player has opened the chest in the shop already.
  const std::optional<platform::Guid> chest = asset.Data().UnlockChestId;
  // The stock is asked only if the hero has a chest, as `*chest` needs a value.
  _openChest->SetActive(chest && ChestsInStock(_needs->PlayerData, *chest) > 0);
  co_return co_await NextChoice() == OpenChest ? chest : std::nullopt;
}

}  // namespace client
