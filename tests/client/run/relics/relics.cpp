#include "client/contracts/meta_engine_bridge.h"
#include "client/infra/content/assets/equipment_asset.h"
#include "client/integration/engine_host/engine_host.h"
#include "client/integration/mirrors/player_data.h"
#include "client/integration/mirrors/spin_context.h"
#include "client/integration/store/player_prefs_game_access.h"
#include "client/run/items/special_item.h"
#include "client/run/machine/game_state_handler.h"
#include "client/run/relics/relic_panel.h"
#include "engine/config/entities/relic_metadata.h"
#include "engine/logic/spin/entity_factory.h"
#include "platform/device/preferences.h"
#include "platform/ui/label.h"
#include "tests/client/support/game_player.h"
#include "tests/client/support/journal.h"
#include "tests/client/support/save.h"

namespace client {

namespace {

using engine::HeroType;
using platform::Guid;

std::vector<Guid> RelicsOf(HeroKey hero) {
  std::vector<Guid> ids;
  for (const auto& relic : engine::OwnContent().Relics) {
    if (relic->HeroType == hero) ids.push_back(relic->Id);
  }
  return ids;
}

// Gives the player the hero's first relics, as a chest would.
void Gain(GamePlayer& player, HeroKey hero, std::size_t upTo) {
  engine::Player& saved = *player.Get<EngineHost>().Store().GetPlayerState();
  const std::vector<Guid> ids = RelicsOf(hero);
  for (std::size_t index = 0; index < upTo; ++index) saved.RelicData.Relics.Set(ids[index], {.TypeId = ids[index]});
  const auto answer = player.Get<IMetaEngineBridge>().RefreshPlayerData();
  player.Until([&] { return answer.IsCompleted(); }, "the engine has answered");
}

TEST(RelicSlots, CountTowardsTheNextOfEachKindAndAnnounceOneThatOpens) {
  GamePlayer player(Save{});
  player.Until("0/3");
  EXPECT_TRUE(player.Sees("0/2"));

  Gain(player, std::nullopt, 2);
  player.Until("2/3");
  Gain(player, HeroType::Knight, 4);
  Gain(player, std::nullopt, 3);
  player.Until("3/4");
  player.Until("A new relic slot!");
  EXPECT_TRUE(player.Sees("0/2"));

  const RelicMetaContext& slots = player.Get<RelicMetaContext>();
  EXPECT_FALSE(slots.HasUnlockedAllSlots(HeroType::StartingHero));
  EXPECT_THAT(platform::PerApplication<platform::Preferences>().GetString("UnlockRelicSlotsKey"),
              testing::HasSubstr("Knight"));
}

TEST(RelicSlots, OneThatOpensWaitsUntilTheStagesCardHasGone) {
  GamePlayer player(Save().AfterStages(6));
  player.Tap("difficulty");
  player.UntilOpen("DifficultyStageModifiers");
  Gain(player, std::nullopt, 3);
  player.Wait(1);
  EXPECT_FALSE(player.Sees("A new relic slot!"));
  player.Tap("Go!");
  player.Until("A new relic slot!");
}

TEST(RelicSlots, OneForAllHeroesThatOpensAfterARunIsAnnouncedInTheNext) {
  GamePlayer player(Save().OutOfSpins());
  player.Tap("closeButton");
  player.Until("The run is over");
  Gain(player, std::nullopt, 3);
  player.Tap("Sail again");
  player.Until("A new relic slot!");
}

TEST(RelicSlots, ALockedOneSaysHowManyAreMissing) {
  GamePlayer player(Save{});
  player.Tap("slotButton");
  player.Until("Relics to go: 2");
  player.Tap("Continue");
  player.Tap("relicPickerInfoButton");
  player.Until("Chests hold relics");
  player.Tap("Continue");
  player.Play(1);
}

TEST(RelicSlots, ALockedOneLeadsToTheChestsOnceTheShopIsOpen) {
  GamePlayer player(Save().AtLevel(6));
  player.Tap("slotButton");
  player.Tap("getRelicsCTA");
  player.UntilOpen("Shop");
  EXPECT_THAT(EventsSent(player, "pre_relic_popup_exposure_event"),
              testing::ElementsAre(testing::HasSubstr("GoToShop")));
}

TEST(RelicSlots, ARelicIsSwitchedOffInItsPopup) {
  GamePlayer player(
      Save().AtLevel(10).OwningEveryRelic().Then([](Save& save) { save.WaitFor<engine::PreRelicPickInputState>(); }));
  player.Play(0);
  const auto [id, relic] = *player.Get<SpinContext>().Equipments().begin();
  player.Tap(player.Get<RelicPanelController>().GetSpecialItemIfExist(id)->GetNode().WorldRect().Center());
  player.Tap("activeToggle");
  player.Wait(1);
  player.Restart();
  EXPECT_FALSE(player.Get<SpinContext>().GetEquipment(id)->IsInEffect());
}

TEST(RelicSlots, OneThatIsLevelledUpShowsItsNewCounterAtOnce) {
  Save save;
  const Guid ring = save.IdOf("Oath Ring");
  save.OwningEveryRelic().WithCoins(5000).Player().RelicData.Relics.Find(ring)->ReplicasAmount = 1000;
  save.Game().GameSessionData.StagesCompleted = 3;
  save.Get<engine::EntityFactory>().Create(save.Context(), engine::RelicMetadataReferences(ring));
  GamePlayer player(save);
  player.Play(2);
  const auto counter = [&player] { return player.Get<SpinContext>().Equipments().begin()->second->Counter; };
  const std::int64_t before = counter();
  const auto answer = player.Get<IMetaEngineBridge>().LevelUpEquipment(ring);
  player.Until([&] { return answer.IsCompleted(); }, "the engine has answered");
  player.Get<PlayerDataController>().SetNewPlayerData(answer.Result()->Player);
  player.Until([&] { return counter() > before; }, "it pays more");
}

// This happens if the run was saved by an earlier version of the game, in which this slot was unlocked by fewer relics.
TEST(RelicSlots, ARelicOfTheRunIsShownAlsoWhereItsPlaceIsLocked) {
  GamePlayer player(Save().AtLevel(6).Then([](Save& save) {
    const Guid basket = save.IdOf("Wicker Basket");
    save.Player().RelicData.Relics = {{basket, {.TypeId = basket}}};
    save.Get<engine::EntityFactory>().Create(save.Context(), engine::RelicMetadataReferences(basket));
  }));
  player.Play(1);
  const engine::InstanceId id = player.Get<SpinContext>().Equipments().begin()->first;
  EXPECT_TRUE(player.Get<RelicPanelController>().GetSpecialItemIfExist(id));
}

TEST(RelicSlots, ARelicsCountdownBeginsAnewInTheSpinThatEndsIt) {
  GamePlayer player(Save().OwningEveryRelic().Then([](Save& save) {
    save.Get<engine::EntityFactory>().Create(save.Context(),
                                             engine::RelicMetadataReferences(save.IdOf("Wicker Basket")));
  }));
  player.Play(0);
  const engine::InstanceId id = player.Get<SpinContext>().Equipments().begin()->first;
  const SpecialItem& basket = *player.Get<RelicPanelController>().GetSpecialItemIfExist(id);
  const std::string spins = basket.CounterTextForAnimations().Text();
  player.Play(std::stoi(spins) - 1);
  EXPECT_EQ(basket.CounterTextForAnimations().Text(), "1");
  player.PayTheStage();
  player.Tap("spin");
  player.Until("Paid");
  EXPECT_EQ(basket.CounterTextForAnimations().Text(), spins);
}

TEST(RelicSlots, ThoseForTheHandAreUsedInTheirPopupsBeforeASpin) {
  GamePlayer player(Save().OwningEveryRelic().Then([](Save& save) {
    for (const auto name : {"Pedlar's Pack", "Copying Press"}) {
      save.Get<engine::EntityFactory>().Create(save.Context(), engine::RelicMetadataReferences(save.IdOf(name)));
    }
  }));
  const std::size_t symbols = player.Get<SpinContext>().Symbols().Count();
  player.Play(0);
  for (const auto& [id, relic] : player.Get<SpinContext>().Equipments()) {
    player.Tap("SpecialItem: " + relic->Asset.Name());
    player.Tap("useButton");
    player.Until([&] { return !player.CanTap("spin"); }, "it asks for a choice");
    player.Play(0);
  }
  EXPECT_GT(player.Get<SpinContext>().Symbols().Count(), symbols);
}

TEST(RelicSlots, OneForTheHandIsUsedOnceAndRestsThen) {
  GamePlayer player(Save().OwningEveryRelic().Then([](Save& save) {
    save.Get<engine::EntityFactory>().Create(save.Context(),
                                             engine::RelicMetadataReferences(save.IdOf("Limner's Brush")));
  }));
  player.Play(0);
  player.Tap("SpecialItem: Limner's Brush");
  player.Tap("useButton");
  player.Until("Add charm");
  player.Play(0);
  player.Tap("SpecialItem: Limner's Brush");
  player.Until("ready again");
  EXPECT_FALSE(player.CanTap("useButton"));
}

// Before the first relic pick of a run, the spin button opens it.
TEST(RelicButton, WaitsForATapAndOpensThePick) {
  GamePlayer player(
      Save().AtLevel(6).OwningEveryRelic().Then([](Save& save) { save.WaitFor<engine::PreRelicPickInputState>(); }));
  player.Until("Relic");
  player.Wait(5);
  EXPECT_FALSE(player.IsOpen("Picker"));
  player.Tap("spin");
  player.UntilOpen("Picker");
  EXPECT_THAT(EventsSent(player, "pre_relic_input_state_clicked"),
              testing::ElementsAre(testing::HasSubstr("IsGenericPicker=1")));
}

TEST(RelicButton, ExplainsALockedSlotAtLengthOnceThenShortlyAndThenByAToast) {
  GamePlayer player(Save().AtLevel(6).Then([](Save& save) {
    save.Game().GameSessionData.StagesCompleted = 5;
    save.WaitFor<engine::PreRelicPickInputState>();
    save.Game().InputQueue.AddNewInputState(platform::Make<engine::PreRelicPickInputState>(), /*isFirst=*/false);
  }));
  player.Tap("spin");
  player.Until("Chests hold relics");
  player.Restart();
  player.Tap("spin");
  player.Until("Relics to go");
  player.Tap("accept");
  player.Until("No relic yet");
  player.Play(0);
}

TEST(RelicSlots, APickedRelicStandsInItsSlotAlsoAfterARestart) {
  GamePlayer player(Save().OwningEveryRelic().Then([](Save& save) { save.WaitFor<engine::PreRelicPickInputState>(); }));
  player.Play(0);
  player.Restart();
  const auto& relics = player.Get<SpinContext>().Equipments();
  ASSERT_EQ(relics.Count(), 1);
  for (const auto& [id, relic] : relics) EXPECT_TRUE(player.Get<RelicPanelController>().GetSpecialItemIfExist(id));
  player.Tap("slotButton");
  player.Until("Clear stage");
}

}  // namespace

}  // namespace client
