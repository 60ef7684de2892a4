/*
 * Turns changes of the tutorial's state into a yes or no for each component, which acts when that
 * answer changes. Injection subscribes to the runs' state or, with a lesson's condition, to the
 * lessons' steps. Each change is evaluated together with the external condition, and a new result
 * goes to TutorialConditionStatusChanged(), where the derived components switch nodes, buttons,
 * scrolling, highlights or click reports. Links store themselves in the shared TutorialGlobalData
 * there, and CurrentTarget() reads from it which node to point at.
 */
#include "client/tutorial/hooks/tutorial_item.h"

#include "client/state/tutorial/tutorial_conditions.h"
#include "client/state/tutorial/tutorial_global_data.h"
#include "client/state/tutorial/tutorial_global_events.h"
#include "client/ui/ordering/highlighter.h"
#include "client/ui/scroll/scroll_rect_extended.h"
#include "client/ui/text/effects.h"
#include "platform/container/scope.h"
#include "platform/scene/component_type.h"
#include "platform/ui/input/button.h"

namespace client {

using namespace platform;

void TutorialItem::Describe(Description<TutorialItem>& type) {
  type.Members<&TutorialItem::_destroyComponentIfNotTutorial, &TutorialItem::_destroyElementIfNotTutorial,
               &TutorialItem::_conditions, &TutorialItem::_tutorialStateTypeComparisonCondition>()
      .Tagged(Optional{"_conditions"})
      .Tagged(Optional{"_tutorialStateTypeComparisonCondition"});
}

void TutorialItem::Inject(const Needs& needs) {
  // Only the first injection subscribes. Later ones just replace the needs, because a second
  // subscription would evaluate each change twice.
  const bool isFirst = !_needs;
  _needs = needs;
  if (isFirst) Initialize();
}

void TutorialItem::Initialize() {
  const TutorialGlobalData& tutorial = _needs->Tutorial;
  // Comes before the subscriptions, so an item that removes itself never starts to listen. If both
  // flags are set, the whole node goes.
  if (tutorial.TutorialState().Value() == TutorialStateType::NoTutorial) {
    if (_destroyElementIfNotTutorial) return GetNode().Destroy();
    if (_destroyComponentIfNotTutorial) return Destroy();
  }

  const auto evaluate = [this] { CheckAndChangeTutorialConditionStatusChanged(); };
  if (_tutorialStateTypeComparisonCondition) {
    // ObserveReplace() reports only later changes, so the present step has to be evaluated by a
    // call of its own.
    tutorial.TutorialFeatureState().ObserveReplace().Subscribe(evaluate).AddTo(UntilDestroyed());
    evaluate();
  } else {
    tutorial.TutorialState().Subscribe(evaluate).AddTo(UntilDestroyed());
  }
}

void TutorialItem::SetExternalAdditionalCondition(const ReadOnlyReactiveProperty<bool>& externalCondition) {
  const auto follow = [this](bool holds) {
    _externalCondition = holds;
    // The external condition can be set before injection. Then its value is only kept, and the
    // evaluation after injection uses it.
    if (_needs) CheckAndChangeTutorialConditionStatusChanged();
  };
  externalCondition.Subscribe(follow).AddTo(UntilDestroyed());
}

std::optional<TutorialFeatureType> TutorialItem::Lesson() const {
  const auto lesson = _tutorialStateTypeComparisonCondition.As<LessonCondition>();
  return lesson ? std::optional(lesson->TutorialFeature()) : std::nullopt;
}

void TutorialItem::CheckAndChangeTutorialConditionStatusChanged() {
  const auto& ofLesson = _tutorialStateTypeComparisonCondition;
  // Without a condition nothing is evaluated: _conditionMet stays empty, IsConditionMet() says
  // true and the external condition has no effect.
  if (!ofLesson && !_conditions) return;
  const TutorialGlobalData& tutorial = _needs->Tutorial;
  const auto state = static_cast<std::int64_t>(tutorial.TutorialState().Value());
  // If both conditions are set, the lesson's one decides and _conditions is ignored.
  const bool isMet = _externalCondition && (ofLesson ? ofLesson->IsTrueFor(tutorial) : _conditions->IsTrueFor(state));
  // An empty optional differs from false, so a first result of false is passed on too, while false
  // after false isn't. The new value is stored before the call, so IsConditionMet() already agrees
  // with it there.
  if (std::exchange(_conditionMet, isMet) != isMet) TutorialConditionStatusChanged(isMet);
}

void TutorialHeroPageController::Describe(Description<TutorialHeroPageController>& type) {
  type.Members<&TutorialHeroPageController::_heroType, &TutorialHeroPageController::_tutorialItems>();
}

void TutorialHeroPageController::Inject() {
  // Set before the items subscribe, so that they don't follow an outdated value first.
  _heroPageCondition.Set(_heroType == engine::HeroType::StartingHero);
  for (const auto& item : _tutorialItems) item->SetExternalAdditionalCondition(_heroPageCondition);
}

void TutorialItemEnabler::TutorialConditionStatusChanged(bool isMet) { GetNode().SetActive(isMet); }

void TutorialComponentsEnabler::Describe(Description<TutorialComponentsEnabler>& type) {
  type.Base<TutorialItem>().Members<&TutorialComponentsEnabler::_components>();
}

void TutorialComponentsEnabler::TutorialConditionStatusChanged(bool isMet) {
  for (const auto& component : _components) component->SetEnabled(isMet);
}

void TutorialScrollingDisabler::Describe(Description<TutorialScrollingDisabler>& type) {
  type.Base<TutorialItem>().Members<&TutorialScrollingDisabler::_scrollRects>();
}

void TutorialScrollingDisabler::TutorialConditionStatusChanged(bool isMet) {
  for (const auto& scrollRect : _scrollRects) scrollRect->EnableScrolling(!isMet);
}

Ptr<Node> TutorialItemLink::CurrentTarget(const TutorialGlobalData& tutorial) {
  // The stored link isn't cleared when its condition ends or its node is hidden, so both are
  // checked at each call.
  const Ptr<TutorialItemLink> link = tutorial.TutorialItemLink();
  return link && link->IsConditionMet() && link->GetNode().IsActive() ? &link->GetNode() : nullptr;
}

Hold TutorialItemLink::Attach(Node& target, TutorialGlobalData& tutorial) {
  const Weak<Node> anchor = target.AddChild("tutorialAnchor");
  // The new link has no condition, so it counts as met but wouldn't register itself through
  // TutorialConditionStatusChanged(). It is stored here instead.
  tutorial.SetLink(anchor->Add<TutorialItemLink>());
  return Hold([anchor] {
    if (anchor) anchor->Destroy();
  });
}

void TutorialItemLink::TutorialConditionStatusChanged(bool isMet) {
  if (isMet) _needs->Tutorial.SetLink(*this);
}

void TutorialItemHighlight::Describe(Description<TutorialItemHighlight>& type) {
  type.Base<TutorialItem>()
      .Members<&TutorialItemHighlight::_customOrder, &TutorialItemHighlight::_tutorialCanvasSortingOrder>();
}

Hold TutorialItemHighlight::Highlight(CanvasSortingOrderType order, int layoutSortOrderOffset,
                                      std::optional<TutorialCanvasSortingOrderType> tutorialCanvasSortingOrder) {
  return GetNode().GetOrAdd<UIHighlighter>().Highlight(order, layoutSortOrderOffset, tutorialCanvasSortingOrder);
}

// Ends only its own highlight, because other code may highlight the same node.
void TutorialItemHighlight::TutorialConditionStatusChanged(bool isMet) {
  if (!isMet) return _highlight.Dispose();
  // If the node is already highlighted by others, _highlight stays empty, so a later false result
  // has nothing of theirs to end.
  if (GetNode().GetOrAdd<UIHighlighter>().IsHighlighted()) return;
  _highlight = Highlight(_customOrder, 0, _tutorialCanvasSortingOrder);
}

void TutorialButtonClicked::Describe(Description<TutorialButtonClicked>& type) {
  type.Base<TutorialItem>()
      .Members<&TutorialButtonClicked::_button, &TutorialButtonClicked::_showSubText,
               &TutorialButtonClicked::_showSubTextIsDonePercentage>()
      .Tagged(Optional{"_showSubText"});
}

void TutorialButtonClicked::TutorialConditionStatusChanged(bool isMet) {
  _clicks = isMet ? _button->Clicked.Add([this] { OnButtonClick(); }) : Subscription();
}

void TutorialButtonClicked::OnButtonClick() const {
  // With the default of 0.9, a tap at 0.5 only completes the text and isn't reported, while a tap
  // from 0.9 on is.
  if (_showSubText && _showSubText->Percentage() < _showSubTextIsDonePercentage) return _showSubText->SkipToEnd();
  _needs->TutorialEvents.OnTutorialButtonClicked(Lesson());
}

void TutorialStateAnimator::Inject(const Needs& needs) {
  needs.Tutorial.TutorialState()
      .Subscribe([this](TutorialStateType state) { SetState(state); })
      .AddTo(UntilDestroyed());
}

}  // namespace client
