// Two signs in the run's header say what is special about the stage: one that it is hard, the other what it leads to.
// A tap on either tells more, and one on the stage's name of the road ahead.
#pragma once

#include "client/run/special_stages/special_stage_context.h"
#include "client/ui/controllers/controller.h"
#include "client/ui/windows/task_window.h"
#include "client/utils/data/single_execution_gate.h"
#include "client/utils/reactive/reactive_action.h"
#include "platform/scene/template.h"

namespace platform {
class Animator;
class Image;
class Label;
}  // namespace platform

namespace client {

class Foes;
class IBoardInformation;
class ScenesController;
class VxTextTemplate;
class WaysideChests;

// The weightiest of the types that it is allowed to show; hidden without one.
class SpecialStageIconView final : public View<SpecialStageContext::Types> {
 public:
  void Inject(const Foes& foes, GameDataController& gameData) {
    _foes = foes;
    _gameData = gameData;
  }
  platform::Observable<> SpecialStageIconClickAction() const { return _specialStageIconClickAction; }
  platform::Task<> Activate() override;
  static void Describe(platform::Description<SpecialStageIconView>& type);

 private:
  void HandleDataInternal() override;

  SpecialStageContext::Types _specialStageDisplayTypesAllowed;  // empty for all
  SpecialStageContext::Types _specialStageDisplayTypesNotAllowed;
  platform::Weak<platform::Button> _specialStageIconButton;
  platform::Weak<platform::Image> _specialStageIconImage;
  platform::Weak<platform::Label> _specialStageName;
  platform::Ptr<const Foes> _foes;
  platform::Ptr<GameDataController> _gameData;
  ReactiveAction _specialStageIconClickAction;
};

class SpecialStageIconController final : public MonoController<SpecialStageContext::Types, SpecialStageIconView> {
 public:
  platform::Observable<> SpecialStageIconClickAction() const { return GetView().SpecialStageIconClickAction(); }
};

// A row for each thing that a stage holds, and a stop for each stage after it. A tap on a stop tells of its villain.
class SpecialStageToolTipController final : public TaskWindow {
 public:
  void Inject(const VarnholdResourceProvider& resourceProvider, const SpecialStageContext& context, const Foes& foes,
              const WaysideChests& chests, const GameDataController& gameData,
              platform::Ptr<IBoardInformation> information) {
    _resourceProvider = resourceProvider;
    _context = context;
    _foes = foes;
    _chests = chests;
    _gameData = gameData;
    _information = information;
  }
  platform::Task<> Show(std::int32_t stageIndex);
  static void Describe(platform::Description<SpecialStageToolTipController>& type);

 private:
  void AddRow(const std::string& picture, const std::string& words) const;
  void ShowRoad(std::int32_t next);

  platform::Weak<VxTextTemplate> _title;  // takes its number
  platform::Template<> _row;
  platform::Weak<platform::Node> _parent;
  platform::Template<> _stop;
  platform::Weak<platform::Node> _road;
  platform::Weak<platform::Node> _roadArea;

  platform::Ptr<const VarnholdResourceProvider> _resourceProvider;
  platform::Ptr<const SpecialStageContext> _context;
  platform::Ptr<const Foes> _foes;
  platform::Ptr<const WaysideChests> _chests;
  platform::Ptr<const GameDataController> _gameData;
  platform::Ptr<IBoardInformation> _information;
};

class SpecialStageController final : public platform::Component {
 public:
  void Inject(const SpecialStageContext& context, GameDataController& gameData, ScenesController& scenes);
  static void Describe(platform::Description<SpecialStageController>& type);

 private:
  void Start() override;
  void SetIconControllerData(const SpecialStageContext::Types& types);
  platform::Task<> TellOfDifficulty();
  platform::Task<> TellOfTheRoad();

  platform::Weak<SpecialStageIconController> _iconController;
  platform::Weak<SpecialStageIconController> _iconControllerRight;
  platform::Weak<SpecialStageToolTipController> _toolTipController;
  platform::Ptr<const SpecialStageContext> _context;
  platform::Ptr<GameDataController> _gameData;
  platform::Ptr<ScenesController> _scenesController;
  SingleExecutionGate _telling;
};

}  // namespace client
