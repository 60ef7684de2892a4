/*
 * Turns a tier of the luck config into texts and puts them into the tooltip. Create builds the
 * model: the odds of the current tier, those of the next if there is one, and the reason if that
 * next tier is locked. Show then only copies the model into the scene and asks neither the config
 * nor the engine. An empty text or an empty Next in the model means that there is nothing to tell,
 * and Show hides the matching part.
 */
#include "client/screens/picker/luck/relic_luck_tooltip.h"

#include <fmt/core.h>

#include <algorithm>

#include "client/contracts/meta_engine_bridge.h"
#include "client/infra/requests/unlock_query.h"
#include "client/ui/text/rarity.h"
#include "client/ui/text/terms/relics.h"
#include "client/ui/text/text.h"
#include "client/ui/tooltips/tooltip.h"
#include "client/utils/logs/crashlytics_bridge.h"
#include "engine/config/lockers/relic_filter_locker.h"
#include "engine/config/pickers/relic_picker.h"
#include "platform/core/type_name.h"
#include "platform/scene/component_type.h"
#include "platform/ui/label.h"

namespace client {

using namespace platform;
using engine::RarityType;

namespace {

std::string WhatTheTierAsksFor(std::int32_t tierIndex, const engine::IContentLocker& lock, IMetaEngineBridge& bridge) {
  using namespace ScriptLocalization::Code;
  // The sentence can be built only from a relic filter. Another kind of locker is logged and gives
  // an empty text, so the tooltip still shows the lock but no reason.
  const auto locker = As<const engine::RelicFilterContentLocker>(lock);
  if (!locker) {
    CrashlyticsBridge::LogException(fmt::format(" RelicFilterContentLocker is null for {0}, received type: {1}",
                                                tierIndex, ShortTypeName(typeid(lock))));
    return {};
  }
  const auto progress = bridge.GetContentLockerProgress({locker}).Result().Body;
  const auto& heroes = locker->FilterByHero;
  // The relics count as generic if no hero filter is set, if its list is empty, or if one of its
  // entries is an empty hero.
  const bool isGeneric = !heroes || heroes->AcceptableOptions.empty() ||
                         std::ranges::any_of(heroes->AcceptableOptions, [](auto hero) { return !hero; });
  const auto& rarities = locker->FilterByRarity;
  // The sentence has room for one rarity, so just the first accepted one is named. Without a
  // rarity filter it says Common.
  const RarityType rarity =
      rarities && !rarities->AcceptableOptions.empty() ? rarities->AcceptableOptions.front() : RarityType::Common;
  // Asks for what is still missing, not for the whole target: with a target of 5 and a progress of
  // 3 it says 2. Missing progress counts as 0.
  return Relic_Luck_Content_Locker_Reason(locker->Target - (progress ? progress->Progress : 0),
                                          isGeneric ? GenericRelics() : HeroRelics(),
                                          EnumLocalization::GetTextWithStyle(rarity));
}

void ShowOdds(Node& cell, const RelicLuckTierOdds& odds, RarityType rarity) {
  const std::string* const chance = odds.RarityToProbabilities.Find(rarity);
  cell.Get<Label>()->SetText(chance ? *chance : "–");
}

void ShowUnlessEmpty(VxTextTemplate& text, const std::string& words) {
  text.GetNode().SetActive(!words.empty());
  text.SetParams(words);
}

}  // namespace

RelicLuckTierOdds RelicLuckTierOdds::Of(const engine::RelicPickerLuckLevelConfig& tier) {
  RelicLuckTierOdds odds;
  float sum = 0;
  // The chances are weights that needn't add up to 100, so the sum must be complete before the
  // first share is worked out. Weights of 3 and 1 give "75%" and "25%".
  for (const auto& option : tier.RarityChances) sum += option->Chance();
  for (const auto& option : tier.RarityChances) {
    odds.RarityToProbabilities.Set(option->Result, fmt::format("{:.7g}%", option->Chance() / sum * 100));
  }

  // The config repeats a rarity once for each guaranteed item. Rare, Rare, Epic becomes two lines,
  // one with the count 2 and one with the count 1.
  OrderedMap<RarityType, int> guaranteed;
  for (const RarityType rarity : tier.GuaranteedRarities) ++guaranteed[rarity];
  for (const auto& [rarity, count] : guaranteed) {
    if (!odds.RaritiesGuaranteed.empty()) odds.RaritiesGuaranteed += '\n';
    odds.RaritiesGuaranteed +=
        Format("{0}: {1} {2}", count, EnumLocalization::GetText(rarity), ScriptLocalization::Code::Guaranteed());
  }
  return odds;
}

PickerRelicLuckToolTipModel PickerRelicLuckToolTipModel::Create(std::int32_t currentLevelIndex,
                                                                const engine::RelicPickerLuckConfig& config,
                                                                IMetaEngineBridge& metaEngineBridge) {
  PickerRelicLuckToolTipModel model;
  model.RelicLuckLevelIndex = currentLevelIndex;
  model.Current = RelicLuckTierOdds::Of(config.GetTierByIndexSafe(currentLevelIndex));
  const auto next = config.GetTierByIndex(currentLevelIndex + 1);
  // Without a next tier, Next stays empty and the lock stays off, which hides that half of the
  // tooltip.
  if (!next) return model;

  model.Next = RelicLuckTierOdds::Of(*next);
  model.IsNextLevelLocked = !IsUnlocked(metaEngineBridge, *next->ContentLocker);
  if (model.IsNextLevelLocked) {
    model.MissingRequirementReasonText =
        WhatTheTierAsksFor(currentLevelIndex + 1, *next->ContentLocker, metaEngineBridge);
  }
  return model;
}

void PickerRelicLuckToolTipController::Describe(Description<PickerRelicLuckToolTipController>& type) {
  using This = PickerRelicLuckToolTipController;
  type.Members<&This::_currentTierTextTemplate, &This::_tierRows, &This::_nextTierArea, &This::_lockArea,
               &This::_currentTierGuaranteedTextTemplate, &This::_guaranteedNextTierTextTemplate,
               &This::_unlockingInfoTextTemplate>();
}

void PickerRelicLuckToolTipController::Show(const PickerRelicLuckToolTipModel& model) const {
  GetNode().Get<TapAwayNotice>()->Show();
  // The index starts at 0, but the player counts tiers from 1.
  _currentTierTextTemplate->SetParams(model.RelicLuckLevelIndex + 1);
  _nextTierArea->SetActive(model.Next.has_value());
  _lockArea->SetActive(model.IsNextLevelLocked);
  for (std::size_t i = 0; i < _tierRows.size(); ++i) {
    // The position of a row is the number of its rarity. The rows in the scene must therefore keep
    // the order of the enum, or odds appear beside the wrong rarity.
    const auto rarity = static_cast<RarityType>(i);
    ShowOdds(*_tierRows[i]->Find("current"), model.Current, rarity);
    Node& next = *_tierRows[i]->Find("next");
    next.SetActive(model.Next.has_value());
    if (model.Next) ShowOdds(next, *model.Next, rarity);
  }
  ShowUnlessEmpty(*_currentTierGuaranteedTextTemplate, model.Current.RaritiesGuaranteed);
  ShowUnlessEmpty(*_guaranteedNextTierTextTemplate, model.Next ? model.Next->RaritiesGuaranteed : "");
  ShowUnlessEmpty(*_unlockingInfoTextTemplate, model.MissingRequirementReasonText);
}

}  // namespace client
