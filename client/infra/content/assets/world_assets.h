// Heroes, worlds with their stages, and groups of symbols.
#pragma once

#include <cstdint>
#include <span>

#include "client/infra/content/assets/engine_data_asset.h"
#include "platform/core/enumeration.h"
#include "platform/core/ordered_map.h"
#include "platform/drawing/color.h"

namespace engine {
class EntityGroup;
class HeroMetadata;
class IGameModifier;
class IStageEndEventMetadata;
class WorldMetadata;
}  // namespace engine

namespace client {

class HeroAsset final : public BaseEngineDataAssetWithId<engine::HeroMetadata> {
 public:
  // The same portrait is used at all sizes.
  std::string Sprite() const { return "heroes/the_" + FileStem(); }
  const std::string& BackgroundSprite() const { return _backgroundSprite; }
  const std::string& HeroLogo() const { return _heroLogo; }
  std::string Description() const;

  Needs GetNeeds() const override;
  static void Describe(platform::Description<HeroAsset>& type);

 private:
  std::string GetEntityTypeName() const override { return "Hero"; }

  std::string _backgroundSprite;
  std::string _heroLogo;
};

enum class StageDifficulty : std::int32_t { Normal, Hard, Extreme };
constexpr auto ValuesOf(StageDifficulty) {
  return platform::Enumeration<StageDifficulty::Normal, StageDifficulty::Hard, StageDifficulty::Extreme>;
}

enum class ModifierLevelViewType : std::int32_t { Hard, VeryHard };
constexpr auto ValuesOf(ModifierLevelViewType) {
  return platform::Enumeration<ModifierLevelViewType::Hard, ModifierLevelViewType::VeryHard>;
}

enum class StageModifierType : std::int32_t { StageTarget, SpinAmountChanged };
constexpr auto ValuesOf(StageModifierType) {
  return platform::Enumeration<StageModifierType::StageTarget, StageModifierType::SpinAmountChanged>;
}

// One way in which a stage is harder than others: a higher toll or fewer spins.
struct StageModifiersOption {
  StageModifierType Type = StageModifierType::StageTarget;
  ModifierLevelViewType ModifierLevelView = ModifierLevelViewType::Hard;

  static void Describe(platform::Description<StageModifiersOption>& type);
};

struct StageClientMetadata {
  StageDifficulty Difficulty = StageDifficulty::Normal;
  std::vector<StageModifiersOption> StageModifiersOptions;

  static void Describe(platform::Description<StageClientMetadata>& type);
};

class WorldAsset final : public BaseEngineDataAssetWithId<engine::WorldMetadata> {
 public:
  std::string WorldDescription() const;
  // The world's special rules, with the markup of descriptions. Their placeholders are the stages after which a
  // question mark waits ({0}), symbols are upgraded ({1}) or Epic symbols are offered ({2}).
  std::vector<std::string> Modifiers() const;

  // The colour of the background's light, and the picture on the horizon, which may be empty.
  platform::Color Light() const { return _light; }
  const std::string& Landmark() const { return _landmark; }

  // These accept any index, because the stages of an endless run are normal ones.
  StageDifficulty GetStageDifficulty(std::int64_t index) const;
  std::span<const StageModifiersOption> GetStageModifiers(std::int64_t index) const;

  Needs GetNeeds() const override;
  static void Describe(platform::Description<WorldAsset>& type);

 private:
  std::string GetEntityTypeName() const override { return "World"; }

  platform::OrderedMap<std::int64_t, StageClientMetadata> _stages;  // only the stages that aren't normal, by index
  std::vector<std::string> _modifiers;                              // keys of the rules' terms
  platform::Color _light = platform::Color::White();
  std::string _landmark;
};

class GameModifierAsset final : public BaseEngineDataAssetWithId<engine::IGameModifier> {
 public:
  std::string Title() const { return Name(); }
  // Contains the markup of descriptions.
  std::string Description() const;

  Needs GetNeeds() const override { return {{}, {"Name", "Description"}}; }

 private:
  std::string GetEntityTypeName() const override { return "GameModifier"; }
};

class EntityGroupAsset final : public BaseEngineDataAssetWithId<engine::EntityGroup> {
 public:
  // Whether players know the group by this name. Other groups are used only in content.
  bool IsAKind() const { return _isAKind; }

  Needs GetNeeds() const override;
  static void Describe(platform::Description<EntityGroupAsset>& type);

 private:
  std::string GetEntityTypeName() const override { return "EntityGroup"; }

  bool _isAKind = true;
};

}  // namespace client
