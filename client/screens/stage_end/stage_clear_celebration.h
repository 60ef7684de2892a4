// The scroll that opens a stage's end. It turns the spins that were left into the shop's currency, tells of a new
// level, and flies all that the stage has brought to its counters. It moves only shown values: the engine has paid
// already.
#pragma once

#include <cstdint>
#include <functional>

#include "client/contracts/screens/unlock_sequence.h"
#include "client/screens/mid_run_shop/state_handler.h"
#include "client/ui/rewards/reward_row.h"
#include "client/utils/data/json_pref_fields.h"

namespace platform {
class Label;
class Localize;
}  // namespace platform

namespace client {

class AlreadyLocalizedVxText;
class BossNotice;
class GameDataController;
class IDelayedHeroLevelUpCoordinator;
class LevelNews;
class RunDiary;
class ScenesController;
class SpecialStageContext;
class SpinContext;
class UiFader;
struct HeroLevelUpProgressModel;
struct StageCompletedData;

class StageClearCelebration final : public platform::Component {
 public:
  void Inject(const VarnholdResourceProvider& resourceProvider, GameDataController& gameData,
              const SpinContext& spinContext, RunDiary& diary, IDelayedHeroLevelUpCoordinator& levelUps,
              const SpecialStageContext& specialStages, ScenesController& scenes);

  // A tap ends it. Where the reels spin by themselves, it goes on by itself, too.
  platform::Task<> ShowUntilRead(const StageCompletedData& data, bool isAuto);
  // Rolls up while the rewards are on their way. Ends when they have arrived.
  platform::Task<> PayOut(std::function<void()> releasePlayerLevel);

  static void Describe(platform::Description<StageClearCelebration>& type);

 private:
  std::int64_t SpinsToSpare() const;
  std::int64_t PayForSpins(std::int64_t spins) const;
  std::string Title() const;  // a term
  void ShowTexts(const StageCompletedData& data);
  void ShowPayment();
  std::string RemarkOnPayment(std::int64_t balance, std::int64_t cost) const;
  void ShowRewards(const StageCompletedData& data, bool tellsStars);
  platform::Task<> WaitForTapOnThePage() const;
  platform::Task<> ShowNewLevel(HeroLevelUpProgressModel& levelUp);
  platform::Task<> ShowGainFromRemainingSpins(platform::Task<> tapped);
  platform::Task<> FlyRewards();
  platform::Task<> Fly(platform::Weak<RewardItemDisplay> tile);

  platform::Weak<UiFader> _fader;
  platform::Weak<platform::Node> _continueButton;  // a tap elsewhere does too
  platform::Weak<platform::Localize> _title;
  platform::Weak<platform::Animator> _hoard;            // Stage is the number of those that are paid
  platform::Weak<VxTextTemplate> _regularWorldText;     // takes stage, world, how many stages
  platform::Weak<VxTextTemplate> _tournamentWorldText;  // takes stage
  platform::Weak<platform::Node> _payment;
  platform::Weak<VxTextTemplate> _paymentText;  // takes balance, cost
  platform::Weak<AlreadyLocalizedVxText> _remark;
  platform::Weak<platform::Node> _newLevel;
  platform::Weak<platform::Label> _levelText;
  platform::Weak<LevelNews> _levelNews;
  platform::Weak<platform::Node> _rewardsArea;
  platform::Weak<VxTextTemplate> _starsAheadText;  // takes the first stage that has experience to give
  platform::Weak<RewardRow> _rewards;
  platform::Weak<BossNotice> _boss;          // while there is time to prepare
  platform::Weak<RewardItemDisplay> _marks;  // none without spins to spare, which it counts in
  std::int64_t _marksBeforeSpins = 0;
  UnlockEntitiesAndFeaturesSequenceModel _moreNews;  // of the new level, each with a page of its own
  platform::Weak<platform::Node> _spinCount;         // rises from the tile for each spin
  platform::Weak<VxTextTemplate> _spinAmountText;
  float _delayBeforeRewards = 1;
  float _relativeAnimationBetweenTexts = 1;  // the whole count-down
  float _mrstExitTime = 0.15f;
  float _secondsToRead = 2.5f;

  BooleanPlayerPrefField _hasYetToSeeTheStall{MidRunShopStateHandler::IsFirstTimeKey, [] { return true; }};
  platform::Ptr<const VarnholdResourceProvider> _resourceProvider;
  platform::Ptr<GameDataController> _gameData;
  platform::Ptr<const SpinContext> _spinContext;
  platform::Ptr<RunDiary> _diary;
  platform::Ptr<IDelayedHeroLevelUpCoordinator> _delayedHeroLevelUpCoordinator;
  platform::Ptr<const SpecialStageContext> _specialStages;
  platform::Ptr<ScenesController> _scenes;
};

}  // namespace client
