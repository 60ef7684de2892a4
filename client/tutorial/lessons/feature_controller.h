// A lesson teaches one feature when the player first meets it. It is armed for a run, and waits for its trigger. A
// step is only a number in TutorialGlobalData: hooks in the scenes show what belongs to it. However a lesson ends, its
// step returns to 0.
//
// What has nothing to do with the run is taught where it is, once the player comes there, and there is at most one
// lesson between two spins. It points, and locks nothing: whoever would rather spin, spins, and that ends it.
#pragma once

#include <functional>

#include "client/contracts/tutorial_types.h"
#include "client/ui/scenes/scene_consts.h"
#include "platform/async/task.h"
#include "platform/container/container.h"
#include "platform/scene/component.h"

namespace engine {
class IAnalyticsEventProvider;
}

namespace client {

class EngineNotificationsContainer;
class ScenesController;
class TutorialGlobalData;
class TutorialGlobalEvents;

// A run that has yet to be spun.
bool IsRunBeginning();

class TutorialFeatureStateController : public platform::Component {
 public:
  void Inject(TutorialGlobalData& tutorialGlobalData, TutorialGlobalEvents& tutorialGlobalEvents,
              ScenesController& scenesController, const EngineNotificationsContainer& notifications);

  // Arms it.
  virtual void Init() = 0;

  static void Describe(platform::Description<TutorialFeatureStateController>& type);

 protected:
  explicit TutorialFeatureStateController(TutorialFeatureType feature) : _feature(feature) {}

  // The lesson runs for as long as its sequence keeps this.
  platform::Hold BeginLesson();
  bool IsRunning() const { return _isRunning; }
  // For every wait of the sequence.
  platform::CancellationToken Token() const { return _cancellationTokenSource.Token(); }
  // A player who has found a way out of that screen is let go.
  platform::Hold AbandonWhenClosed(SceneName scene);
  platform::Task<> UntilClosed(SceneName scene) const;
  // Whether the player sees the board, no level-up is waiting, and no other lesson has come since the last spin.
  bool IsFreeToTeach() const;
  // Each time that the player comes there, unless another lesson has come since the last spin.
  void WhenOpened(SceneName scene, std::function<void()> teach);

  // The finger goes with the step before.
  template <class Step>
  void SetStep(Step step) {
    Write(static_cast<int>(step));
  }
  void ShowFingerAtLink() const;
  platform::Task<> AwaitTutorialButtonClick() const;

  // Disarms it, and ends the lesson.
  void Dispose();

  platform::Ptr<TutorialGlobalData> _tutorialGlobalData;
  platform::Ptr<TutorialGlobalEvents> _tutorialGlobalEvents;
  platform::Ptr<ScenesController> _scenesController;
  platform::DisposalList _disposables;

 private:
  void OnDestroy() override { Dispose(); }
  void Write(int step);
  void EndLesson();
  bool IsLevelUpWaiting() const;

  platform::Weak<platform::Node> _finger;  // absent from a lesson that is only read
  platform::Ptr<const EngineNotificationsContainer> _notifications;
  const TutorialFeatureType _feature;
  bool _isRunning = false;
  platform::CancellationSource _cancellationTokenSource;
  platform::Subscription _nextSpin;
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
