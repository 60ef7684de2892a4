// The scene EntityInfoPopup. Shows one symbol, or what happened in one cell of the board.
#pragma once

#include "client/contracts/screens/entity_info.h"
#include "client/ui/scenes/scene_consts.h"
#include "client/ui/tiles/information_model.h"
#include "platform/async/answer.h"
#include "platform/scene/component.h"

namespace platform {
class Animator;
class Image;
class Label;
}  // namespace platform

namespace client {

namespace SceneConsts {
constexpr SceneName EntityInfoPopup = "EntityInfoPopup";
}

class ShowEntityInformationController;
class SlotHistoryContainer;
class UiFader;

class EntityInfoPopup final : public platform::Component {
 public:
  // Both end when the popup has closed.
  platform::Task<ShowEntityInformationCloseActionType> TryShow(ShowEntityInformationModel model,
                                                               std::function<void(bool)> onUpgradedViewChosen);
  platform::Task<> ShowUpgrade(ShowEntityInformationModel model);
  // Shows something that the description mentions. Closing it leads back.
  void Digress(ShowEntityInformationModel model);
  // Returns false if the player has to choose first whether to take the symbol.
  bool CloseUnlessItAsks();

  static void Describe(platform::Description<EntityInfoPopup>& type);

 private:
  void Open(const ShowEntityInformationModel& model);
  platform::Task<ShowEntityInformationCloseActionType> WaitUntilClosed();
  void ShowLast();
  void ShowConfirmation(ShowConfirmationType type);
  void OnCloseClicked();

  platform::Weak<UiFader> _fader;
  platform::Weak<ShowEntityInformationController> _information;
  platform::Weak<platform::Image> _confirmBase;
  platform::Weak<platform::Image> _confirmFace;
  platform::Weak<platform::Label> _confirmText;
  platform::Weak<platform::Node> _cellTitle;
  platform::Weak<SlotHistoryContainer> _slotHistoryContainer;
  platform::Weak<platform::Node> _historyArea;
  platform::Weak<platform::Label> _whenItPaid;
  platform::Weak<platform::Animator> _upgradeAnimator;
  float _secondsToUpgrade = 0.7f;  // after that time the animation's flash hides the change

  std::vector<ShowEntityInformationModel> _trail;
  platform::Answer<ShowEntityInformationCloseActionType> _closeClicked;
};

}  // namespace client
