// What the player has in this run, and the place to remove symbols from it: templates/inventory/panel.yaml. It is part
// of the run's scene, and lies over the pickers and the shop.
#pragma once

#include "client/screens/inventory/inventory_entries.h"
#include "client/utils/scene/singleton.h"
#include "platform/core/ordered_map.h"

namespace platform {
class Button;
class Label;
}  // namespace platform

namespace client {

class EntityTileList;
class GameDataController;
class IMainGameStateController;
class LibraryButtonController;
class MinimizeNavigationBarController;
class RemovalChoice;
class RemoveTokenController;
class RoomOnBoard;
class ScenesController;
class ShowEntityInformationModelFactory;
class SpinContext;
class SymbolCountWarningController;
class UiFader;
class VxTextTemplate;

class InventoryUIController final : public VxSingleton<InventoryUIController> {
 public:
  void Inject(const VarnholdResourceProvider& resourceProvider, const engine::GameContextProvider& gameContextProvider,
              GameDataController& gameData, SpinContext& spinContext, RemoveTokenController& removeTokens,
              IMainGameStateController& gameState, const RoomOnBoard& room,
              ShowEntityInformationModelFactory& informationFactory, ScenesController& scenesController,
              MinimizeNavigationBarController& navigationBar);

  // Remove mode lasts only while there is a token to spend. There a tap chooses a symbol, and one button removes all
  // that are chosen, which closes the panel.
  void ShowFromInventory(bool removeMode);
  platform::Task<> Close();

  static void Describe(platform::Description<InventoryUIController>& type);

 private:
  void InternalInit() override;
  bool CanRemove() const;
  void Sync();
  void SyncTiles();
  void SyncButtons();
  void SyncSymbolCountText();
  void SetRemoveMode(bool isRemoveMode);
  void OnClickedSwitchToRemove();
  void ReturnToInventory() { SetRemoveMode(false); }
  platform::Task<> OnSymbolCountWarningButtonClicked();
  platform::Task<> OnClickedWatchRewardVideo();
  void OnClickedSymbols(const SymbolStack& stack);
  platform::Task<> OnClickedRemove();
  platform::Task<> ShowItem(EntityUIOptionModel tile);

  platform::Weak<UiFader> _popup;
  platform::Weak<EntityTileList> _symbols;
  platform::Weak<EntityTileList> _relics;
  platform::Weak<platform::Node> _relicSection;
  std::vector<platform::Weak<platform::Node>> _inRegularMode;
  std::vector<platform::Weak<platform::Node>> _inRemoveMode;
  platform::Weak<platform::Button> _switchToRemove;
  platform::Weak<platform::Node> _watchRewardVideo;
  std::vector<platform::Weak<VxTextTemplate>> _removeTokenCounts;
  platform::Weak<RemovalChoice> _removalChoice;
  platform::Weak<platform::Label> _removeEffect;
  platform::Weak<platform::Label> _whatTheyPaid;
  platform::Weak<LibraryButtonController> _library;
  platform::Weak<VxTextTemplate> _symbolCount;
  platform::Weak<SymbolCountWarningController> _symbolCountWarning;

  platform::Ptr<const VarnholdResourceProvider> _resourceProvider;
  platform::Ptr<const engine::GameContextProvider> _gameContextProvider;
  platform::Ptr<GameDataController> _gameData;
  platform::Ptr<SpinContext> _spinContext;
  platform::Ptr<RemoveTokenController> _removeTokens;
  platform::Ptr<IMainGameStateController> _gameState;
  platform::Ptr<const RoomOnBoard> _room;
  platform::Ptr<ShowEntityInformationModelFactory> _informationFactory;
  platform::Ptr<ScenesController> _scenesController;
  platform::Ptr<MinimizeNavigationBarController> _navigationBar;

  bool _isRemoveMode = false;
  std::vector<SymbolStack> _symbolStacks;
  std::vector<EntityUIOptionModel> _relicTiles;
  platform::DisposalList _whileShown;
};

}  // namespace client
