// Goals of the player between runs, such as quests and achievements.
#pragma once

#include <cstdint>

#include "client/infra/content/assets/engine_data_asset.h"

namespace engine {
class BaseAchievementMetadata;
class BaseQuestMetadata;
class SeasonPassMetadata;
}  // namespace engine

namespace client {

class DailyQuestAsset final : public BaseEngineDataAssetWithId<engine::BaseQuestMetadata> {
 public:
  std::string Title() const { return Name(); }
  // {0} is the progress, {1} the target and {2} the symbols that count.
  std::string TextTemplate() const;
  const std::string& Picture() const { return _picture; }

  Needs GetNeeds() const override { return {{_picture}, {"Name", "Text"}}; }
  static void Describe(platform::Description<DailyQuestAsset>& type);

 private:
  std::string GetEntityTypeName() const override { return "DailyQuest"; }

  std::string _picture;
};

class AchievementAsset final : public BaseEngineDataAssetWithId<engine::BaseAchievementMetadata> {
 public:
  std::string Description() const;
  // From the first tier on, the title contains the tier's target as {0}.
  std::string GetTierTitle(std::int32_t tierIndex) const;
  // One picture for each number of completed tiers, from none to all.
  const std::vector<std::string>& Tiers() const { return _tiers; }

  Needs GetNeeds() const override;
  static void Describe(platform::Description<AchievementAsset>& type);

 private:
  std::string GetEntityTypeName() const override { return "Achievement"; }

  std::vector<std::string> _tiers;
};

class SeasonPassAsset final : public BaseEngineDataAssetWithId<engine::SeasonPassMetadata> {
 public:
  const std::string& Background() const { return _background; }

  Needs GetNeeds() const override { return {{_background}, {"Name"}}; }
  static void Describe(platform::Description<SeasonPassAsset>& type);

 private:
  std::string GetEntityTypeName() const override { return "SeasonPass"; }

  std::string _background;
};

}  // namespace client
