// The order in which canvases of all scenes cover each other. Each outermost canvas names its layer:
// `CanvasOrderSorter: TopBar`.
#pragma once

#include <cstdint>
#include <optional>
#include <vector>

#include "platform/core/enumeration.h"
#include "platform/ui/canvas.h"

namespace client {

enum class CanvasSortingOrderType : std::int32_t {
  Game = 0,
  FXGame = 30,
  TutorialAboveGame = 70,
  GameSceneTutorialBlocker = 80,
  AboveGameSceneTutorialBlocker = 90,
  Lobby = 100,
  TutorialLobbyBlocker = 110,
  TutorialLobby = 120,
  GameFlowPopup = 160,
  GamePopup1 = 170,
  GamePopup2 = 180,
  GamePopup3 = 190,
  NavBarScenes = 300,
  LobbyPopup1 = 400,
  LobbyPopup2 = 450,
  LobbyPopup3 = 500,
  NavigationBar = 600,
  AboveNavigationBar = 700,
  TopBar = 2000,
  SettingsPopup = 3000,
  Tutorial1 = 3400,
  Tutorial2 = 3410,
  Tutorial3 = 3420,
  BlockingPopup = 3500,
  FlyAB = 3600,
  FXOverlay = 3700,
  StartingLoadingScreen = 4000,
  PurchaseLoadingScreen = 4100,
  Toast = 4150,
  DarkMode = 20000,
  Dev = 32767,
};
constexpr auto ValuesOf(CanvasSortingOrderType) {
  using enum CanvasSortingOrderType;
  return platform::Enumeration<
      Game, FXGame, TutorialAboveGame, GameSceneTutorialBlocker, AboveGameSceneTutorialBlocker, Lobby,
      TutorialLobbyBlocker, TutorialLobby, GameFlowPopup, GamePopup1, GamePopup2, GamePopup3, NavBarScenes, LobbyPopup1,
      LobbyPopup2, LobbyPopup3, NavigationBar, AboveNavigationBar, TopBar, SettingsPopup, Tutorial1, Tutorial2,
      Tutorial3, BlockingPopup, FlyAB, FXOverlay, StartingLoadingScreen, PurchaseLoadingScreen, Toast, DarkMode, Dev>;
}

// These numbers are added to that of a layer.
enum class TutorialCanvasSortingOrderType : std::int32_t {
  TutorialAboveGame = 0,
  TutorialAboveObjectsOnBlocker = 1,
  TutorialSymbolsCircleHighlight = 3,
  TutorialSymbols = 4,
  TutorialGains = 5,
};
constexpr auto ValuesOf(TutorialCanvasSortingOrderType) {
  using enum TutorialCanvasSortingOrderType;
  return platform::Enumeration<TutorialAboveGame, TutorialAboveObjectsOnBlocker, TutorialSymbolsCircleHighlight,
                               TutorialSymbols, TutorialGains>;
}

// Keeps its canvas at the sum of the layer, the tutorial's layer and the offset, even if other code changes the canvas.
class CanvasOrderSorter final : public platform::Component {
 public:
  CanvasSortingOrderType CanvasSortingOrder() const { return _canvasSortingOrder; }
  int SortingOrderOffset() const { return _sortingOrderOffset; }
  // The offset is limited to 0..9.
  void SetSortingOrder(CanvasSortingOrderType layer, int offset,
                       std::optional<TutorialCanvasSortingOrderType> tutorialLayer = {});
  void SyncSortingOrder();

  static void Describe(platform::Description<CanvasOrderSorter>& type);

 private:
  void OnEnable() override;
  void Update() override { SyncSortingOrder(); }

  platform::Weak<platform::Canvas> _canvas;
  CanvasSortingOrderType _canvasSortingOrder{};
  int _sortingOrderOffset = 0;
  std::optional<TutorialCanvasSortingOrderType> _tutorialCanvasSortingOrderType;
};

// Whether something in one of these layers fills the screen. Small things above it don't matter.
bool IsScreenCovered(CanvasSortingOrderType lowest, CanvasSortingOrderType highest);

// True if a popup covers the tabs' layer. A tab would then open behind it. The two bars may be above that popup, so
// they must check this before they open anything. A relic's sheet doesn't count, because it closes when a tab opens.
bool AreTabsCovered();

// For canvases that have no layer on purpose.
class InheritCanvasOrder final : public platform::Component {};

// Reports each outermost canvas that has neither of these two components. Does nothing in a release build.
class EditorCanvasSorterValidator final : public platform::Component {
 public:
  static void Describe(platform::Description<EditorCanvasSorterValidator>& type);

 private:
  void Awake() override;
  void Update() override;
  void SearchBelow(const platform::Node& parent);
  void Inspect(platform::Canvas& canvas);

  bool _disableSearch = false;
  std::vector<platform::Weak<platform::Canvas>> _openedCanvases;
  std::uint64_t _searchedRevision = 0;
};

}  // namespace client
