// The costs and rewards of a completed stage, at the top of the page after it. It converts unused spins into marks,
// lets the marks and the experience fly to their counters, and then allows a level-up to be shown. It changes only
// shown values, because the engine has paid already.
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
  struct Needs {
    const VarnholdResourceProvider& Resources;
    GameDataController& GameData;
    IDelayedHeroLevelUpCoordinator& LevelUps;
  };
  void Inject(const Needs& needs) { _needs = needs; }

  void Show(const StageCompletedData& data);
  // Ends when everything has arrived and a level-up has been shown.
  platform::Task<> PayOut(std::function<void()> releasePlayerLevel);

  static void Describe(platform::Description<StageClearCelebration>& type);

 private:
  std::int64_t SpinsToSpare() const;
  std::int64_t PayForSpins(std::int64_t spins) const;
  void ShowTexts(const StageCompletedData& data);
  void ShowRewards(const StageCompletedData& data);
  platform::Task<> ShowGainFromRemainingSpins();
  static platform::Task<> Fly(RewardItemDisplay& tile);

  platform::Weak<VxTextTemplate> _regularWorldText;     // takes the stage and the world
  platform::Weak<VxTextTemplate> _tournamentWorldText;  // takes the stage
  platform::Weak<platform::Node> _payment;
  platform::Weak<VxTextTemplate> _paymentText;  // takes the balance and the toll
  platform::Weak<platform::Node> _gains;
  platform::Weak<RewardItemDisplay> _experience;
  platform::Weak<RewardItemDisplay> _marks;
  platform::Weak<platform::Node> _spinCount;  // flies to the marks for each unused spin
  platform::Weak<VxTextTemplate> _spinAmountText;
  float _delayBeforeRewards = 1;
  float _relativeAnimationBetweenTexts = 1;  // seconds for counting all of them down
  float _mrstExitTime = 0.15f;

  platform::Late<Needs> _needs;
};

}  // namespace client
