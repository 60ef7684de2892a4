// One run from its first question to its last: the answers that a player can give, one call each.
//
// Every answer is to the state that the run is waiting for. One that isn't, or that the state does not offer, throws
// and changes nothing. Afterwards the run waits for something again, and run and player are stored.
#pragma once

#include <cstdint>
#include <span>
#include <vector>

#include "engine/dto/board_dto.h"
#include "engine/model/context/game_context.h"
#include "engine/model/events/event_container.h"
#include "engine/model/run/game.h"
#include "platform/core/function_ref.h"

namespace engine {

class InGameEntityShopOffer;

struct SpinOutcome {
  // The board may grow during the spin.
  BoardDTO PreSpinBoard;
  BoardDTO PostSpinBoard;
  std::int64_t Gain = 0;
  GameStageData Stage;  // with this spin counted
  std::int32_t StageCost = 0;
};

class RunSession {
 public:
  // Stores the player, and begins a run in the hero's current world, or in the tutorial while that lasts.
  RunSession(IGameContainer& container, platform::Ref<engine::Player> player, HeroType hero, std::int32_t seed);

  GameContext Context() { return GameContext(_container, _game, _player, _events); }
  const engine::Game& Game() const { return *_game; }
  // What has happened since this was last asked.
  std::vector<platform::Ref<const IGameEvent>> TakeEvents() { return std::exchange(_events, {}).Events.Items(); }

  // ---- Before a spin
  SpinOutcome Spin(std::int32_t spinInvestment);
  void ActivateEntityManually(InstanceId relic);
  void RemoveSymbol(InstanceId symbol);

  // ---- Pickers
  void Pick(std::int32_t index);
  void Skip();
  void Reroll();

  // ---- Events
  void ChooseOption(std::int32_t index);
  void ReplaceSymbols(std::span<const InstanceId> symbols);
  void DuplicateSymbol(InstanceId symbol);
  void BoostSymbols(std::span<const InstanceId> symbols);
  void Purchase(const InGameEntityShopOffer& offer);

  // For what takes no choice, or may be turned down: opens an announced relic picker, leaves the shop, declines an
  // offer, lets the goblin escape, passes a question mark none of whose options is eligible.
  void Proceed();

  // What the answers above accept.
  bool CanActivateManually(InstanceId relic) const;
  bool CanRemoveSymbols() const;
  bool CanSkip() const;  // a picker without options always can be
  bool CanReroll() const;
  bool CanPurchase(const InGameEntityShopOffer& offer) const;

 private:
  enum class Then { NextState, SameState };

  template <class State>
  platform::Ref<State> Awaited() const;
  template <class Service>
  Service& Get() const;
  void Handle(Then then, platform::FunctionRef<void(const IGameContext&)> action);
  void InScope(platform::FunctionRef<void()> action);

  IGameContainer& _container;
  platform::Ref<engine::Player> _player;
  platform::Ref<engine::Game> _game;
  EventContainer _events;
};

}  // namespace engine
