/*
 * Looks up the translated texts of quests and achievements and describes the fields of these
 * assets and of season passes.
 */
#include "client/infra/content/assets/progress_assets.h"

#include "client/infra/content/assets/asset_localization.h"
#include "engine/config/progress/achievements.h"
#include "platform/core/description.h"
#include "platform/text/format.h"

namespace client {

namespace {

std::string TierKey(std::size_t index) {
  return platform::Format(AssetLocalization::AchievementTierKeyTemplate, index);
}

}  // namespace

std::string DailyQuestAsset::TextTemplate() const { return GetLocalizedString(AssetLocalization::QuestTextKey); }

void DailyQuestAsset::Describe(platform::Description<DailyQuestAsset>& type) {
  type.Members<&DailyQuestAsset::_picture>();
}

std::string AchievementAsset::Description() const { return GetLocalizedString(AssetLocalization::DescriptionKey); }

std::string AchievementAsset::GetTierTitle(std::int32_t tierIndex) const {
  // Tier 0 means that nothing is completed yet, so it has no target and the deed is 0. Targets
  // count from 0, so tier 1 shows GetTarget(0).
  const std::int64_t deed = tierIndex > 0 ? Data().GetTarget(tierIndex - 1) : 0;
  return platform::Format(GetLocalizedString(TierKey(static_cast<std::size_t>(tierIndex))), deed);
}

auto AchievementAsset::GetNeeds() const -> Needs {
  Needs needs{_tiers, {"Description"}};
  // Titles are requested by the number of pictures: four pictures need the titles of tiers 0 to 3,
  // the last of which shows GetTarget(2).
  for (std::size_t tier = 0; tier < _tiers.size(); ++tier) needs.TermKeys.push_back(TierKey(tier));
  return needs;
}

void AchievementAsset::Describe(platform::Description<AchievementAsset>& type) {
  type.Members<&AchievementAsset::_tiers>();
}

void SeasonPassAsset::Describe(platform::Description<SeasonPassAsset>& type) {
  type.Members<&SeasonPassAsset::_background>();
}

}  // namespace client
