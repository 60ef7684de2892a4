#include "client/screens/modifiers/foe_notice.h"

#include "client/contracts/run/board_surroundings.h"
#include "client/infra/content/assets/entity_assets.h"
#include "client/infra/content/resource_provider.h"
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
constexpr Term ThenTheBoss{"Stage/Then The Boss"};

std::string TimesOver(std::int32_t count) { return count > 1 ? Format("\u00a0×{0}", count) : ""; }

}  // namespace

void FoeNotice::Describe(Description<FoeNotice>& type) {
  type.Members<&FoeNotice::_picture, &FoeNotice::_name, &FoeNotice::_rule>().Tagged(
      Operation::Of<&FoeNotice::TellMore>());
}

void FoeNotice::Inject(const VarnholdResourceProvider& resourceProvider, const Foes& foes, DescriptionParser& parser,
                       Ptr<IBoardInformation> information) {
  _resourceProvider = resourceProvider;
  _foes = foes;
  _parser = parser;
  _information = information;
}

void FoeNotice::Announce(std::int32_t stageIndex) {
  Fill(stageIndex);
  if (_foe) _rule->SetText(_foes->GistOf(*_foe) + _companions);
}

void FoeNotice::Show(std::int32_t stageIndex, bool isNext) {
  Fill(stageIndex);
  if (!_foe) return;
  // That stage's number stands with its toll.
  if (isNext) _name->ReplaceTemplate(_foe->Name() + TimesOver(_foes->Of(stageIndex).begin()->second));
  const Foes::Curse boss = _foes->BossAhead();
  const std::string then = boss && boss != _foe ? "\n" + ThenTheBoss(PictureOf(*boss), boss->Name()) : "";
  _rule->SetText(_foes->TellOf(*_foe) + _companions + then);
}

void FoeNotice::Fill(std::int32_t stageIndex) {
  _foe = _foes->LeaderOf(stageIndex);
  GetNode().SetActive(static_cast<bool>(_foe));
  std::string pictures;
  for (const auto& [id, count] : _foes->Of(stageIndex)) {
    const SymbolAsset& foe = *_resourceProvider->GetSymbol(id);
    if (_foe == foe) {
      _picture->SetPicture(foe.Sprite());
      _name->SetParams(foe.Name() + TimesOver(count), stageIndex + 1);
    } else {
      pictures += (pictures.empty() ? "" : "  ") + PictureOf(foe) + TimesOver(count);
    }
  }
  _companions = pictures.empty() ? "" : "\n" + ComesAlong(pictures);
}

std::string FoeNotice::PictureOf(const SymbolAsset& foe) const {
  return _parser->ParseDescription(Format("<#{0}>", foe.Id().ToString()));
}

void FoeNotice::TellMore() {
  if (_information) _information->ShowKindOfSymbol(_foe->Id()).Forget();
}

}  // namespace client
