// The game's whole content as assets: each record of content/ together with its entry in assets/content/.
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
  // If anything is wrong, throws one AssetError that lists all problems by file.
  static std::unique_ptr<VarnholdDataHolder> Read(const engine::ContentFiles& files);
  static std::unique_ptr<VarnholdDataHolder> Read(const std::string& contentFolder) {
    return Read(engine::ReadContentFiles(contentFolder));
  }

  // Lists missing pictures and, for all languages, missing terms of the assets.
  void Check(platform::Problems& problems) const;

  engine::ContentFolder Content;

  GameConfigMetadataAsset GameConfig;
  SeasonPassConfigAsset SeasonPassConfig;
  TournamentConfigAsset TournamentConfig;
  client::ClientFeatureConfig ClientFeatureConfig;
  client::QuestsClientConfig QuestsClientConfig;
  client::PromotionsConfig PromotionsConfig;

  // These two aren't part of the engine's content, because the engine would draw them.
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

  // All assets of the lists above, in their order, and the question mark.
  AssetList<IEngineAssetWithGuid> All;

  static void Describe(platform::Description<VarnholdDataHolder>& type);
};

}  // namespace client
