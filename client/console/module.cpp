/*
 * Registers the console's saved reports and its six components with the platform.
 */
#include "client/utils/module.h"

#include "client/console/console.h"
#include "client/console/identifiers_page.h"
#include "client/console/load_user_page.h"
#include "client/console/saved_user_reports.h"
#include "client/console/switches_pages.h"
#include "platform/scene/component_type.h"

namespace client {

// A const at namespace scope is private to its source file by default. The extern lets other files
// link to this one.
extern const Module ConsoleModule = {
    .RegisterTypes{[] {
      platform::RegisterTypes<SavedUserReports>();
      platform::RegisterComponents<DevConsoleInstaller, DevConsoleController, DevConsolePlayerDataController,
                                   DevConsoleLoadUserController, DevConsoleCloudControlController,
                                   DevConsoleDebugFeatureController>();
    }},
};

}  // namespace client
