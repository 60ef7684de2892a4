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
  struct Needs {
    const QuestsContentController& Quests;
    TopBarRequestsQueueController& TopBar;
  };
  void Inject(const Needs& needs) { _needs = needs; }

  static void Describe(platform::Description<QuestsAndSeasonPassSceneController>& type);

 private:
  platform::Task<> ActivateInternal() override;
  void OnCurrentUsedMetaDailyChange(MetaDailyType tab) const;

  platform::Weak<MetaDailiesTabController> _tabBar;
  platform::Weak<platform::Node> _seasonPassHolder;
  platform::Weak<platform::Node> _questsHolder;

  platform::Late<Needs> _needs;
};

class SeasonPassTab final : public INavigationTab {
 public:
  struct Needs {
    ScenesController& Scenes;
  };
  explicit SeasonPassTab(const Needs& needs) : _needs(needs) {}

  NavigationButtonType Type() const override { return NavigationButtonType::SeasonPass; }
  SceneName Scene() const override { return SceneConsts::DailyQuestsAndSeasonPass; }
  platform::Task<> Show() override { return ShowSeasonPass(_needs.Scenes); }

 private:
  const Needs _needs;
};

// The lobby's button for it. The button appears for the first time only when no popup is open.
class SeasonPassLobbyArea final : public FeatureButton {
 public:
  struct Needs {
    ScenesController& Scenes;
    const SeasonPassContext& SeasonPass;
    const IInGameNotificationCoordinator& RunNotifications;
  };
  void Inject(const Needs& needs) { _needs = needs; }

 private:
  void Start() override;
  platform::Task<> Open() override { return ShowSeasonPass(_needs->Scenes); }
  void OnSeasonPassOrLobbyStageChanged() const;

  platform::Late<Needs> _needs;
};

// The button for it in the lobby, which the game never opens.
class SeasonPassButtonController final : public FeatureButton {
 public:
  struct Needs {
    ScenesController& Scenes;
    const SeasonPassContext& SeasonPass;
  };
  void Inject(const Needs& needs) { _needs = needs; }

 private:
  void Start() override;
  platform::Task<> Open() override { return ShowSeasonPass(_needs->Scenes); }

  platform::Late<Needs> _needs;
};

}  // namespace client
