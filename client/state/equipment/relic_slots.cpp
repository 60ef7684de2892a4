#include "client/state/equipment/relic_slots.h"

#include <algorithm>

#include "client/analytics/analytics_handlers.h"
#include "client/analytics/events/progression.h"
#include "client/infra/content/assets/config_assets.h"
#include "client/infra/content/resource_provider.h"
#include "client/integration/mirrors/entity_instances.h"
#include "client/integration/mirrors/owned_equipment.h"
#include "client/integration/mirrors/player_data.h"
#include "client/state/heroes/heroes_data.h"
#include "engine/config/game_config.h"
#include "engine/config/pickers/relic_picker.h"
#include "platform/reactive/await.h"

namespace client {

using engine::HeroType;

RelicMetaContext::RelicMetaContext(const Needs& needs) : _needs(needs) {}

void RelicMetaContext::Initialize() {
  platform::WhenTrue(_needs.Resources.IsInitialized(), [this] { ListSlots(); }).AddTo(_disposables);
}

void RelicMetaContext::ListSlots() {
  SyncAmountOfRelics();
  std::map<bool, std::int32_t> slotsOfKind;
  for (const auto config : _needs.Resources.GetGameConfig().Data().RelicPickerConfig->GetOrderedPickerStageIndexes()) {
    RelicSlotMetaData slot{config->AmountOfRelicsUnlocked, config->StageIndex, config->IsHeroSpecific,
                           slotsOfKind[config->IsHeroSpecific]++};
    for (const auto& [hero, amount] : _relicAmount) {
      if (hero.has_value() == slot.IsHeroSpecific && amount >= slot.AmountOfRelicsNeededToUnlocked) {
        slot.UnlockedFor.insert(hero);
      }
    }
    _relicSlotsMetaData.push_back(std::move(slot));
  }
  _needs.Equipment.Owned()
      .ObserveCountChanged()
      .Subscribe([this](int) { OnEquipmentCountChanged(); })
      .AddTo(_disposables);
}

void RelicMetaContext::SyncAmountOfRelics() {
  _relicAmount = {{std::nullopt, 0}};
  for (const auto& hero : platform::NamedValues<HeroType>()) _relicAmount[hero.Value] = 0;
  for (const auto& [id, relic] : _needs.Equipment.Owned()) ++_relicAmount[relic->BelongToHero()];
}

void RelicMetaContext::OnEquipmentCountChanged() {
  SyncAmountOfRelics();
  for (const auto& [hero, amount] : std::map(_relicAmount)) {
    const Slot next = TryGetNextToUnlock(hero);
    if (!next || amount < next->AmountOfRelicsNeededToUnlocked) continue;
    const auto position = static_cast<std::int32_t>(next.Get() - _relicSlotsMetaData.data());
    _relicSlotsMetaData[static_cast<std::size_t>(position)].UnlockedFor.insert(hero);
    if (_needs.PlayerData.IsFirstAnswer()) continue;
    _needs.Analytics.Send(RelicUnlockedAnalyticsEvent{hero.value_or(HeroType::StartingHero), !hero, position});
    _onRelicSlotUnlocked.OnNext({position, hero});
  }
}

std::int32_t RelicMetaContext::RelicAmount(HeroKey hero) const {
  return _relicAmount.contains(hero) ? _relicAmount.at(hero) : 0;
}

RelicMetaContext::Slot RelicMetaContext::TryGetRelicSlotMetaData(bool isHeroSpecific, std::int32_t slotIndex) const {
  for (const RelicSlotMetaData& slot : _relicSlotsMetaData) {
    if (slot.IsHeroSpecific == isHeroSpecific && slot.SlotIndex == slotIndex) return slot;
  }
  return nullptr;
}

RelicMetaContext::Slot RelicMetaContext::TryGetSlotOfStage(std::int32_t stageIndex) const {
  const auto slot = std::ranges::find(_relicSlotsMetaData, stageIndex, &RelicSlotMetaData::StageIndex);
  return slot == _relicSlotsMetaData.end() ? nullptr : Slot(*slot);
}

RelicMetaContext::Slot RelicMetaContext::TryGetNextToUnlock(HeroKey hero) const {
  for (const RelicSlotMetaData& slot : _relicSlotsMetaData) {
    if (slot.IsHeroSpecific == hero.has_value() && !slot.IsUnlockedForGame(hero)) return slot;
  }
  return nullptr;
}

RelicMetaContext::NextSlot RelicMetaContext::TryGetNextRelicSlotMetaDataToUnlockFromAllHeros(bool isHeroSlot) const {
  if (!isHeroSlot) return {TryGetNextToUnlock(std::nullopt), std::nullopt};
  const auto remaining = [this](const NextSlot& one) {
    return one.Metadata->AmountOfRelicsNeededToUnlocked - RelicAmount(one.Hero);
  };
  NextSlot best;
  for (const auto& [hero, name] : platform::NamedValues<HeroType>()) {
    const bool isPlayable =
        hero == HeroType::StartingHero || (*_needs.Heroes.HeroVisualModels().Find(hero))->IsUnLocked().Data().Value();
    const NextSlot next{TryGetNextToUnlock(hero), hero};
    if (isPlayable && next.Metadata && (!best.Metadata || remaining(next) > remaining(best))) best = next;
  }
  return best;
}

}  // namespace client
