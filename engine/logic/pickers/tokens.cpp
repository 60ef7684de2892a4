/*
 * Gives out, spends and counts reroll and remove tokens, and carries out what they pay for.
 * TokenController holds the rules that both kinds share and reaches their data through the member
 * pointers of a TokenKind, so the same code works on different fields. Tokens come in from
 * completed stages and adverts, and leave through Spend. A reroll is paid for with an advert,
 * tokens or gems, takes its options from the picker factory, and then gets its next price and a
 * signal. Removing takes a symbol out of the inventory, spends one token and sends a signal.
 */
#include "engine/logic/pickers/tokens.h"

#include "engine/config/entities/symbol_metadata.h"
#include "engine/config/game_config.h"
#include "engine/config/game_metadata_controller.h"
#include "engine/config/lockers/content_locker_handler.h"
#include "engine/config/pickers/relic_picker.h"
#include "engine/config/shop/advert_offers.h"
#include "engine/config/worlds/world.h"
#include "engine/logic/pickers/picker_factory.h"
#include "engine/model/player/player.h"
#include "engine/model/run/game.h"

namespace engine {

using platform::Ref;

// Says where the run, the player and the configuration store the data for one kind of token.
struct TokenKind {
  FeatureType Feature;
  std::int32_t Inventory::* Held;
  std::int32_t GameSessionData::* Used;
  std::int32_t InGameRvData::* AdvertsInRun;
  Past<platform::DateTime> InGameRvData::* LastAdvert;
  std::int32_t PlayerRvData::* AdvertsToday;
  std::optional<Past<platform::DateTime>> PlayerRvData::* AdvertDate;
  TokenRvConfig InGameRvConfig::* AdvertConfig;
};

namespace {

// The fields all differ in type, so a wrong order does not compile. A member that belongs to the
// other kind of token does compile, and would mix up their counts.
constexpr TokenKind RerollTokens{FeatureType::Reroll,
                                 &Inventory::RerollTokens,
                                 &GameSessionData::RerollTokensUsed,
                                 &InGameRvData::AmountOfRerollTokensRvWatched,
                                 &InGameRvData::LastRerollTokensRvWatchedUtc,
                                 &PlayerRvData::RerollTokenRvAmountWatchedToday,
                                 &PlayerRvData::RerollTokenRvWatchDateUtc,
                                 &InGameRvConfig::RerollTokenRvConfig};

constexpr TokenKind RemoveTokens{FeatureType::Remove,
                                 &Inventory::RemoveTokens,
                                 &GameSessionData::RemoveTokensUsed,
                                 &InGameRvData::AmountOfRemoveTokensRvWatched,
                                 &InGameRvData::LastRemoveTokensRvWatchedUtc,
                                 &PlayerRvData::RemoveTokenRvAmountWatchedToday,
                                 &PlayerRvData::RemoveTokenRvWatchDateUtc,
                                 &InGameRvConfig::RemoveTokenRvConfig};

}  // namespace

// ---- Both kinds

bool TokenController::IsToggledOn(const Game& game) const { return game.IsFeatureActive(_kind.Feature); }

// The index counts from 0 and the configured stage number from 1: with a minimum of 3, the reward
// starts at index 2. The world must exist, as the result of the lookup is dereferenced.
std::int32_t TokenController::GetTokensRewardAmount(const IGameContext& context) const {
  const Game& game = *context.Game();
  if (!IsToggledOn(game)) return 0;
  return game.StageData.StageMetaDataIndex + 1 >= _content.GetWorldById(game.WorldId)->MinStageNumberForTokenRewards
             ? 1
             : 0;
}

void TokenController::OnSignalReceived(const StageCompletedSignal& signal) {
  signal.Context.Game()->Inventory.*_kind.Held += GetTokensRewardAmount(signal.Context);
  // Runs even when the feature is off and no token is given.
  ResetDailyAdverts(signal.Context);
}

void TokenController::Spend(Game& game, std::int32_t price) const {
  game.Inventory.*_kind.Held -= price;
  // Counts uses and not tokens: a reroll for 3 tokens adds 1. The parentheses are needed because
  // ++ binds tighter than .* and would otherwise apply to GameSessionData itself.
  ++(game.GameSessionData.*_kind.Used);
}

bool TokenController::IsRvAvailable(const IGameContext& context) const {
  const Game& game = *context.Game();
  const Player& player = *context.Player();
  const TokenRvConfig& config = (*_content.GameConfig().InGameRvConfig).*_kind.AdvertConfig;
  return IsToggledOn(game) && _lockers.IsUnlocked(config.ContentLocker, player) &&
         !config.DidWatchMaxRvsInARun(game.InGameRvData.*_kind.AdvertsInRun) &&
         !config.DidWatchMaxRvsInADay(player.PlayerRvData.*_kind.AdvertsToday) &&
         game.GameSessionData.*_kind.Used >= config.MinTokensUsedForEligibility &&
         game.GameSessionData.StagesCompleted >= config.MinStagesCompletedForEligibility;
}

// The limits on adverts are tested in IsRvAvailable, not here.
std::int32_t TokenController::GiveTokensForRv(const IGameContext& context) const {
  Game& game = *context.Game();
  PlayerRvData& adverts = context.Player()->PlayerRvData;
  const std::int32_t amount = ((*_content.GameConfig().InGameRvConfig).*_kind.AdvertConfig).TokensRewardAmount;
  const platform::DateTime now = _time.GetCurrentUtcDateTime();
  game.Inventory.*_kind.Held += amount;
  ++(game.InGameRvData.*_kind.AdvertsInRun);
  game.InGameRvData.*_kind.LastAdvert = now;
  ++(adverts.*_kind.AdvertsToday);
  // Only the first advert after a reset sets the date. Later ones leave it, so the date marks the
  // day on which the current count began.
  if (!(adverts.*_kind.AdvertDate)) adverts.*_kind.AdvertDate = now.Date();
  return amount;
}

void TokenController::ResetDailyAdverts(const IGameContext& context) const {
  PlayerRvData& adverts = context.Player()->PlayerRvData;
  auto& date = adverts.*_kind.AdvertDate;
  // Adverts counted today stay counted. If the count began yesterday, its date is less than
  // today's, and both the count and the date are cleared. A date in the future, as after the clock
  // was set back, also keeps the count.
  if (date && date->Date() >= _time.GetCurrentUtcDateTime().Date()) return;
  adverts.*_kind.AdvertsToday = 0;
  date.reset();
}

// ---- Rerolling

RerollPickerController::RerollPickerController(const GameMetadataController& content,
                                               const CurrencyPriceController& prices,
                                               const EntityPickInputStateFactory& pickers, const ITimeUtils& time,
                                               GameSignalController& signals, const ContentLockerHandler& lockers,
                                               IDebug& debug)
    : TokenController(RerollTokens, content, time, signals, lockers),
      _prices(prices),
      _pickers(pickers),
      _debug(debug) {}

bool RerollPickerController::TryRerollPicker(const IGameContext& context, EntityPickInputState& state,
                                             bool isRvReroll) const {
  if (!IsToggledOn(*context.Game())) return false;
  if (!(isRvReroll ? TryRerollForAdvert(context, state) : TryRerollForPrice(context, state))) return false;

  // Any successful reroll withdraws the advert offer, including one that was paid for, so a picker
  // gives at most one reroll for an advert.
  state.HasRvReroll = false;
  // The counter goes up before the price is worked out. The factory priced the first reroll with
  // 0, so after it the second is priced with 1. Rerolls for adverts raise the counter too.
  state.RerollPrice = _prices.CalculateRerollPickerPrice(state.PickMetadata->EntityType(), ++state.RerollCounter);
  // Sent last, so that receivers see the new options and the new price.
  _signals.SendSignal(RerolledPickerSignal{context, state});
  return true;
}

bool RerollPickerController::TryRerollForAdvert(const IGameContext& context, EntityPickInputState& state) const {
  if (!state.HasRvReroll) {
    _debug.Log("RerollPickerFeatureEnabledState: No Rv reroll available", DebugMessageType::Warning);
    return false;
  }
  // The factory makes this offer for relic pickers only, so getting here means that the state was
  // set up in another way.
  if (state.PickMetadata->EntityType() != EntityType::Relic) {
    _debug.Log("RerollPickerFeatureEnabledState: Rv reroll only available for relics", DebugMessageType::Warning);
    return false;
  }
  const RelicPickerRvRerollConfig& config = _content.GameConfig().RelicPickerConfig->RelicPickerRvRerollConfig;
  context.Game()->InGameRvData.RelicRerollRvCooldown.TriggerCooldown(_time.GetCurrentUtcDateTime(),
                                                                     config.RerollCooldown);
  DrawNewOptions(context, state);
  return true;
}

bool RerollPickerController::TryRerollForPrice(const IGameContext& context, EntityPickInputState& state) const {
  if (!state.RerollPrice) return false;
  const std::int32_t price = *state.RerollPrice;
  if (state.PickMetadata->EntityType() == EntityType::Symbol) {
    // Drawing can throw, so it comes before the payment: a failed draw costs no tokens and leaves
    // the old options in place.
    DrawNewOptions(context, state);
    Spend(*context.Game(), price);
    return true;
  }

  GameResources& resources = context.Player()->Resources;
  // The balance is tested before the draw, because a draw changes the run and cannot be taken back
  // when the payment fails. A negative price is refused here, as it would pass the comparison with
  // any balance that is not negative.
  if (price < 0 || resources.GetValueByType(MetaGameResourceType::HardCurrency) < price) {
    _debug.Log("Failed to consume hard currency for rerolling picker", DebugMessageType::Error);
    return false;
  }
  DrawNewOptions(context, state);
  return resources.TryToConsume(MetaGameResourceType::HardCurrency, price);
}

// Create runs in full, so the new options are reserved and the pity counters move as they do for a
// new picker. Of the state it returns, only the options are kept: the picker's own counter and
// price stay, and the temporary state must not be queued.
void RerollPickerController::DrawNewOptions(const IGameContext& context, EntityPickInputState& state) const {
  state.EntityMetadataReferencesList = _pickers.Create(context, state.PickMetadata)->EntityMetadataReferencesList;
}

// With a target of 3, the advert can be offered to a player who holds 2 tokens, but not to one who
// holds 3.
bool RerollPickerController::IsRerollTokensRvAvailable(const IGameContext& context,
                                                       std::int32_t targetAmountOfTokens) const {
  return context.Game()->Inventory.RerollTokens < targetAmountOfTokens && IsRvAvailable(context);
}

// ---- Removing

RemoveEntityController::RemoveEntityController(const GameMetadataController& content, const ITimeUtils& time,
                                               GameSignalController& signals, const ContentLockerHandler& lockers)
    : TokenController(RemoveTokens, content, time, signals, lockers) {}

bool RemoveEntityController::TryRemoveEntity(const IGameContext& context, InstanceId instanceId) const {
  Game& game = *context.Game();
  if (!IsToggledOn(game)) return false;
  // The reference keeps the symbol alive for the signal, after it has left the inventory.
  const Ref<Symbol> symbol(game.Inventory.GetSymbolByInstanceId(instanceId).Get());
  const auto metadata = symbol ? _content.GetSymbolById(symbol->TypeId()) : nullptr;
  // An unknown instance id ends here as well, since it leaves the metadata null. Nothing has been
  // changed or spent up to this point.
  if (!metadata || metadata->RemovalType != SymbolRemovalType::Default) return false;

  game.Inventory.RemoveSymbol(symbol);
  Spend(game, 1);
  // Receivers find the inventory already without the symbol, and the token already spent.
  _signals.SendSignal(EntityRemovedSignal{context, *symbol});
  return true;
}

// Offered only at exactly 0 tokens, whereas the offer for reroll tokens takes a target amount.
bool RemoveEntityController::IsRemoveTokensRvAvailable(const IGameContext& context) const {
  return context.Game()->Inventory.RemoveTokens == 0 && IsRvAvailable(context);
}

}  // namespace engine
