// Adds rewards to the player's save, each by the rule for its kind. Sums that are too large stay at their limit.
#pragma once

#include "engine/contracts/rewards.h"

namespace engine {

class GameMetadataController;
class GameSignalController;
class IDebug;
class IEntityPickInputStateFactory;
class ITimeUtils;
class Player;

// Keeps references to everything it is constructed with, so those objects must outlive it.
class RewardLogicController final : public IRewardLogicController {
 public:
  RewardLogicController(const IEntityPickInputStateFactory& pickers, IDebug& debug, const ITimeUtils& time,
                        const GameMetadataController& content, GameSignalController& signals)
      : _pickers(pickers), _debug(debug), _time(time), _content(content), _signals(signals) {}

  // The context must have a player. A run is needed only for entity picks and for multiplying;
  // without one, `shouldMultiply` has no effect.
  void GiveRewardsToPlayer(const IGameContext& context, const ConcreteRewards& rewards, bool shouldMultiply) override;

 private:
  void GiveReward(const IGameContext& context, const IConcreteRewardData& reward);
  void QueuePicker(const IGameContext& context, const IConcreteRewardData& reward);
  void GiveChests(Player& player, const IConcreteRewardData& reward);
  void GiveRelic(Player& player, const IConcreteRewardData& reward);
  // The balance has 32 bits but the amount has 64, so the sum is saturated. Without a season pass
  // the amount is lost.
  void GiveSeasonPassCurrency(Player& player, std::int64_t amount);
  void ExtendBooster(Player& player, const IConcreteRewardData& reward);
  void FillPiggyBank(Player& player, std::int64_t amount);
  // `areRemoved` is the flag in the player's save and is set through the reference. `name` is used
  // only in the log.
  void RemoveAds(bool& areRemoved, std::string_view name);
  // Doesn't stop the caller's loop, so later rewards are still given.
  void LogError(std::string_view message);

  const IEntityPickInputStateFactory& _pickers;
  IDebug& _debug;
  const ITimeUtils& _time;
  const GameMetadataController& _content;
  GameSignalController& _signals;
};

}  // namespace engine
