#include "platform/scene/assets.h"
#include "client/infra/content/assets/equipment_asset.h"
#include "client/infra/content/assets/question_mark_asset.h"
#include "client/infra/content/assets/world_assets.h"
#include "client/infra/content/resource_query.h"
#include "client/infra/spare/game_configuration.h"
#include "client/run/stage/curses.h"
#include "engine/config/entities/booster_metadata.h"
#include "engine/config/entities/relic_metadata.h"
#include "engine/config/entities/symbol_metadata.h"
#include "engine/config/worlds/hero_metadata.h"
#include "engine/config/worlds/stage.h"
#include "engine/config/worlds/world.h"
#include "platform/core/description.h"
#include "platform/core/type_name.h"
#include "tests/support/loaded_content.h"
#include "tests/support/toolkit_scene.h"

namespace client {
namespace {

using platform::Guid;
using testing::HasSubstr;

using ContentAssets = ToolkitScene;

struct UnlocksAtThreeAndSeven final : VarnholdResourceQuery {
  using VarnholdResourceQuery::VarnholdResourceQuery;
  std::optional<Target> GetUnlockedStage(const engine::SymbolEntityMetadata& symbol) const override {
    if (symbol.Name == "Moon") return Target(engine::HeroType::Knight, 7);
    if (symbol.Name == "Pike" || symbol.Name == "Minnow" || symbol.Name == "Berry")
      return Target(engine::HeroType::Knight, 3);
    return std::nullopt;
  }
};

TEST_F(ContentAssets, WhatUnlocksWithAStageIsAnnouncedFromTheOneBeforeIt) {
  const LoadedContent content;
  const UnlocksAtThreeAndSeven query({content});
  std::vector<std::int32_t> next;
  for (std::int32_t stage = -1; stage < 7; ++stage)
    next.push_back(query.GetNextStageUnlock(engine::HeroType::Knight, stage).value());
  EXPECT_THAT(next, testing::ElementsAre(3, 3, 3, 3, 7, 7, 7, 7));
  EXPECT_FALSE(query.GetNextStageUnlock(engine::HeroType::Knight, 7));
  EXPECT_FALSE(query.GetNextStageUnlock(engine::HeroType::StartingHero, 0));

  const auto id = [&](const char* file) { return AssetOfFile(content.GetAllSymbols(), file).Id(); };
  EXPECT_THAT(query.GetEntitiesThatUnlocksWhenFinishStage(engine::HeroType::Knight, 3),
              testing::ElementsAre(id("berry"), id("minnow"), id("pike")));
  EXPECT_THAT(query.GetEntitiesThatUnlocksWhenFinishStage(engine::HeroType::Knight, 4), testing::IsEmpty());
}

TEST_F(ContentAssets, AnIdFindsOnlyAnAssetOfTheKindAskedFor) {
  const LoadedContent content;
  const EquipmentAsset& creel = AssetOfFile(content.GetAllEquipments(), "creel");
  EXPECT_EQ(content.GetEntity(creel.Id()).Get(), &creel);
  EXPECT_FALSE(content.GetSymbol(creel.Id()));
  EXPECT_THROW(content.GetWorld(creel.Id()), platform::Exception);
  EXPECT_EQ(content.GetWorldName(creel.Id()), "Not found " + creel.Id().ToString());
  EXPECT_EQ(content.GetHero(engine::HeroType::Knight).Sprite(), "heroes/the_knight");
  EXPECT_TRUE(creel.SynergiesWith().Contains(AssetOfFile(content.GetAllSymbols(), "pike").Id()));

  // The client's own question mark can be found by its id, but it isn't in the list.
  const QuestionMarkAsset& own = content.StageEndSymbolUpgradeReplaceFakeQuestionMarkAsset();
  EXPECT_EQ(content.GetQuestionMarkAsset(own.Id()).Get(), &own);
  EXPECT_THROW(AssetOfFile(content.GetAllQuestionMarks(), own.FileStem()), platform::Exception);

  const WorldAsset& mere = AssetOfFile(content.GetAllWorlds(), "the_mere");
  EXPECT_EQ(mere.GetStageDifficulty(9), StageDifficulty::Extreme);
  EXPECT_EQ(mere.GetStageDifficulty(500), StageDifficulty::Normal);
}

// Without a warning, players would meet these stages unprepared.
TEST_F(ContentAssets, AWorldWithABossWarnsOfStagesThatHaveFewSpinsOrCursesAndOfHisToll) {
  constexpr std::int32_t Few = 3;
  const LoadedContent content;
  for (const auto& world : content.GetAllWorlds()) {
    if (world->GetStageDifficulty(9) != StageDifficulty::Extreme) continue;
    for (int stage = 0; stage < 9; ++stage) {
      const bool hasFew = content.GetWorld(world->Id()).StageAt(stage)->Spins <= Few;
      const bool isHard = hasFew || !GetCurses(world->Data(), stage).IsEmpty();
      EXPECT_EQ(world->GetStageDifficulty(stage) == StageDifficulty::Hard, isHard) << world->FileStem() << stage;
      EXPECT_EQ(!world->GetStageModifiers(stage).empty(), hasFew) << world->FileStem() << stage;
    }
    const auto toll = [&](int stage) { return content.GetWorld(world->Id()).StageAt(stage)->Cost; };
    const auto& ofBoss = world->GetStageModifiers(9);
    ASSERT_THAT(ofBoss, testing::SizeIs(1)) << world->FileStem();
    EXPECT_EQ(ofBoss[0].Type, StageModifierType::StageTarget);
    const bool isMuchHigher = toll(9) * 10 > toll(8) * 19;
    EXPECT_EQ(ofBoss[0].ModifierLevelView == ModifierLevelViewType::VeryHard, isMuchHigher) << world->FileStem();
  }
}

TEST_F(ContentAssets, WrongEntriesAreReportedTogetherByFileAndLine) {
  platform::TheAssets().Add("content/symbols.yaml", "fog: {isCursed: true}\nunicorn: {}");
  platform::TheAssets().Add("content/relics.yaml", "creel: {synergies: whales}");
  EXPECT_THAT([] { LoadedContent(); }, testing::ThrowsMessage<platform::AssetError>(testing::AllOf(
                                           HasSubstr("symbols.yaml:1"), HasSubstr("no content/symbols/unicorn.json"),
                                           HasSubstr("relics.yaml:1: failed to get synergies with whales"))));
}

TEST_F(ContentAssets, AGameConfigurationHandsItsSeedsOutInTurnAndAsksAnotherForWhatItLacks) {
  platform::RegisterTypes<GameConfiguration>();
  platform::TheAssets().Add("data/seeded.yaml", "GameConfiguration: {SpinSeeds: [7, 9]}");
  platform::TheAssets().Add("data/wide.yaml", "GameConfiguration: {size: {x: 6, y: 3}}");
  GameConfiguration seeded = *platform::LoadAsset<GameConfiguration>("seeded");
  GameConfiguration wide = *platform::LoadAsset<GameConfiguration>("wide");
  EXPECT_EQ(seeded.SpinSeed(), 7);
  EXPECT_EQ(seeded.SpinSeed(), 9);
  EXPECT_EQ(seeded.SpinSeed(), 7);
  EXPECT_EQ(wide.SpinSeed(), std::nullopt);
  EXPECT_EQ(seeded.Size(wide), (engine::SimpleVector2Int{6, 3}));
  EXPECT_EQ(seeded.Size(seeded), (engine::SimpleVector2Int{5, 4}));
  EXPECT_THAT(TakeErrors(), testing::ElementsAre(HasSubstr("No fallback for size")));
}

TEST(BenefitToText, WritesEachKindOfValue) {
  using enum BenefitToTextFormat;
  const Guid id = Guid::New();
  const std::tuple<BenefitToTextFormat, platform::Value, std::string> cases[] = {
      {Normal, 1.256, "+1.26"},
      {Normal, std::int64_t{1200}, "+1,200"},
      {Percentage, double{0.035f}, "+3.5%"},
      {Percentage, std::int64_t{25}, "+25%"},
      {DoubleValuesColonsWithOr, 5.0, "+5:5"},
      {NoDecimal, 2.6, "+3"},
      {Normal, platform::OrderedSet<std::int32_t>{3, 5}, "+3 or +5"},
      {Entity, id, "<#" + id.ToString() + ">"}};
  for (const auto& [format, value, text] : cases) {
    EXPECT_EQ((BenefitToText{"+", format}.GetFormattedValueOnly(value)), text);
  }
}

TEST_F(ContentAssets, ARelicTellsItsLevelsNumbersAndMarksOnlyThoseThatWillChange) {
  const LoadedContent content;
  const EquipmentAsset& ring = AssetOfFile(content.GetAllEquipments(), "oath_ring");
  const engine::RelicParameterValues now = ring.Data().GetRelicParameters(0);
  engine::RelicParameterValues next = now;
  next.Set("Share", 0.99);

  EXPECT_THAT(ring.GetInfoWithParams(now), testing::ContainsRegex(R"(pay \[[0-9]+%\] more.* \[[0-9]+\]<%r>)"));
  EXPECT_THAT(ring.GetInfoWithParams(now, next), testing::ContainsRegex(R"(\[[0-9]+% .*arrow.*99%\).*\[[0-9]+\])"));
  EXPECT_THAT(ring.GetInfoWithParams({}), testing::HasSubstr("[Share]"));
  next.Remove("Rerolls");
  EXPECT_THAT(ring.GetTextForParams(now, next),
              testing::ElementsAre(testing::FieldsAre("Share", testing::EndsWith("%"), "99%")));

  const EquipmentAsset& seal = AssetOfFile(content.GetAllEquipments(), "wax_seal");
  EXPECT_THAT(seal.GetInfoWithParams(seal.Data().GetRelicParameters(0)), HasSubstr("[5] spins,"));
  EXPECT_THAT(seal.GetInfoWithParams(seal.Data().GetRelicParameters(4)), HasSubstr("[1] spin,"));
}

TEST_F(ContentAssets, AComponentPlaysItsItemsAnimationOrItsBoosters) {
  const LoadedContent plain;
  const auto& component = *AssetOfFile(plain.GetAllSymbols(), "beacon").Data().Components->Components().front();
  platform::TheAssets() = {};
  platform::TheAssets().Add("content/boosters.yaml", "gilt_edge: {animationAsset: glint}");
  platform::TheAssets().Add("content/symbols.yaml", "beacon: {visualData: {componentAnimations: {" +
                                                        platform::ShortTypeName(typeid(component)) + ": flare}}}");
  const LoadedContent content;
  const SymbolAsset& beacon = AssetOfFile(content.GetAllSymbols(), "beacon");
  const EntityBoosterAsset& gilt = AssetOfFile(content.GetAllBoosters(), "gilt_edge");

  EXPECT_EQ(beacon.GetAnimationForComponentId(component.Id, gilt), "flare");
  EXPECT_EQ(beacon.GetAnimationForComponentId(beacon.Data().Upgrades.front()->Component->Id, gilt), "flare");
  EXPECT_EQ(beacon.GetAnimationForComponentId(gilt.Data().Components->Components().front()->Id, gilt), "glint");
  EXPECT_EQ(beacon.GetAnimationForComponentId(Guid::New(), nullptr), "");
}

}  // namespace
}  // namespace client
