#include "client/screens/modifiers/boss_notice.h"

#include <fmt/format.h>
#include <fmt/ranges.h>

#include "client/infra/content/assets/entity_assets.h"
#include "client/infra/content/resource_provider.h"
#include "client/integration/mirrors/game_data.h"
#include "client/run/special_stages/special_stage_context.h"
#include "client/run/stage/curses.h"
#include "client/ui/descriptions/description_parser.h"
#include "client/ui/text/text.h"
#include "platform/scene/component_type.h"
#include "platform/ui/image.h"

namespace client {

using namespace platform;

void BossNotice::Describe(Description<BossNotice>& type) {
  type.Members<&BossNotice::_picture, &BossNotice::_name, &BossNotice::_rule>();
}

void BossNotice::Inject(const VarnholdResourceProvider& resourceProvider, const GameDataController& gameData,
                        const SpecialStageContext& specialStages, const SpinContext& run,
                        DescriptionParser& descriptions) {
  _resourceProvider = resourceProvider;
  _gameData = gameData;
  _specialStages = specialStages;
  _run = run;
  _descriptions = descriptions;
}

void BossNotice::Show() {
  const auto boss = As<const SymbolAsset>(_specialStages->GetBoss());
  GetNode().SetActive(static_cast<bool>(boss));
  if (!boss) return;
  _picture->SetPicture(boss->Sprite());
  if (!_specialStages->GetBossAhead()) {
    _name->SetParams(boss->Name(), _gameData->WorldStagesCount());
    _rule->SetText(_descriptions->GetItemDescription(boss->Id(), /*upgradedSymbol=*/false,
                                                     /*showRelicUpgradeNumbers=*/false));
    return;
  }
  std::vector<std::string> foes;  // a boss doesn't come alone
  const auto last = static_cast<std::int32_t>(_gameData->WorldStagesCount()) - 1;
  for (const auto& [id, count] : _specialStages->GetCurses(last)) {
    foes.push_back(_resourceProvider->GetEntity(id)->Name() + (count > 1 ? fmt::format(" ×{}", count) : ""));
  }
  _name->SetParams(fmt::format("{}", fmt::join(foes, ", ")), _gameData->WorldStagesCount());
  _rule->SetText(TellOfCurse(*boss, *_run, *_descriptions));
}

}  // namespace client
