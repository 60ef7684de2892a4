#include "client/utils/module.h"

#include "client/run/relics/pre_relic_handler.h"
#include "client/run/relics/relic_game_context.h"
#include "client/run/relics/relic_panel.h"
#include "client/run/relics/slot_unlocks.h"
#include "platform/scene/component_type.h"
#include "platform/scene/scenes.h"

namespace client {

// The relics of a run: their panel, what happens before a relic is picked, and the announcement of unlocked slots.
extern const Module RunRelicsModule = {
    .RegisterTypes{[] { platform::RegisterComponents<RelicPanelController, UnlockRelicSlotNotificationAnimation>(); }},
    .InstallRun{[](platform::Scope& run) {
      const platform::Scene& scene = run.Get<platform::Scene>();
      RelicPanelController& panel = scene.Find<RelicPanelController>();
      run.RegisterInstance(panel);
      run.RegisterInstance<IRelicPanelController>(panel);
      run.RegisterInstance<IRelicSlotFocus>(panel);
      run.Register<RelicGameContext>();

      run.RegisterInstance(scene.Find<UnlockRelicSlotNotificationAnimation>());
      run.Register<UnlockRelicSlotCoordinator>();

      run.Append<IGameStateHandler, PreRelicInputStateHandler>();
    }},
};

}  // namespace client
