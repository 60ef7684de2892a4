// What the tutorial does during one run.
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
  // Called when the run is visible. The task ends with the script.
  virtual platform::Task<> GameStarted() = 0;
  // Stops the script at its present wait and releases its holds.
  virtual void Dispose() { _cancellationTokenSource.Cancel(); }

 protected:
  platform::CancellationToken Token() const { return _cancellationTokenSource.Token(); }

 private:
  platform::CancellationSource _cancellationTokenSource;
};

// For all runs outside of the tutorial's world. Only prepares the lessons. If the game has no tutorial, there are none.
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
