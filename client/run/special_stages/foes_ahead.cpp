#include "client/run/special_stages/foes_ahead.h"

#include "client/integration/mirrors/game_data.h"
#include "client/run/special_stages/special_stage_context.h"
#include "client/ui/descriptions/description_parser.h"
#include "platform/scene/component_type.h"
#include "platform/text/format.h"
#include "platform/ui/label.h"

namespace client {

using namespace platform;

void FoesAhead::Describe(Description<FoesAhead>& type) { type.Members<&FoesAhead::_foes>(); }

void FoesAhead::Inject(GameDataController& gameData, const SpecialStageContext& specialStages,
                       DescriptionParser& parser) {
  _gameData = gameData;
  _specialStages = specialStages;
  _parser = parser;
}

void FoesAhead::Start() {
  _gameData->LastGameDto().Subscribe([this](const auto&) { Sync(); }).AddTo(UntilDestroyed());
}

void FoesAhead::Sync() const {
  std::string foes;
  for (const auto& [id, count] : _specialStages->GetPresentCurses()) {
    foes += Format(count > 1 ? " <#{0}>\u00a0×{1}" : " <#{0}>", id.ToString(), count);
  }
  GetNode().SetActive(!foes.empty() && !_gameData->IsBetweenStages());
  _foes->SetText(_parser->ParseDescription(foes));
}

}  // namespace client
