// Hooks by which a node of any scene follows the tutorial, without a line of code in its screen. Each has one
// condition: `conditions` on the scripted runs' state, or `tutorialStateTypeComparisonCondition` on a lesson's step.
// They follow it from their injection on, also on an inactive node, and inside the call that changes it.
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
  // A scene that outlasts runs is injected by each of them.
  void Inject(TutorialGlobalData& tutorialGlobalData);

  // One without a condition always is.
  bool IsConditionMet() const { return _conditionMet.value_or(true); }
  // From now on its own condition counts only while this holds too.
  void SetExternalAdditionalCondition(const platform::ReadOnlyReactiveProperty<bool>& externalCondition);

  static void Describe(platform::Description<TutorialItem>& type);

 protected:
  // Also for the first result.
  virtual void TutorialConditionStatusChanged(bool conditionMetResult) = 0;
  // Absent for the scripted runs.
  std::optional<TutorialFeatureType> Lesson() const;

  platform::Ptr<TutorialGlobalData> _tutorialGlobalData;

 private:
  void Initialize();
  void CheckAndChangeTutorialConditionStatusChanged();

  // These two know only of the scripted runs, so they are not for a lesson's hook.
  bool _destroyComponentIfNotTutorial = false;
  bool _destroyElementIfNotTutorial = false;
  platform::Ref<ICondition<std::int64_t>> _conditions;
  platform::Ref<ICondition<TutorialGlobalData>> _tutorialStateTypeComparisonCondition;

  bool _externalCondition = true;
  std::optional<bool> _conditionMet;
};

// Where each hero has a page of the same make, only the hooks on the first hero's page follow the tutorial.
class TutorialHeroPageController final : public platform::Component {
 public:
  // Like the hooks, it acts as soon as it is injected.
  void Inject();

  static void Describe(platform::Description<TutorialHeroPageController>& type);

 private:
  engine::HeroType _heroType = engine::HeroType::StartingHero;
  std::vector<platform::Weak<TutorialItem>> _tutorialItems;

  platform::ReactiveProperty<bool> _heroPageCondition;
};

// Shows its node.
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

// Makes its node what spotlight and finger point at. The last to be met counts.
class TutorialItemLink final : public TutorialItem {
 public:
  // Absent once its step is over, and while the node is hidden.
  static platform::Ptr<platform::Node> CurrentTarget(const TutorialGlobalData& tutorial);
  // For a node that no scene's author could know of, until the hold ends.
  static platform::Hold Attach(platform::Node& target, TutorialGlobalData& tutorial);

 private:
  void TutorialConditionStatusChanged(bool isMet) override;
};

// Lifts its node over the tutorial's shade.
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

// A click on its button moves a lesson on; unless its text is still being typed, which the click then completes.
class TutorialButtonClicked final : public TutorialItem {
 public:
  void Inject(TutorialGlobalEvents& tutorialGlobalEvents) { _tutorialGlobalEvents = tutorialGlobalEvents; }

  static void Describe(platform::Description<TutorialButtonClicked>& type);

 private:
  void TutorialConditionStatusChanged(bool isMet) override;
  void OnButtonClick() const;

  platform::Weak<platform::Button> _button;
  platform::Weak<ShowSubText> _showSubText;
  float _showSubTextIsDonePercentage = 0.9f;

  platform::Ptr<TutorialGlobalEvents> _tutorialGlobalEvents;
  platform::Subscription _clicks;
};

// Gives its animator the number of the scripted runs' state.
class TutorialStateAnimator final : public StateAnimator<TutorialStateType> {
 public:
  void Inject(const TutorialGlobalData& tutorialGlobalData);
};

}  // namespace client
