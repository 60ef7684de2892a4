// The satchel: the symbols and relics of the run, and the mode for removing symbols: templates/inventory/panel.yaml. It
// is part of the run's scene, and covers picks and the run's shop.
#pragma once

#include "client/ui/tiles/tile_model.h"
#include "client/utils/scene/singleton.h"

namespace platform {
class Button;
}  // namespace platform

namespace client {

class EntityTileList;
class GameDataController;
class IMainGameStateController;
class LibraryButtonController;
class NavigationBarReturnBackHandler;
class RemoveTokenController;
class ScenesController;
class ShowEntityInformationModelFactory;
class SlotMachine;
class SpinContext;
class SymbolCountWarningController;
class UiFader;
class VxTextTemplate;

class InventoryUIController final : public VxSingleton<InventoryUIController> {
 public:
  struct Needs {
    const VarnholdResourceProvider& Resources;
    const engine::GameContextProvider& Contexts;
    GameDataController& GameData;
    SpinContext& Spin;
    RemoveTokenController& RemoveTokens;
    IMainGameStateController& Loop;
    const SlotMachine& Machine;
    ShowEntityInformationModelFactory& Information;
    ScenesController& Scenes;
    NavigationBarReturnBackHandler& NavigationBar;
  };
  void Inject(const Needs& needs) { _needs = needs; }

  // In remove mode, a tap removes a symbol. The mode ends when no tokens are left.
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
  void OnClickedSwitchToRemove() { SetRemoveMode(true); }
  void ReturnToInventory() { SetRemoveMode(false); }
  platform::Task<> OnSymbolCountWarningButtonClicked();
  platform::Task<> OnClickedWatchRewardVideo();
  platform::Task<> OnClickedItem(EntityUIOptionModel tile);

  platform::Weak<UiFader> _popup;
  platform::Weak<EntityTileList> _symbols;
  platform::Weak<EntityTileList> _relics;
  platform::Weak<platform::Node> _relicSection;
  std::vector<platform::Weak<platform::Node>> _inRegularMode;
  std::vector<platform::Weak<platform::Node>> _inRemoveMode;
  platform::Weak<platform::Button> _switchToRemove;
  platform::Weak<platform::Node> _watchRewardVideo;
  std::vector<platform::Weak<VxTextTemplate>> _removeTokenCounts;
  platform::Weak<LibraryButtonController> _library;
  platform::Weak<VxTextTemplate> _symbolCount;
  platform::Weak<SymbolCountWarningController> _symbolCountWarning;

  platform::Late<Needs> _needs;

  bool _isRemoveMode = false;
  std::vector<EntityUIOptionModel> _symbolTiles;
  std::vector<EntityUIOptionModel> _relicTiles;
  platform::DisposalList _whileShown;
};

}  // namespace client
