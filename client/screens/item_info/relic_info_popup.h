// One relic, owned or not: what it does now and at its next level, and the place to pay for that level. It stands in
// the common scene, and goes when a screen comes or goes that doesn't belong on top of it.
#pragma once

#include <functional>

#include "client/ui/tiles/tile_model.h"
#include "client/utils/scene/singleton.h"

namespace platform {
class Animator;
class Button;
class Label;
class Toggle;
}  // namespace platform

namespace client {

class AlreadyLocalizedVxText;
class DescriptionParser;
class DueUpgrades;
class EquipmentItemController;
class FactList;
class IMetaEngineBridge;
class IToastProvider;
class NextSlotBanner;
class PlayerDataController;
class ScenesController;
class TopBarRequestsQueueController;
class UiFader;
class VxTextTemplate;
enum class ShopSectionType : std::int32_t;

class EquipmentItemInfoPopup final : public VxSingleton<EquipmentItemInfoPopup> {
 public:
  void Inject(const IEquipmentContext& equipmentContext, IMetaEngineBridge& metaEngineBridge,
              PlayerDataController& playerData, ScenesController& scenesController, IToastProvider& toastProvider,
              TopBarRequestsQueueController& topBar, DescriptionParser& parser, const DueUpgrades& dueUpgrades);

  // Ends when it has faded in. A relic that the player owns is shown at its level, whatever the model holds. One that
  // can be set off by hand now comes with how that is done.
  platform::Task<> Show(EntityUIOptionModel model, std::function<void()> use = nullptr);
  void Hide() { Close().Forget(); }

  static void Describe(platform::Description<EquipmentItemInfoPopup>& type);

 private:
  const EquipmentAsset& Asset() const;
  // Absent for one that the player doesn't own.
  platform::Ref<const EquipmentInstance> Owned(const platform::Guid& id) const;
  void ShowWhatItCosts();
  void FollowWhileShown();
  void Sync();
  void SyncLevelUpCost(platform::Ptr<const EquipmentInstance> relic);
  platform::Task<> SyncUpgradeCounterDropText(platform::Ptr<const EquipmentInstance> relic);

  platform::Task<> ChangeEquipmentState();
  void UseRelic();
  platform::Task<> Close();
  platform::Task<> GoToShop(ShopSectionType section);
  void OnClickedUpgrade();
  // Another that could be levelled up now.
  platform::Ref<const EquipmentInstance> NextDue() const;
  void SyncWayToNextDue();
  void OnClickedNext();
  platform::Task<> TryUpgradeEquipment(platform::Ref<const EquipmentInstance> relic);
  platform::Task<> ShowUpgradeEffectSequence();

  platform::Weak<UiFader> _fader;
  platform::Weak<EquipmentItemController> _display;
  platform::Weak<platform::Label> _nameText;
  platform::Weak<AlreadyLocalizedVxText> _rarityText;
  platform::Weak<FactList> _facts;
  platform::Weak<platform::Node> _notOwned;
  platform::Weak<platform::Button> _upgradeButton;
  platform::Weak<platform::Label> _upgradeCostText;
  platform::Weak<platform::Node> _nextButton;  // in its place, once the relic has had what there is
  platform::Weak<VxTextTemplate> _upgradeYouHaveText;
  platform::Weak<VxTextTemplate> _upgradeCounterDropText;
  platform::Weak<platform::Animator> _upgradeAnimator;
  float _upgradeEffectSeconds = 0.6f;
  platform::Weak<platform::Node> _inGameArea;
  std::int32_t _switchFromLevel = 1;  // the player's
  platform::Weak<platform::Toggle> _activeToggle;
  platform::Weak<platform::Node> _useButton;
  platform::Weak<NextSlotBanner> _nextSlot;

  platform::Ptr<const IEquipmentContext> _equipmentContext;
  platform::Ptr<IMetaEngineBridge> _metaEngineBridge;
  platform::Ptr<PlayerDataController> _playerData;
  platform::Ptr<ScenesController> _scenesController;
  platform::Ptr<IToastProvider> _toastProvider;
  platform::Ptr<TopBarRequestsQueueController> _topBar;
  platform::Ptr<DescriptionParser> _parser;
  platform::Ptr<const DueUpgrades> _dueUpgrades;

  EntityUIOptionModel _model;
  std::function<void()> _use;
  bool _canVisitShop = false;
  bool _isUpgrading = false;  // one relic after another
  platform::DisposalList _showDisposable;
  int _playingUpgrades = 0;
  platform::Hold _shownFlorins;  // until the last upgrade has been seen
};

}  // namespace client
