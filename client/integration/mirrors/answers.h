// Updates the mirrors from an answer of the engine, unless it is a refusal. All functions return whether the answer was
// valid.
//
//   if (!ApplyPlayer(*response, _needs->PlayerData)) co_return;
//
// Code that shows the new player only later, or holds the counters first, uses IsValidResponse and SetNewPlayerData.
#pragma once

#include "client/infra/requests/response_validity.h"

namespace engine {
struct BuyEquipmentResponse;
}

namespace client {

class PlayerDataController;

bool ApplyPlayer(const engine::IResponse& response, PlayerDataController& playerData,
                 OnRefusal onRefusal = OnRefusal::ReportCrash);

// If there is a run, these also update the open run's mirror.
bool ApplyPlayerAndRun(const engine::BaseGameResponse& response, PlayerDataController& playerData,
                       OnRefusal onRefusal = OnRefusal::ReportCrash);
bool ApplyPlayerAndRun(const engine::BuyEquipmentResponse& response, PlayerDataController& playerData);

}  // namespace client
