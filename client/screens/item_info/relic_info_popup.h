// One relic, owned or not: what it does now and at its next level, and the place to pay for that level. It stands in
// the common scene, and goes when a screen comes or goes that doesn't belong on top of it.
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
class VxTextTemplate;
enum class ShopSectionType : std::int32_t;

class EquipmentItemInfoPopup final : public VxSingleton<EquipmentItemInfoPopup> {
 public:
  void Inject(const IEquipmentContext& equipmentContext, IMetaEngineBridge& metaEngineBridge,
              PlayerDataController& playerData, ScenesController& scenesController,
              TopBarRequestsQueueController& topBar, DescriptionParser& parser);

  // Ends when it has faded in. A relic that the player owns is shown at its level, whatever the model holds. One that
  // can be set off by hand now comes with how that is done.
  platform::Task<> Show(EntityUIOptionModel model, std::function<void()> use = nullptr);
  void Hide() { Close().Forget(); }

  static void Describe(platform::Description<EquipmentItemInfoPopup>& type);

 private:
  void InternalInit() override;
  const EquipmentAsset& Asset() const;
  // Absent for one that the player doesn't own.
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
  platform::Weak<platform::Node> _roomForCopies;  // which are counted below it
  platform::Weak<platform::Label> _nameText;
  platform::Weak<platform::Image> _rarityTag;
  platform::Weak<platform::Label> _rarityText;
  platform::Weak<FactList> _facts;
  platform::Weak<platform::Node> _notOwned;
  platform::Weak<RelicUpgrade> _upgrade;
  platform::Weak<platform::Node> _inGameArea;
  platform::Weak<platform::Toggle> _activeToggle;
  platform::Weak<platform::Node> _useButton;
  platform::Weak<NextSlotBanner> _nextSlot;

  platform::Ptr<const IEquipmentContext> _equipmentContext;
  platform::Ptr<IMetaEngineBridge> _metaEngineBridge;
  platform::Ptr<PlayerDataController> _playerData;
  platform::Ptr<ScenesController> _scenesController;
  platform::Ptr<TopBarRequestsQueueController> _topBar;
  platform::Ptr<DescriptionParser> _parser;

  EntityUIOptionModel _model;
  std::function<void()> _use;
  bool _canVisitShop = false;
  platform::DisposalList _showDisposable;
};

}  // namespace client
