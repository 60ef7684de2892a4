// Keeps the player's quest slots filled. The slots appear at the end of the request that unlocks them. After that,
// before every request, each claimed quest that was completed long enough ago is replaced by one that the player has
// completed least often.
#pragma once

#include "engine/contracts/signals.h"
#include "engine/foundations/signals.h"
#include "engine/model/player/quests.h"

namespace engine {

class BaseQuestMetadata;
class ContentLockerHandler;
class GameContextProvider;
class GameMetadataController;
class INotificationService;
class IRandomProvider;

class QuestService final : public Receives<CommandReceivedSignal, CommandHandledSignal> {
 public:
  using ForcedQuests = platform::OrderedMap<platform::Guid, QuestDifficultyType>;

  // A small tolerance for different clocks, so that the client gets the new quest when its countdown ends.
  static constexpr double TimeBufferInSeconds = 2;

  QuestService(const GameMetadataController& content, IDebug& debug, const ITimeUtils& time,
               const GameContextProvider& contexts, IRandomProvider& random, INotificationService& notifications,
               const ContentLockerHandler& lockers)
      : _content(content),
        _debug(debug),
        _time(time),
        _contexts(contexts),
        _random(random),
        _notifications(notifications),
        _lockers(lockers) {}

  // The first free slots get the quests in `forceIds`. Throws if there is no quest for a slot; the slots before it stay
  // filled.
  void TryRefreshQuests(Player& player, const ForcedQuests& forceIds = {});

  void OnSignalReceived(const CommandReceivedSignal& signal) override;
  void OnSignalReceived(const CommandHandledSignal& signal) override;

 private:
  // The remaining work of one refresh.
  struct Vacancies {
    std::vector<platform::Guid> Slots;
    platform::OrderedMap<QuestDifficultyType, std::int32_t> DifficultiesToFill;
    platform::OrderedSet<platform::Guid> SelectedQuests;  // these must not be used again
  };

  Vacancies FindVacancies(const QuestsPlayerData& quests) const;
  void TryRefreshQuest(Player& player, const platform::Guid& oldQuestId, Vacancies& vacancies);
  platform::Ptr<const BaseQuestMetadata> DrawQuest(Player& player, QuestDifficultyType difficulty,
                                                   const Vacancies& vacancies);
  void ForceQuestId(Player& player, const platform::Guid& questIdToReplace, const platform::Guid& newQuestId,
                    QuestDifficultyType difficulty);

  const GameMetadataController& _content;
  IDebug& _debug;
  const ITimeUtils& _time;
  const GameContextProvider& _contexts;
  IRandomProvider& _random;
  INotificationService& _notifications;
  const ContentLockerHandler& _lockers;
};

}  // namespace engine
