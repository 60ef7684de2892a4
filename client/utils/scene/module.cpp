/*
 * Registers this directory's components with the platform's scene system in one call and adds a
 * check over assets. VxMonoHelperConcrete is not in the list: mono_helper.cpp adds it to a node
 * from code.
 */
#include "client/utils/scene/module.h"

#include "client/utils/scene/auto_initializable.h"
#include "client/utils/scene/identifiable_asset.h"
#include "client/utils/scene/scene_util.h"
#include "client/utils/scene/screen_timeout_manager.h"
#include "client/utils/scene/small_components.h"
#include "client/utils/scene/update_managers.h"
#include "platform/scene/component_type.h"
#include "platform/scene/validation.h"

namespace client {

void RegisterSceneUtilities() {
  platform::RegisterComponents<AutoInitializableMonoInstaller, AutoInitializeableMonoTest, LoadSceneAdditiveIfNotLoaded,
                               PreUpdateManager, PostUpdateManager, UpdateManager, ScreenTimeoutManager,
                               ChildAwareButton, RenderQueueModifier, ScrollRectAutoReset, DisableChildrenOnRuntime>();
  // Hands over the function itself and not a result, so the platform can run the check when it
  // validates assets.
  platform::AddAssetCheck(&IdentifiableAsset::CheckAll);
}

}  // namespace client
