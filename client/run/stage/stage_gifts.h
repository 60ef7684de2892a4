// What a stage has brought for the next one: a larger board, and then rewards, which fly to their places. It is told as
// that begins, while the player may already spin.
#pragma once

#include "client/integration/rewards/client_rewards.h"
#include "platform/async/task.h"
#include "platform/scene/component.h"

namespace platform {
class Animator;
}

namespace client {

class CurrencyUses;
class GameDataController;
class RewardRow;
class VxTextTemplate;
struct StageCompletedData;

class StageGifts final : public platform::Component {
 public:
  void Inject(const GameDataController& gameData, const CurrencyUses& currencyUses);

  platform::Task<> HandOver(const StageCompletedData& completed);

  static void Describe(platform::Description<StageGifts>& type);

 private:
  // Without what the celebration has shown already.
  ClientRewards Of(const StageCompletedData& completed) const;

  platform::Weak<platform::Animator> _looks;
  platform::Weak<VxTextTemplate> _growth;  // takes the board's new size
  platform::Weak<RewardRow> _gifts;
  float _secondsOfGrowth = 1.7f;  // as its animation lasts
  float _secondsToSee = 1.2f;

  platform::Ptr<const GameDataController> _gameData;
  platform::Ptr<const CurrencyUses> _currencyUses;
};

}  // namespace client
