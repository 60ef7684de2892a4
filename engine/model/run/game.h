// One run: stage after stage, spin after spin, with one hero in one world. Everything it consists of is a member, so a
// run is one value that can be saved, read back and copied, and no record is ever shared between two runs.
#pragma once

#include <cstdint>
#include <optional>

#include "engine/model/primitives/vector2.h"
#include "engine/model/run/inventory.h"
#include "platform/guid.h"
#include "platform/ref.h"

namespace engine {

struct GameStageData {
  std::int32_t StageMetaDataIndex = 0;  // in the world's list of stages
  std::int64_t Balance = 0;             // coins gathered in this stage
  std::int32_t RemainingStageSpins = 0;
  std::int32_t CurrentStageSpinNumber = 0;
  bool IsCurrentBestStageNumber = false;

  static void Describe(platform::Description<GameStageData>& type);
};

class Game final : public platform::Object {
 public:
  platform::Guid RunId = platform::Guid::New();
  platform::Guid WorldId;
  SimpleVector2Int BoardSize;  // of the board that the next spin fills
  engine::Inventory Inventory;
  GameStageData StageData;

  static void Describe(platform::Description<Game>& type);
};

}  // namespace engine
