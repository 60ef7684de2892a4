// Base classes for lessons. A lesson explains one feature when the player first sees it. It is prepared for each run,
// and waits for its trigger. Its step is only a number in TutorialGlobalData. Components in the scenes show what
// belongs to the step. However a lesson ends, its step becomes 0 again.
//
// Lessons point at something, but don't darken the rest. Players who prefer to spin can do so: the finger and the text
// come back with the next stage, and the step stays until the run ends.
#pragma once

#include "client/contracts/tutorial_types.h"
#include "client/ui/scenes/scene_consts.h"
#include "platform/async/task.h"
#include "platform/container/container.h"
#include "platform/scene/component.h"

namespace engine {
class IAnalyticsEventProvider;
}

namespace client {

class ScenesController;
class TutorialGlobalData;
class TutorialGlobalEvents;
class TutorialItemLink;

class TutorialFeatureStateController : public platform::Component {
 public:
  struct Needs {
    TutorialGlobalData& Tutorial;
    TutorialGlobalEvents& TutorialEvents;
    ScenesController& Scenes;
  };
  void Inject(const Needs& needs) { _needs = needs; }

  // Prepares the lesson for its trigger.
  virtual void Init() = 0;

  static void Describe(platform::Description<TutorialFeatureStateController>& type);

 protected:
  explicit TutorialFeatureStateController(TutorialFeatureType feature) : _feature(feature) {}

  // Begins the lesson, which ends with this hold.
  platform::Hold BeginLesson();
  bool IsRunning() const { return _isRunning; }
  bool IsAnotherLessonRunning() const;
  // Must be passed to each wait of the lesson.
  platform::CancellationToken Token() const { return _cancellationTokenSource.Token(); }
  // Ends the lesson if the player finds a way out of that screen.
  platform::Hold AbandonWhenClosed(SceneName scene);
  platform::Task<> UntilClosed(SceneName scene) const;

  // Also removes the finger of the previous step.
  template <class Step>
  void SetStep(Step step) {
    Show(static_cast<int>(step));
  }
  void ShowFingerAtLink() const;
  // Waits for a tap on a button that one of this lesson's hooks points at.
  platform::Task<> AwaitTutorialButtonClick() const;
  // The same, or a purchase in a shop. Only for steps that point at an offer.
  platform::Task<> AwaitTutorialButtonClickOrPurchase() const;

  void EndLesson();
  // Also ends the lesson. Its trigger has no effect any more.
  void Dispose();

  platform::Late<Needs> _needs;
  platform::DisposalList _disposables;

 private:
  void OnDestroy() override { Dispose(); }
  void Show(int step);
  void Write(int step);
  void MakeRoomForTheRun() const;

  platform::Weak<platform::Node> _finger;
  platform::Weak<TutorialItemLink> _link;
  const TutorialFeatureType _feature;
  bool _isRunning = false;
  std::int64_t _spinsWhenShown = 0;
  platform::CancellationSource _cancellationTokenSource;
  platform::DisposalList _run;
};

// Reports each step to analytics, by its place among the lesson's steps.
class TutorialFeatureStateAnalyticsManager final : public platform::IInitializable, public platform::IDisposable {
 public:
  struct Needs {
    const TutorialGlobalData& Tutorial;
    engine::IAnalyticsEventProvider& Analytics;
  };
  explicit TutorialFeatureStateAnalyticsManager(const Needs& needs) : _needs(needs) {}

  void Initialize() override;
  void Dispose() override { _disposable.Dispose(); }

 private:
  void Report(TutorialFeatureType feature, int step) const;

  const Needs _needs;
  platform::Subscription _disposable;
};

}  // namespace client
