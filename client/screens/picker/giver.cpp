#include "client/screens/picker/giver.h"

#include <set>

#include "client/infra/content/assets/equipment_asset.h"
#include "client/infra/content/assets/question_mark_asset.h"
#include "client/infra/content/resource_provider.h"
#include "client/integration/mirrors/spin_context.h"
#include "client/run/board/slot_spin_result.h"
#include "client/ui/special_stages/display_config.h"
#include "client/ui/text/terms/term.h"
#include "engine/config/entities/entity_pick_proxy.h"
#include "engine/config/run/question_mark.h"
#include "engine/logic/nodes/actions/picks.h"
#include "engine/logic/nodes/values/boosters.h"
#include "engine/logic/nodes/values/rarities.h"
#include "engine/logic/pickers/pick_flow.h"
#include "engine/logic/systems/unique/copy_from_inventory.h"
#include "engine/model/events/game_events.h"
#include "engine/model/run/entity_pick.h"
#include "platform/core/visit_records.h"

namespace client {

namespace {

constexpr Term ExtraPick{"Picker/Extra Pick"};
constexpr Term ForTheRoad{"Picker/For The Road"};

// Those of the road and of the player's streak say where they come from.
bool IsFromAnItem(const engine::EntityPickEventMetadata& rules) {
  return rules.EntityType() == engine::EntityType::Symbol && rules.SourceType == engine::SourceType::Unknown;
}

bool IsUsual(const engine::EntityPickEventMetadata& rules) {
  return rules.MinimumPickRarity && rules.IsRerollable && rules.TotalPickAmount == engine::SymbolsAfterASpin;
}

bool Promises(platform::Ptr<const platform::Object> content, const engine::EntityPickEventMetadata& rules) {
  return platform::Holds<engine::EntityPickMetadataEditorProxy>(content, [&rules](const auto& pick) {
    return pick.ForceRarities == rules.ForceRarities && pick.TotalPickAmount == rules.TotalPickAmount &&
           pick.IsRerollable == rules.IsRerollable;
  });
}

// Whether it has turned the usual pick into one of the run's own symbols, which keeps the chances that it gave.
bool HasTurned(const engine::EntityPickEventMetadata& rules, const engine::IEntityMetadata& item) {
  const auto turning = item.GetComponents(/*isUpgraded=*/false)
                           .Get<engine::ChangeNextSymbolPickerToInventorySymbolPickerComponent>(false);
  const auto chance = [](const auto& option) { return std::pair(option->Result, option->Chance()); };
  return turning && std::ranges::equal(turning->RarityChances, rules.RarityChanceGenerator, {}, chance, chance);
}

// Whether it makes cards of the usual pick as rare as these.
bool MakesRare(platform::Ptr<const platform::Object> item, const std::vector<engine::RarityType>& cards) {
  return platform::Holds<engine::AddForcedRaritySymbolPickAction>(item, [&cards](const auto& action) {
    const auto rarity = platform::As<const engine::ConstantRarityProvider>(action.RarityToAdd);
    return !rarity || std::ranges::count(cards, rarity->Value) > 0;
  });
}

// Whether it sells a pick with boosts like these.
bool Boosts(platform::Ptr<const platform::Object> story, const std::vector<platform::Guid>& boosts) {
  return platform::Holds<engine::AddForcedBoostedSymbolPickerAction>(story, [&boosts](const auto& action) {
    const auto given = platform::As<const engine::WeightedRandomByRarityBoosterProvider>(action.BoosterToAdd);
    return given && std::ranges::all_of(
                        boosts, [&](const auto& boost) { return std::ranges::count(given->Options, boost) > 0; });
  });
}

bool HasActed(engine::InstanceId item, const SlotSpinResult& spin) {
  return std::ranges::any_of(spin.SpinEvents, [item](const platform::Ref<const engine::IGameEvent>& event) {
    const auto source = std::get_if<engine::EntityEventSourceContext>(&event->SourceContext);
    return source && source->SourceInstanceId == item && platform::Is<engine::ComponentActivatedEvent>(event);
  });
}

}  // namespace

std::string NameOfStageEnd(const engine::EntityPickEventMetadata& rules) {
  const auto symbols = platform::As<const engine::SymbolPickEventMetadata>(rules);
  const auto sign = symbols && symbols->ForceUpgraded > 0 ? std::optional(SpecialStageDisplayType::PickSymbolUpgrade)
                    : rules.ForceRarities.empty()         ? std::nullopt
                                                  : GetForcedPickerRarityDisplayType(rules.ForceRarities.front());
  return sign ? SpecialStageDisplayConfig::Load()->GetSpecialStageDisplayData(*sign)->RewardLocalizedName()
              : ExtraPick();
}

std::optional<std::string> FindHelper(const std::vector<engine::RarityType>& cards, const SpinContext& run,
                                      platform::Ptr<const SlotSpinResult> lastSpin) {
  if (cards.empty()) return std::nullopt;
  std::set<std::string> names;
  const auto ask = [&](const IBaseEntityAsset& item) {
    if (MakesRare(item.EntityMetadata(), cards)) names.insert(item.Name());
  };
  const auto askIfActive = [&](const auto& items) {
    for (const auto& [id, item] : items) {
      if (!lastSpin || HasActed(id, *lastSpin)) ask(item->Asset);
    }
  };
  askIfActive(run.Symbols());
  askIfActive(run.Equipments());
  for (const auto& [id, symbol] : run.DestroyedSymbols()) ask(symbol->Asset);
  return names.size() == 1 ? std::optional(*names.begin()) : std::nullopt;
}

std::optional<std::string> FindGiver(const engine::EntityPickEventMetadata& rules,
                                     const VarnholdResourceProvider& resources, const SpinContext& run,
                                     platform::Ptr<const SlotSpinResult> lastSpin, bool isRunsFirst) {
  for (const auto& item : resources.GetAllEntities()) {
    if (HasTurned(rules, item->EntityMetadata())) return item->Name();
  }
  if (rules.SourceType == engine::SourceType::StageEndEvent) return NameOfStageEnd(rules);
  const auto symbols = platform::As<const engine::SymbolPickEventMetadata>(rules);
  if (symbols && !symbols->ForcedBoosterIds.empty()) {
    for (const auto& story : resources.GetAllQuestionMarks()) {
      if (Boosts(story->Data(), symbols->ForcedBoosterIds)) return story->Name();
    }
  }
  if (IsUsual(rules)) return FindHelper(rules.ForceRarities, run, lastSpin);
  if (!IsFromAnItem(rules)) return std::nullopt;
  for (const auto& [id, opened] : run.DestroyedSymbols()) {
    if (Promises(opened->Asset.EntityMetadata(), rules)) return opened->Asset.Name();
  }
  std::set<std::string> names;
  for (const auto& item : resources.GetAllEntities()) {
    const bool canHaveActed = !isRunsFirst || item->EntityType() == engine::EntityType::Relic;
    if (canHaveActed && Promises(item->EntityMetadata(), rules)) names.insert(item->Name());
  }
  for (const auto& story : resources.GetAllQuestionMarks()) {
    if (!isRunsFirst && Promises(story->Data(), rules)) names.insert(story->Name());
  }
  if (names.size() == 1) return *names.begin();
  if (rules.MinimumPickRarity) return std::nullopt;  // like the usual pick, in whose place it has come
  return isRunsFirst ? ForTheRoad() : ExtraPick();
}

}  // namespace client
