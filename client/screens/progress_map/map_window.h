// The map of player levels. It leads upwards, with a line up to the player's present progress, and opens at that place.
// Its rows don't change while it is open.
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
  struct Needs {
    ScenesController& Scenes;
  };
  explicit PlayerProgressionMapTab(const Needs& needs) : _needs(needs) {}

  NavigationButtonType Type() const override { return NavigationButtonType::PlayerProgressionMap; }
  SceneName Scene() const override { return SceneConsts::PlayerProgressMapWindow; }
  platform::Task<> Show() override;

 private:
  const Needs _needs;
};

class PlayerProgressionMapMilestoneScrollProxy final
    : public ScrollPoolProxy<PlayerProgressionMapMilestoneController::Pool, PlayerProgressionMapMilestoneModel,
                             PlayerProgressionMapMilestoneController> {
 public:
  // The index of the row with that level's number. For higher levels it is the last such row. -1 if there is none.
  int IndexOfLevelRow(std::int32_t levelIndex) const;

  static void Describe(platform::Description<PlayerProgressionMapMilestoneScrollProxy>& type);

 private:
  using Pool = PlayerProgressionMapMilestoneController::Pool;

  void Awake() override;
  Pool& ModelToPool(const PlayerProgressionMapMilestoneModel&) override { return *_rows; }
  std::optional<float> GetOverrideSize(int index) const override;

  platform::Template<PlayerProgressionMapMilestoneController> _rowTemplate;
  int _overrideSizeForSymbolUnlockCount = 5;  // more symbols need a second line
  float _overrideSizeForSymbolUnlock = 400;

  platform::Ptr<Pool> _rows;
};

class PlayerProgressionMapWindow final : public SceneController {
 public:
  struct Needs {
    const PlayerProgressionMapContext& Map;
    const PlayerDataController& PlayerData;
    TopBarRequestsQueueController& TopBar;
    ScenesController& Scenes;
  };
  void Inject(const Needs& needs) { _needs = needs; }

  // The row to scroll to, so that the player's own row and a few after it are visible. `rowCount` must not be 0.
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
  platform::Weak<platform::Node> _playerLevelLine;  // placed at the list's lower edge
  int _childOffset = 3;

  platform::Late<Needs> _needs;
};

}  // namespace client
