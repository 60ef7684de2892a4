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

std::string TimesOver(std::int32_t count) { return count > 1 ? Format("\u00a0×{0}", count) : ""; }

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
  const auto foes = _foes->Of(stageIndex);
  std::string others;
  for (const auto& [id, count] : foes) {
    const SymbolAsset& foe = *_resourceProvider->GetSymbol(id);
    if (id != leader->Id()) {
      others += (others.empty() ? "" : ", ") + PictureOf(foe) + "\u00a0" + foe.Name() + TimesOver(count);
      // A boss's company has been met on the way.
      if (foes.Count() == 2) others += ": " + _foes->TellOf(foe);
      continue;
    }
    const std::string name = foe.Name() + TimesOver(count);
    _name->SetParams(name, stageIndex + 1);
    if (isNext) _name->ReplaceTemplate(name);  // that stage's number stands with its toll
  }
  _picture->SetPicture(leader->Sprite());
  std::string text = _foes->TellOf(*leader);
  if (!others.empty()) text += "\n" + ComesAlong(others);
  if (boss && boss != leader)
    text += "\n" + WaitsSoon(PictureOf(*boss) + "\u00a0" + boss->Name(), _gameData->WorldStagesCount());
  _rule->SetText(text);
}

}  // namespace client
