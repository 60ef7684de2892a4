/*
 * Fills the scope of a newly opened run. InstallBindings passes the run's game to the global
 * trackers, installs the services of all modules and then connects the components of the shared
 * scene and of its own node. FirstSpinContext provides data for the time before the first spin.
 */
#include "client/startup/game_installer.h"

#include "client/contracts/active_game_status.h"
#include "client/integration/mirrors/data_movement.h"
#include "client/integration/mirrors/spin_context.h"
#include "client/startup/composition.h"
#include "client/state/heroes/heroes_visual_context.h"
#include "client/state/tutorial/tutorial_global_data.h"
#include "client/utils/scene/auto_initializable.h"
#include "platform/scene/component_type.h"

namespace client {

using namespace platform;

namespace {

// Fills the spin context when a run is opened, because until the first spin it has only the player's symbols and
// relics.
class FirstSpinContext final : public IInitializable {
 public:
  FirstSpinContext(const ActiveGameStatus& run, SpinContext& spinContext) : _run(run), _spinContext(spinContext) {}
  void Initialize() override {
    _spinContext.UpdateFromNewSpin(_run.ActiveGame->Inventory, nullptr, nullptr, false, _run.GameState, 1);
  }

 private:
  const ActiveGameStatus& _run;
  SpinContext& _spinContext;
};

}  // namespace

void GameInstaller::InstallBindings(Scope& scope) {
  // The scope must hold the ActiveGameStatus already, since everything below builds on it.
  const ActiveGameStatus& run = scope.Get<ActiveGameStatus>();
  scope.Get<AnalyticDataMovements>().LastGameDto = run.ActiveGame;
  scope.Get<TutorialGlobalData>().InitializeGameContainer(scope);
  scope.Register<FirstSpinContext>();
  HeroesVisualContext::CreateAndInstall(scope);
  InstallRun(scope);
  // These components belong to the scene "Common" and not to the run's own scene, so they are
  // queued for injection by hand. It has to be open by now.
  for (const Ptr<Component> shared : TheScenes().Find("Common")->FindAll<Component>()) {
    QueueInjection(scope, *shared);
    // Those that initialise themselves are also managed by the run's scope.
    if (Is<IAutoInitializable>(shared)) scope.Manage(*shared);
  }
  AutoInitializableMonoInstaller::InstallIInitializableObjects(scope, GetNode());
}

}  // namespace client
