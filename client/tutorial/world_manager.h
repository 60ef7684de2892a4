// What the tutorial does for the length of one run.
#pragma once

#include <span>

#include "client/contracts/tutorial_types.h"
#include "platform/async/lifetime.h"
#include "platform/async/task.h"

namespace client {

class TutorialFeatureStateController;
class VarnholdResourceProvider;

class BaseTutorialManagerWorld : public platform::Scoped {
 public:
  virtual TutorialStateType StartTutorialStateType() const = 0;
  // The run is on the screen. The task ends with the script.
  virtual platform::Task<> GameStarted() = 0;
  // The script stops at its present wait, and lets go of all that it holds.
  virtual void Dispose() { _cancellationTokenSource.Cancel(); }

 protected:
  platform::CancellationToken Token() const { return _cancellationTokenSource.Token(); }

 private:
  platform::CancellationSource _cancellationTokenSource;
};

// Of every run outside the tutorial's world: it only arms the lessons. A game without a tutorial has none.
class TutorialManagerWorld1 final : public BaseTutorialManagerWorld {
 public:
  TutorialManagerWorld1(std::span<TutorialFeatureStateController* const> lessons,
                        const VarnholdResourceProvider& resourceProvider)
      : _lessons(lessons), _resourceProvider(resourceProvider) {}

  TutorialStateType StartTutorialStateType() const override { return TutorialStateType::NoTutorial; }
  platform::Task<> GameStarted() override;

 private:
  std::span<TutorialFeatureStateController* const> _lessons;
  const VarnholdResourceProvider& _resourceProvider;
};

}  // namespace client
