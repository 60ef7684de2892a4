// Handles what follows a completed stage. Every end event is a question to the player, so it is queued as an input
// state.
#pragma once

#include "platform/core/ref.h"

namespace engine {

class EntityPickEventMetadata;
class EntityPickInputStateFactory;
class EntityPickStageEndController;
class GameMetadataController;
class IDebug;
class IGameContext;
class InGameShopService;
class QuestionMarkEventService;
class ReplaceSymbolsStageEndEventMetadata;

// The picker that is offered when there are no symbols to replace.
platform::Ref<const EntityPickEventMetadata> BuildFallbackPicker(const IGameContext& context,
                                                                 const ReplaceSymbolsStageEndEventMetadata& metadata);

class ReplaceSymbolsService {
 public:
  explicit ReplaceSymbolsService(EntityPickInputStateFactory& pickerFactory) : _pickerFactory(pickerFactory) {}

  // Queues the choice of symbols to replace or, if too few qualify, the event's fallback picker.
  void TryEnqueueReplaceSymbolsInputState(const IGameContext& context,
                                          const ReplaceSymbolsStageEndEventMetadata& metadata);

 private:
  EntityPickInputStateFactory& _pickerFactory;
};

class StageEndEventController {
 public:
  StageEndEventController(const GameMetadataController& content, IDebug& debug, InGameShopService& shopService,
                          QuestionMarkEventService& questionMarkService,
                          EntityPickStageEndController& entityPickController,
                          ReplaceSymbolsService& replaceSymbolsService)
      : _content(content),
        _debug(debug),
        _shopService(shopService),
        _questionMarkService(questionMarkService),
        _entityPickController(entityPickController),
        _replaceSymbolsService(replaceSymbolsService) {}

  // Call it after the stage has been counted as completed. An unknown end event is logged, and the run goes on without
  // it.
  void HandleStageEnd(const IGameContext& context);

 private:
  const GameMetadataController& _content;
  IDebug& _debug;
  InGameShopService& _shopService;
  QuestionMarkEventService& _questionMarkService;
  EntityPickStageEndController& _entityPickController;
  ReplaceSymbolsService& _replaceSymbolsService;
};

}  // namespace engine
