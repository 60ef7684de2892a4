/*
 * Plugs the picker into the client through one constant with two steps. RegisterTypes makes the
 * component classes known by type, and InstallRun adds the picker's services to the scope of a
 * run. There the two state handlers join the run's other handlers under a common interface.
 */
#include "client/utils/module.h"

#include "client/contracts/meta_engine_bridge.h"
#include "client/contracts/run/board_surroundings.h"
#include "client/integration/mirrors/spin_context.h"
#include "client/run/board/slot_items_controller.h"
#include "client/run/items/slot_item.h"
#include "client/screens/picker/fly/fly_handler.h"
#include "client/screens/picker/luck/luck_window.h"
#include "client/screens/picker/luck/relic_luck_bar.h"
#include "client/screens/picker/luck/relic_luck_tooltip.h"
#include "client/screens/picker/modifiers.h"
#include "client/screens/picker/offer/rv_offer_handler.h"
#include "client/screens/picker/option_button.h"
#include "client/screens/picker/pick_handler.h"
#include "client/screens/picker/picker_screen.h"
#include "client/screens/picker/relic_picker.h"
#include "client/screens/picker/symbol_picker.h"
#include "engine/foundations/debug.h"
#include "platform/scene/component_type.h"
#include "platform/scene/scenes.h"

namespace client {

using platform::RegisterComponents;

// A const at namespace level is private to its source file by default. The extern makes it visible
// to others.
extern const Module ScreensPickerModule = {
    .RegisterTypes{[] {
      RegisterComponents<PickerSceneController, SymbolPicker, RelicPicker, ItemPickerButton,
                         SymbolRecommendedController, PickerModifierController>();

      // fly/, offer/
      RegisterComponents<PickerFlyHandler, PickerRVOfferController>();

      // luck/
      RegisterComponents<LuckModifierUI, PickerRelicLuckController, ProgressBarSectionsController,
                         PickerRelicLuckToolTipController>();
    }},
    .InstallRun{[](platform::Scope& run) {
      // The fly handler is a component that already stands in the scene, so it is looked up and
      // not created. The services that ask for it thus share this one instance.
      run.RegisterInstance(run.Get<platform::Scene>().Find<PickerFlyHandler>());
      run.Register<PickerDataFactory>();
      run.Append<IGameStateHandler, PickGameStateHandler>();
      run.Append<IGameStateHandler, PickerRVOfferStateHandler>();
    }},
};

}  // namespace client
