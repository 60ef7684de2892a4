/*
 * Stands between the engine's answers and the mirrors: the result is checked first, and
 * PlayerDataController is touched only if it is valid, so a refusal leaves the mirrors as they
 * were.
 */
#include "client/integration/mirrors/answers.h"

#include "client/integration/mirrors/player_data.h"
#include "engine/dto/responses/shop_responses.h"

namespace client {

bool ApplyPlayer(const engine::IResponse& response, PlayerDataController& playerData, OnRefusal onRefusal) {
  if (!IsValidResponse(response.Result, onRefusal)) return false;
  playerData.SetNewPlayerData(response.Player);
  return true;
}

bool ApplyPlayerAndRun(const engine::BaseGameResponse& response, PlayerDataController& playerData,
                       OnRefusal onRefusal) {
  if (!IsValidResponse(response.Result, onRefusal)) return false;
  playerData.SetNewPlayerData(response.Player, response.Game);
  return true;
}

// Needs its own overload because this answer keeps its run in GameDto, not in Game. It passes no
// OnRefusal, so the default of IsValidResponse applies.
bool ApplyPlayerAndRun(const engine::BuyEquipmentResponse& response, PlayerDataController& playerData) {
  if (!IsValidResponse(response.Result)) return false;
  playerData.SetNewPlayerData(response.Player, response.GameDto);
  return true;
}

}  // namespace client
