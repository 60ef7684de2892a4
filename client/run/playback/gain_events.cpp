/*
 * Plays the events by which an entity adds to cells, luck or the shop's currency. The first three
 * handlers file the event in the spin's context under the activation that caused it, and finish
 * without waiting for an animation. The currency handler files nothing: it shows the gain from
 * where its source is, and for a relic it also waits for an animation before and after.
 */
#include "client/run/playback/gain_events.h"

#include "client/contracts/run/board_surroundings.h"
#include "client/integration/mirrors/spin_context.h"
#include "client/run/board/slot_machine.h"
#include "client/run/gains/gains_item_display.h"
#include "client/utils/async/async_task_utils.h"
#include "client/utils/logs/crashlytics_bridge.h"

namespace client {

using namespace platform;

namespace {

// The gain's display isn't awaited, so this pause alone separates its start from the relic's
// closing animation.
constexpr float RelicGiftSeconds = 0.2f;

// Reports the event if its source isn't an entity.
Ptr<const engine::EntityEventSourceContext> EntitySourceOf(const engine::IGameEvent& event, const char* complaint) {
  // The result points into the event and mustn't outlive it. It is null for other kinds of source,
  // so callers have to check it.
  const auto* const source = std::get_if<engine::EntityEventSourceContext>(&event.SourceContext);
  if (!source) CrashlyticsBridge::LogException(complaint);
  return source;
}

}  // namespace

Task<> CellAddEventHandler::HandleInternal(Ref<const engine::CellValueChangedEvent> event, SpinContext& context) {
  // Additions by a rule of the stage have no source, and aren't shown on the cell.
  const auto* const source = std::get_if<engine::EntityEventSourceContext>(&event->SourceContext);
  // Unlike in the handlers that use EntitySourceOf, a missing source is normal here and isn't
  // reported.
  if (!source) co_return;
  context.AddRelatedEventsToId(source->CorrelatedComponentActivationEventId, event);
  // The event is filed for any entity, but the cell shows the gain only if the source is a symbol
  // that the context still finds.
  if (context.GetSymbol(source->SourceInstanceId))
    _needs.Display.DisplayGainItem(event->TargetCell, /*multiplier=*/false, static_cast<float>(event->Delta()));
}

Task<> CellMultipliedEventHandler::HandleInternal(Ref<const engine::CellMultipliedEvent> event, SpinContext& context) {
  // Recorded before the source is checked, so multipliers without an entity behind them are
  // included.
  context.NumericValueEvent.push_back(event->Multiplier);
  const auto* const source = std::get_if<engine::EntityEventSourceContext>(&event->SourceContext);
  if (!source) co_return;
  context.AddRelatedEventsToId(source->CorrelatedComponentActivationEventId, event);
  _needs.Display.DisplayGainItem(event->TargetCell, /*multiplier=*/true, event->Multiplier);
}

Task<> LuckIncreasedByEntityEventHandler::HandleInternal(Ref<const engine::LuckIncreasedByEntityEvent> event,
                                                         SpinContext& context) {
  // The record is made even if the source turns out to be of the wrong kind. Only the link to an
  // activation is then missing.
  context.LuckEventRecords.push_back(LuckIncreaseRecord::CreatedFromEntity(event->EntityId, event->IncreasedBy));
  const auto source =
      EntitySourceOf(*event, "LuckIncreasedByEntityEvent source context is not EntityEventSourceContext");
  if (!source) co_return;
  context.AddRelatedEventsToId(source->CorrelatedComponentActivationEventId, event);
}

Task<> MidRunShopCurrencyEventHandler::HandleInternal(Ref<const engine::InGameCurrencyAddedEvent> event,
                                                      SpinContext& context) {
  // An amount of zero plays nothing, and its source isn't checked or reported.
  if (event->AmountAdded == 0) co_return;
  const auto source = EntitySourceOf(*event, "InGameCurrencyAddedEvent source context is not EntityEventSourceContext");
  if (!source) co_return;
  // A source with a position on the board shows its gain from that cell, and the spin doesn't wait
  // for it.
  if (const auto cell = context.GetSymbolPosition(source->SourceInstanceId)) {
    AddMidRunShopCurrency(event->AmountAdded, _needs.Stage.SlotMachine.GetSlotIndexPosition(*cell));
  }
  const std::optional<AnimatedEntity> relic = _needs.Stage.Find(source->SourceInstanceId);
  // Symbols end here, as do sources that the stage doesn't find. Only relics go on to the
  // animations.
  if (!relic || relic->EntityType != engine::EntityType::Relic) co_return;
  const Cast cast{*relic, {}, Make<AnimationContext>(_needs.Stage, event)};
  co_await _animations->PreRelicAssociated->Play(cast);
  // Starts from the relic's original position, not from a cell.
  RunGuarded([&] { AddMidRunShopCurrency(event->AmountAdded, relic->OriginalPosition); });
  co_await DelaySeconds(RelicGiftSeconds);
  co_await _animations->PostRelicAssociated->Play(cast);
}

void MidRunShopCurrencyEventHandler::AddMidRunShopCurrency(std::int32_t amount, Vector2 from) const {
  // Without a display for the shop's gains nothing is shown, and callers needn't check for it.
  if (_needs.ShopGains) _needs.ShopGains->AddMidRunShopCurrency(amount, from).Forget();
}

}  // namespace client
