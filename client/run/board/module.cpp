/*
 * Sets up the board's part of a run: it registers the component types, then fills the run's scope
 * with the slot machine, the pools of item views and the classes that work on them. Two small
 * helpers defined here tie the run's camera to the navigation bar and pass spins on to the
 * analytics. Both subscribe in Initialize and let go in Dispose.
 */
#include "client/utils/module.h"

#include "client/infra/content/resource_provider.h"
#include "client/integration/bridge/game_engine_bridge.h"
#include "client/integration/mirrors/player_data.h"
#include "client/reporting/analytics_manager.h"
#include "client/run/board/fake_spin.h"
#include "client/run/board/reel_items.h"
#include "client/run/board/size_handler.h"
#include "client/run/board/slot_items_controller.h"
#include "client/run/board/slot_machine.h"
#include "client/run/board/slot_reel.h"
#include "client/run/items/slot_item.h"
#include "client/run/items/special_item.h"
#include "client/run/machine/game_state_handler.h"
#include "client/ui/scenes/scenes_controller.h"
#include "platform/scene/component_type.h"
#include "platform/scene/scenes.h"
#include "platform/ui/canvas.h"

namespace client {

using namespace platform;

namespace {

// Stops drawing the run while a screen of the navigation bar covers it.
class RenderGameController final : public IInitializable, public IDisposable {
 public:
  RenderGameController(ScenesController& scenesController, Scene& run)
      : _scenesController(scenesController), _gameCamera(run.Find<Camera>()) {}

  // Switches only the camera, so the nodes of the run stay active behind the other screen.
  void Initialize() override {
    _disposable =
        _scenesController.IsAnyNavBarSceneOpened().Subscribe([this](bool isOpen) { _gameCamera.SetEnabled(!isOpen); });
  }
  // The callback captures this object, so the subscription must not outlive it.
  void Dispose() override { _disposable.Dispose(); }

 private:
  ScenesController& _scenesController;
  Camera& _gameCamera;
  Subscription _disposable;
};

// Tells the analytics about each spin that the slot machine announces.
class SpinReporter final : public IInitializable, public IDisposable {
 public:
  SpinReporter(SlotMachine& slotMachine, AnalyticsManager& analytics)
      : _slotMachine(slotMachine), _analytics(analytics) {}

  void Initialize() override {
    _spins = _slotMachine.SpinOccured.Add([this] { _analytics.OnSpinOccured(); });
  }
  void Dispose() override { _spins.Dispose(); }

 private:
  SlotMachine& _slotMachine;
  AnalyticsManager& _analytics;
  Subscription _spins;
};

}  // namespace

// A const at namespace scope is local to its file by default, hence the extern.
extern const Module RunBoardModule = {
    .RegisterTypes{[] {
      RegisterComponents<SlotItem, EmptySlotItem, SpecialItem, GameItemAnimator>();
      RegisterComponents<SlotMachine, SlotMachineSizeHandler, SlotReel, SlotReelItem, FakeSlotReelItem>();
    }},
    .InstallRun{[](Scope& run) {
      // The machine is already part of the run's scene, so it is looked up there instead of being
      // created. SpinReporter receives this same instance.
      run.RegisterInstance(run.Get<Scene>().Find<SlotMachine>());
      // Symbols and empty slots share one group, while relics have their own.
      RegisterPool(run, Template<SlotItem>("run/items/symbol"), {.InitialSize = 15, .Group = "SlotItems"});
      RegisterPool(run, Template<EmptySlotItem>("run/items/empty_slot"), {.InitialSize = 10, .Group = "SlotItems"});
      RegisterPool(run, Template<SpecialItem>("run/items/relic"), {.InitialSize = 15, .Group = "EquipmentItems"});
      run.Register<SpecialItem::EquipmentPool>();
      run.Register<SlotItemsController>();
      run.Register<FakeSlotSpinResultCreator>();
      run.Register<RenderGameController>();
      run.Register<SpinReporter>();
    }},
};

}  // namespace client
