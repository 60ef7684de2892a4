// All of the game's content as assets: the records of content/, each joined with its entry in assets/content/.
#pragma once

#include <vector>

#include "client/infra/content/assets/config_assets.h"
#include "client/infra/content/resource_provider.h"
#include "engine/config/loading/content_folder.h"

namespace platform {
class Problems;
}

namespace client {

struct VarnholdDataHolder {
  // Throws one AssetError that lists all that is wrong, file by file.
  static std::unique_ptr<VarnholdDataHolder> Read(const engine::ContentFiles& files);
  static std::unique_ptr<VarnholdDataHolder> Read(const std::string& contentFolder) {
    return Read(engine::ReadContentFiles(contentFolder));
  }

  // Lists the pictures and the terms, in any language, that an asset needs and doesn't have.
  void Check(platform::Problems& problems) const;

  engine::ContentFolder Content;

  GameConfigMetadataAsset GameConfig;
  SeasonPassConfigAsset SeasonPassConfig;
  TournamentConfigAsset TournamentConfig;
  client::ClientFeatureConfig ClientFeatureConfig;
  client::QuestsClientConfig QuestsClientConfig;
  client::PromotionsConfig PromotionsConfig;

  // The engine must not know these two, or it would draw them.
  platform::Ref<const SymbolAsset> EmptySymbol;
  platform::Ref<const QuestionMarkAsset> StageEndSymbolUpgradeReplaceFakeQuestionMarkAsset;
  platform::Guid TutorialWorldId;

  AssetList<SymbolAsset> SymbolAssets;
  AssetList<EquipmentAsset> EquipmentAssets;
  AssetList<EntityGroupAsset> EntityGroupAssets;
  AssetList<EntityBoosterAsset> EntityBoosterAssets;
  AssetList<BoosterPackAsset> BoosterPackAssets;
  AssetList<WorldAsset> WorldAssets;
  AssetList<HeroAsset> HeroAssets;
  AssetList<GameModifierAsset> ModifierAssets;
  AssetList<QuestionMarkAsset> QuestionMarkEventAssets;
  AssetList<DailyQuestAsset> DailyQuestAssets;
  AssetList<AchievementAsset> AchievementAssets;
  AssetList<SeasonPassAsset> SeasonPassAssets;
  AssetList<RelicChestAsset> RelicChestAssets;
  AssetList<PremiumBundleAsset> PremiumBundleAssets;

  // Those of the lists, in their order, and the question mark.
  AssetList<IEngineAssetWithGuid> All;

  static void Describe(platform::Description<VarnholdDataHolder>& type);
};

}  // namespace client
