#include "client/screens/hero_unlocked/hero_unlocked.h"

#include "client/contracts/screens/chests.h"
#include "client/infra/content/assets/world_assets.h"
#include "client/state/bars/top_bar_requests.h"
#include "client/state/chests/chest_stock.h"
#include "engine/config/worlds/hero_metadata.h"
#include "platform/scene/component_type.h"
#include "platform/ui/image.h"
#include "platform/ui/input/button.h"
#include "platform/ui/label.h"

namespace client {

platform::Task<> ShowHeroUnlocked(ScenesController& scenes, HeroUnlockedModel model) {
  return ShowAndWaitForCloseScene<HeroUnlockedController>(scenes, "HeroUnlocked", model);
}

void HeroUnlockedController::Describe(platform::Description<HeroUnlockedController>& type) {
  type.Base<ControllerOfView>()
      .Members<&HeroUnlockedController::_heroImage, &HeroUnlockedController::_heroNameText,
               &HeroUnlockedController::_heroDescription, &HeroUnlockedController::_openChest>();
}

void HeroUnlockedController::Inject(TopBarRequestsQueueController& topBar, ScenesController& scenes,
                                    const PlayerDataController& playerData) {
  _playerData = playerData;
  _topBar = topBar;
  _scenesController = scenes;
}

platform::Task<> HeroUnlockedController::SetData(HeroUnlockedModel model, bool andActivate) {
  _heroImage->SetPicture(model.HeroAsset->Sprite());
  _heroNameText->SetText(model.HeroAsset->Name());
  _heroDescription->SetText(model.HeroAsset->Description());
  _chestId = model.HeroAsset->Data().UnlockChestId;
  // It may have been opened in the shop already.
  _openChest->GetNode().SetActive(_chestId && ChestsInStock(*_playerData, *_chestId) > 0);
  if (andActivate) co_await Activate();
}

platform::Task<> HeroUnlockedController::ActivateInternal() {
  _openChest->Clicked.Add([this] { OnChestClicked().Forget(); }).AddTo(UntilDeactivated());
  _topBar->HideAll().AddTo(UntilDeactivated());
  return DisplayStaticInfoController::ActivateInternal();
}

platform::Task<> HeroUnlockedController::OnChestClicked() {
  co_await Deactivate();
  // Not awaited: it is no business of this scene, which is going.
  ShowGatchaScene(*_scenesController, *_chestId, /*onlyIfHasFree=*/true, /*isHeroUnlockedGiftChest=*/true).Forget();
}

}  // namespace client
