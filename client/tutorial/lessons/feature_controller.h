// A lesson teaches one feature when the player first meets it. It is armed for a run, and waits for its trigger. A
// step is only a number in TutorialGlobalData: hooks in the scenes show what belongs to it. However a lesson ends, its
// step returns to 0.
//
// It points, and shades nothing. Whoever would rather spin, spins: finger and words come back with the next stage, and
// the step waits for as long as the run lasts.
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
  void Inject(TutorialGlobalData& tutorialGlobalData, TutorialGlobalEvents& tutorialGlobalEvents,
              ScenesController& scenesController);

  // Arms it.
  virtual void Init() = 0;

  static void Describe(platform::Description<TutorialFeatureStateController>& type);

 protected:
  explicit TutorialFeatureStateController(TutorialFeatureType feature) : _feature(feature) {}

  // The lesson runs for as long as its sequence keeps this.
  platform::Hold BeginLesson();
  bool IsRunning() const { return _isRunning; }
  bool IsAnotherLessonRunning() const;
  // For every wait of the sequence.
  platform::CancellationToken Token() const { return _cancellationTokenSource.Token(); }
  // A player who has found a way out of that screen is let go.
  platform::Hold AbandonWhenClosed(SceneName scene);
  platform::Task<> UntilClosed(SceneName scene) const;

  // The finger goes with the step before.
  template <class Step>
  void SetStep(Step step) {
    Show(static_cast<int>(step));
  }
  void ShowFingerAtLink() const;
  // On a button that a hook of this lesson names.
  platform::Task<> AwaitTutorialButtonClick() const;
  // Also on what shop and stall offer, so it is only for a step that points at that.
  platform::Task<> AwaitTutorialButtonClickOrPurchase() const;

  void EndLesson();
  // Disarms it, and ends the lesson.
  void Dispose();

  platform::Ptr<TutorialGlobalData> _tutorialGlobalData;
  platform::Ptr<TutorialGlobalEvents> _tutorialGlobalEvents;
  platform::Ptr<ScenesController> _scenesController;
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

// Reports every step that is written, by its place among the steps of its lesson.
class TutorialFeatureStateAnalyticsManager final : public platform::IInitializable, public platform::IDisposable {
 public:
  TutorialFeatureStateAnalyticsManager(const TutorialGlobalData& tutorialGlobalData,
                                       engine::IAnalyticsEventProvider& analyticsEventProvider)
      : _tutorialGlobalData(tutorialGlobalData), _analyticsEventProvider(analyticsEventProvider) {}

  void Initialize() override;
  void Dispose() override { _disposable.Dispose(); }

 private:
  void Report(TutorialFeatureType feature, int step) const;

  const TutorialGlobalData& _tutorialGlobalData;
  engine::IAnalyticsEventProvider& _analyticsEventProvider;
  platform::Subscription _disposable;
};

}  // namespace client
