#pragma once

#include "client/contracts/screen_answers.h"
#include "client/contracts/screens/relic_popups.h"
#include "client/ui/controllers/response.h"
#include "client/ui/scenes/popups.h"
#include "client/utils/reactive/reactive_action.h"

namespace platform {
class Animator;
}

namespace client {

class ShopContext;
class VxTextTemplate;

// Both popups: they close, or lead to the chests if the shop is open to the player.
class RelicPopupView final : public View<PreRelicPickerGetMoreRelicsPopupModel> {
 public:
  void Inject(const ShopContext& shop) { _shopContext = shop; }
  platform::Observable<> CloseAction() const { return _closeAction; }
  platform::Observable<> GetRelicsAction() const { return _getRelicsAction; }

  platform::Task<> Activate() override;
  platform::Task<> Deactivate() override;
  static void Describe(platform::Description<RelicPopupView>& type);

 private:
  void HandleDataInternal() override;

  std::vector<platform::Weak<platform::Button>> _closeButtons;
  platform::Weak<platform::Button> _getRelicsCTA;
  std::vector<platform::Weak<VxTextTemplate>> _relicsNeededText;
  platform::Weak<platform::Animator> _variants;  // by StateAnimator and RelicPickerType
  platform::Ptr<const ShopContext> _shopContext;
  ReactiveAction _closeAction;
  ReactiveAction _getRelicsAction;
};

class RelicPopupController final : public MonoControllerWithResponse<PreRelicPickerGetMoreRelicsPopupModel,
                                                                     RelicPopupView, RelicInfoPopupActionType> {
  platform::Task<> ActivateInternal() override;
};

class RelicPopupSceneController final : public RespondingPopupRoot<RelicPopupController> {};

void RegisterRelicPopups();

}  // namespace client
