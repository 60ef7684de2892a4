#include "client/run/relics/relic_panel.h"

#include <fmt/format.h>

#include "client/analytics/events/offers.h"
#include "client/contracts/screens/relic_popups.h"
#include "client/infra/content/assets/world_assets.h"
#include "client/infra/content/resource_provider.h"
#include "client/integration/mirrors/game_data.h"
#include "client/integration/mirrors/owned_equipment.h"
#include "client/integration/mirrors/spin_context.h"
#include "client/run/items/special_item.h"
#include "client/run/relics/relic_game_context.h"
#include "client/ui/relic_slots/info_banner.h"
#include "client/ui/scenes/scenes_controller.h"
#include "client/ui/text/terms/relics.h"
#include "client/ui/tooltips/tooltip.h"
#include "client/utils/logs/crashlytics_bridge.h"
#include "platform/device/input.h"
#include "platform/scene/component_type.h"
#include "platform/text/format.h"
#include "platform/text/localization.h"
#include "platform/ui/image.h"

namespace client {

using namespace platform;

void RelicPanelController::Describe(Description<RelicPanelController>& type) {
  type.Members<&RelicPanelController::_slot, &RelicPanelController::_slotsHolder, &RelicPanelController::_toolTip,
               &RelicPanelController::_toolTipHero>()
      .Tagged(Operation::Of<&RelicPanelController::OpenRelicInfoPopup>());
}

void RelicPanelController::Awake() {
  _toolTipHero->SetPicture(_needs->Resources.GetHero(_needs->GameData.CurrentHero()).Sprite());
  while (_relicSlots.size() < _needs->Slots.RelicSlotsMetaData().size()) AddSlot();
  // By then the slots' context is up to date, because it has subscribed to the same count earlier.
  MergeWithoutReturnValue(_needs->Spin.Equipments().ObserveAdd(), _needs->Equipment.Owned().ObserveCountChanged())
      .Subscribe([this] { SyncSlots(); })
      .AddTo(UntilDestroyed());
}

void RelicPanelController::AddSlot() {
  RelicSlotItemController& slot = _slot.Instantiate(*_slotsHolder);
  slot.GetView().SetHeroIcon(_needs->Resources.GetHero(_needs->GameData.CurrentHero()).Sprite());
  slot.GetView().SlotClicked().Subscribe([this, &slot] { OnSlotClicked(slot); }).AddTo(slot.UntilDestroyed());
  _relicSlots.push_back({slot});
}

void RelicPanelController::SyncSlots() {
  for (std::size_t position = 0; position < _relicSlots.size(); ++position) {
    Slot& slot = _relicSlots[position];
    const RelicSlotMetaData& meta = _needs->Slots.RelicSlotsMetaData()[position];
    const RelicGameContext::Relics relics = _needs->RelicContext.RelicSlotEquipped(meta.IsHeroSpecific);
    const auto model = RelicSlotModel::Create(_needs->Slots, meta, _needs->GameData.CurrentHero(),
                                              meta.SlotIndex < std::ssize(relics));
    slot.Controller->SetData(model, /*andActivate=*/!slot.Controller->IsActive()).Forget();
    slot.Controller->GetNode().SetActive(_needs->RelicContext.HasSlot(static_cast<std::int32_t>(position)));
    if (model.Is != RelicSlotModel::State::Filled || slot.Item) continue;
    slot.Item = GetScope().Get<SpecialItem::EquipmentPool>().Spawn(relics[static_cast<std::size_t>(meta.SlotIndex)],
                                                                   slot.Controller->GetView().PermaItemHolder());
    slot.Item->PlayShowAnimation();
  }
}

Ptr<SpecialItem> RelicPanelController::GetSpecialItemIfExist(engine::InstanceId instanceId) {
  for (const Slot& slot : _relicSlots) {
    if (slot.Item && slot.Item->InstanceId() == instanceId) return slot.Item;
  }
  return nullptr;
}

Hold RelicPanelController::FocusFirstEmptySlot(bool isHeroRelic) {
  for (const Slot& slot : _relicSlots) {
    const RelicSlotModel& model = slot.Controller->GetData();
    if (model.Is == RelicSlotModel::State::Empty && model.Metadata->IsHeroSpecific == isHeroRelic) {
      return slot.Controller->ShowSlotFocused();
    }
  }
  return {};
}

Task<> RelicPanelController::PlayUnlockAnimations(std::vector<std::int32_t> positions) {
  std::vector<Task<>> animations;
  for (const std::int32_t position : positions) {
    if (position >= 0 && position < std::ssize(_relicSlots)) {
      animations.push_back(
          _relicSlots[static_cast<std::size_t>(position)].Controller->GetView().PlayUnlockSlotAnimation());
    } else {
      CrashlyticsBridge::LogException(fmt::format("Relic Slots not found for index {0}", position));
    }
  }
  return WhenAll(std::move(animations));
}

void RelicPanelController::OnSlotClicked(const RelicSlotItemController& slot) {
  const RelicSlotModel& model = slot.GetData();
  const bool isHeroSlot = model.Metadata->IsHeroSpecific;
  if (model.Is == RelicSlotModel::State::NextUnlock) {
    const PreRelicPickerGetMoreRelicsPopupModel popup{isHeroSlot, PreRelicPickerOpenedFromType::RelicSlot,
                                                      model.NeededAmount() - model.CurrentAmount};
    return Open([this, popup] { return ShowPreRelicPickerGetMoreRelicsPopup(_needs->Scenes, popup); }).Forget();
  }
  if (model.Is != RelicSlotModel::State::Empty) return;
  const std::string words = model.NeededStageNumber() > 0 ? ScriptLocalization::Code::Reach_stage_to_pick_a_new_relic()
                                                          : TheLocalization().Translate("RelicSlots/At The Start");
  _toolTipHero->GetNode().SetActive(isHeroSlot);
  const Rect place = slot.GetNode().WorldRect();
  _toolTip->SetData({Format(words, model.NeededStageNumber(), RelicKindName(isHeroSlot)), place.At({0.5f, 1})})
      .Forget();
  _toolTip->Activate().Forget();
}

void RelicPanelController::Update() {
  if (TheInput().PointerWentDown() && _toolTip->GetNode().IsActive()) _toolTip->Deactivate().Forget();
}

void RelicPanelController::OpenRelicInfoPopup() {
  Open([this] {
    return ShowRelicPickerInfoPopup(_needs->Scenes, GetRelicPickerInfoOpenedFromType::RelicPanel);
  }).Forget();
}

Task<> RelicPanelController::Open(std::function<Task<>()> popup) {
  if (std::exchange(_isPopupOpen, true)) co_return;
  const Hold open([this] { _isPopupOpen = false; });
  co_await popup();
}

}  // namespace client
