// Relics that come to the player unasked: nobody should pay for one of them, or look for it in chests.
#pragma once

#include <string>

#include "platform/core/guid.h"

namespace client {

class DailyBonusClientModel;
class PlayerDataController;
class UnlockProgressionRepository;
class VarnholdResourceProvider;

class ComingRelics {
 public:
  ComingRelics(const UnlockProgressionRepository& levels, const DailyBonusClientModel& gifts,
               PlayerDataController& playerData, const VarnholdResourceProvider& resources)
      : _levels(levels), _gifts(gifts), _playerData(playerData), _resources(resources) {}

  // A sentence, or nothing.
  std::string WhoBrings(const platform::Guid& relic) const;

 private:
  bool IsAmongTheNextGifts(const platform::Guid& relic) const;

  const UnlockProgressionRepository& _levels;
  const DailyBonusClientModel& _gifts;
  PlayerDataController& _playerData;
  const VarnholdResourceProvider& _resources;
};

}  // namespace client
