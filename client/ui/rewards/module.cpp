/*
 * Defines the module of the rewards UI, with one callback that registers its component types and
 * one that registers the tile provider in the global scope.
 */
#include "client/utils/module.h"

#include "client/contracts/meta_engine_bridge.h"
#include "client/contracts/screens/rewards.h"
#include "client/state/bars/top_bar_requests.h"
#include "client/state/quests/consecutive_login_context.h"
#include "client/ui/descriptions/description_parser.h"
#include "client/ui/reward_icons/reward_icon_provider.h"
#include "client/ui/rewards/reward_labels.h"
#include "client/ui/rewards/reward_row.h"
#include "client/ui/rewards/rewards_summary_window.h"
#include "client/ui/toasts/toast_provider.h"
#include "client/utils/audio/audio_link_manager.h"
#include "platform/scene/component_type.h"

namespace client {

using platform::RegisterComponents;

// `extern` is needed because a const variable at namespace scope otherwise has internal linkage,
// and other translation units couldn't refer to it.
extern const Module UiRewardsModule = {
    .RegisterTypes{[] {
      RegisterComponents<RewardItemDisplay, CurrencyItemDisplay, ExperienceRewardDisplay, RewardBannerController,
                         SummaryElement, RewardsSummaryWindow, RewardRow>();
    }},
    .InstallGlobal{[](platform::Scope& global) { global.Register<RewardItemDisplayPrefabsProvider>(); }},
};

}  // namespace client
