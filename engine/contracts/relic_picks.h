// What the game between runs asks of relic pickers.
#pragma once

namespace engine {

class IGameContext;

class IRelicPickService {
 public:
  virtual ~IRelicPickService() = default;

  // Queues a picker for every slot of that kind that the run has passed unfilled and that the player now owns enough
  // relics for.
  virtual void TryAddMissingRelicPickerInputState(const IGameContext& context, bool isHeroSpecific) = 0;
};

}  // namespace engine
