/*
 * Draws a tile from its model and passes on the taps on it. Tiles are reused, so SetDataInternal
 * also hides or empties the parts that the new model doesn't need. The controller connects the
 * button once, in Awake: a tap goes first to the subscribers of OnClick, and then opens the
 * information if the model asks for it. ShowUnlockedEntities takes such tiles from a pool, one at
 * a time.
 */
#include "client/ui/tiles/entity_tile.h"

#include "client/contracts/screens/entity_info.h"
#include "client/infra/content/assets/entity_assets.h"
#include "client/infra/content/resource_provider.h"
#include "client/ui/text/rarity.h"
#include "client/ui/tiles/count_badge.h"
#include "client/ui/tiles/information_model.h"
#include "client/utils/async/async_task_utils.h"
#include "client/utils/scene/node_extensions.h"
#include "platform/scene/component_type.h"
#include "platform/ui/image.h"
#include "platform/ui/input/button.h"
#include "platform/ui/label.h"

namespace client {

using platform::Optional;
using platform::Task;
using platform::Weak;

namespace {

// Hides the badge if the text is empty.
void ShowBadge(const Weak<platform::Label>& label, std::string text) {
  if (!label) return;
  // The text is tested before the next line moves it away, so these two lines can't be swapped.
  label->GetNode().Parent()->SetActive(!text.empty());
  label->SetText(std::move(text));
}

}  // namespace

platform::Event<>& EntityUIOptionView::OnClicked() const { return _button->Clicked; }

Task<> EntityUIOptionView::SetDataInternal() {
  const EntityUIOptionModel& model = GetModel();
  ShowIcon(model);
  ShowNumbers(model);
  ShowBadge(_lockReason, GetLockReasonText(model));
  // A locked item gets an empty name instead of being skipped, or a reused tile would keep the
  // name of the item before it.
  if (_nameText) _nameText->SetText(model.IsLocked() ? "" : model.Asset().Name());
  _button->SetRefusing(model.AdditionalParams.IsGrey);
  ShowPart(_optionalSelectIcon, model.AdditionalParams.IsSelected);
  ShowPart(_optionalBackgroundForGenericPool,
           model.AdditionalParams.ShowBackgroundForGenericPool && !model.Asset().Hero());
  ShowPart(_removeMark, model.AdditionalParams.IsMarkedForRemoval);
  ShowPart(_symbolUpgradedView, model.IsUpgraded());
  return Task<>::CompletedTask();
}

void EntityUIOptionView::ShowIcon(const EntityUIOptionModel& model) {
  // Stays null if the model has no booster ID. The tint then has to do without it, and the
  // booster's picture is hidden below.
  const auto booster = model.BoosterId() ? _needs->Resources.GetBooster(*model.BoosterId()) : nullptr;
  _icon->SetPicture(model.Asset().Sprite());
  _icon->SetTint(model.IsLocked() ? "locked" : TintOf(model.Asset(), model.IsUpgraded(), booster));
  if (_frame) _frame->SetPicture("rarity." + ColourOf(model.Asset()));
  if (!_booster) return;
  _booster->GetNode().SetActive(static_cast<bool>(booster));
  if (booster) _booster->SetPicture(booster->Icon());
}

void EntityUIOptionView::ShowNumbers(const EntityUIOptionModel& model) {
  ShowCountBadge(_counterText, model);
  const std::int32_t count = model.AdditionalParams.Count;
  const bool isEmptyPlace = model.Asset().Id() == _needs->Resources.EmptySymbol().Id();
  // The empty symbol shows its count from 1, and everything else from 2. So a count of 1 gives
  // "×1" for the empty symbol and hides the badge of an ordinary item, while 2 gives "×2" for
  // both.
  ShowBadge(_countText, count > (isEmptyPlace ? 0 : 1) ? "×" + std::to_string(count) : "");

  const bool hasWorth = _baseWorth && model.Asset().EntityType() == engine::EntityType::Symbol &&
                        !model.AdditionalParams.HideBaseValueText;
  ShowBadge(_baseWorth, hasWorth ? GetGivesText(_needs->Contexts, model.Asset(), false, model.IsUpgraded()) : "");
}

void EntityUIOptionView::Describe(platform::Description<EntityUIOptionView>& type) {
  using View = EntityUIOptionView;
  type.Members<&View::_button, &View::_icon, &View::_frame, &View::_booster, &View::_nameText,
               &View::_optionalBackgroundForGenericPool, &View::_optionalSelectIcon, &View::_symbolUpgradedView,
               &View::_baseWorth, &View::_counterText, &View::_countText, &View::_removeMark, &View::_lockReason>();
  // These names repeat members from the list above as plain strings, so a renamed member has to be
  // changed in both places. The two that are left out, _button and _icon, are used by the view
  // without a test.
  for (const char* const part :
       {"_frame", "_booster", "_nameText", "_optionalBackgroundForGenericPool", "_optionalSelectIcon",
        "_symbolUpgradedView", "_baseWorth", "_counterText", "_countText", "_removeMark", "_lockReason"}) {
    type.Tagged(Optional{part});
  }
}

void EntityUIOptionController::Awake() {
  const auto click = [this] {
    // The subject is looked up at each tap, because Reinitialize replaces it. A reference kept
    // from Awake would point to the old one.
    _onClick->OnNext(this);
    if (Data().ShowInformationWhenClicked) ShowInformation().Forget();
  };
  GetView().OnClicked().Add(click).AddTo(UntilDestroyed());
}

Task<> EntityUIOptionController::ShowInformation() {
  // Create takes the tile's model by value, so the popup's model has its own copy.
  co_await ShowEntityInfoPopup(_needs->Scenes, _needs->Information.Create(Data()));
}

void EntityUIOptionController::Describe(platform::Description<EntityUIOptionController>& type) {
  type.Base<ControllerOfView>();
}

Task<> ShowUnlockedEntities(std::vector<platform::Ptr<const IBaseEntityAsset>> unlocked,
                            EntityUIOptionController::Pool& pool, Weak<platform::Node> container,
                            EntityTiles& itemsList, float delayBetweenSpawn, float delayBeforeSpawn,
                            platform::CancellationToken token) {
  if (unlocked.empty()) co_return;
  co_await DelaySeconds(delayBeforeSpawn);
  for (const auto asset : unlocked) {
    // Tested after each pause, since the container may have been destroyed meanwhile. Tiles that
    // were already added stay in the list.
    if (token.IsCancelled() || !container) co_return;
    EntityUIOptionController& tile = pool.Spawn({OptionalEntityInstance(*asset)}, *container);
    // Not awaited, so the pause below runs at the same time as the activation. There is also a
    // pause after the last tile: three items take the first delay plus three times
    // delayBetweenSpawn.
    tile.Activate().Forget();
    itemsList.emplace_back(tile);
    co_await DelaySeconds(delayBetweenSpawn);
  }
}

}  // namespace client
