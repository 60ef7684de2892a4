#include "client/screens/modifiers/foe_notice.h"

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
  type.Members<&FoeNotice::_picture, &FoeNotice::_name, &FoeNotice::_rule>();
}

void FoeNotice::Inject(const VarnholdResourceProvider& resourceProvider, const Foes& foes, DescriptionParser& parser) {
  _resourceProvider = resourceProvider;
  _foes = foes;
  _parser = parser;
}

std::string FoeNotice::PictureOf(const SymbolAsset& foe) const {
  return _parser->ParseDescription(Format("<#{0}>", foe.Id().ToString()));
}

void FoeNotice::Announce(std::int32_t stageIndex) {
  const auto isKnown = [&](const SymbolAsset& foe) {
    return _foes->BossOf(stageIndex) && (foe.NamesAnybody() || _foes->IsInAnyBefore(stageIndex, foe.Id()));
  };
  Fill(stageIndex, [this](const SymbolAsset& foe) { return _foes->RuleOf(foe); }, isKnown);
}

void FoeNotice::Show(std::int32_t stageIndex, bool isNext) {
  const Foes::Curse leader = _foes->LeaderOf(stageIndex), boss = _foes->BossAhead();
  const std::string then = boss && boss != leader ? ThenTheBoss(PictureOf(*boss), boss->Name()) : "";
  Fill(
      stageIndex, [this](const SymbolAsset& foe) { return _foes->TellOf(foe); },
      [](const SymbolAsset&) { return true; }, then);
  // That stage's number stands with its toll.
  if (leader && isNext) _name->ReplaceTemplate(leader->Name() + TimesOver(_foes->Of(stageIndex).begin()->second));
}

void FoeNotice::Fill(std::int32_t stageIndex, Teller tellOfLeader, FunctionRef<bool(const SymbolAsset&)> isKnown,
                     std::string_view lastWords) {
  const Foes::Curse leader = _foes->LeaderOf(stageIndex);
  GetNode().SetActive(static_cast<bool>(leader));
  if (!leader) return;
  std::string rules, known;
  for (const auto& [id, count] : _foes->Of(stageIndex)) {
    const SymbolAsset& foe = *_resourceProvider->GetSymbol(id);
    if (id == leader->Id()) {
      _picture->SetPicture(foe.Sprite());
      _name->SetParams(foe.Name() + TimesOver(count), stageIndex + 1);
      rules = tellOfLeader(foe);
    } else if (isKnown(foe)) {
      known += (known.empty() ? "" : "  ") + PictureOf(foe) + TimesOver(count);
    } else {
      rules += Format("\n{0}\u00a0<style=item>{1}</style>: {2}", PictureOf(foe), foe.Name() + TimesOver(count),
                      _foes->RuleOf(foe));
    }
  }
  if (!known.empty()) rules += "\n" + ComesAlong(known);
  if (!lastWords.empty()) rules += "\n" + std::string(lastWords);
  _rule->SetText(rules);
}

}  // namespace client
