/*
 * Shows the map of player levels and scrolls it to the player's place. The window binds the
 * milestones to the scroll proxy, which draws its rows from a pool. Once the list has rows, the
 * window sizes the progress line and jumps to the right row, and later changes of progress resize
 * only the line. Both steps find the player's row through IndexOfLevelRow, which needs rows in
 * ascending order of level.
 */
#include "client/screens/progress_map/map_window.h"

#include "client/contracts/screens/progress_map.h"
#include "client/integration/mirrors/player_data.h"
#include "client/state/bars/top_bar_requests.h"
#include "client/ui/scroll/scroll_utils.h"
#include "engine/dto/progress_dto.h"
#include "platform/scene/component_type.h"
#include "platform/ui/input/scroll_view.h"

namespace client {
namespace {

using MapProxy = PlayerProgressionMapMilestoneScrollProxy;
using MapWindow = PlayerProgressionMapWindow;

}  // namespace

platform::Task<> ShowPlayerProgressMap(ScenesController& scenes) {
  co_await scenes.Show(SceneConsts::PlayerProgressMapWindow);
}

platform::Task<> PlayerProgressionMapTab::Show() { return ShowPlayerProgressMap(_needs.Scenes); }

// ---- The rows

void MapProxy::Describe(platform::Description<MapProxy>& type) {
  type.Base<ScrollPoolProxyBase>()
      .Members<&MapProxy::_rowTemplate, &MapProxy::_overrideSizeForSymbolUnlockCount,
               &MapProxy::_overrideSizeForSymbolUnlock>();
}

void MapProxy::Awake() {
  // ModelToPool dereferences this pool, so it must exist before the list asks for its first row.
  _rows = GetScope().Own<Pool>(_rowTemplate, platform::PoolSettings{.Group = "PlayerProgressionMap Milestone Pool"});
}

// With the default count of 5, a row with five symbols keeps its normal size and one with six gets
// the size 400. Other types of row are never resized here.
std::optional<float> MapProxy::GetOverrideSize(int index) const {
  const PlayerProgressionMapMilestoneModel& row = LazyControllers.at(index)->Data();
  const bool isCrowded = row.Type == PlayerProgressionMapType::UnlockSymbols &&
                         std::ssize(row.UnlockedEntities) > _overrideSizeForSymbolUnlockCount;
  return isCrowded ? std::optional(_overrideSizeForSymbolUnlock) : std::nullopt;
}

// Counts the rows up to that level, which gives an index only because the rows are sorted. If the
// rows need the levels 0, 1, 1 and 2, level index 1 counts three rows and returns 2, the last row
// of that level.
int MapProxy::IndexOfLevelRow(std::int32_t levelIndex) const {
  const auto isReached = [levelIndex](const auto& row) { return row->Data().NeededPlayerLevelIndex <= levelIndex; };
  return static_cast<int>(std::ranges::count_if(LazyControllers, isReached)) - 1;
}

// ---- The window

void MapWindow::Describe(platform::Description<MapWindow>& type) {
  type.Base<SceneController>()
      .Members<&MapWindow::_milestoneScrollProxy, &MapWindow::_pooledScroll, &MapWindow::_playerLevelLine,
               &MapWindow::_childOffset>()
      .Tagged(platform::Operation::Of<&MapWindow::ExitScene>());
}

void MapWindow::Start() {
  using enum TopBarItemType;
  _needs->TopBar
      .ShowPlayerLevelWithProgressBar(*this, {Gem, Coins, PlayerLevel}, SettingsIcon::Shown, /*isInTutorial=*/false)
      .AddTo(UntilDestroyed());
  const auto& rows = _needs->Map.PlayerProgressionMapMilestoneModels();
  _milestoneScrollProxy->Bind({rows.begin(), rows.end()});

  // Waits until the list has its rows.
  _pooledScroll->ItemsCount()
      .Where([](int count) { return count > 0; })
      .Subscribe([this] {
        // SyncLine asks the list for a row's position, so it can't run before the rows exist. The
        // rows must then stay as they are: another positive count would add a second subscription
        // and scroll the map again.
        _needs->PlayerData.Progress().Subscribe([this] { SyncLine(); }).AddTo(UntilDestroyed());
        JumpToLastUnlocked();
      })
      .AddTo(UntilDestroyed());
}

void MapWindow::ExitScene() { _needs->Scenes.UnloadScene(SceneConsts::PlayerProgressMapWindow).Forget(); }

int MapWindow::PlayerLineIndex() const {
  return _milestoneScrollProxy->IndexOfLevelRow(_needs->PlayerData.Progress().Value()->PlayerXpData.LevelIndex);
}

// The line grows from the lower edge of the list up to the player's row. With the edge at -1000
// and the row at -200 it is 800 high. If no row has been reached its height is 0. The width is
// kept.
void MapWindow::SyncLine() const {
  const int index = PlayerLineIndex();
  const float foot = _pooledScroll->ItemsHolder().LocalRect().Y;
  _playerLevelLine->SetSize(
      {_playerLevelLine->Size().X, index < 0 ? 0 : _pooledScroll->GetLocalYPosition(index) - foot});
}

int MapWindow::GetFocussedChild(int playerLineIndex, int childOffset, int rowCount) {
  const int child = playerLineIndex < childOffset ? childOffset - playerLineIndex : childOffset + playerLineIndex;
  return std::clamp(child, 0, rowCount - 1);
}

// Start calls this only after the count has become positive, which GetFocussedChild requires.
void MapWindow::JumpToLastUnlocked() const {
  const int child = GetFocussedChild(PlayerLineIndex(), _childOffset, _pooledScroll->ItemsCount().Value());
  // Scrolls from the bottom, so that the row ends up at the upper edge.
  _pooledScroll->ScrollRect().SetNormalizedPosition({0, 0});
  SetScrollTo(_pooledScroll->ScrollRect(), _pooledScroll->ItemsHolder().Child(child));
}

}  // namespace client
