#include "client/infra/content/assets/entity_assets.h"
#include "client/infra/content/resource_provider.h"
#include "client/integration/mirrors/game_data.h"
#include "client/integration/mirrors/spin_context.h"
#include "client/run/items/slot_item.h"
#include "client/screens/inventory/remove_tokens.h"
#include "engine/config/entities/booster_metadata.h"
#include "engine/logic/modifiers/temporal_symbols.h"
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
  SatchelSave& Crowded() {
    while (std::ssize(Ids) < 14) Ids.push_back(Own("Pebble"));
    return *this;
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

TEST(Inventory, StacksOnlySymbolsThatAreAlikeAndTellsOfATappedOne) {
  GamePlayer player{SatchelSave()};
  EXPECT_THAT(SatchelOf(player), ElementsAre("Fog", "Pebble ×2", "Pebble+", "Heron"));
  player.Tap("switchToRemove");
  player.Until("You have no removals left");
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

TEST(Inventory, TellsWhatEachHasPaidOfTheStagesCoins) {
  GamePlayer player(BoardSave({"Penny", "Penny", "Penny", "Ballad"}, {2, 2}));
  player.Tap("satchel");
  player.Until("+1");  // its worth, before the first spin
  player.Tap("close");
  player.Play(1);
  player.Tap("satchel");
  player.Until("What each has paid in this stage, 21 in all");
  player.Until("9");  // three Pennies with 3 each
  player.Until("12");
  TapTile(player, "Penny ×3");
  player.Until("In this stage, together: paid 9");
  player.Tap("close");
  TapTile(player, "Ballad");
  player.Until("In this stage: paid 12");
}

TEST(Inventory, TellsWhatOneHasMadeOthersPayIfThatIsMore) {
  GamePlayer player(BoardSave({"Swan", "Lantern"}, {2, 1}));
  player.Play(1);
  player.Tap("satchel");
  player.Until("+9");  // half of the Swan's 17, where the Lantern itself pays 2
}

void RemoveTile(GamePlayer& player, std::string_view words) {
  TapTile(player, words);
  player.Tap("confirm");
  player.UntilClosed("EntityInfoPopup");
}

std::int32_t TokensOf(const GamePlayer& player) {
  return player.Get<GameDataController>().Inventory().Value().RemoveTokens;
}

TEST(Inventory, AllThatAreChosenGoAtOnceAndThePanelWithThem) {
  GamePlayer player{SatchelSave(2)};
  const std::vector<std::string> satchel = SatchelOf(player);
  player.Tap("switchToRemove");
  player.Wait(0.5f);
  EXPECT_THAT(WordsOfShownTiles(), testing::IsSupersetOf(satchel)) << "all keep their places";
  TapTile(player, "Fog");
  EXPECT_TRUE(player.Sees("Fog can't be removed."));
  EXPECT_FALSE(player.CanTap("removeChosen"));
  TapTile(player, "Pebble ×2");
  TapTile(player, "Pebble ×2");
  player.Tap("removeChosen");
  EXPECT_THAT(SatchelOf(player), ElementsAre("Fog", "Pebble+", "Heron"));
  EXPECT_EQ(TokensOf(player), 0);

  player.Restart();
  EXPECT_THAT(SatchelOf(player), ElementsAre("Fog", "Pebble+", "Heron"));
}

TEST(Inventory, WarnsWhoeverRemovesWhatHelpsAgainstACurse) {
  SatchelSave save(2);
  save.Own("Lantern");
  GamePlayer player{save};
  SatchelOf(player);
  player.Tap("switchToRemove");
  for (const auto& [tile, helps] : {std::pair("Pebble+", false), {"Lantern", true}}) {
    TapTile(player, tile);
    EXPECT_EQ(player.Sees("Helps against"), helps) << tile;
  }
}

TEST(Inventory, AChoiceCanBeChangedAndNeverExceedsTheTokens) {
  struct {
    const char* Description;
    std::vector<const char*> Taps;
    std::vector<std::string> Left;
  } const cases[] = {
      {"a second tap puts it back", {"Heron", "Heron", "Pebble+"}, {"Fog", "Pebble ×2", "Heron"}},
      {"a stack is whole again after its last",
       {"Pebble ×2", "Pebble ×2", "Pebble ×2", "Heron"},
       {"Fog", "Pebble ×2", "Pebble+"}},
      {"the last one makes room for a third", {"Pebble+", "Pebble ×2", "Heron"}, {"Fog", "Pebble ×2"}},
  };
  for (const auto& [description, taps, left] : cases) {
    GamePlayer player{SatchelSave(2)};
    SatchelOf(player);
    player.Tap("switchToRemove");
    for (const char* const tile : taps) TapTile(player, tile);
    player.Tap("removeChosen");
    player.Wait(1);
    player.Restart();
    EXPECT_EQ(SatchelOf(player), left) << description;
  }
}

TEST(Inventory, ASymbolCanBeRemovedWhereItIsReadAbout) {
  GamePlayer player{SatchelSave(1)};
  SatchelOf(player);
  TapTile(player, "Fog");
  player.UntilOpen("EntityInfoPopup");
  EXPECT_FALSE(player.CanTap("confirm")) << "it cannot be removed";
  player.Tap("close");
  player.UntilClosed("EntityInfoPopup");

  RemoveTile(player, "Heron");
  EXPECT_THAT(WordsOfShownTiles(), testing::Not(testing::Contains("Heron")));
  TapTile(player, "Pebble ×2");
  player.UntilOpen("EntityInfoPopup");
  EXPECT_FALSE(player.CanTap("confirm")) << "that was the last token";
}

TEST(Inventory, WhatIsChosenStaysUnlessThatIsConfirmed) {
  GamePlayer player{SatchelSave(3)};
  SatchelOf(player);
  for (const char* const wayOut : {"switchToInventory", "close"}) {
    player.Tap("switchToRemove");
    TapTile(player, "Heron");
    player.Tap(wayOut);
    player.Wait(1);
    if (player.CanTap("satchel")) SatchelOf(player);
    player.Tap("switchToRemove");
    EXPECT_FALSE(player.CanTap("removeChosen")) << wayOut;
    player.Tap("switchToInventory");
  }
  EXPECT_EQ(TokensOf(player), 3);
}

TEST(Inventory, TellsOnTheBoardHowManyTokensThereAre) {
  for (const int tokens : {0, 2}) {
    GamePlayer player{SatchelSave(tokens)};
    player.Play(0);
    ASSERT_EQ(player.CanTap("tokens"), tokens > 0);
    if (tokens > 0) player.Tap("tokens");
    if (tokens > 0) player.Until("leaves a cell empty");
  }
}

TEST(Inventory, TellsOnTheBoardWhoeverKeepsRemovalsForHowManySymbolsThereIsNoRoom) {
  for (const int tokens : {0, 1}) {
    SatchelSave save(tokens);
    GamePlayer player(save.Crowded());
    player.Play(0);
    ASSERT_EQ(player.Sees("2 too many"), tokens > 0);
    if (tokens == 0) continue;
    player.Get<RemoveTokenController>().TryRemoveSymbols({save.Ids.front()}).Forget();
    player.Until("Satchel");
    EXPECT_FALSE(player.Sees("too many"));
  }
}

TEST(Inventory, TellsWhatARemovalComesTo) {
  struct {
    int Pebbles, Midges;
    const char* Effect;
  } const cases[] = {{10, 2, "All your symbols fit"}, {10, 3, "Villains take up cells"}, {13, 0, "The fewer you own"}};
  for (const auto& [pebbles, midges, effect] : cases) {
    SatchelSave save(1);
    save.Game().Inventory.Symbols().clear();
    for (int symbol = 0; symbol < pebbles + midges; ++symbol) save.Own(symbol < pebbles ? "Pebble" : "Midges");
    GamePlayer player(std::move(save));
    player.Tap("tokens");
    player.Until(effect);
  }
}

TEST(Inventory, OnACrowdedBoardASymbolCanBeRemovedWhereItStands) {
  GamePlayer player(SatchelSave(2).Crowded());
  player.Play(1);
  const auto symbols = platform::Node::World().GetAllInChildren<SlotItem>();
  const auto pebble =
      std::ranges::find(symbols, "pebble", [](auto item) { return item->SymbolInstance().Asset.FileStem(); });
  const InstanceId id = (*pebble)->InstanceId();
  player.Tap((*pebble)->GetNode().WorldRect().Center());
  player.Tap("confirm");
  player.Until([&] { return !player.Get<SpinContext>().GetSymbol(id); }, "it has left the run");
  EXPECT_EQ(TokensOf(player), 1);
}

TEST(Inventory, AfterTheLastTokenAnAdvertBringsAnother) {
  GamePlayer player{SatchelSave(1, /*stagesCleared=*/2).WithOffersInRuns()};
  player.Get<sandbox::SimulatedAdverts>().Script = {sandbox::SimulatedAdverts::Outcome::Watch};
  player.Tap("satchel");
  RemoveTile(player, "Heron");
  player.Tap("watchRewardVideo");
  player.Until("Lighten your load");
  EXPECT_GT(TokensOf(player), 0);
}

TEST(SymbolSelection, OneAloneIsConfirmedAndADuplicationCannotBeDeclined) {
  SatchelSave save;
  save.WaitFor<engine::DuplicateSymbolInstanceInputState>();
  GamePlayer player(save);
  player.Until("Copy");
  player.Restart();
  player.Until("Copy");
  EXPECT_FALSE(player.CanTap("close"));
  EXPECT_THAT(WordsOfShownTiles(), UnorderedElementsAre("Heron", "Pebble", "Pebble", "Pebble+"));

  TapTile(player, "Pebble");
  TapTile(player, "Heron");
  player.Tap("confirmButton");
  EXPECT_THAT(SatchelOf(player), UnorderedElementsAre("Fog", "Pebble ×2", "Pebble+", "Heron ×2"));
}

TEST(SymbolSelection, ABoostTellsWhatEachSymbolWillGet) {
  SatchelSave save;
  auto& boost = save.WaitFor<engine::BoostSymbolInstancesInputState>();
  boost.AmountToBoost = 2;
  boost.BoosterIds = {save.Content.EntityBoosters[0]->Id, save.Content.EntityBoosters[1]->Id};
  const engine::SymbolMetadataReferences boosted(save.IdOf("Frog"), boost.BoosterIds[0]);
  save.Get<engine::EntityFactory>().Create(save.Context(), boosted);
  GamePlayer player(save);
  const auto nameOf = [&](int index) {
    return player.Get<VarnholdResourceProvider>().GetBooster(boost.BoosterIds[index])->Name();
  };
  player.Until(nameOf(0));
  TapTile(player, "Heron");
  player.Until(nameOf(1));
  EXPECT_FALSE(player.Sees(nameOf(0)));
  TapTile(player, "Frog");
  player.Until("Frog has a charm already");
}

TEST(SymbolSelection, NoCharmGoesToWhoeverIsOnlyLent) {
  SatchelSave save;
  const auto visit = platform::Make<engine::TemporalSymbolsGameModifier>(
      platform::Guid::New(), engine::SourceType::StageStartEvent, std::vector{save.IdOf("Frog")});
  visit->AddedSymbolsInstanceIds = {save.Own("Frog")};
  save.Game().ActiveModifiers.RegisterModifier(save.Context(), visit);
  auto& boost = save.WaitFor<engine::BoostSymbolInstancesInputState>();
  boost.AmountToBoost = 1;
  boost.BoosterIds = {save.Content.EntityBoosters[0]->Id};
  GamePlayer player(save);
  TapTile(player, "Frog");
  player.Until("Frog is only lent");
}

TEST(SymbolSelection, WhoeverHoldsASymbolReadsAboutItAndHasntChosenIt) {
  SatchelSave save;
  save.WaitFor<engine::DuplicateSymbolInstanceInputState>();
  GamePlayer player(save);
  player.Hold(PlaceOfTile(player, "Heron"));
  player.Until([&] { return player.IsOpen("EntityInfoPopup"); }, "it is told of");
  player.Tap("close");
  player.UntilClosed("EntityInfoPopup");
  TapTile(player, "Pebble");
  player.Tap("confirmButton");
  EXPECT_THAT(SatchelOf(player), UnorderedElementsAre("Fog", "Pebble ×3", "Pebble+", "Heron"));
}

TEST(SymbolSelection, AnUpgradeOfTwoShowsBothAndCanBeTakenBackUntilItIsConfirmed) {
  SatchelSave save;
  const std::vector options{save.Ids[0], save.Ids[1], save.Own("Frog")};
  save.WaitFor(
      platform::Make<engine::ReplaceSymbolsInputState>(options, 2, engine::ReplacementStrategyType::UpgradeSymbol));
  GamePlayer player(save);
  player.Until("Upgrade");
  TapTile(player, "Frog");
  EXPECT_THAT(WordsOfShownTiles(), UnorderedElementsAre("Heron", "Pebble", "Pebble", "Frog+"));
  TapTile(player, "Frog+");
  TapTile(player, "Heron");
  TapTile(player, "Frog");
  TapTile(player, "Pebble");
  EXPECT_THAT(WordsOfShownTiles(), UnorderedElementsAre("Heron+", "Pebble", "Pebble+", "Frog"));
  player.Tap("confirmButton");
  player.Play(0);
  EXPECT_THAT(SatchelOf(player), UnorderedElementsAre("Fog", "Frog", "Pebble", "Pebble+ ×2", "Heron+"));
}

TEST(SymbolSelection, TheUpgradesAtAStagesEndComeWithTheirStory) {
  GamePlayer player(Save().InTheLastWorld().AfterStages(1).WithTheStagePaid());
  player.Play(0);
  player.Tap("spin");
  robot::Autoplay(player).Until([&] { return player.Sees("A Quiet Hour"); });
  player.Until("There is time to improve on what you carry");
  player.Play(1);
}

}  // namespace
}  // namespace client
