#include "client/screens/hero_unlocked/hero_unlocked.h"

#include "client/infra/content/assets/world_assets.h"
#include "client/infra/content/resource_provider.h"
#include "client/state/bars/top_bar_requests.h"
#include "client/state/heroes/heroes_data.h"
#include "client/ui/text/text.h"
#include "platform/scene/component_type.h"
#include "platform/ui/image.h"
#include "platform/ui/label.h"

namespace client {

platform::Task<bool> ShowHeroUnlocked(ScenesController& scenes, engine::HeroType hero) {
  return ShowChoicePopup<HeroUnlockedController>(scenes, "HeroUnlocked", hero);
}

void HeroUnlockedController::Describe(platform::Description<HeroUnlockedController>& type) {
  type.Base<ChoicePopup>()
      .Members<&HeroUnlockedController::_heroImage, &HeroUnlockedController::_heroNameText,
               &HeroUnlockedController::_heroDescription, &HeroUnlockedController::_world,
               &HeroUnlockedController::_sailLabel>();
}

void HeroUnlockedController::Inject(TopBarRequestsQueueController& topBar, const HeroesData& heroes,
                                    const VarnholdResourceProvider& content) {
  _topBar = topBar;
  _heroes = heroes;
  _content = content;
}

platform::Task<bool> HeroUnlockedController::Converse(engine::HeroType hero) {
  enum Choices : std::size_t { Sail, Stay };
  const platform::Hold noTopBar = _topBar->HideAll(*this);
  HeroVisualModel& model = *_heroes->HeroVisualModels().At(hero);
  const HeroAsset& asset = model.HeroAsset;
  _heroImage->SetPicture(asset.Sprite());
  _heroNameText->SetText(asset.Name());
  _heroDescription->SetText(asset.Description());
  _world->SetParams(GetHeroProgress(*_content, model).World + 1, GetHeroWorld(*_content, model)->Name());
  _sailLabel->SetParams(asset.Name());
  co_return co_await NextChoice() == Sail;
}

}  // namespace client
