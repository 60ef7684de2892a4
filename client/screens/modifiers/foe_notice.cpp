#include "client/screens/modifiers/foe_notice.h"

#include "client/infra/content/assets/entity_assets.h"
#include "client/infra/content/resource_provider.h"
#include "client/integration/mirrors/game_data.h"
#include "client/run/special_stages/foes.h"
#include "client/ui/descriptions/description_parser.h"
#include "client/ui/text/terms/term.h"
#include "client/ui/text/text.h"
#include "platform/scene/component_type.h"
#include "platform/text/format.h"
#include "platform/ui/image.h"

namespace client {

using namespace platform;

namespace {

constexpr Term ComesAlong{"Stage/Comes Along"};
constexpr Term WaitsSoon{"Stage/Waits Soon"};

}  // namespace

void FoeNotice::Describe(Description<FoeNotice>& type) {
  type.Members<&FoeNotice::_picture, &FoeNotice::_name, &FoeNotice::_rule>();
}

void FoeNotice::Inject(const VarnholdResourceProvider& resourceProvider, const GameDataController& gameData,
                       const Foes& foes, DescriptionParser& parser) {
  _resourceProvider = resourceProvider;
  _gameData = gameData;
  _foes = foes;
  _parser = parser;
}

std::string FoeNotice::PictureOf(const SymbolAsset& foe) const {
  return _parser->ParseDescription(Format("<#{0}>", foe.Id().ToString()));
}

void FoeNotice::Show(std::int32_t stageIndex, bool isNext) {
  const Foes::Curse leader = _foes->LeaderOf(stageIndex), boss = _foes->BossAhead();
  GetNode().SetActive(static_cast<bool>(leader));
  if (!leader) return;
  std::string others;
  for (const auto& [id, count] : _foes->Of(stageIndex)) {
    if (id != leader->Id()) others += PictureOf(*_resourceProvider->GetSymbol(id)) + TimesOver(count);
  }
  const std::string name = leader->Name() + TimesOver(_foes->Of(stageIndex).begin()->second);
  _name->SetParams(name, stageIndex + 1);
  if (isNext) _name->ReplaceTemplate(name);  // that stage's number stands with its toll
  _picture->SetPicture(leader->Sprite());
  std::string text = _foes->GistOf(*leader);
  if (const std::string help = _foes->HelpAgainst(*leader); !help.empty()) text += "\n" + help;
  if (!others.empty()) text += "\n" + ComesAlong(others);
  // Where all who wait are shown, his own picture tells of him.
  if (isNext && boss && boss != leader)
    text += "\n" + WaitsSoon(PictureOf(*boss) + "\u00a0" + boss->Name(), _gameData->WorldStagesCount());
  _rule->SetText(text);
}

}  // namespace client
