// Two icons in the run's header that say what is special about the stage: one that it is hard, the other what comes
// after it. A tap on either opens a list.
#pragma once

#include "client/run/special_stages/special_stage_context.h"
#include "client/ui/controllers/controller.h"
#include "client/ui/windows/task_window.h"
#include "client/utils/data/single_execution_gate.h"
#include "client/utils/reactive/reactive_action.h"
#include "platform/scene/template.h"

namespace platform {
class Image;
class Label;
}  // namespace platform

namespace client {

class IInGameNotificationCoordinator;
class ScenesController;

// Shows the most important of those types that this icon may show, or hides itself if there is none. It has a mark if
// the stage has any further type, even one that only the other icon shows.
class SpecialStageIconView final : public View<SpecialStageContext::Types> {
 public:
  platform::Observable<> SpecialStageIconClickAction() const { return _specialStageIconClickAction; }
  platform::Task<> Activate() override;
  static void Describe(platform::Description<SpecialStageIconView>& type);

 private:
  void HandleDataInternal() override;

  SpecialStageContext::Types _specialStageDisplayTypesAllowed;  // all types, if it is empty
  SpecialStageContext::Types _specialStageDisplayTypesNotAllowed;
  platform::Weak<platform::Button> _specialStageIconButton;
  platform::Weak<platform::Image> _specialStageIconImage;
  platform::Weak<platform::Label> _specialStageName;
  platform::Weak<platform::Node> _multipleRewardsIconArea;
  ReactiveAction _specialStageIconClickAction;
};

class SpecialStageIconController final : public MonoController<SpecialStageContext::Types, SpecialStageIconView> {
 public:
  platform::Observable<> SpecialStageIconClickAction() const { return GetView().SpecialStageIconClickAction(); }
};

// Shows a row for each type that the stage has.
class SpecialStageToolTipController final : public TaskWindow {
 public:
  platform::Task<> Show(const SpecialStageContext::Types& types);
  static void Describe(platform::Description<SpecialStageToolTipController>& type);

 private:
  platform::Template<> _row;
  platform::Weak<platform::Node> _parent;
};

class SpecialStageController final : public platform::Component {
 public:
  struct Needs {
    const SpecialStageContext& SpecialStages;
    GameDataController& GameData;
    ScenesController& Scenes;
    IInGameNotificationCoordinator& RunNotifications;
  };
  void Inject(const Needs& needs) { _needs = needs; }
  static void Describe(platform::Description<SpecialStageController>& type);

 private:
  void Start() override;
  void SetIconControllerData(const SpecialStageContext::Types& types);
  platform::Task<> TellMore(bool ofDifficulty);

  platform::Weak<SpecialStageIconController> _iconController;
  platform::Weak<SpecialStageIconController> _iconControllerRight;
  platform::Weak<SpecialStageToolTipController> _toolTipController;
  platform::Late<Needs> _needs;
  SingleExecutionGate _telling;
};

}  // namespace client
