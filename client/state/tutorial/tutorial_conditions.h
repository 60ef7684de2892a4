// Conditions with which scenes depend on the tutorial's state.
#pragma once

#include "client/infra/conditions/conditions.h"
#include "client/state/tutorial/tutorial_global_data.h"
#include "platform/scene/yaml_reader.h"

namespace client {

// Compares the step of the tutorial's runs, as a number. If the other number isn't a known step, that is logged, and
// the condition is always false.
struct TutorialStateTypeComparisonCondition final
    : NamedCondition<TutorialStateTypeComparisonCondition, ComparisonCondition<std::int64_t, TutorialStateType>> {
  bool IsTrueFor(const std::int64_t& state) const override;
};

struct LessonCondition : ICondition<TutorialGlobalData> {
  virtual TutorialFeatureType TutorialFeature() const = 0;
};

// True if a lesson is at this step. Each lesson has its own condition, with its enumeration of steps.
template <TutorialFeatureType Feature, class TFeatureSteps>
class TutorialFeatureStepCondition : public LessonCondition {
 public:
  TutorialFeatureType TutorialFeature() const override { return Feature; }
  bool IsTrueFor(const TutorialGlobalData& data) const override {
    return data.TutorialFeatureState().At(Feature) == static_cast<int>(_tutorialStep);
  }

  static void Describe(platform::Description<TutorialFeatureStepCondition>& type) {
    type.template Member<&TutorialFeatureStepCondition::_tutorialStep>("_tutorialStep")
        .Tagged(platform::Shorthand{"_tutorialStep"});
  }

 private:
  TFeatureSteps _tutorialStep{};
};

struct TutorialStateTypeConditionCollection final
    : NamedCondition<TutorialStateTypeConditionCollection, ConditionalCollection<TutorialGlobalData>> {};

}  // namespace client
