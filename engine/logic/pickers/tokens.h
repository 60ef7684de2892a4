// A run's two kinds of token: one rerolls a picker of symbols, the other removes a symbol from the inventory. The
// player gets them for completed stages and for watching adverts. While one of the two features is switched off in a
// run, its tokens are neither given nor spent.
//
// The caller must check that the run has enough tokens. If a request is refused, the functions return false and change
// nothing.
#pragma once

#include "engine/contracts/signals.h"
#include "engine/foundations/signals.h"
#include "engine/model/entity/instance_id.h"

namespace engine {

class ContentLockerHandler;
class CurrencyPriceController;
class EntityPickInputStateFactory;
class GameMetadataController;
class ITimeUtils;
struct TokenKind;

class TokenController : public Receives<StageCompletedSignal, NewGameStartedSignal, PlayerLoggedInSignal> {
 public:
  bool IsToggledOn(const Game& game) const;
  // The number of tokens for completing the current stage.
  std::int32_t GetTokensRewardAmount(const IGameContext& context) const;
  // Counts an advert that was offered and watched, and returns how many tokens it gave.
  std::int32_t GiveTokensForRv(const IGameContext& context) const;

  void OnSignalReceived(const StageCompletedSignal& signal) override;
  void OnSignalReceived(const NewGameStartedSignal& signal) override { ResetDailyAdverts(signal.Context); }
  void OnSignalReceived(const PlayerLoggedInSignal& signal) override { ResetDailyAdverts(signal.Context); }

 protected:
  TokenController(const TokenKind& kind, const GameMetadataController& content, const ITimeUtils& time,
                  GameSignalController& signals, const ContentLockerHandler& lockers)
      : _content(content), _time(time), _signals(signals), _kind(kind), _lockers(lockers) {}

  void Spend(Game& game, std::int32_t price) const;
  // Whether the limits and conditions of adverts allow one now.
  bool IsRvAvailable(const IGameContext& context) const;

  const GameMetadataController& _content;
  const ITimeUtils& _time;
  GameSignalController& _signals;

 private:
  void ResetDailyAdverts(const IGameContext& context) const;

  const TokenKind& _kind;
  const ContentLockerHandler& _lockers;
};

class RerollPickerController final : public TokenController {
 public:
  RerollPickerController(const GameMetadataController& content, const CurrencyPriceController& prices,
                         const EntityPickInputStateFactory& pickers, const ITimeUtils& time,
                         GameSignalController& signals, const ContentLockerHandler& lockers, IDebug& debug);

  // Draws new options for the picker. Rerolling relics costs gems or an advert instead of tokens. Throws when the
  // options cannot be drawn, and then takes no payment.
  bool TryRerollPicker(const IGameContext& context, EntityPickInputState& state, bool isRvReroll) const;
  // An advert is offered only if the run has fewer tokens than the target.
  bool IsRerollTokensRvAvailable(const IGameContext& context, std::int32_t targetAmountOfTokens) const;

 private:
  bool TryRerollForAdvert(const IGameContext& context, EntityPickInputState& state) const;
  bool TryRerollForPrice(const IGameContext& context, EntityPickInputState& state) const;
  void DrawNewOptions(const IGameContext& context, EntityPickInputState& state) const;

  const CurrencyPriceController& _prices;
  const EntityPickInputStateFactory& _pickers;
  IDebug& _debug;
};

class RemoveEntityController final : public TokenController {
 public:
  RemoveEntityController(const GameMetadataController& content, const ITimeUtils& time, GameSignalController& signals,
                         const ContentLockerHandler& lockers);

  bool TryRemoveEntity(const IGameContext& context, InstanceId instanceId) const;
  // An advert is offered only if the run has no token.
  bool IsRemoveTokensRvAvailable(const IGameContext& context) const;
};

}  // namespace engine
