/*
 * Runs the library as one awaited conversation: the scene is loaded, its window is shown for a
 * hero, and the scene is unloaded once the window has closed. Show fills the header, connects the
 * tabs and starts the creation of the symbol groups without waiting for its end, so the player can
 * close the window while groups are still appearing. The symbols are sorted once as a whole and
 * then divided by rarity, so each group inherits that order.
 */
#include "client/screens/library/library_window.h"

#include <map>

#include "client/contracts/screens/entity_info.h"
#include "client/contracts/screens/library.h"
#include "client/infra/content/assets/entity_assets.h"
#include "client/infra/content/assets/world_assets.h"
#include "client/infra/content/resource_provider.h"
#include "client/state/bars/top_bar_requests.h"
#include "client/ui/fader/ui_fader.h"
#include "client/ui/scenes/show_scene_as.h"
#include "client/ui/text/rarity.h"
#include "client/ui/text/text.h"
#include "client/ui/tiles/information_model.h"
#include "client/ui/tiles/library_button.h"
#include "client/ui/tiles/tile_list.h"
#include "client/ui/unlocks/unlock_display.h"
#include "client/ui/windows/rolling_popup.h"
#include "client/utils/async/pause.h"
#include "platform/async/application.h"
#include "platform/scene/component_type.h"
#include "platform/ui/image.h"
#include "platform/ui/input/button.h"
#include "platform/ui/label.h"

namespace client {

namespace SceneConsts {
constexpr SceneName Library = "Library";
}

using platform::Task;

Task<> ShowLibrary(ScenesController& scenes, engine::HeroType hero) {
  const auto root = co_await ShowSceneAs<SceneController>(scenes, SceneConsts::Library);
  co_await root->GetNode().GetInChildren<SymbolLibraryWindow>()->Show(hero);
  co_await scenes.UnloadScene(SceneConsts::Library);
}

void SortForLibrary(std::vector<EntityUIOptionModel>& symbols) {
  std::ranges::sort(symbols, {}, [](const EntityUIOptionModel& symbol) {
    const std::int32_t target = symbol.IsLocked() ? symbol.EntityLockedVisualData->UnlockTarget.value_or(0) : 0;
    // Tuples compare from left to right and false sorts before true. The hero flag outranks the
    // target among locked symbols too: a locked symbol of a hero with target 12 precedes a locked
    // one without a hero and with target 5. Unlocked symbols all have target 0, which leaves their
    // order to the name.
    return std::tuple(symbol.IsLocked(), !symbol.Asset().Hero(), target,
                      std::string_view(symbol.Asset().NonLocalizedName()));
  });
}

Task<> SymbolLibraryWindow::Show(engine::HeroType hero) {
  // Held in a local so that it lasts until the coroutine ends, after the window has rolled up.
  const platform::Hold topBar = _needs->TopBar.ShowSettingsOnly(*this);
  _heroIcon->SetPicture(_needs->Resources.GetHero(hero).Sprite());
  _heroName->SetText(_needs->Resources.GetHero(hero).Name());
  for (std::size_t tab = 0; tab < _tabs.size(); ++tab) {
    // The index is captured by value because the loop is long over when a click comes. It is cast
    // to Content, so the tabs must be in the order of that enum.
    _tabs[tab]->Clicked.Add([this, tab] { SetContent(static_cast<Content>(tab)); }).AddTo(UntilDestroyed());
  }
  SetContent(Content::Library);
  CreateItems(co_await GetLibrarySymbols(_needs->Resources, _needs->TileModels, hero)).Forget();

  UiFader& fader = *GetNode().Get<UiFader>();
  fader.Display().Forget();
  co_await _closeClicked.Wait();
  co_await RollUp(fader);
}

Task<> SymbolLibraryWindow::CreateItems(std::vector<EntityUIOptionModel> symbols) {
  _unlockedAmountText->SetParams(CountUnlocked(symbols), symbols.size());
  SortForLibrary(symbols);
  // The map iterates by ascending rarity, which sets the order of the groups on the page.
  std::map<engine::RarityType, std::vector<EntityUIOptionModel>> groups;
  for (EntityUIOptionModel& symbol : symbols) {
    symbol.ShowInformationWhenClicked = false;
    symbol.AdditionalParams.ShowBackgroundForGenericPool = true;
    groups[symbol.Asset().Rarity()].push_back(symbol);
  }
  // Creates the groups one after the other, because creating all at once would delay the page.
  for (auto& [rarity, group] : groups) {
    CreateRarityGroup(rarity, std::move(group));
    co_await UnlessClosed(platform::Application::Loop().NextFrame());
  }
}

void SymbolLibraryWindow::CreateRarityGroup(engine::RarityType rarity, std::vector<EntityUIOptionModel> symbols) {
  platform::Node& group = _rarityGroup.Instantiate(*_symbolHolder);
  if (rarity != engine::RarityType::Common)
    group.Find(ColourOf(rarity))->SetActive(true);  // a glow in the colour of the rarity
  group.GetInChildren<AlreadyLocalizedVxText>()->SetText(EnumLocalization::GetTextWithStyle(rarity, /*lightBg=*/true));
  EntityTileList& tiles = *group.GetInChildren<EntityTileList>();
  tiles.Show(symbols);
  // The handler keeps its own copy of the symbols, since the parameter is gone when a tile is
  // clicked. The index refers to the order that was given to the tiles.
  tiles.Clicked.Add([this, symbols](std::size_t index) { OnEntityClicked(symbols[index]); }).AddTo(UntilDestroyed());
}

void SymbolLibraryWindow::OnEntityClicked(const EntityUIOptionModel& symbol) {
  // The callback may be called after the window has been destroyed, so it holds a weak reference
  // and checks it first.
  const auto remember = [window = platform::Weak<SymbolLibraryWindow>(*this)](bool showAsUpgraded) {
    if (window) window->_showAsUpgraded.Set(showAsUpgraded);
  };
  ShowEntityInfoPopup(_needs->Scenes, _needs->Information.Create(symbol, _showAsUpgraded.Value()), remember).Forget();
}

// A page and its tab share an index. For Unlocks, which is 1, page 1 is shown and tab 1 can't be
// clicked, while the other pages are hidden and their tabs can be clicked.
void SymbolLibraryWindow::SetContent(Content content) {
  for (std::size_t page = 0; page < _pages.size(); ++page) {
    const bool isCurrent = page == static_cast<std::size_t>(content);
    _pages[page]->SetActive(isCurrent);
    _tabs.at(page)->SetInteractable(!isCurrent);
  }
  if (content == Content::Unlocks) _unlocks->Sync().Forget();
}

void SymbolLibraryWindow::Describe(platform::Description<SymbolLibraryWindow>& type) {
  using Window = SymbolLibraryWindow;
  type.Members<&Window::_tabs, &Window::_pages, &Window::_heroIcon, &Window::_heroName, &Window::_unlockedAmountText,
               &Window::_symbolHolder, &Window::_rarityGroup, &Window::_unlocks>()
      .Tagged(platform::Operation::Of<&Window::Close>());
}

}  // namespace client
