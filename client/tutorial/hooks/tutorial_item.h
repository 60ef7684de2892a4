// Components with which a node of any scene follows the tutorial, without code in its screen. Each has one condition:
// `conditions` for the state of the tutorial's runs, or `tutorialStateTypeComparisonCondition` for a lesson's step.
// They react as soon as they are injected, even on an inactive node, and before the call that changes the state
// returns.
#pragma once

#include "client/contracts/tutorial_types.h"
#include "client/infra/conditions/conditions.h"
#include "client/ui/ordering/canvas_order.h"
#include "client/ui/states/state_animator.h"
#include "engine/model/enumerations/run_types.h"
#include "platform/reactive/property.h"
#include "platform/scene/component.h"

namespace platform {
class Button;
}

namespace client {

class ScrollRectExtended;
class ShowSubText;
class TutorialGlobalData;
class TutorialGlobalEvents;

class TutorialItem : public platform::Component {
 public:
  struct Needs {
    TutorialGlobalData& Tutorial;
  };

  // Called again for each run if the scene exists longer than one.
  void Inject(const Needs& needs);

  // True if the component has no condition.
  bool IsConditionMet() const { return _conditionMet.value_or(true); }
  // From now on the component's own condition counts only while this one is true, too.
  void SetExternalAdditionalCondition(const platform::ReadOnlyReactiveProperty<bool>& externalCondition);

  static void Describe(platform::Description<TutorialItem>& type);

 protected:
  // Also called for the first result.
  virtual void TutorialConditionStatusChanged(bool conditionMetResult) = 0;
  // Absent for the scripted runs.
  std::optional<TutorialFeatureType> Lesson() const;

  platform::Late<Needs> _needs;

 private:
  void Initialize();
  void CheckAndChangeTutorialConditionStatusChanged();

  // These two check only the tutorial's runs, so don't use them for a lesson.
  bool _destroyComponentIfNotTutorial = false;
  bool _destroyElementIfNotTutorial = false;
  platform::Ref<ICondition<std::int64_t>> _conditions;
  platform::Ref<ICondition<TutorialGlobalData>> _tutorialStateTypeComparisonCondition;

  bool _externalCondition = true;
  std::optional<bool> _conditionMet;
};

// If each hero has a page of the same kind, only the components on the first hero's page follow the tutorial.
class TutorialHeroPageController final : public platform::Component {
 public:
  // Takes effect as soon as it is injected, like the other components.
  void Inject();

  static void Describe(platform::Description<TutorialHeroPageController>& type);

 private:
  engine::HeroType _heroType = engine::HeroType::StartingHero;
  std::vector<platform::Weak<TutorialItem>> _tutorialItems;

  platform::ReactiveProperty<bool> _heroPageCondition;
};

// Shows its node while the condition is true.
class TutorialItemEnabler final : public TutorialItem {
  void TutorialConditionStatusChanged(bool isMet) override;
};

class TutorialComponentsEnabler final : public TutorialItem {
 public:
  static void Describe(platform::Description<TutorialComponentsEnabler>& type);

 private:
  void TutorialConditionStatusChanged(bool isMet) override;

  std::vector<platform::Weak<platform::Button>> _components;
};

class TutorialScrollingDisabler final : public TutorialItem {
 public:
  static void Describe(platform::Description<TutorialScrollingDisabler>& type);

 private:
  void TutorialConditionStatusChanged(bool isMet) override;

  std::vector<platform::Weak<ScrollRectExtended>> _scrollRects;
};

// Lets the spotlight and the finger point at its node. If there are several, the one whose condition became true last
// is used.
class TutorialItemLink final : public TutorialItem {
 public:
  // Absent if the step is over or the node is hidden.
  static platform::Ptr<platform::Node> CurrentTarget(const TutorialGlobalData& tutorial);
  // For nodes that are created by code. Lasts until the hold ends.
  static platform::Hold Attach(platform::Node& target, TutorialGlobalData& tutorial);

 private:
  void TutorialConditionStatusChanged(bool isMet) override;
};

// Shows its node above the tutorial's shade.
class TutorialItemHighlight final : public TutorialItem {
 public:
  platform::Hold Highlight(CanvasSortingOrderType order, int layoutSortOrderOffset,
                           std::optional<TutorialCanvasSortingOrderType> tutorialCanvasSortingOrder = {});

  static void Describe(platform::Description<TutorialItemHighlight>& type);

 private:
  void TutorialConditionStatusChanged(bool isMet) override;

  CanvasSortingOrderType _customOrder = CanvasSortingOrderType::Tutorial2;
  std::optional<TutorialCanvasSortingOrderType> _tutorialCanvasSortingOrder;

  platform::Hold _highlight;
};

// A tap on the button continues the lesson. If the lesson's text is still being typed, the tap only completes the text.
class TutorialButtonClicked final : public TutorialItem {
 public:
  struct Needs {
    TutorialGlobalEvents& TutorialEvents;
  };
  void Inject(const Needs& needs) { _needs = needs; }

  static void Describe(platform::Description<TutorialButtonClicked>& type);

 private:
  void TutorialConditionStatusChanged(bool isMet) override;
  void OnButtonClick() const;

  platform::Weak<platform::Button> _button;
  platform::Weak<ShowSubText> _showSubText;
  float _showSubTextIsDonePercentage = 0.9f;

  platform::Late<Needs> _needs;
  platform::Subscription _clicks;
};

// Sets its animator to the state of the tutorial's runs.
class TutorialStateAnimator final : public StateAnimator<TutorialStateType> {
 public:
  struct Needs {
    const TutorialGlobalData& Tutorial;
  };
  void Inject(const Needs& needs);
};

}  // namespace client
