#include "client/screens/bars/tab_analytics.h"

#include "client/analytics/events/progression.h"

namespace client {
namespace {

// Absent for a scene that reports don't count as a tab.
const char* ReportedTabName(SceneConsts scene) {
  switch (scene) {
    case SceneConsts::Shop:
      return "Shop";
    case SceneConsts::Equipment:
      return "Equipment";
    case SceneConsts::SeasonPass:
      return "SeasonPass";
    case SceneConsts::PlayerProgressMapWindow:
      return "PlayerProgressMap";
    case SceneConsts::HeroCenter:
      return "HeroCenter";
    default:
      return nullptr;
  }
}

}  // namespace

void TabTransitionAnalyticsSender::Initialize() {
  const auto& opened = _scenes.OpenedScenesIndex();
  opened.ObserveAdd().Subscribe([this](const auto& added) { OnSceneAdded(added.Value); }).AddTo(_disposables);
  opened.ObserveRemove().Subscribe([this](const auto& removed) { OnSceneRemoved(removed.Value); }).AddTo(_disposables);
}

void TabTransitionAnalyticsSender::OnSceneAdded(SceneConsts scene) {
  const char* const name = ReportedTabName(scene);
  if (!name) return;
  SendAnalytics(_analytics, TabOpenedAnalyticsEvent{name, _lastOpenedTab ? ReportedTabName(*_lastOpenedTab) : "None"});
  _lastOpenedTab = scene;
}

void TabTransitionAnalyticsSender::OnSceneRemoved(SceneConsts scene) {
  const char* const name = ReportedTabName(scene);
  if (!name) return;
  SendAnalytics(_analytics, TabClosedAnalyticsEvent{name});
  if (_lastOpenedTab == scene) _lastOpenedTab.reset();
}

}  // namespace client
