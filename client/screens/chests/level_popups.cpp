/*
 * Shows a popup about a shop level by loading its scene, waiting for a close button and unloading
 * the scene. The base popup handles fading, level text and closing. The info popup overrides
 * ShowLevel to add the arrows and one row per chest, and runs it again when the player changes the
 * level or the language changes. Popups count levels from 1, while level indices begin at 0.
 */
#include "client/screens/chests/level_popups.h"

#include <algorithm>

#include "client/contracts/screens/chests.h"
#include "client/infra/content/assets/shop_assets.h"
#include "client/infra/content/resource_provider.h"
#include "client/state/shop/shop_context.h"
#include "client/ui/chests/chest_contents.h"
#include "client/ui/chests/gacha_progress_bar.h"
#include "client/ui/fader/ui_fader.h"
#include "client/ui/scenes/show_scene_as.h"
#include "client/ui/text/text.h"
#include "client/ui/windows/rolling_popup.h"
#include "client/utils/async/pause.h"
#include "platform/async/answer.h"
#include "platform/scene/component_type.h"
#include "platform/text/localization.h"
#include "platform/ui/input/button.h"
#include "platform/ui/label.h"

namespace client {

using namespace platform;

namespace {

Task<> ShowLevelPopup(ScenesController& scenes, SceneName scene, std::int32_t levelNumber) {
  // Asks for the base type, which fits the info popup too, as it derives from it.
  const auto popup = co_await ShowSceneAs<GachaLevelPopup>(scenes, scene);
  co_await popup->ShowUntilClose(levelNumber);
  co_await scenes.UnloadScene(scene);
}

}  // namespace

void GachaLevelPopup::Describe(Description<GachaLevelPopup>& type) {
  type.Base<SceneController>()
      .Members<&GachaLevelPopup::_fader, &GachaLevelPopup::_levelText, &GachaLevelPopup::_closeButtons>();
}

Task<> GachaLevelPopup::ShowUntilClose(std::int32_t levelNumber) {
  _fader->DisplayImmediate();
  // Virtual, so the info popup fills its rows here before the wait begins.
  ShowLevel(levelNumber);
  Answer<> close;
  // Declared after the answer, so the subscriptions that refer to it end first.
  DisposalList taps;
  for (const Weak<Button>& button : _closeButtons) button->Clicked.Add([&close] { close.Give(); }).AddTo(taps);
  co_await close.Wait();
  co_await UnlessClosed(RollUp(*_fader));
}

void GachaLevelPopup::ShowLevel(std::int32_t levelNumber) { _levelText->SetParams(levelNumber); }

void GachaLevelInfoPopup::Describe(Description<GachaLevelInfoPopup>& type) {
  using Self = GachaLevelInfoPopup;
  type.Base<GachaLevelPopup>()
      .Members<&Self::_rows, &Self::_row, &Self::_leftButton, &Self::_rightButton, &Self::_previousLevelText,
               &Self::_nextLevelText>()
      .Tagged(Operation::Of<&Self::PreviousLevel>())
      .Tagged(Operation::Of<&Self::NextLevel>());
}

void GachaLevelInfoPopup::Inject(const Needs& needs) {
  const auto rank = [](const Ptr<const RelicChestAsset>& chest) {
    // Pairs compare the hero flag first, and false sorts before true. The rarity is negated to put
    // higher ones first: (false, -3) comes before (false, -1), and both before (true, -4).
    return std::pair(chest->IsHeroChest(), -static_cast<int>(chest->FakeClientRarity()));
  };
  for (const PurchasableChestModel& offer : needs.Shop.ShopOrderedPurchasableChestModels()) {
    const Ptr<const RelicChestAsset> chest = *offer.ChestAsset;
    // Keeps the list sorted at each step. upper_bound inserts behind equal ranks, so equal chests
    // keep the shop's order.
    _chests.insert(std::ranges::upper_bound(_chests, rank(chest), {}, rank), chest);
  }
  // Added after the loop and without a rank, so that it stays last.
  _chests.push_back(needs.Resources.GetRelicChestAsset(needs.Shop.FreeChestGuid()));
  // An index of 9 for the last level gives the number 10.
  _lastLevelNumber = LastGachaLevelIndex(needs.Resources) + 1;
  TheLocalization().Localized.Add([this] { ShowLevel(_gachaLevelNumber); }).AddTo(UntilDestroyed());
}

void GachaLevelInfoPopup::ShowLevel(std::int32_t levelNumber) {
  GachaLevelPopup::ShowLevel(levelNumber);
  _gachaLevelNumber = levelNumber;
  const auto leadTo = [this](Button& arrow, Label& text, std::int32_t neighbour) {
    // Keeps the level in range for PreviousLevel and NextLevel, which don't check it themselves.
    // At level 1 the left arrow is disabled and its text empty.
    const bool isThere = neighbour >= 1 && neighbour <= _lastLevelNumber;
    arrow.SetInteractable(isThere);
    text.SetText(isThere ? std::to_string(neighbour) : "");
  };
  leadTo(*_leftButton, *_previousLevelText, levelNumber - 1);
  leadTo(*_rightButton, *_nextLevelText, levelNumber + 1);
  while (_rows->Children().size() < _chests.size()) _row.Instantiate(*_rows);
  // Rows are created once and reused for other levels. Row and chest are matched by index, so the
  // parent node must contain nothing else before or between the rows.
  for (std::size_t index = 0; index < _chests.size(); ++index) {
    _rows->Children()[index]->Get<GachaLevelInfoView>()->Show(
        GachaLevelInfoModel::Create(levelNumber - 1, *_chests[index]));
  }
}

Task<> ShowGachaLevelUpPopup(ScenesController& scenes, std::int32_t levelIndex) {
  return ShowLevelPopup(scenes, "GachaLevelUpPopup", levelIndex + 1);
}

Task<> ShowGachaLevelInfoPopup(ScenesController& scenes, std::int32_t gachaLevelNumber) {
  return ShowLevelPopup(scenes, "GachaLevelInfoPopup", gachaLevelNumber);
}

}  // namespace client
