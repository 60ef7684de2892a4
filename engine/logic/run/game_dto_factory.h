// Describes a run to the client without changing it. The task fails for a run whose stage is missing in content. If a
// service fails to add its part, that is logged and the part is left out.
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

  // Returns nothing if the context has no run. Services may add their parts asynchronously, and the run is read after
  // that, so the caller must keep the context until the task has ended.
  platform::Task<platform::Ref<const GameDTO>> Create(const IGameContext& context) const;

 private:
  InGameRvDataDTO CreateRvData(const IGameContext& context) const;

  GameSignalController& _signalController;
  const GameMetadataController& _metadataController;
  const RemoveEntityController& _removeEntityController;
  const RerollPickerController& _rerollPickerController;
};

}  // namespace engine
