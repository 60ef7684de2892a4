/*
 * Finds the name to show for whoever grants a pick. NameGiverOf goes from the surest source to the
 * vaguest: a recorded giver, a stage's end, the run's first pick, content whose promise matches
 * the rules, and at last a general term. A pick that is neither extra nor tied to a giver or stage
 * end gets no name.
 */
#include "client/screens/picker/giver.h"

#include <set>

#include "client/infra/content/assets/entity_assets.h"
#include "client/infra/content/assets/question_mark_asset.h"
#include "client/infra/content/resource_provider.h"
#include "client/ui/special_stages/display_config.h"
#include "client/ui/text/terms/term.h"
#include "engine/config/entities/entity_pick_proxy.h"
#include "engine/config/run/question_mark.h"
#include "engine/model/run/entity_pick.h"
#include "platform/core/visit_records.h"

namespace client {

namespace {

constexpr Term ExtraPick{"Picker/Extra Pick"};
constexpr Term ForTheRoad{"Picker/For The Road"};
constexpr Term FromYours{"Picker/From Yours"};

bool Promises(platform::Ptr<const platform::Object> content, const engine::EntityPickEventMetadata& rules) {
  // Three fields decide the match, so several stories may promise the same pick.
  return platform::Holds<engine::EntityPickMetadataEditorProxy>(content, [&rules](const auto& pick) {
    return pick.ForceRarities == rules.ForceRarities && pick.TotalPickAmount == rules.TotalPickAmount &&
           pick.IsRerollable == rules.IsRerollable;
  });
}

}  // namespace

// A forced upgrade outranks forced rarities, and of those the first one chooses the sign. Without
// a sign, the general term is used.
std::string NameOfStageEnd(const engine::EntityPickEventMetadata& rules) {
  const auto symbols = platform::As<const engine::SymbolPickEventMetadata>(rules);
  const auto sign = symbols && symbols->ForceUpgraded > 0 ? std::optional(SpecialStageDisplayType::PickSymbolUpgrade)
                    : rules.ForceRarities.empty()         ? std::nullopt
                                                  : GetForcedPickerRarityDisplayType(rules.ForceRarities.front());
  return sign ? SpecialStageDisplayConfig::Load()->GetSpecialStageDisplayData(*sign)->RewardLocalizedName()
              : ExtraPick();
}

std::optional<std::string> NameGiver(const platform::Guid& giver, const VarnholdResourceProvider& resources) {
  if (const auto item = resources.GetEntity(giver)) return item->Name();
  if (const auto story = resources.GetQuestionMarkAsset(giver)) return story->Name();
  return std::nullopt;
}

std::optional<std::string> NameGiverOf(const engine::EntityPickEventMetadata& rules,
                                       const VarnholdResourceProvider& resources, bool isRunsFirst) {
  // A recorded giver settles the answer: if content has neither an item nor a story for it, the
  // result is empty and the rules below aren't tried.
  if (rules.GivenBy) {
    // The player has just left a stranger, but owns many symbols.
    const auto item = resources.GetEntity(*rules.GivenBy);
    return item ? FromYours(item->Name()) : NameGiver(*rules.GivenBy, resources);
  }
  if (rules.SourceType == engine::SourceType::StageEndEvent) return NameOfStageEnd(rules);
  // Only the picks after spins have a minimum. Those of the player's streak say where they come from.
  const bool isExtra = rules.EntityType() == engine::EntityType::Symbol &&
                       rules.SourceType == engine::SourceType::Unknown && !rules.MinimumPickRarity;
  if (!isExtra) return std::nullopt;
  if (isRunsFirst) return ForTheRoad();
  // Being a set, it counts two stories of the same name once. Two different names leave open who
  // gave the pick, so the general wording below takes over.
  std::set<std::string> names;
  for (const auto& story : resources.GetAllQuestionMarks()) {
    if (Promises(story->Data(), rules)) names.insert(story->Name());
  }
  if (names.size() == 1) return *names.begin();
  // Comes in place of upgrades, when all of a satchel is upgraded already.
  const bool isUpgraded = platform::As<const engine::SymbolPickEventMetadata>(rules)->ForceUpgraded > 0;
  // The cast to symbol rules above relies on isExtra, which lets no other entity type get this
  // far.
  return isUpgraded ? NameOfStageEnd(rules) : ExtraPick();
}

}  // namespace client
