#include "client/screens/relic_popups/relic_popups.h"

#include "client/analytics/analytics_handlers.h"
#include "client/analytics/events/offers.h"
#include "client/analytics/events/offers_exposure.h"
#include "client/contracts/screens/shop.h"
#include "client/state/shop/shop_context.h"
#include "client/ui/fader/ui_fader.h"
#include "client/ui/text/text.h"
#include "client/ui/windows/rolling_popup.h"
#include "platform/motion/animator.h"
#include "platform/reactive/await.h"
#include "platform/scene/component_type.h"
#include "platform/ui/input/button.h"

namespace client {

using namespace platform;

namespace {

using Source = AnalyticsOffersExposureSourceType;

// What the animator shows, and whom the shop credits.
struct Variant {
  std::int32_t State;
  Source ShopSource;
};

Variant VariantOf(PreRelicPickerOpenedFromType openedFrom) {
  using enum PreRelicPickerOpenedFromType;
  if (openedFrom == PreRelicPicker_HasEnoughRelics) return {0, Source::RelicPickerReminder_HasEnoughRelics};
  if (openedFrom == PreRelicPicker_NotEnoughRelics) return {1, Source::RelicPickerReminder_NotEnoughRelics};
  return {2, Source::RelicPanel_LockedSlot};
}

Task<> VisitTheChests(ScenesController& scenes, Source source) {
  co_await ShowShopAndCloseNavBarScenes(scenes, source, ShopSectionType::Chests);
  co_await WhenFalse(scenes.IsAnyNavBarSceneOpened());
}

engine::IAnalyticsEventProvider& AnalyticsOfTheRun() {
  return TheScenes().Find("Game")->Get<engine::IAnalyticsEventProvider>();
}

}  // namespace

Task<> ShowPreRelicPickerGetMoreRelicsPopup(ScenesController& scenes, PreRelicPickerGetMoreRelicsPopupModel model) {
  const RelicInfoPopupActionType action = co_await ShowAndWaitForResponseAndCloseScene<RelicPopupController>(
      scenes, "RelicPickerCommunicationsPopup", model);
  SendAnalytics(AnalyticsOfTheRun(), PreRelicPopupExposureAnalyticEvent{model.OpenedFromType, action});
  if (action == RelicInfoPopupActionType::GoToShop)
    co_await VisitTheChests(scenes, VariantOf(model.OpenedFromType).ShopSource);
}

Task<> ShowRelicPickerInfoPopup(ScenesController& scenes, GetRelicPickerInfoOpenedFromType openedFrom) {
  const RelicInfoPopupActionType action =
      co_await ShowAndWaitForResponseAndCloseScene<RelicPopupController>(scenes, "HowToGetRelicPickerInfoPopup", {});
  SendAnalytics(AnalyticsOfTheRun(), GetRelicsPickersInfoAnalyticEvent{openedFrom, action});
  if (action == RelicInfoPopupActionType::GoToShop) co_await VisitTheChests(scenes, Source::RelicPickerInfoPopup);
}

void RelicPopupView::Describe(Description<RelicPopupView>& type) {
  type.Members<&RelicPopupView::_closeButtons, &RelicPopupView::_getRelicsCTA, &RelicPopupView::_relicsNeededText,
               &RelicPopupView::_variants>();
}

Task<> RelicPopupView::Activate() {
  _closeAction.ExecuteWhenAnyButtonClicked(_closeButtons).AddTo(UntilDeactivated());
  _getRelicsAction.ExecuteWhenButtonClicked(*_getRelicsCTA).AddTo(UntilDeactivated());
  co_await View::Activate();
  GetNode().Get<UiFader>()->DisplayImmediate();
}

Task<> RelicPopupView::Deactivate() {
  ClearScopes();  // its buttons are dead meanwhile
  if (GetNode().IsActive() && !IsDestroyed()) co_await RollUp(*GetNode().Get<UiFader>());
  co_await View::Deactivate();
}

void RelicPopupView::HandleDataInternal() {
  _getRelicsCTA->GetNode().SetActive(_shopContext->IsFeatureUnlocked().Value());
  _variants->SetInteger("StateAnimator", VariantOf(GetModel().OpenedFromType).State);
  _variants->SetBool("RelicPickerType", GetModel().IsHeroPicker);
  for (const Weak<VxTextTemplate>& text : _relicsNeededText) text->SetParams(GetModel().RelicsNeededText.value_or(0));
}

Task<> RelicPopupController::ActivateInternal() {
  GetView()
      .CloseAction()
      .Subscribe([this] { Response.OnNext(RelicInfoPopupActionType::Close); })
      .AddTo(UntilDeactivated());
  GetView()
      .GetRelicsAction()
      .Subscribe([this] { Response.OnNext(RelicInfoPopupActionType::GoToShop); })
      .AddTo(UntilDeactivated());
  return MonoControllerWithResponse::ActivateInternal();
}

void RegisterRelicPopups() { RegisterComponents<RelicPopupSceneController, RelicPopupController, RelicPopupView>(); }

}  // namespace client
