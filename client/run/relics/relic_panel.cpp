#include "client/run/relics/relic_panel.h"

#include <fmt/format.h>

#include <algorithm>
#include <limits>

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

void RelicPanelController::Inject(const SpinContext& spinContext, const IEquipmentContext& equipmentContext,
                                  const RelicMetaContext& relicMetaContext, const RelicGameContext& relicGameContext,
                                  GameDataController& gameData, const VarnholdResourceProvider& resourceProvider,
                                  ScenesController& scenesController) {
  _spinContext = spinContext;
  _equipmentContext = equipmentContext;
  _relicMetaContext = relicMetaContext;
  _relicGameContext = relicGameContext;
  _gameData = gameData;
  _resourceProvider = resourceProvider;
  _scenesController = scenesController;
}

void RelicPanelController::Awake() {
  // In their first run nobody has a relic, nor knows of any.
  if (_gameData->IsInTutorial().Value() && _equipmentContext->Owned().Count() == 0) return GetNode().SetActive(false);
  _toolTipHero->SetPicture(_resourceProvider->GetHero(_gameData->CurrentHero()).Sprite());
  while (_relicSlots.size() < _relicMetaContext->RelicSlotsMetaData().size()) AddSlot();
  // The slots' context listens to the count too, and has done so for longer. Stages count once that is shown, or a slot
  // would tell that a toll is paid.
  MergeWithoutReturnValue(_spinContext->Equipments().ObserveAdd(), _equipmentContext->Owned().ObserveCountChanged(),
                          _gameData->StageCompletedIndex().Visual())
      .Subscribe([this] { SyncSlots(); })
      .AddTo(UntilDestroyed());
}

void RelicPanelController::AddSlot() {
  RelicSlotItemController& slot = _slot.Instantiate(*_slotsHolder);
  slot.GetView().SetHeroIcon(_resourceProvider->GetHero(_gameData->CurrentHero()).Sprite());
  slot.GetView().SlotClicked().Subscribe([this, &slot] { OnSlotClicked(slot); }).AddTo(slot.UntilDestroyed());
  _relicSlots.push_back({slot});
}

void RelicPanelController::SyncSlots() {
  std::vector<RelicSlotModel> models;
  for (std::size_t position = 0; position < _relicSlots.size(); ++position) {
    const RelicSlotMetaData& meta = _relicMetaContext->RelicSlotsMetaData()[position];
    const auto relics = std::ssize(_relicGameContext->RelicSlotEquipped(meta.IsHeroSpecific));
    models.push_back(
        RelicSlotModel::Create(*_relicMetaContext, meta, _gameData->CurrentHero(), meta.SlotIndex < relics));
  }
  const std::int32_t nextStop = NextStop(models);
  for (std::size_t position = 0; position < _relicSlots.size(); ++position) {
    Slot& slot = _relicSlots[position];
    const RelicSlotModel& model = models[position];
    const bool isShown = slot.HasJustOpened || IsWorthShowing(model, nextStop);
    slot.Controller->SetData(model, /*andActivate=*/isShown && !slot.Controller->IsActive()).Forget();
    if (!isShown) slot.Controller->DeactivateIfActive().Forget();
    if (model.Is == RelicSlotModel::State::Filled && !slot.Item) Fill(slot);
  }
}

void RelicPanelController::Fill(Slot& slot) {
  const RelicSlotMetaData& meta = *slot.Controller->GetData().Metadata;
  const RelicGameContext::Relics relics = _relicGameContext->RelicSlotEquipped(meta.IsHeroSpecific);
  slot.Item = GetScope().Get<SpecialItem::EquipmentPool>().Spawn(relics[static_cast<std::size_t>(meta.SlotIndex)],
                                                                 slot.Controller->GetView().PermaItemHolder());
  slot.Item->PlayShowAnimation();
}

// The stage after which the next relic comes along; those further ahead can wait until then. It may still be locked: a
// new level often opens it in time, and whoever had been told of a later one would wonder.
std::int32_t RelicPanelController::NextStop(std::span<const RelicSlotModel> slots) const {
  const std::int64_t lastCleared = _gameData->StagesCompleted() - 1;
  std::int32_t next = std::numeric_limits<std::int32_t>::max();
  for (const RelicSlotModel& slot : slots) {
    const std::int32_t stage = slot.Metadata->StageIndex;
    if (slot.Is != RelicSlotModel::State::Filled && stage >= lastCleared) next = std::min(next, stage);
  }
  return next;
}

// One that this run is too short for, that the player owns nothing for yet, or that is about to open, would only raise
// questions.
bool RelicPanelController::IsWorthShowing(const RelicSlotModel& slot, std::int32_t nextStop) const {
  using enum RelicSlotModel::State;
  if (slot.Is == Filled) return true;
  if (slot.Metadata->StageIndex + 1 >= _gameData->WorldStagesCount()) return false;
  if (slot.Is == Empty) return slot.Metadata->StageIndex == nextStop;
  return slot.CurrentAmount > 0 && slot.CurrentAmount < slot.NeededAmount();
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
    const bool isEmpty = slot.Controller->IsActive() && model.Is == RelicSlotModel::State::Empty;
    if (isEmpty && model.Metadata->IsHeroSpecific == isHeroRelic) return slot.Controller->ShowSlotFocused();
  }
  return {};
}

Task<> RelicPanelController::PlayUnlockAnimations(std::vector<std::int32_t> positions) {
  std::vector<Weak<RelicSlotItemController>> opened;
  std::vector<Task<>> animations;
  for (const std::int32_t position : positions) {
    if (position >= 0 && position < std::ssize(_relicSlots)) {
      Slot& slot = _relicSlots[static_cast<std::size_t>(position)];
      slot.HasJustOpened = true;
      SyncSlots();
      opened.emplace_back(slot.Controller);
      animations.push_back(slot.Controller->GetView().PlayUnlockSlotAnimation());
    } else {
      CrashlyticsBridge::LogException(fmt::format("Relic Slots not found for index {0}", position));
    }
  }
  co_await WhenAll(std::move(animations));
  if (_gameData->IsInTutorial().Value()) co_return;  // the guide tells
  // It may stand where another has just been, and nobody would guess why.
  const auto waits = [](const Weak<RelicSlotItemController>& slot) {
    return slot && slot->IsActive() && slot->GetData().Is == RelicSlotModel::State::Empty;
  };
  const auto next = std::ranges::find_if(opened, waits);
  if (!IsDestroyed() && next != opened.end()) Explain(**next);
}

void RelicPanelController::OnSlotClicked(const RelicSlotItemController& slot) {
  const RelicSlotModel& model = slot.GetData();
  const bool isHeroSlot = model.Metadata->IsHeroSpecific;
  if (model.Is == RelicSlotModel::State::NextUnlock) {
    const PreRelicPickerGetMoreRelicsPopupModel popup{isHeroSlot, model.NeededAmount() - model.CurrentAmount};
    return Open([this, popup] { return ShowPreRelicPickerGetMoreRelicsPopup(*_scenesController, popup); }).Forget();
  }
  Explain(slot);
}

void RelicPanelController::Explain(const RelicSlotItemController& slot) {
  const RelicSlotModel& model = slot.GetData();
  const bool isHeroSlot = model.Metadata->IsHeroSpecific;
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
    return ShowRelicPickerInfoPopup(*_scenesController, GetRelicPickerInfoOpenedFromType::RelicPanel);
  }).Forget();
}

Task<> RelicPanelController::Open(std::function<Task<>()> popup) {
  if (std::exchange(_isPopupOpen, true)) co_return;
  const Hold open([this] { _isPopupOpen = false; });
  co_await popup();
}

}  // namespace client
