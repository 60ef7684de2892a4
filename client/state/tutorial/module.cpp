/*
 * Hooks the tutorial state into the program: one lambda registers the two condition types, and the
 * other puts the global data and global events into the scope it is given.
 */
#include "client/utils/module.h"

#include "client/state/tutorial/tutorial_conditions.h"
#include "client/state/tutorial/tutorial_global_events.h"
#include "engine/foundations/analytics.h"
#include "platform/container/scope.h"
#include "platform/core/description.h"

namespace client {

extern const Module StateTutorialModule = {
    .RegisterTypes{
        [] { platform::RegisterTypes<TutorialStateTypeComparisonCondition, TutorialStateTypeConditionCollection>(); }},
    .InstallGlobal{[](platform::Scope& global) {
      global.Register<TutorialGlobalData>();
      global.Register<TutorialGlobalEvents>();
    }},
};

}  // namespace client
