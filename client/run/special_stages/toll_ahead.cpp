#include "client/run/special_stages/toll_ahead.h"

#include "client/contracts/run/board_surroundings.h"
#include "client/infra/content/assets/entity_assets.h"
#include "client/integration/mirrors/game_data.h"
#include "client/run/special_stages/foes.h"
#include "client/run/special_stages/special_stage_context.h"
#include "client/ui/text/text.h"
#include "engine/api/forecast.h"
#include "platform/scene/component_type.h"
#include "platform/text/format.h"
#include "platform/ui/image.h"
#include "platform/ui/label.h"

namespace client {

using namespace platform;

void TollAhead::Describe(Description<TollAhead>& type) {
  type.Members<&TollAhead::_toll, &TollAhead::_largerBoard, &TollAhead::_foe, &TollAhead::_foePicture,
               &TollAhead::_foeName>()
      .Tagged(Operation::Of<&TollAhead::TellOfTheFoe>());
}

void TollAhead::Inject(GameDataController& gameData, const SpecialStageContext& specialStages, const Foes& foes,
                       Ptr<IBoardInformation> information) {
  _gameData = gameData;
  _specialStages = specialStages;
  _foes = foes;
  _information = information;
}

void TollAhead::Start() {
  // An answer may change the toll.
  _gameData->LastGameDto().Subscribe([this](const auto&) { Sync(); }).AddTo(UntilDestroyed());
}

void TollAhead::Sync() const {
  GetNode().SetActive(_gameData->IsBetweenStages());
  if (!_gameData->IsBetweenStages()) return;

  const std::int32_t stage = _gameData->StagesCompleted();
  const auto [coins, spins] = _specialStages->GetToll(stage);
  const std::string ofAll = _gameData->IsInTournament() ? Format(" / {0}", _gameData->WorldStagesCount()) : "";
  _toll->SetParams(stage + 1, ofAll, coins, spins);
  const engine::SimpleVector2Int board = _specialStages->GetNextBoard();
  _largerBoard->GetNode().SetActive(board != _gameData->BoardSize().Value());
  _largerBoard->SetParams(board.x, board.y);
  const Foes::Curse foe = _foes->LeaderOf(stage);
  _foe->SetActive(static_cast<bool>(foe));
  if (!foe) return;
  _foePicture->SetPicture(foe->Sprite());
  _foeName->SetText(foe->Name());
}

void TollAhead::TellOfTheFoe() {
  const std::int32_t stage = _gameData->StagesCompleted();
  if (_information) _information->ShowKindOfSymbol(_foes->LeaderOf(stage)->Id()).Forget();
}

}  // namespace client
