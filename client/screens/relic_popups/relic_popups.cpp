/*
 * Opens the two relic popups, reports the player's choice and, if the player wants more relics,
 * leads to the chests in the shop. Both Show functions run the same controller in different
 * scenes, and its Converse turns the pressed button into an action. The action is first sent to
 * analytics and then decides about the visit to the shop.
 */
#include "client/screens/relic_popups/relic_popups.h"

#include "client/analytics/analytics_handlers.h"
#include "client/analytics/events/offers.h"
#include "client/analytics/events/offers_exposure.h"
#include "client/contracts/screens/shop.h"
#include "client/state/shop/shop_context.h"
#include "client/ui/text/text.h"
#include "platform/motion/animator.h"
#include "platform/reactive/await.h"
#include "platform/scene/component_type.h"

namespace client {

using namespace platform;

namespace {

using Source = AnalyticsOffersExposureSourceType;

// The animator's state, and the source that the shop reports.
struct Variant {
  std::int32_t State;
  Source ShopSource;
};

// Whatever isn't one of the two reminders counts as a locked slot, with state 2.
Variant VariantOf(PreRelicPickerOpenedFromType openedFrom) {
  using enum PreRelicPickerOpenedFromType;
  if (openedFrom == PreRelicPicker_HasEnoughRelics) return {0, Source::RelicPickerReminder_HasEnoughRelics};
  if (openedFrom == PreRelicPicker_NotEnoughRelics) return {1, Source::RelicPickerReminder_NotEnoughRelics};
  return {2, Source::RelicPanel_LockedSlot};
}

// The task lasts until no navigation bar scene is open, so callers resume only after the player
// has left the shop.
Task<> VisitTheChests(ScenesController& scenes, Source source) {
  co_await ShowShopAndCloseNavBarScenes(scenes, source, ShopSectionType::Chests);
  co_await WhenFalse(scenes.IsAnyNavBarSceneOpened());
}

// Looked up in the scene named Game, so that scene has to be loaded when a popup closes.
engine::IAnalyticsEventProvider& AnalyticsOfTheRun() {
  return TheScenes().Find("Game")->Get<engine::IAnalyticsEventProvider>();
}

}  // namespace

Task<> ShowPreRelicPickerGetMoreRelicsPopup(ScenesController& scenes, PreRelicPickerGetMoreRelicsPopupModel model) {
  const RelicInfoPopupActionType action =
      co_await ShowChoicePopup<RelicPopupSceneController>(scenes, "RelicPickerCommunicationsPopup", model);
  // Sent before the visit to the shop, as the task would otherwise report the choice only after
  // the player's return.
  SendAnalytics(AnalyticsOfTheRun(), PreRelicPopupExposureAnalyticEvent{model.OpenedFromType, action});
  if (action == RelicInfoPopupActionType::GoToShop)
    co_await VisitTheChests(scenes, VariantOf(model.OpenedFromType).ShopSource);
}

// The model stays at its defaults, because the source for the shop is fixed here and not derived
// from OpenedFromType.
Task<> ShowRelicPickerInfoPopup(ScenesController& scenes, GetRelicPickerInfoOpenedFromType openedFrom) {
  const RelicInfoPopupActionType action = co_await ShowChoicePopup<RelicPopupSceneController>(
      scenes, "HowToGetRelicPickerInfoPopup", PreRelicPickerGetMoreRelicsPopupModel{});
  SendAnalytics(AnalyticsOfTheRun(), GetRelicsPickersInfoAnalyticEvent{openedFrom, action});
  if (action == RelicInfoPopupActionType::GoToShop) co_await VisitTheChests(scenes, Source::RelicPickerInfoPopup);
}

void RelicPopupSceneController::Describe(Description<RelicPopupSceneController>& type) {
  type.Base<ChoicePopup>()
      .Members<&RelicPopupSceneController::_getRelicsCTA, &RelicPopupSceneController::_relicsNeededText,
               &RelicPopupSceneController::_variants>()
      .Tagged(Optional{"_variants"});
}

Task<RelicInfoPopupActionType> RelicPopupSceneController::Converse(PreRelicPickerGetMoreRelicsPopupModel model) {
  // The order has to match the buttons' indices that NextChoice returns. Index 1 leads to the
  // shop, and every other index closes.
  enum Choices : std::size_t { Accept, GetRelics };
  _getRelicsCTA->SetActive(_needs->Shop.IsFeatureUnlocked().Value());
  // This popup may lack the animator, which is tagged as optional, so it is checked before use.
  if (_variants) {
    _variants->SetInteger("StateAnimator", VariantOf(model.OpenedFromType).State);
    _variants->SetBool("RelicPickerType", model.IsHeroPicker);
  }
  for (const Weak<VxTextTemplate>& text : _relicsNeededText) text->SetParams(model.RelicsNeededText.value_or(0));
  co_return co_await NextChoice() == GetRelics ? RelicInfoPopupActionType::GoToShop : RelicInfoPopupActionType::Close;
}

}  // namespace client
