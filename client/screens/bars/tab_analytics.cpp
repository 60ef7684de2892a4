#include "client/screens/bars/tab_analytics.h"

#include "client/analytics/events/progression.h"

namespace client {
namespace {

// Absent if reports don't count the scene as a tab.
const char* ReportedTabName(SceneName scene) {
  if (scene == SceneConsts::Shop) return "Shop";
  if (scene == SceneConsts::Equipment) return "Equipment";
  if (scene == SceneConsts::PlayerProgressMapWindow) return "PlayerProgressMap";
  if (scene == SceneConsts::HeroCenter) return "HeroCenter";
  return nullptr;
}

}  // namespace

void TabTransitionAnalyticsSender::Initialize() {
  const auto& opened = _needs.Scenes.OpenedScenesIndex();
  opened.ObserveAdd().Subscribe([this](const auto& added) { OnSceneAdded(added.Value); }).AddTo(_disposables);
  opened.ObserveRemove().Subscribe([this](const auto& removed) { OnSceneRemoved(removed.Value); }).AddTo(_disposables);
}

void TabTransitionAnalyticsSender::OnSceneAdded(SceneName scene) {
  const char* const name = ReportedTabName(scene);
  if (!name) return;
  SendAnalytics(_needs.Analytics,
                TabOpenedAnalyticsEvent{name, _lastOpenedTab ? ReportedTabName(*_lastOpenedTab) : "None"});
  _lastOpenedTab = scene;
}

void TabTransitionAnalyticsSender::OnSceneRemoved(SceneName scene) {
  const char* const name = ReportedTabName(scene);
  if (!name) return;
  SendAnalytics(_needs.Analytics, TabClosedAnalyticsEvent{name});
  if (_lastOpenedTab == scene) _lastOpenedTab.reset();
}

}  // namespace client
