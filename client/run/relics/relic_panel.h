// The strip of relic slots under the board. It follows the run's relics, and slots that open while the run goes on.
#pragma once

#include <functional>

#include "client/contracts/run/board_surroundings.h"
#include "client/run/machine/relic_slot_focus.h"
#include "client/ui/relic_slots/relic_slot.h"
#include "platform/scene/template.h"

namespace platform {
class Image;
}

namespace client {

class GameDataController;
class GenericToolTipView;
class RelicGameContext;
class ScenesController;
class SpinContext;

class RelicPanelController final : public platform::Component, public IRelicPanelController, public IRelicSlotFocus {
 public:
  void Inject(const SpinContext& spinContext, const IEquipmentContext& equipmentContext,
              const RelicMetaContext& relicMetaContext, const RelicGameContext& relicGameContext,
              const GameDataController& gameData, const VarnholdResourceProvider& resourceProvider,
              ScenesController& scenesController);

  platform::Ptr<SpecialItem> GetSpecialItemIfExist(engine::InstanceId instanceId) override;
  platform::Hold FocusFirstEmptySlot(bool isHeroRelic) override;
  // All at once. A position that it doesn't have is reported.
  platform::Task<> PlayUnlockAnimations(std::vector<std::int32_t> positions);

  static void Describe(platform::Description<RelicPanelController>& type);

 private:
  struct Slot {
    platform::Weak<RelicSlotItemController> Controller;
    platform::Weak<SpecialItem> Item = {};
  };

  void Awake() override;
  void OnEnable() override { SyncSlots(); }  // while it was out of sight, they couldn't take their looks
  void Update() override;
  void AddSlot();
  void SyncSlots();
  void OnSlotClicked(const RelicSlotItemController& slot);
  platform::Task<> Open(std::function<platform::Task<>()> popup);
  void OpenRelicInfoPopup();

  platform::Template<RelicSlotItemController> _slot;
  platform::Weak<platform::Node> _slotsHolder;
  platform::Weak<GenericToolTipView> _toolTip;
  platform::Weak<platform::Image> _toolTipHero;  // shown for a hero's slot

  platform::Ptr<const SpinContext> _spinContext;
  platform::Ptr<const IEquipmentContext> _equipmentContext;
  platform::Ptr<const RelicMetaContext> _relicMetaContext;
  platform::Ptr<const RelicGameContext> _relicGameContext;
  platform::Ptr<const GameDataController> _gameData;
  platform::Ptr<const VarnholdResourceProvider> _resourceProvider;
  platform::Ptr<ScenesController> _scenesController;

  std::vector<Slot> _relicSlots;  // by position
  bool _isPopupOpen = false;
};

}  // namespace client
