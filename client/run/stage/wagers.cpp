/*
 * Remembers by stage number what the active wagers would pay, so that it can still be asked for
 * when the engine no longer lists them. Each game update triggers a new look at the run's
 * modifiers, and entries are never removed.
 */
#include "client/run/stage/wagers.h"

#include <algorithm>

#include "client/integration/mirrors/game_data.h"
#include "engine/logic/modifiers/rules/run_rules.h"
#include "engine/logic/modifiers/temporal_stage.h"
#include "engine/model/context/context_providers.h"
#include "engine/model/run/game.h"

namespace client {

void Wagers::Initialize() {
  _watching = _gameData.LastGameDto().Subscribe([this](const auto&) { Note(); });
}

ClientRewards Wagers::WonIn(std::int32_t stage) const {
  const auto won = _byStage.find(stage);
  return won == _byStage.end() ? ClientRewards{} : won->second;
}

void Wagers::Note() {
  const platform::Ptr<engine::Game> run = _contexts.GetGameContext(nullptr, nullptr).Game();
  if (!run) return;
  for (const auto& wager : run->ActiveModifiers.GetAll<engine::TemporalStageGameModifier>()) {
    for (const auto& rule : wager.Modifiers) {
      const auto prize = platform::As<const engine::PostStagePaymentModifier>(rule);
      if (!prize) continue;
      // Assigning replaces the stage's entry, so seeing the same wager again on a later update
      // doesn't add its prize twice.
      _byStage[run->StageData.NumberToPay()] =
          GetClientRewardsFromGameLogicAction(_metaEngine, *prize->ToPerform, _resourceProvider).Result();
    }
  }
}

}  // namespace client
