// What a stage has cost and brought, at the head of the page that follows it. It turns the spins that were left into
// the shop's currency, flies that and the experience to their counters, and lets a level-up be shown. It moves only
// shown values: the engine has paid already.
#pragma once

#include <cstdint>
#include <functional>

#include "client/ui/rewards/reward_item_display.h"

namespace client {

class GameDataController;
class IDelayedHeroLevelUpCoordinator;
struct StageCompletedData;

class StageClearCelebration final : public platform::Component {
 public:
  void Inject(const VarnholdResourceProvider& resourceProvider, GameDataController& gameData,
              IDelayedHeroLevelUpCoordinator& levelUps);

  void Show(const StageCompletedData& data);
  // Ends when all has landed, and a level-up has been seen.
  platform::Task<> PayOut(std::function<void()> releasePlayerLevel);

  static void Describe(platform::Description<StageClearCelebration>& type);

 private:
  std::int64_t SpinsToSpare() const;
  std::int64_t PayForSpins(std::int64_t spins) const;
  void ShowTexts(const StageCompletedData& data);
  void ShowRewards(const StageCompletedData& data);
  platform::Task<> ShowGainFromRemainingSpins();
  static platform::Task<> Fly(RewardItemDisplay& tile);

  platform::Weak<VxTextTemplate> _regularWorldText;     // takes stage, world
  platform::Weak<VxTextTemplate> _tournamentWorldText;  // takes stage
  platform::Weak<platform::Node> _payment;
  platform::Weak<VxTextTemplate> _paymentText;  // takes balance, cost
  platform::Weak<platform::Node> _gains;
  platform::Weak<RewardItemDisplay> _experience;
  platform::Weak<RewardItemDisplay> _marks;
  platform::Weak<platform::Node> _spinCount;  // joins the marks for each spin
  platform::Weak<VxTextTemplate> _spinAmountText;
  float _delayBeforeRewards = 1;
  float _relativeAnimationBetweenTexts = 1;  // the whole count-down
  float _mrstExitTime = 0.15f;

  platform::Ptr<const VarnholdResourceProvider> _resourceProvider;
  platform::Ptr<GameDataController> _gameData;
  platform::Ptr<IDelayedHeroLevelUpCoordinator> _delayedHeroLevelUpCoordinator;
};

}  // namespace client
