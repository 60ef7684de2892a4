/*
 * Builds the list of relics for the shown hero and keeps it up to date. `ShowPage` splits the
 * relics of the page into owned and missing, and rebuilds both groups of tiles. It runs again when
 * the hero or the language changes and when a relic is gained or lost, whereas a replaced relic
 * only refreshes its own tile through `UpdateTile`. The owned tiles are kept by relic id, and that
 * map serves the filter, the refresh and the next rebuild.
 */
#include "client/screens/equipment/items_window.h"

#include <algorithm>

#include "client/infra/content/assets/equipment_asset.h"
#include "client/infra/content/assets/world_assets.h"
#include "client/infra/content/resource_provider.h"
#include "client/state/heroes/heroes_visual_context.h"
#include "client/state/shop/shop_context.h"
#include "client/state/tutorial/tutorial_global_data.h"
#include "client/ui/relics/relic_tile.h"
#include "client/ui/scroll/scroll_rect_extended.h"
#include "client/ui/text/rarity.h"
#include "platform/scene/component_type.h"
#include "platform/text/localization.h"

namespace client {

using platform::Node;
using platform::Ref;

void EquipmentItemsWindow::Start() {
  _needs->ShownHero.NullableVisualSelectedHero()
      .Subscribe([this] {
        ShowPage();
        // Stopped before the position is reset, or the momentum of a swipe would carry the new
        // page away from its start.
        _scrollRect->StopMovement();
        _scrollRect->Content().SetAnchoredPosition({});
      })
      .AddTo(UntilDestroyed());
  const OwnedEquipment& owned = _needs->Equipment.Owned();
  // Gaining or losing a relic moves it between the two groups, so one tile's refresh would not do.
  platform::MergeWithoutReturnValue(owned.ObserveAdd(), owned.ObserveRemove())
      .Subscribe([this] { ShowPage(); })
      .AddTo(UntilDestroyed());
  owned.ObserveReplace().Subscribe([this](const auto& relic) { UpdateTile(relic.NewValue); }).AddTo(UntilDestroyed());
  // The rarity labels are set as finished text and would otherwise stay in the former language.
  platform::TheLocalization().Localized.Add([this] { ShowPage(); }).AddTo(UntilDestroyed());
  _needs->Tutorial.SetEquipmentWindow(*this);
}

platform::Hold EquipmentItemsWindow::DisableScrollRect() {
  _scrollRect->EnableScrolling(false);
  // Captures the weak pointer and not `this`, so the hold may outlive the window.
  return platform::Hold([scrollRect = _scrollRect] {
    if (scrollRect) scrollRect->EnableScrolling(true);
  });
}

void EquipmentItemsWindow::SetFilterFunction(Filter filter) {
  _filter = std::move(filter);
  // Reaches the tiles that exist now. Those made later get the stored filter in `UpdateTile`.
  for (const auto& [id, tile] : _ownedEquipments) {
    if (tile) tile->SetFilteredOut(_filter && _filter(*RelicOf(tile->GetData())));
  }
}

void EquipmentItemsWindow::ShowPage() {
  Relics owned, notOwned;
  const auto hero = _needs->ShownHero.NullableVisualSelectedHero().Value();
  for (const auto& relic : _needs->Resources.GetAllEquipments()) {
    // An empty hero matches only relics that name no hero themselves.
    if (relic->Hero() != hero) continue;
    (_needs->Equipment.Owned().Find(relic->Id()) ? owned : notOwned).push_back(*relic);
  }
  ShowOwned(owned);
  ShowNotOwned(notOwned);
  // Further copies of these relics would be of no use.
  const bool isComplete = notOwned.empty() && std::ranges::all_of(owned, [this](const auto relic) {
                            return _needs->Equipment.Owned().At(relic->Id())->DidReachCurrentRarityMaxLevel();
                          });
  // The shop's tile goes away once nothing is missing and each owned relic is at the top level of
  // its present rarity. One relic below that level is enough to keep it.
  _shopFakeItemContainer->SetActive(_needs->Shop.IsFeatureUnlocked().Value() && !isComplete);
}

void EquipmentItemsWindow::ShowOwned(const Relics& relics) {
  // Destroys the recorded tiles and not all children, because the container also holds the shop's
  // tile. The map is emptied first, so no lookup can meet a tile that is going away.
  for (const auto& [id, tile] : std::exchange(_ownedEquipments, {})) tile->GetNode().Destroy();

  std::vector<Ref<const EquipmentInstance>> instances;
  for (const auto relic : relics) instances.push_back(_needs->Equipment.Owned().At(relic->Id()));
  std::ranges::sort(instances, {}, [this](const Ref<const EquipmentInstance>& relic) {
    // False sorts before true, so the tutorial's free relic leads. Negated values put the highest
    // first: rarity 2 at level 1 gives (-2, -1) and precedes rarity 1 at level 5 with (-1, -5).
    // The id settles ties, so the order is the same after each rebuild.
    return std::tuple(relic->Asset.Id() != _needs->Tutorial.TutorialFreePermaItem,
                      -static_cast<int>(relic->RarityType()), -relic->EquipmentLevelIndex(), relic->Asset.Id());
  });
  for (const Ref<const EquipmentInstance>& relic : instances) {
    EquipmentItemController& tile = _ownedDisplayPrefab.Instantiate(*_ownedContainer);
    tile.GetNode().SetName(relic->Asset.FileStem());
    tile.SetShowInformationOnClick(_showInformationOnEquipmentItemClick);
    tile.OnClicked
        .Add([this, id = relic->Asset.Id()](const auto&) {
          // Looked up by id at the tap, since a replaced relic is a new instance and a captured
          // one would be out of date.
          OnEquipmentClicked.Invoke(_needs->Equipment.Owned().At(id));
        })
        .Detach();
    // Must come before `UpdateTile`, which finds the tile in this map and does nothing without it.
    _ownedEquipments.emplace(relic->Asset.Id(), tile);
    UpdateTile(relic);
  }
  _shopFakeItemContainer->SetParent(*_ownedContainer);
}

void EquipmentItemsWindow::ShowNotOwned(const Relics& relics) {
  // The groups are not recorded anywhere, so all children of this container are cleared.
  for (const Ref<Node>& group : _notOwnedContainer->Children()) group->Destroy();

  // The map sorts the groups by ascending rarity, and a rarity without missing relics gets no
  // group.
  std::map<engine::RarityType, Relics> byRarity;
  for (const auto relic : relics) byRarity[relic->Rarity()].push_back(relic);
  for (const auto& [rarity, members] : byRarity) {
    Node& group = _notOwnedGroupPrefab.Instantiate(*_notOwnedContainer);
    group.Find("label")->Get<AlreadyLocalizedVxText>()->SetText(
        EnumLocalization::GetTextWithStyle(rarity, /*lightBg=*/true));
    for (const auto relic : members) {
      EquipmentItemController& tile = _notOwnedDisplayPrefab.Instantiate(*group.Find("tiles"));
      tile.GetNode().SetName(relic->FileStem());
      ShowMissing(tile, *relic).Forget();
    }
  }
}

// The tile is held weakly because the page may be rebuilt while its model is being created.
platform::Task<> EquipmentItemsWindow::ShowMissing(platform::Weak<EquipmentItemController> tile,
                                                   const EquipmentAsset& relic) const {
  const EntityUIOptionModel model =
      co_await _needs->TileModels.Create(OptionalEntityInstance(relic), /*showAsUnlockedAlways=*/false);
  if (tile) tile->SetData(model, /*andActivate=*/true).Forget();
}

void EquipmentItemsWindow::UpdateTile(Ref<const EquipmentInstance> relic) const {
  const auto found = _ownedEquipments.find(relic->Asset.Id());
  // A replaced relic may belong to a hero whose page is not shown.
  if (found == _ownedEquipments.end()) return;
  EquipmentItemController& tile = *found->second;
  tile.SetData({OptionalEntityInstance(relic)}, /*andActivate=*/!tile.IsActive()).Forget();
  tile.SetFilteredOut(_filter && _filter(*relic));
}

void EquipmentItemsWindow::Describe(platform::Description<EquipmentItemsWindow>& type) {
  using Window = EquipmentItemsWindow;
  type.Members<&Window::_ownedDisplayPrefab, &Window::_notOwnedDisplayPrefab, &Window::_notOwnedGroupPrefab,
               &Window::_ownedContainer, &Window::_notOwnedContainer, &Window::_shopFakeItemContainer,
               &Window::_showInformationOnEquipmentItemClick, &Window::_scrollRect>();
}

}  // namespace client
