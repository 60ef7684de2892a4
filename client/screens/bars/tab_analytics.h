// Reports to analytics when a tab opens or closes, even if that wasn't done with the navigation bar.
#pragma once

#include <optional>

#include "client/ui/scenes/scenes_controller.h"

namespace engine {
class IAnalyticsEventProvider;
}

namespace client {

class TabTransitionAnalyticsSender final : public platform::IInitializable, public platform::IDisposable {
 public:
  struct Needs {
    const ScenesController& Scenes;
    engine::IAnalyticsEventProvider& Analytics;
  };
  explicit TabTransitionAnalyticsSender(const Needs& needs) : _needs(needs) {}

  void Initialize() override;
  void Dispose() override { _disposables.Dispose(); }

 private:
  void OnSceneAdded(SceneName scene);
  void OnSceneRemoved(SceneName scene);

  const Needs _needs;
  std::optional<SceneName> _lastOpenedTab;
  platform::DisposalList _disposables;
};

}  // namespace client
