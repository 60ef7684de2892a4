#include "client/infra/content/assets/entity_assets.h"
#include "client/infra/content/resource_provider.h"
#include "client/integration/mirrors/game_data.h"
#include "client/integration/mirrors/spin_context.h"
#include "engine/config/entities/booster_metadata.h"
#include "engine/logic/spin/entity_factory.h"
#include "engine/model/board/entity_decorator.h"
#include "engine/model/run/input_states.h"
#include "sandbox/services/simulated_adverts.h"
#include "tests/client/run/board_save.h"
#include "tests/client/support/save.h"
#include "tests/client/support/tiles.h"

namespace client {
namespace {

using engine::InstanceId;
using testing::ElementsAre;
using testing::UnorderedElementsAre;

struct SatchelSave : Save {
  explicit SatchelSave(std::int32_t removeTokens = 0, std::int32_t stagesCleared = 0) {
    AtLevel(4).AfterStages(stagesCleared);
    Game().Inventory.Symbols().clear();
    Game().Inventory.RemoveTokens = removeTokens;
    Ids = {Own("Heron"), Own("Pebble"), Own("Pebble", true), Own("Pebble"), Own("Fog")};
  }
  InstanceId Own(std::string_view name, bool isUpgraded = false) {
    const engine::SymbolMetadataReferences symbol(IdOf(name), {}, isUpgraded);
    return Get<engine::EntityFactory>().Create(Context(), symbol)->InstanceId();
  }

  std::vector<InstanceId> Ids;
};

std::vector<std::string> SatchelOf(GamePlayer& player) {
  player.Tap("satchel");
  player.Until([&] { return player.CanTap("counting"); }, "the satchel is open");
  std::vector<std::string> tiles = WordsOfShownTiles();
  std::erase_if(tiles, [](const std::string& tile) { return tile.starts_with("Empty"); });
  return tiles;
}

std::int32_t TokensOf(const GamePlayer& player) {
  return player.Get<GameDataController>().Inventory().Value().RemoveTokens;
}

TEST(Inventory, StacksOnlySymbolsThatAreAlikeAndTellsOfATappedOne) {
  GamePlayer player{SatchelSave()};
  EXPECT_THAT(SatchelOf(player), ElementsAre("Fog", "Pebble ×2", "Pebble+", "Heron"));
  TapTile(player, "Heron");
  player.Tap("seeUpgraded");
  player.Until("Heron+");
}

TEST(Inventory, ListsASymbolWhoseWorthOnlyASpinCanTell) {
  SatchelSave save;
  for (const char* const name : {"Tally Stick", "Surveyor", "Cairn", "Moon"}) save.Own(name);
  GamePlayer player(save);
  EXPECT_THAT(SatchelOf(player), testing::SizeIs(8));
}

TEST(Inventory, ATapRemovesOneSymbolAndTheLastTokenEndsThat) {
  GamePlayer player{SatchelSave(2)};
  player.Tap("tokens");
  player.Until("Tap a symbol to remove it");
  EXPECT_THAT(WordsOfShownTiles(), testing::Not(testing::Contains("Fog"))) << "it can't be removed";
  const platform::Vector2 pebbles = PlaceOfTile(player, "Pebble ×2");
  player.Tap(pebbles);
  player.Tap(pebbles);
  player.Wait(0.5f);
  EXPECT_EQ(TokensOf(player), 1) << "a double tap counts once";
  EXPECT_THAT(WordsOfShownTiles(), testing::IsSupersetOf({"Pebble", "Pebble+", "Heron"}));
  TapTile(player, "Heron");
  EXPECT_FALSE(player.Sees("Tap a symbol to remove it"));
  EXPECT_EQ(TokensOf(player), 0);
  EXPECT_FALSE(player.CanTap("switchToRemove"));

  player.Restart();
  EXPECT_THAT(SatchelOf(player), ElementsAre("Fog", "Pebble", "Pebble+"));
}

TEST(Inventory, TheBoardAlwaysTellsHowManyTokensThereAre) {
  for (const std::int32_t tokens : {0, 3}) {
    SatchelSave save(tokens);
    save.Game().GameSessionData.Features.ToggleStates[engine::FeatureType::Remove] = tokens == 0;
    GamePlayer player(std::move(save));
    player.Until("x" + std::to_string(tokens));
    EXPECT_FALSE(player.CanTap("tokens")) << "there is none, or the run forbids it";
  }
}

TEST(Inventory, CountsTheEmptyPlacesAlsoAfterARemoval) {
  BoardSave save({"Pebble", "Pebble"}, {2, 2});
  save.Game().Inventory.Symbols().resize(4);
  save.Game().Inventory.RemoveTokens = 1;
  GamePlayer player(std::move(save));
  player.Tap("tokens");
  TapTile(player, "Pebble ×2");
  EXPECT_THAT(WordsOfShownTiles(), ElementsAre("Empty Cell ×3", "Pebble"));
}

TEST(Inventory, AfterTheLastTokenAnAdvertBringsAnother) {
  GamePlayer player{SatchelSave(1, /*stagesCleared=*/2).AtLevel(5)};
  player.Get<sandbox::SimulatedAdverts>().Script = {sandbox::SimulatedAdverts::Outcome::Watch};
  player.Tap("tokens");
  TapTile(player, "Heron");
  player.Tap("watchRewardVideo");
  player.Until("Tap a symbol to remove it");
  EXPECT_GT(TokensOf(player), 0);
}

void Choose(GamePlayer& player, std::string_view tile) {
  TapTile(player, tile);
  player.Tap("confirm");
  player.UntilClosed("EntityInfoPopup");
}

TEST(SymbolSelection, OneAloneIsConfirmedWhereItIsReadAboutAndADuplicationCannotBeDeclined) {
  SatchelSave save;
  save.WaitFor<engine::DuplicateSymbolInstanceInputState>();
  GamePlayer player(save);
  player.Until("Copy");
  player.Restart();
  player.Until("Copy");
  EXPECT_FALSE(player.CanTap("close"));
  EXPECT_THAT(WordsOfShownTiles(), UnorderedElementsAre("Heron", "Pebble", "Pebble", "Pebble+"));
  EXPECT_EQ(WordsOfShownTiles().front(), "Heron") << "the rarest come first";

  TapTile(player, "Pebble");
  player.Tap("close");
  player.UntilClosed("EntityInfoPopup");
  Choose(player, "Heron");
  EXPECT_THAT(SatchelOf(player), UnorderedElementsAre("Fog", "Pebble ×2", "Pebble+", "Heron ×2"));
}

TEST(SymbolSelection, ABoostTellsWhatEachSymbolWillGet) {
  SatchelSave save;
  auto& boost = save.WaitFor<engine::BoostSymbolInstancesInputState>();
  boost.AmountToBoost = 2;
  boost.BoosterIds = {save.Content.EntityBoosters[0]->Id, save.Content.EntityBoosters[1]->Id};
  GamePlayer player(save);
  const auto nameOf = [&](int index) {
    return player.Get<VarnholdResourceProvider>().GetBooster(boost.BoosterIds[index])->Name();
  };
  player.Until(nameOf(0));
  Choose(player, "Heron");
  player.Until(nameOf(1));
  EXPECT_FALSE(player.Sees(nameOf(0)));
}

TEST(SymbolSelection, ThreeOfFourAreNeverChosenWhereTwoAreAsked) {
  SatchelSave save;
  const std::vector options{save.Ids[0], save.Ids[1], save.Own("Frog")};
  save.WaitFor(
      platform::Make<engine::ReplaceSymbolsInputState>(options, 2, engine::ReplacementStrategyType::UpgradeSymbol));
  GamePlayer player(save);
  player.Until("Upgrade");
  Choose(player, "Frog");
  EXPECT_FALSE(player.CanTap("confirmButton"));
  Choose(player, "Heron");
  TapTile(player, "Pebble");
  EXPECT_FALSE(player.IsOpen("EntityInfoPopup")) << "there are two already";
  TapTile(player, "Frog");
  EXPECT_FALSE(player.CanTap("confirmButton")) << "it was dropped";
  Choose(player, "Pebble");
  player.Tap("confirmButton");
  player.Play(0);
  EXPECT_THAT(SatchelOf(player), UnorderedElementsAre("Fog", "Frog", "Pebble", "Pebble+ ×2", "Heron+"));
}

TEST(SymbolSelection, TheUpgradesAtAStagesEndComeWithTheirStory) {
  GamePlayer player(Save().InTheLastWorld().AfterStages(1).WithTheStagePaid());
  player.Play(0);
  player.Tap("spin");
  robot::Autoplay(player).Until([&] { return player.Sees("A Quiet Hour"); });
  player.Tap("Choose symbols to upgrade");
  player.Until([&] { return player.IsOpen("SymbolPickFromInventoryPopup"); }, "there are symbols to choose from");
  player.Play(1);
}

}  // namespace
}  // namespace client
