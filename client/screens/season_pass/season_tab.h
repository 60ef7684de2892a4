// The tab with the season's page and the quests' page, below the season's bar. It always opens with the season.
#pragma once

#include "client/contracts/screens/season_pass.h"
#include "client/ui/buttons/feature_button.h"
#include "client/ui/dailies/tabs.h"
#include "client/ui/scenes/navigation_tab.h"
#include "client/ui/scenes/scene_controller.h"

namespace client {

class IInGameNotificationCoordinator;
class QuestsContentController;
class TopBarRequestsQueueController;

class QuestsAndSeasonPassSceneController final : public SceneController {
 public:
  void Inject(const QuestsContentController& quests, TopBarRequestsQueueController& topBar);

  static void Describe(platform::Description<QuestsAndSeasonPassSceneController>& type);

 private:
  platform::Task<> ActivateInternal() override;
  void OnCurrentUsedMetaDailyChange(MetaDailyType tab) const;

  platform::Weak<MetaDailiesTabController> _tabBar;
  platform::Weak<platform::Node> _seasonPassHolder;
  platform::Weak<platform::Node> _questsHolder;

  platform::Ptr<const QuestsContentController> _quests;
  platform::Ptr<TopBarRequestsQueueController> _topBar;
};

class SeasonPassTab final : public INavigationTab {
 public:
  explicit SeasonPassTab(ScenesController& scenes) : _scenes(scenes) {}

  NavigationButtonType Type() const override { return NavigationButtonType::SeasonPass; }
  SceneName Scene() const override { return SceneConsts::DailyQuestsAndSeasonPass; }
  platform::Task<> Show() override { return ShowSeasonPass(_scenes); }

 private:
  ScenesController& _scenes;
};

// The board's button for it. The button appears for the first time only when no popup is open.
class SeasonPassLobbyArea final : public FeatureButton {
 public:
  void Inject(ScenesController& scenes, const SeasonPassContext& seasonPassContext,
              const IInGameNotificationCoordinator& coordinator);

 private:
  void Start() override;
  platform::Task<> Open() override { return ShowSeasonPass(*_scenes); }
  void OnSeasonPassOrLobbyStageChanged() const;

  platform::Ptr<ScenesController> _scenes;
  platform::Ptr<const SeasonPassContext> _seasonPassContext;
  platform::Ptr<const IInGameNotificationCoordinator> _coordinator;
};

// The lobby's button for it.
class SeasonPassButtonController final : public FeatureButton {
 public:
  void Inject(ScenesController& scenes, const SeasonPassContext& seasonPassContext);

 private:
  void Start() override;
  platform::Task<> Open() override { return ShowSeasonPass(*_scenes); }

  platform::Ptr<ScenesController> _scenes;
  platform::Ptr<const SeasonPassContext> _seasonPassContext;
};

}  // namespace client
