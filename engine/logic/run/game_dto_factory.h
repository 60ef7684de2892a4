// Describes a run to the client. It changes nothing in the run. The task fails for a run whose stage content doesn't
// have; a service that fails to give its enrichment is logged and left out.
#pragma once

#include "platform/async/task.h"
#include "platform/core/ref.h"

namespace engine {

class GameMetadataController;
class GameSignalController;
class IGameContext;
class RemoveEntityController;
class RerollPickerController;
struct GameDTO;
struct InGameRvDataDTO;

class GameDtoFactory {
 public:
  GameDtoFactory(GameSignalController& signalController, const GameMetadataController& metadataController,
                 const RemoveEntityController& removeEntityController,
                 const RerollPickerController& rerollPickerController)
      : _signalController(signalController),
        _metadataController(metadataController),
        _removeEntityController(removeEntityController),
        _rerollPickerController(rerollPickerController) {}

  // Absent for a context without a run. Enrichments may take their time, and the run is read when they have come: the
  // caller keeps the context until the task has ended.
  platform::Task<platform::Ref<const GameDTO>> Create(const IGameContext& context) const;

 private:
  InGameRvDataDTO CreateRvData(const IGameContext& context) const;

  GameSignalController& _signalController;
  const GameMetadataController& _metadataController;
  const RemoveEntityController& _removeEntityController;
  const RerollPickerController& _rerollPickerController;
};

}  // namespace engine
