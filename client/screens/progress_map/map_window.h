// The player's levels as a way that leads upwards, with a line along it to where they stand. It opens at that place,
// and keeps the rows that it has opened with.
#pragma once

#include "client/screens/progress_map/milestone_row.h"
#include "client/ui/scenes/navigation_tab.h"
#include "client/ui/scenes/scene_controller.h"
#include "client/ui/scroll/scroll_pool_proxy.h"

namespace client {

class PlayerDataController;
class TopBarRequestsQueueController;

class PlayerProgressionMapTab final : public INavigationTab {
 public:
  explicit PlayerProgressionMapTab(ScenesController& scenes) : _scenes(scenes) {}

  NavigationButtonType Type() const override { return NavigationButtonType::PlayerProgressionMap; }
  SceneName Scene() const override { return SceneConsts::PlayerProgressMapWindow; }
  platform::Task<> Show() override;

 private:
  ScenesController& _scenes;
};

class PlayerProgressionMapMilestoneScrollProxy final
    : public ScrollPoolProxy<PlayerProgressionMapMilestoneController::Pool, PlayerProgressionMapMilestoneModel,
                             PlayerProgressionMapMilestoneController> {
 public:
  // The row with that level's number, or with the last level's for one beyond it; -1 where there is none.
  int IndexOfLevelRow(std::int32_t levelIndex) const;

  static void Describe(platform::Description<PlayerProgressionMapMilestoneScrollProxy>& type);

 private:
  using Pool = PlayerProgressionMapMilestoneController::Pool;

  void Awake() override;
  Pool& ModelToPool(const PlayerProgressionMapMilestoneModel&) override { return *_rows; }
  std::optional<float> GetOverrideSize(int index) const override;

  platform::Template<PlayerProgressionMapMilestoneController> _rowTemplate;
  int _overrideSizeForSymbolUnlockCount = 5;  // more symbols take a second line
  float _overrideSizeForSymbolUnlock = 400;

  platform::Ptr<Pool> _rows;
};

class PlayerProgressionMapWindow final : public SceneController {
 public:
  void Inject(const PlayerProgressionMapContext& context, const PlayerDataController& playerData,
              TopBarRequestsQueueController& topBar, ScenesController& scenes);

  // The row to scroll to, so that the player's own and a few beyond it are in sight. There must be one.
  static int GetFocussedChild(int playerLineIndex, int childOffset, int rowCount);

  static void Describe(platform::Description<PlayerProgressionMapWindow>& type);

 private:
  void Start() override;
  void ExitScene();
  int PlayerLineIndex() const;
  void SyncLine() const;
  void JumpToLastUnlocked() const;

  platform::Weak<PlayerProgressionMapMilestoneScrollProxy> _milestoneScrollProxy;
  platform::Weak<PooledScroll> _pooledScroll;
  platform::Weak<platform::Node> _playerLevelLine;  // stands on the list's lower edge
  int _childOffset = 3;

  platform::Ptr<const PlayerProgressionMapContext> _playerProgressionMapContext;
  platform::Ptr<const PlayerDataController> _playerData;
  platform::Ptr<TopBarRequestsQueueController> _topBar;
  platform::Ptr<ScenesController> _scenes;
};

}  // namespace client
