/*
 * Shows the curses of the next spin as a row of pictures and opens the details of the first on a
 * tap. Inject() must come before Start(), which subscribes to the game's state; from then on each
 * update rebuilds the text and decides afresh whether the node is visible.
 */
#include "client/run/special_stages/foes_ahead.h"

#include "client/contracts/run/board_surroundings.h"
#include "client/integration/mirrors/game_data.h"
#include "client/run/special_stages/foes.h"
#include "client/ui/descriptions/description_parser.h"
#include "platform/scene/component_type.h"
#include "platform/text/format.h"
#include "platform/ui/label.h"

namespace client {

using namespace platform;

void FoesAhead::Describe(Description<FoesAhead>& type) {
  type.Members<&FoesAhead::_pictures>().Tagged(Operation::Of<&FoesAhead::TellOfThem>());
}

void FoesAhead::Inject(GameDataController& gameData, const Foes& foes, DescriptionParser& parser,
                       Ptr<IBoardInformation> information) {
  _gameData = gameData;
  _foes = foes;
  _parser = parser;
  _information = information;
}

void FoesAhead::Start() {
  _gameData->LastGameDto().Subscribe([this](const auto&) { Sync(); }).AddTo(UntilDestroyed());
}

void FoesAhead::Sync() const {
  std::string pictures;
  for (const auto& [id, count] : _foes->Present()) {
    // Two of a kind become one tag followed by "×2"; the parser turns the tags into what the label
    // shows.
    pictures += Format(" <#{0}>{1}", id.ToString(), TimesOver(count));
  }
  // They leave with the stage, and so before the next spin once its toll is paid.
  const bool isPaid = _gameData->StageCurrency().Data().Value() >= _gameData->StageCost().Data().Value();
  GetNode().SetActive(!pictures.empty() && !isPaid && !_gameData->IsBetweenStages());
  _pictures->SetText(_parser->ParseDescription(pictures));
}

void FoesAhead::TellOfThem() {
  // Needs at least one curse present, which is why Sync() hides the node when there is none. The
  // information may be absent, and then a tap does nothing.
  if (_information) _information->ShowKindOfSymbol(_foes->Present().begin()->first).Forget();
}

}  // namespace client
