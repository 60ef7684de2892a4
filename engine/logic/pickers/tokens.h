// A run's two kinds of token: one rerolls a picker of symbols, the other removes a symbol from the inventory. Completed
// stages earn them, and adverts top them up. While a run has one of the two features switched off, it earns no such
// tokens and cannot spend those that it has.
//
// Whoever spends a token has made sure that the run has it. A refusal is answered with false and changes nothing.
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
  // For completing the stage that the run is in.
  std::int32_t GetTokensRewardAmount(const IGameContext& context) const;
  // Counts an advert that was available, and answers how many tokens it has brought.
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

  // Draws the picker's options anew. Relics cost hard currency or an advert instead of tokens. Throws when the options
  // cannot be drawn, and has then taken no payment.
  bool TryRerollPicker(const IGameContext& context, EntityPickInputState& state, bool isRvReroll) const;
  // An advert is offered only to a run that has fewer tokens than the target.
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
  // An advert is offered only to a run that has no token.
  bool IsRemoveTokensRvAvailable(const IGameContext& context) const;
};

}  // namespace engine
