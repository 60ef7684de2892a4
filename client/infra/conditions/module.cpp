/*
 * Registers the condition classes and the collections of conditions with the platform in a single
 * call, which runs when the module's RegisterTypes function is invoked.
 */
#include "client/utils/module.h"

#include "client/infra/conditions/conditions.h"
#include "platform/core/description.h"

namespace client {

extern const Module InfraConditionsModule = {
    .RegisterTypes{[] {
      platform::RegisterTypes<AlwaysTrueCondition, NumComparisonCondition, RarityTypeCondition, RewardPackTypeCondition,
                              LongNumConditionCollection, RarityTypeConditionCollection,
                              RewardPackTypeConditionCollection>();
    }},
};

}  // namespace client
