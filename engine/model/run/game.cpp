#include "engine/model/run/game.h"

#include "platform/description.h"

namespace engine {

void GameStageData::Describe(platform::Description<GameStageData>& type) {
  type.Named("Varnhold.Core.Data.Game.GameStageData", "Varnhold.Core.Data")
      .Member<&GameStageData::StageMetaDataIndex>("StageMetaDataIndex")
      .Member<&GameStageData::Balance>("Balance")
      .Member<&GameStageData::RemainingStageSpins>("RemainingStageSpins")
      .Member<&GameStageData::CurrentStageSpinNumber>("CurrentStageSpinNumber")
      .Member<&GameStageData::IsCurrentBestStageNumber>("IsCurrentBestStageNumber");
}

void Game::Describe(platform::Description<Game>& type) {
  type.Named("Varnhold.Core.Data.Game.Game", "Varnhold.Core.Data")
      .Member<&Game::RunId>("RunId")
      .Member<&Game::WorldId>("WorldId")
      .Member<&Game::BoardSize>("BoardSize")
      .Member<&Game::Inventory>("Inventory")
      .Member<&Game::StageData>("StageData");
}

}  // namespace engine
