// If a player owns too few relics, some relic slots of a run stay empty. When the player gets a relic, this service
// adds the missing pickers to the stored runs.
#pragma once

#include "engine/contracts/signals.h"
#include "engine/foundations/signals.h"

namespace engine {

class GameMetadataController;
class IGameDataAccess;
class IRelicPickService;

class RelicPickerInGamePickerCatchUpDispatcher final : public Receives<NewRewardWasAddedSignal> {
 public:
  RelicPickerInGamePickerCatchUpDispatcher(const GameMetadataController& content, IGameDataAccess& store,
                                           IRelicPickService& relicPicks)
      : _content(content), _store(store), _relicPicks(relicPicks) {}

  void OnSignalReceived(const NewRewardWasAddedSignal& signal) override;

 private:
  void AddPermaItemPickerToGame(const IGameContext& context, const platform::Ref<Game>& game, bool isHeroSpecific);

  const GameMetadataController& _content;
  IGameDataAccess& _store;
  IRelicPickService& _relicPicks;
};

}  // namespace engine
