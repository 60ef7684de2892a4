/*
 * Decides when pickers enter the run's input queue: after a spin, when a relic slot is due, and at
 * the end of a stage. Picker metadata comes from the builders or from the run's queue of prepared
 * symbol pickers, then goes through _pickers.Create() and into InputQueue. A relic pick at a
 * stage's end is only announced, by a state of its own. Missing relic pickers are found by
 * comparing the unlocked slots with the relics held and the picks already waiting, so repeated
 * calls don't serve a slot twice.
 */
#include "engine/logic/pickers/pick_flow.h"

#include <algorithm>

#include "engine/config/entities/relic_metadata.h"
#include "engine/config/game_config.h"
#include "engine/config/game_metadata_controller.h"
#include "engine/config/pickers/relic_picker.h"
#include "engine/config/worlds/stage_events.h"
#include "engine/contracts/notifications.h"
#include "engine/foundations/debug.h"
#include "engine/logic/pickers/pick_builders.h"
#include "engine/logic/pickers/picker_factory.h"
#include "engine/model/notifications/run.h"
#include "engine/model/run/game.h"

namespace engine {

using platform::Make;
using platform::Ref;
using Builders = EntityPickEventMetadataBuilderFactory;

namespace {

// Takes from the front and copes with short queues: asked for 3 of 2 elements, it returns both and
// leaves the queue empty. The elements are copied out before the erase, which invalidates the
// iterators.
template <class T>
std::vector<T> Dequeue(std::vector<T>& queue, std::ptrdiff_t atMost) {
  const auto end = queue.begin() + std::min(atMost, std::ssize(queue));
  std::vector<T> taken(queue.begin(), end);
  queue.erase(queue.begin(), end);
  return taken;
}

// Returns a copy, because simulated copies of the run may share the queued picker.
Ref<EntityPickEventMetadata> TakeQueuedPicker(SymbolPickData& data) {
  // The queue must not be empty, or front() has nothing to return. AddSymbolPickerState checks
  // this first.
  const Ref<const EntityPickEventMetadata> queued = Dequeue(data.QueuedPickers, 1).front();
  if (const auto relics = platform::As<const RelicPickEventMetadata>(queued)) {
    return Make<RelicPickEventMetadata>(*relics);
  }
  return Make<SymbolPickEventMetadata>(*platform::As<const SymbolPickEventMetadata>(queued));
}

// Uses up the forced rarities and boosters at the head of their queues, while the minimal rarity
// stays set. A queued picker bypasses this function, so forced entries then wait for the next
// default picker.
Ref<EntityPickEventMetadata> GetDefaultEntityPickStateMetadata(const IGameContext& context) {
  SymbolPickData& data = context.Game()->SymbolPickData;
  return Builders::CreateSymbolPicker(SymbolsAfterASpin)
      .WithMinimumPickRarity(data.MinimalRarity)
      .WithForceRarities(Dequeue(data.ForcedRarities, SymbolsAfterASpin))
      .WithForceBoosterIds(Dequeue(data.ForcedBoosterIds, SymbolsAfterASpin))
      .Build(context);
}

// An announcement counts as much as an open picker. Otherwise a slot that was just announced would
// look unserved and get a second picker. The announcement holds a hero type only for hero slots,
// which is how the two kinds are told apart.
bool LeadsToRelic(const IGameInputState& state, bool isHeroSpecific) {
  if (const auto announced = platform::As<const PreRelicPickInputState>(state)) {
    return announced->RelicPickHeroType.has_value() == isHeroSpecific;
  }
  const auto picker = platform::As<const EntityPickInputState>(state);
  const auto relics = picker ? platform::As<const RelicPickEventMetadata>(picker->PickMetadata) : nullptr;
  return relics && relics->IsHeroRelicPicker == isHeroSpecific;
}

// Counts the player's relics of the slot's kind, including those in the run, because a slot depends on how many the
// player owns. Relics of other heroes don't count, because the slot's picker could not offer them.
std::ptrdiff_t CountOwnedRelics(const RelicPoolQuery& pool) {
  return std::ranges::count_if(pool.PlayerOwnedRelics, [&](auto relic) { return pool.Fits(*relic); });
}

}  // namespace

void SymbolPickController::AddSymbolPickerState(const IGameContext& context, RarityType withMinimalRarity) const {
  Game& game = *context.Game();
  // A queued picker replaces the default one for this spin, and does not come in addition to it.
  const auto picker = game.SymbolPickData.QueuedPickers.empty() ? GetDefaultEntityPickStateMetadata(context)
                                                                : TakeQueuedPicker(game.SymbolPickData);
  // The higher minimum wins, and a picker without one counts as Common. The argument can thus
  // raise a picker's minimum but never lower it. This write is why a queued picker has to be
  // copied first.
  picker->MinimumPickRarity = std::max(picker->MinimumPickRarity.value_or(RarityType::Common), withMinimalRarity);
  game.InputQueue.AddNewInputState(_pickers.Create(context, picker), /*isFirst=*/false);
}

void RelicPickService::TryEnqueueRelicPicker(const IGameContext& context, const RelicSlotUnlockConfig& slot) {
  const auto pool = RelicPoolQuery::OfRun(context, _content, slot.IsHeroSpecific);
  // A slot that asks for 3 relics opens from the third owned relic of its kind. An
  // EmptyEntityPoolException is not caught here and reaches the caller.
  if (CountOwnedRelics(pool) >= slot.AmountOfRelicsUnlocked) EnqueueRelicPickInputState(context, slot);
}

void RelicPickService::TryAddMissingRelicPickerInputState(const IGameContext& context, bool isHeroSpecific) {
  const Game& game = *context.Game();
  const std::ptrdiff_t owned = CountOwnedRelics(RelicPoolQuery::OfRun(context, _content, isHeroSpecific));
  const RelicPickerConfig& config = *_content.GameConfig().RelicPickerConfig;
  auto eligible = config.GetOrderedPickerStageIndexes();
  // Stage indexes count from 0: after two completed stages, the slots of stages 0 and 1 remain.
  // The erase works on a local copy of the list, not on the configuration.
  std::erase_if(eligible, [&](auto slot) {
    return slot->StageIndex >= game.GameSessionData.StagesCompleted || slot->IsHeroSpecific != isHeroSpecific ||
           slot->AmountOfRelicsUnlocked > owned;
  });

  // Counts the slots already dealt with, first by picks that are open or announced, then by relics
  // of the same kind held in the run.
  std::size_t served =
      game.InputQueue.Query([&](const auto& state) { return LeadsToRelic(state, isHeroSpecific); }).size();
  for (const auto& relic : game.Inventory.Relics()) {
    const auto metadata = _content.GetRelicById(relic->TypeId());
    if (metadata && metadata->HeroType.has_value() == isHeroSpecific) ++served;
  }

  // Slots are served in order, so the count doubles as the index of the first unserved one. With 3
  // eligible slots, one relic held and one picker waiting, only eligible[2] is added. If the count
  // reaches the number of slots, nothing is.
  std::size_t next = served;
  try {
    // The index advances only after a picker was added, so after an exception it still tells how
    // many were.
    for (; next < eligible.size(); ++next) EnqueueRelicPickInputState(context, *eligible[next]);
  } catch (const EmptyEntityPoolException&) {
    // The open pickers have reserved all remaining relics. The other slots wait until the player gets another relic.
  }
  // Also reached after the exception, so pickers added before it are announced too.
  if (next > served) _notifications.Add(Make<RefreshStateNotification>());
}

void RelicPickService::EnqueueRelicPickInputState(const IGameContext& context, const RelicSlotUnlockConfig& slot) {
  Game& game = *context.Game();
  const RelicPickerConfig& config = *_content.GameConfig().RelicPickerConfig;
  // The luck level sets both the chances and the guaranteed rarities. A tier with no chances would
  // get the base ones in Build().
  const RelicPickerLuckLevelConfig& tier =
      config.GetRelicRarityLuckModifier(game.GameLuckData.RelicPickerLuckLevelIndex);
  const auto picker = Builders::CreateRelicPicker(config.GetAmountOfRelicsInPicker(slot), slot.IsHeroSpecific)
                          .WithIsSkippable(false)
                          .WithRarityGenerator(tier.RarityChances)
                          .WithForceRarities(tier.GuaranteedRarities)
                          .WithSourceType(SourceType::StageEndEvent)
                          .Build(context);
  // If the run is waiting for the player to spin, the picker goes ahead of that state; otherwise
  // it joins the end of the queue.
  const bool waitsForSpin = platform::Is<PreSpinInputState>(game.InputQueue.CurrentState());
  // Create() runs before the queue is touched, so no state is added if it throws.
  game.InputQueue.AddNewInputState(_pickers.Create(context, picker), /*isFirst=*/waitsForSpin);
}

void EntityPickStageEndController::CreateAndEnqueueEntityPickStageEndEvent(
    const BaseEntityPickStageEndEventMetadata& metadata, const IGameContext& context) const {
  // The relic event carries no picker of its own; the slot of the completed stage decides. A
  // symbol event is built from its own description right away.
  if (platform::Is<RelicPickStageEndEventMetadata>(metadata)) {
    AnnounceRelicPicker(context);
  } else if (const auto symbols = platform::As<const SymbolPickStageEndEventMetadata>(metadata)) {
    const auto picker = Builders::FromProxy(symbols->SymbolPickMetadataEditorProxy, context)
                            .WithSourceType(SourceType::StageEndEvent)
                            .Build(context);
    context.Game()->InputQueue.AddNewInputState(_pickers.Create(context, picker), /*isFirst=*/false);
  } else {
    // An unknown type is logged and adds no state, so the run goes on without a pick.
    _debug.Log("Unknown entity pick stage end event metadata type: " + metadata.ToString(), DebugMessageType::Error);
  }
}

void EntityPickStageEndController::AnnounceRelicPicker(const IGameContext& context) const {
  Game& game = *context.Game();
  // Expects the completed stage to be counted already: after the first stage the count is 1 and
  // the slot of index 0 is looked up.
  const auto slot =
      _content.GameConfig().RelicPickerConfig->GetRelicSlotUnlockConfig(game.GameSessionData.StagesCompleted - 1);
  if (!slot) {
    _debug.Log("No relic slot unlock config found for stage!", DebugMessageType::Error);
    return;
  }
  const auto state = Make<PreRelicPickInputState>();
  // Left unset for general slots, because LeadsToRelic reads a present hero type as a hero slot.
  if (slot->IsHeroSpecific) state->RelicPickHeroType = game.InGameHeroType;
  game.InputQueue.AddNewInputState(state, /*isFirst=*/false);
}

}  // namespace engine
