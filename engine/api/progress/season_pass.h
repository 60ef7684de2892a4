// A player who has unlocked the season pass always has a current season. The first request after its end closes the
// season and starts the next one at that moment. Unclaimed rewards, and the gems for the remaining currency, then wait
// in a notification.
#pragma once

#include "engine/api/game_api.h"
#include "engine/contracts/signals.h"
#include "engine/foundations/signals.h"

namespace engine {

class GameMetadataController;
class SeasonPassMetadata;
struct SeasonPassData;

class SeasonPassController final : public Receives<CommandReceivedSignal, CommandHandledSignal, StageCompletedSignal> {
 public:
  SeasonPassController(IGameContainer& container, const GameMetadataController& content, IDebug& debug)
      : _container(container), _content(content), _debug(debug) {}

  // The client has already handled the purchase.
  platform::Ref<BaseNonGameResponse> BuySeasonPass(Player& player, const BuySeasonPassRequest& request);
  platform::Ref<ClaimSeasonPassMilestoneRewardResponse> ClaimSeasonPassMilestoneReward(
      Player& player, const ClaimSeasonPassMilestoneRewardRequest& request);

  // Adapts the save if content has changed the season's milestones.
  void OnSignalReceived(const CommandReceivedSignal& signal) override;
  void OnSignalReceived(const CommandHandledSignal& signal) override;
  void OnSignalReceived(const StageCompletedSignal& signal) override;

 private:
  // Throws for a season that is missing in content.
  const SeasonPassMetadata& SeasonOf(const SeasonPassData& pass) const;
  void TryStartNewSeasonPass(Player& player);
  void StartNewSeasonPassData(Player& player, std::int32_t seasonsCompleted);
  void TryToProgressSeasonPass(SeasonPassData& pass) const;
  void ReportEndOfSeason(const SeasonPassData& pass, platform::DateTime end);
  platform::Ref<SeasonPassEndedNotification> CreateSeasonPassEndedNotification(Player& player);

  IGameContainer& _container;
  const GameMetadataController& _content;
  IDebug& _debug;
};

}  // namespace engine
