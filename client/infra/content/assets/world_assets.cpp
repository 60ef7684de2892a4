/*
 * Tells for heroes, worlds, modifiers and groups which texts they show, which pictures and terms
 * they can't do without, and which private fields their YAML entries fill. Texts are looked up as
 * terms on each call, so these methods keep no translations. The lists from GetNeeds are what
 * VarnholdDataHolder::Check compares with the pictures and languages at hand.
 */
#include "client/infra/content/assets/world_assets.h"

#include <algorithm>

#include "client/infra/content/assets/asset_localization.h"
#include "engine/config/worlds/stage.h"
#include "engine/config/worlds/world.h"
#include "platform/core/description.h"
#include "platform/scene/yaml_reader.h"

namespace client {

std::string HeroAsset::Description() const { return GetLocalizedString(AssetLocalization::DescriptionKey); }

auto HeroAsset::GetNeeds() const -> Needs {
  // Unlike a world's landmark, both sprites are listed even if they are empty.
  return {{Sprite(), _backgroundSprite, _heroLogo}, {"Name", "Description"}};
}

void HeroAsset::Describe(platform::Description<HeroAsset>& type) {
  type.Members<&HeroAsset::_backgroundSprite, &HeroAsset::_heroLogo>();
}

void StageModifiersOption::Describe(platform::Description<StageModifiersOption>& type) {
  type.Member<&StageModifiersOption::Type>("_type")
      .Member<&StageModifiersOption::ModifierLevelView>("_modifierLevelView")
      .Tagged(platform::Shorthand{"_type"});
}

void StageClientMetadata::Describe(platform::Description<StageClientMetadata>& type) {
  type.Member<&StageClientMetadata::Difficulty>("_difficulty")
      .Member<&StageClientMetadata::StageModifiersOptions>("_modifiers")
      .Tagged(platform::Shorthand{"_difficulty"});
}

std::string WorldAsset::WorldDescription() const { return GetLocalizedString(AssetLocalization::DescriptionKey); }

std::vector<std::string> WorldAsset::Modifiers() const {
  std::vector<std::string> texts;
  for (const std::string& key : _modifiers) texts.push_back(GetLocalizedString(key));
  return texts;
}

// An index without an entry gives Normal: with entries for 4 and 9 only, stage 5 is Normal and has
// no modifiers.
StageDifficulty WorldAsset::GetStageDifficulty(std::int64_t index) const {
  const StageClientMetadata* const stage = _stages.Find(index);
  return stage ? stage->Difficulty : StageDifficulty::Normal;
}

// The span points into _stages, so it mustn't be used after this asset is gone.
std::span<const StageModifiersOption> WorldAsset::GetStageModifiers(std::int64_t index) const {
  const StageClientMetadata* const stage = _stages.Find(index);
  if (!stage) return {};
  return stage->StageModifiersOptions;
}

auto WorldAsset::GetNeeds() const -> Needs {
  // Starts with the keys of the rules, because Modifiers() looks up each of them.
  Needs needs{{}, _modifiers};
  if (!_landmark.empty()) needs.Pictures.push_back(_landmark);
  needs.TermKeys.insert(needs.TermKeys.end(), {"Name", "Description"});
  return needs;
}

void WorldAsset::Describe(platform::Description<WorldAsset>& type) {
  type.Members<&WorldAsset::_stages, &WorldAsset::_modifiers, &WorldAsset::_light, &WorldAsset::_landmark>();
}

std::string GameModifierAsset::Description() const { return GetLocalizedString(AssetLocalization::DescriptionKey); }

auto EntityGroupAsset::GetNeeds() const -> Needs {
  // The name of a group that players don't know isn't a need, so Check doesn't report it as
  // missing.
  return {{}, _isAKind ? std::vector<std::string>{"Name"} : std::vector<std::string>()};
}

void EntityGroupAsset::Describe(platform::Description<EntityGroupAsset>& type) {
  type.Members<&EntityGroupAsset::_isAKind>();
}

}  // namespace client
