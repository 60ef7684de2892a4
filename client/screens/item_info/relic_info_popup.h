// Shows one relic, its effect now and at its next level, and the button for buying that level. The player may own the
// relic or not. The popup is in the common scene. It closes when a screen opens or closes that can't be above it.
#pragma once

#include <functional>

#include "client/ui/tiles/tile_model.h"
#include "client/utils/scene/singleton.h"

namespace platform {
class Image;
class Label;
class Toggle;
}  // namespace platform

namespace client {

class DescriptionParser;
class EquipmentItemController;
class FactList;
class IMetaEngineBridge;
class NextSlotBanner;
class PlayerDataController;
class RelicUpgrade;
class ScenesController;
class TopBarRequestsQueueController;
class UiFader;
enum class ShopSectionType : std::int32_t;

class EquipmentItemInfoPopup final : public VxSingleton<EquipmentItemInfoPopup> {
 public:
  struct Needs {
    const IEquipmentContext& Equipment;
    IMetaEngineBridge& MetaBridge;
    PlayerDataController& PlayerData;
    ScenesController& Scenes;
    TopBarRequestsQueueController& TopBar;
    DescriptionParser& Descriptions;
  };
  void Inject(const Needs& needs) { _needs = needs; }

  // Ends when the popup has appeared. If the player owns the relic, its present level is shown, even if the model has
  // another. If the player can use the relic by hand now, the popup explains how.
  platform::Task<> Show(EntityUIOptionModel model, std::function<void()> use = nullptr);
  void Hide() { Close().Forget(); }

  static void Describe(platform::Description<EquipmentItemInfoPopup>& type);

 private:
  void InternalInit() override;
  const EquipmentAsset& Asset() const;
  // Absent if the player doesn't own the relic.
  platform::Ref<const EquipmentInstance> Owned(const platform::Guid& id) const;
  void FollowWhileShown();
  void Sync();
  EntityUIOptionModel Tile(const platform::Ref<const EquipmentInstance>& relic) const;
  void ShowFacts(bool withNextLevel) const;

  platform::Task<> ChangeEquipmentState();
  void UseRelic();
  platform::Task<> Close();
  platform::Task<> GoToShop(ShopSectionType section);

  platform::Weak<UiFader> _fader;
  platform::Weak<EquipmentItemController> _display;
  platform::Weak<platform::Node> _roomForCopies;  // the number of copies is shown below it
  platform::Weak<platform::Label> _nameText;
  platform::Weak<platform::Image> _rarityTag;
  platform::Weak<platform::Label> _rarityText;
  platform::Weak<FactList> _facts;
  platform::Weak<platform::Label> _notOwned;  // says how to get the relic
  platform::Weak<RelicUpgrade> _upgrade;
  platform::Weak<platform::Node> _inGameArea;
  platform::Weak<platform::Toggle> _activeToggle;
  platform::Weak<platform::Node> _useButton;
  platform::Weak<NextSlotBanner> _nextSlot;

  platform::Late<Needs> _needs;

  EntityUIOptionModel _model;
  std::function<void()> _use;
  platform::DisposalList _showDisposable;
};

}  // namespace client
