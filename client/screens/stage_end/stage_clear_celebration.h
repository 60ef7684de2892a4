// What a stage has cost and brought, at the head of the page that follows it. It turns the spins that were left into
// the shop's currency, and flies all that the stage has brought to its counters. It moves only shown values: the engine
// has paid already.
#pragma once

#include <cstdint>
#include <functional>
#include <optional>
#include <string>
#include <vector>

#include "client/ui/rewards/reward_item_display.h"

namespace platform {
class Localize;
}  // namespace platform

namespace client {

class AlreadyLocalizedVxText;
class CurrencyUses;
class GameDataController;
class IDelayedHeroLevelUpCoordinator;
class NewLevel;
class PlayerDataController;
class RunDiary;
class SpinContext;
struct StageCompletedData;
class WaysideChests;

class StageClearCelebration final : public platform::Component {
 public:
  void Inject(const VarnholdResourceProvider& resourceProvider, GameDataController& gameData,
              PlayerDataController& playerData, RunDiary& diary, const WaysideChests& waysideChests,
              IDelayedHeroLevelUpCoordinator& levelUps, const SpinContext& spins, const CurrencyUses& currencyUses);

  void Show(const StageCompletedData& data);
  // By how many spins, or else coins, the toll was outdone.
  std::string Surplus() const;
  // Then comes a new level, if the stage has brought one and this page hasn't told of it. Ends when the page is left;
  // whoever does so doesn't wait.
  platform::Task<> PayOut(std::function<void()> releasePlayerLevel, platform::Task<> left);

  static void Describe(platform::Description<StageClearCelebration>& type);

 private:
  std::int64_t SpinsToSpare() const;
  std::int64_t PayForSpins(std::int64_t spins) const;
  std::string Title() const;  // a term
  // The most important first: there isn't room for all.
  std::vector<std::string> Remarks(const StageCompletedData& data) const;
  void ShowTexts(const StageCompletedData& data);
  void ShowRewards(const StageCompletedData& data);
  std::optional<ClientRewardData> UntoldFlorins() const;
  platform::Task<> CountSpinsToSpare(platform::Task<> left);
  static platform::Task<> Fly(RewardItemDisplay& tile);

  platform::Weak<platform::Localize> _title;
  platform::Weak<VxTextTemplate> _tournamentWorldText;  // takes stage
  platform::Weak<platform::Node> _payment;
  platform::Weak<VxTextTemplate> _paymentText;  // takes balance, cost
  std::vector<platform::Weak<AlreadyLocalizedVxText>> _remarks;
  platform::Weak<platform::Node> _lastSpin;
  platform::Weak<platform::Node> _gains;
  platform::Weak<RewardItemDisplay> _toKeep;  // beyond the run
  platform::Weak<RewardItemDisplay> _marks;
  platform::Weak<VxTextTemplate> _starsAhead;  // takes the stage that brings the next ones
  platform::Weak<platform::Node> _spinCount;   // rises from the marks for each spin
  platform::Weak<VxTextTemplate> _spinAmountText;
  platform::Weak<NewLevel> _newLevel;
  bool _tellsNewLevel = false;
  float _delayBeforeRewards = 1;
  float _relativeAnimationBetweenTexts = 1;  // the whole count-down
  float _mrstExitTime = 0.15f;

  platform::Ptr<const VarnholdResourceProvider> _resourceProvider;
  platform::Ptr<GameDataController> _gameData;
  platform::Ptr<PlayerDataController> _playerData;
  platform::Ptr<RunDiary> _diary;
  platform::Ptr<const WaysideChests> _waysideChests;
  platform::Ptr<const SpinContext> _spins;
  platform::Ptr<const CurrencyUses> _currencyUses;
  platform::Ptr<IDelayedHeroLevelUpCoordinator> _delayedHeroLevelUpCoordinator;
};

}  // namespace client
