/*
 * Fills the scope of a tutorial run with the tutorial's own bridge, state handlers and gains
 * display, and notes which chest a failed run gives. The script depends on this: GameStarted()
 * later takes the bridge, the pick handler and the stage handler from the same scope by their
 * concrete types. So this has to be done before the script starts.
 */
#include "client/tutorial/overrides/module.h"

#include "client/analytics/analytics_data.h"
#include "client/analytics/session.h"
#include "client/contracts/interstitial_ads.h"
#include "client/contracts/meta_engine_bridge.h"
#include "client/contracts/run/game_controller.h"
#include "client/contracts/run/run_notifications.h"
#include "client/infra/content/assets/config_assets.h"
#include "client/infra/content/resource_provider.h"
#include "client/integration/bridge/request_pipelines.h"
#include "client/integration/mirrors/game_data.h"
#include "client/integration/mirrors/player_data.h"
#include "client/integration/mirrors/spin_context.h"
#include "client/run/gains/show_gains.h"
#include "client/run/machine/spin_button.h"
#include "client/run/machine/spin_events.h"
#include "client/run/machine/transition_context.h"
#include "client/run/relics/pre_relic_handler.h"
#include "client/run/relics/slot_unlocks.h"
#include "client/run/special_stages/special_stage_context.h"
#include "client/run/stage/board_growth.h"
#include "client/run/stage/stage_progress_bar.h"
#include "client/screens/picker/fly/fly_handler.h"
#include "client/screens/picker/pick_handler.h"
#include "client/screens/run_end/run_ended_screen.h"
#include "client/state/heroes/heroes_data.h"
#include "client/state/shop/shop_context.h"
#include "client/state/tutorial/tutorial_global_data.h"
#include "client/state/tutorial/tutorial_global_events.h"
#include "client/tutorial/overrides/stage_completed.h"
#include "client/tutorial/overrides/state_handlers.h"
#include "client/tutorial/overrides/tutorial_bridge.h"
#include "client/ui/scenes/scenes_controller.h"
#include "client/ui/toasts/toast_provider.h"
#include "client/utils/audio/audio_link_manager.h"
#include "engine/config/game_config.h"
#include "engine/config/shop/premium_shop.h"
#include "engine/config/shop/relic_shop.h"
#include "engine/foundations/analytics.h"
#include "platform/container/scope.h"
#include "platform/reactive/signal_bus.h"

namespace client {

// If two handlers handle the same state, the later one is used. These two pass some states on to the earlier ones.
void TutorialWorld2Overrides(platform::Scope& run) {
  // The run uses this object as its GameEngineBridge, while the script asks for it by its own type
  // to hear of taps on "Spin". Both must get the same object, or the script would listen to one
  // that no one taps.
  run.RegisterAs<TutorialGameEngineBridge, GameEngineBridge>();

  run.Register<PickGameStateHandler>();
  // Registered by its own type as well as appended below, because the script fetches it to tell it
  // which picks to skip.
  run.Register<TutorialPickGameStateHandler>();
  run.Append<IGameStateHandler, TutorialPickGameStateHandler>();

  // The plain handler stays available by its type for the states that are passed on to it. The
  // script never asks for the tutorial's version, so that one is only appended.
  run.Register<PreRelicInputStateHandler>();
  run.Append<IGameStateHandler, TutorialPreRelicInputStateHandler>();

  run.Append<IGameStateHandler, TutorialGameOverInputStateHandler>();

  run.Register<TutorialShowGainsImplementation>();
  // Has no effect by registration alone. The script passes it to
  // SpinEventsController::OverrideHandler() once the run has started.
  run.Register<TutorialStageCompletedEventHandler>();

  const auto& shop = *run.Get<VarnholdResourceProvider>().GetGameConfig().Data().PremiumShopConfig->RelicShopConfig;
  // Only the id is copied, so the global data doesn't depend on the lifetime of the config.
  run.Get<TutorialGlobalData>().TutorialFailRunChestId = shop.RelicChestFtueConfig.FtueChestId;
}

}  // namespace client
