// The interface of relic pickers for the services between runs.
#pragma once

namespace engine {

class IGameContext;

class IRelicPickService {
 public:
  virtual ~IRelicPickService() = default;

  // Queues a picker for each slot of that kind that was left empty before, if the player now owns enough relics for it.
  virtual void TryAddMissingRelicPickerInputState(const IGameContext& context, bool isHeroSpecific) = 0;
};

}  // namespace engine
