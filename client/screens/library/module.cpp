/*
 * Registers the library window and both kinds of statistics rows as components when RegisterTypes
 * is run.
 */
#include "client/utils/module.h"

#include "client/infra/content/resource_provider.h"
#include "client/integration/mirrors/player_data.h"
#include "client/screens/library/library_window.h"
#include "client/screens/library/statistics_row.h"
#include "client/state/bars/top_bar_requests.h"
#include "client/ui/scenes/scenes_controller.h"
#include "client/ui/tiles/information_model.h"
#include "platform/scene/component_type.h"

namespace client {

// A const at namespace scope has internal linkage by default; extern lets other translation units
// refer to this one.
extern const Module ScreensLibraryModule = {
    .RegisterTypes{[] { platform::RegisterComponents<SymbolLibraryWindow, StatisticsRow, ItemStatisticsRow>(); }},
};

}  // namespace client
