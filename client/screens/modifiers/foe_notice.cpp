#include "client/screens/modifiers/foe_notice.h"

#include <fmt/format.h>

#include "client/infra/content/assets/entity_assets.h"
#include "client/infra/content/resource_provider.h"
#include "client/run/special_stages/foes.h"
#include "client/ui/text/terms/term.h"
#include "client/ui/text/text.h"
#include "platform/scene/component_type.h"
#include "platform/ui/image.h"

namespace client {

using namespace platform;

namespace {
constexpr Term ComesAlong{"Stage/Comes Along"};
}

void FoeNotice::Describe(Description<FoeNotice>& type) {
  type.Members<&FoeNotice::_picture, &FoeNotice::_name, &FoeNotice::_rule>();
}

void FoeNotice::Inject(const VarnholdResourceProvider& resourceProvider, const Foes& foes) {
  _resourceProvider = resourceProvider;
  _foes = foes;
}

void FoeNotice::Show(std::int32_t stageIndex, bool isNext) {
  const Foes::Curse foe = _foes->LeaderOf(stageIndex);
  GetNode().SetActive(static_cast<bool>(foe));
  if (!foe) return;
  _picture->SetPicture(foe->Sprite());
  std::string rules;
  for (const auto& [id, count] : _foes->Of(stageIndex)) {
    const SymbolAsset& curse = *_resourceProvider->GetSymbol(id);
    const std::string name = curse.Name() + (count > 1 ? fmt::format(" ×{}", count) : "");
    if (id == foe->Id()) {
      _name->SetParams(name, stageIndex + 1);
      if (isNext) _name->ReplaceTemplate(name);  // that stage's number stands with its toll
      rules += _foes->TellOf(curse);
      continue;
    }
    const std::string companion = fmt::format("<style=item>{}</style>", name);
    // Most of those whom a boss brings have had a stage or a world of their own.
    const bool isKnown = _foes->BossOf(stageIndex) && (curse.NamesAnybody() || _foes->IsInAnyBefore(stageIndex, id));
    rules += "\n" + (isKnown ? ComesAlong(companion) : companion + ": " + _foes->TellOf(curse));
  }
  _rule->SetText(rules);
}

}  // namespace client
