/*
 * Tells the platform and the container what the inventory screens consist of. RegisterTypes makes
 * the scene components known by type, while InstallRun fills the scope of one run with what works
 * behind them. The two are separate because components live on scene nodes, and the run's objects
 * live in its scope.
 */
#include "client/utils/module.h"

#include "client/contracts/run/question_mark_follow_up.h"
#include "client/infra/content/resource_provider.h"
#include "client/integration/bridge/game_engine_bridge.h"
#include "client/integration/mirrors/game_data.h"
#include "client/integration/mirrors/spin_context.h"
#include "client/run/board/slot_items_controller.h"
#include "client/run/board/slot_machine.h"
#include "client/run/inventory/symbol_boost_flow.h"
#include "client/run/inventory/transitions.h"
#include "client/run/items/slot_item.h"
#include "client/run/machine/transition_context.h"
#include "client/screens/inventory/inventory_button.h"
#include "client/screens/inventory/inventory_panel.h"
#include "client/screens/inventory/remove_tokens.h"
#include "client/screens/inventory/selection_handlers.h"
#include "client/screens/inventory/symbol_selection.h"
#include "client/state/adverts/ads_manager.h"
#include "client/ui/descriptions/description_parser.h"
#include "client/ui/flights/targetable.h"
#include "client/ui/scenes/scenes_controller.h"
#include "client/ui/tiles/information_model.h"
#include "engine/foundations/analytics.h"
#include "engine/model/context/context_providers.h"
#include "platform/container/scope.h"
#include "platform/scene/component_type.h"

namespace client {

// A const at namespace scope would have internal linkage by default. With extern, other files can
// refer to the module.
extern const Module ScreensInventoryModule = {
    .RegisterTypes{[] {
      // ShowSymbolSelectionPopup finds the last of these on a node of its loaded scene, and not in
      // the run's scope.
      platform::RegisterComponents<InventoryUIController, InventoryButton, FakeInventoryButton,
                                   InventorySymbolsTransitionAnimationController,
                                   SelectWithConfirmationFromInventoryUIController>();
    }},
    .InstallRun{[](platform::Scope& run) {
      run.Register<RemoveTokenController>();
      run.Register<ISymbolBoostFlow, SymbolBoostFlow>();
      // Appended to the handlers of game states, under their common interface, because each
      // handler covers just its own input states.
      run.Append<IGameStateHandler, SymbolSelectionStateHandler>();
    }},
};

}  // namespace client
