#pragma once

#include "client/contracts/screen_answers.h"
#include "client/contracts/screens/relic_popups.h"
#include "client/ui/windows/choice_popup.h"

namespace platform {
class Animator;
}

namespace client {

class ShopContext;
class VxTextTemplate;

// The controller of both popups. The player can close them or, if the shop is unlocked, visit the chests.
class RelicPopupSceneController final : public ChoicePopup {
 public:
  struct Needs {
    const ShopContext& Shop;
  };
  void Inject(const Needs& needs) { _needs = needs; }
  platform::Task<RelicInfoPopupActionType> Converse(PreRelicPickerGetMoreRelicsPopupModel model);

  static void Describe(platform::Description<RelicPopupSceneController>& type);

 private:
  platform::Weak<platform::Node> _getRelicsCTA;
  std::vector<platform::Weak<VxTextTemplate>> _relicsNeededText;
  platform::Weak<platform::Animator> _variants;  // its parameters are StateAnimator and RelicPickerType
  platform::Late<Needs> _needs;
};

}  // namespace client
