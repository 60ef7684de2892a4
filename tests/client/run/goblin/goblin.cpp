/*
 * Plays through the visit of a goblin that carries loot: its arrival, its capture, and its escape
 * with the offer of more spins. GoblinSave puts it into the inventory with a number of appearances
 * left, and Escaping() moves the save on to the point where the offer is made. Purchases go
 * through a simulated store whose Script fixes the answers in advance, while Deliver brings a
 * purchase later. The tests then check the spins, gems, vouchers and sent events that result.
 */
#include "client/contracts/run/goblin_arrival.h"
#include "client/contracts/screens/entity_info.h"
#include "client/infra/content/assets/entity_assets.h"
#include "client/infra/content/resource_provider.h"
#include "client/integration/mirrors/game_data.h"
#include "client/integration/mirrors/player_data.h"
#include "client/run/animation/animation_context.h"
#include "client/run/board/slot_items_controller.h"
#include "client/run/items/slot_item.h"
#include "client/state/chests/chest_stock.h"
#include "client/state/store/order_book.h"
#include "client/ui/scenes/scenes_controller.h"
#include "client/ui/tiles/information_model.h"
#include "engine/config/run/loot_goblin_config.h"
#include "engine/model/rewards/reward_dto.h"
#include "sandbox/services/simulated_store.h"
#include "tests/client/run/board_save.h"
#include "tests/client/support/game_player.h"
#include "tests/client/support/journal.h"
#include "tests/support/loaded_content.h"

namespace client {

namespace {

using Purchase = sandbox::SimulatedStore::Outcome;

struct GoblinSave : BoardSave {
  // The body can already use Goblin: the base constructor runs first and clears the inventory,
  // then the member's initializer adds the goblin, and the body comes last.
  explicit GoblinSave(std::int32_t appearancesLeft = 4) : BoardSave({"Reed", "Pebble", "Cairn"}, {3, 3}) {
    const auto& config = *Content.GameConfig->LootGoblinConfig;
    Game().LootGoblinData = {config.CapturingReward->CreateConcreteRewards(Context()), IdOf("Bog Imp"), Goblin};
    // Counts the appearances that are left. With 1, the next spin catches the goblin; with the
    // usual 4 it survives a spin.
    Game().Inventory.GetSymbolByInstanceId(Goblin)->SetCounter(appearancesLeft);
  }

  // Leaves the stage paid and without spins, then waits until the engine's state for the escape is
  // made, so the player starts right at the offer. The 3 is the number of spins a purchase adds.
  GoblinSave& Escaping() {
    Game().StageData.RemainingStageSpins = 0;
    Game().StageData.Balance = 1000;  // the stage is paid
    WaitFor(engine::LootGoblinEscapingInputState::TryCreateLootGoblinEscapingInputState(
        Game(), Content.GameConfig->LootGoblinConfig->ExtendStageBundleId, 3));
    return *this;
  }

  // Has to stay an initializer, since the constructor's body needs the id.
  const engine::InstanceId Goblin = Own("Bog Imp");
};

bool HasGoblin(const GamePlayer& player) {
  return static_cast<bool>(player.Get<GameDataController>().OptionalLootGoblinData().Value());
}

}  // namespace

TEST(Goblin, LeapsIntoTheBottomRowAndIsIntroduced) {
  GoblinSave save;
  GamePlayer player(save);
  player.Wait(1);
  // Empties the board on screen, so that the goblin found there later was placed by its arrival.
  player.Get<SlotItemsController>().DespawnAll();
  // The task is kept, not forgotten, because its end tells that both screens have closed.
  const platform::Task<> arrival = player.Get<IGoblinArrival>().Play();
  player.Until("A Bog Imp!");
  player.Wait(5);
  player.Tap("chase");
  player.Until("Its loot");
  player.Wait(5);
  player.Tap("After it!");
  player.Until([&] { return arrival.IsCompleted(); }, "its screens have closed");
  // Rows count from 0 at the top, so 2 is the bottom one of three.
  EXPECT_EQ(player.Get<AnimationStage>().Find(save.Goblin)->SlotItem()->Coordinate()->y, 2);
  player.Play(1);
}

// The arrival isn't played here: the goblin must be on the board from the save alone.
TEST(Goblin, IsStillOnTheBoardAfterARestart) {
  GoblinSave save;
  GamePlayer player(save);
  player.Until([&] { return player.Get<AnimationStage>().Find(save.Goblin).has_value(); }, "the goblin is there");
}

TEST(Goblin, IsNotIntroducedOnceItIsGone) {
  GoblinSave save;
  // The goblin's data stays in the save while its symbol is gone. The arrival must then end at
  // once, without a screen that nobody would close.
  save.Game().Inventory.RemoveSymbol(save.Game().Inventory.GetSymbolByInstanceId(save.Goblin));
  GamePlayer player(save);
  player.Wait(1);
  EXPECT_TRUE(player.Get<IGoblinArrival>().Play().IsCompleted());
}

TEST(Goblin, WhenCaughtLeavesItsLoot) {
  GoblinSave save(/*appearancesLeft=*/1);
  // The rewards were already drawn when the save was made, so the chest to expect can be read
  // before the game starts.
  const auto loot =
      platform::As<const engine::ExtendedRewardDTO<platform::Guid>>(save.Game().LootGoblinData->Rewards.at(0));
  const platform::Guid chest = loot->ExtendedData;
  GamePlayer player(save);
  player.Tap("spin");
  player.Until("Caught!");
  player.Tap("Collect");
  player.Play(0);
  EXPECT_EQ(ChestsInStock(player.Get<PlayerDataController>(), chest), 1);

  // From now on, the goblin's information can be opened like that of any other symbol.
  const auto& imp = AssetOfFile(player.Get<VarnholdResourceProvider>().GetAllEntities(), "bog_imp");
  const auto information = player.Get<ShowEntityInformationModelFactory>().Create({OptionalEntityInstance(imp)});
  ShowEntityInfoPopup(player.Get<ScenesController>(), information).Forget();
  player.Until("Bog Imp");
}

TEST(Goblin, LetsTheGameCloseWhileItsScreenHoldsTheSpin) {
  GamePlayer player{GoblinSave(/*appearancesLeft=*/1)};
  player.Tap("spin");
  player.Until("Caught!");
  // The spin is still unfinished, since it waits for the loot to be collected. Quitting must not
  // wait for it in turn.
  player.Quit();
}

TEST(Goblin, StaysForSpinsThatAreBought) {
  GamePlayer player(GoblinSave().Escaping());
  // Set before the tap, as the store answers from it when asked.
  player.Get<sandbox::SimulatedStore>().Script = {Purchase::Buy};
  player.Until("+3 spins");
  player.Tap("buy");
  player.Until([&] { return player.CanTap("spin"); }, "the stage goes on");
  // No spins were left, so these are just the ones bought.
  EXPECT_EQ(player.Get<GameDataController>().RemainingSpins().Value(), 3);
  EXPECT_TRUE(HasGoblin(player));
}

// In the first case the order is made here but stays unanswered until after a restart; in the
// second this game never asked. Both must end alike: 3 spins, 40 gems and no voucher left over.
TEST(Goblin, StaysForSpinsThatWerePaidForAfterARestartOrOrderedOnAnotherDevice) {
  for (const bool isOrderedHere : {true, false}) {
    SCOPED_TRACE(isOrderedHere);
    GamePlayer player(GoblinSave().Escaping());
    // Looked up at each use, like the gems below, so that no reference is kept across Restart().
    const auto store = [&]() -> auto& { return player.Get<sandbox::SimulatedStore>(); };
    const auto gems = [&] { return player.Get<PlayerDataController>().HardCurrency().Data().Value(); };
    const std::int64_t before = gems();
    if (isOrderedHere) {
      store().Script = {Purchase::Silence};
      player.Tap("buy");
      // An empty Script shows that the order has reached the store. Restarting sooner could lose
      // it.
      player.Until([&] { return store().Script.empty(); }, "the store has been asked");
      player.Restart();
    }
    store().Deliver("com.tarnzel.quillmere.imp_bait", "late");
    player.Restart();
    player.Until([&] { return player.CanTap("spin"); }, "the stage goes on");
    EXPECT_EQ(player.Get<GameDataController>().RemainingSpins().Value(), 3);
    EXPECT_EQ(gems(), before + 40);
    EXPECT_THAT(player.Get<OrderBook>().Vouchers(Voucher::Kind::GoblinChase), testing::IsEmpty());
  }
}

TEST(Goblin, ThatHasGoneLeavesWhatWasBoughtWithItsSpins) {
  GamePlayer player(GoblinSave().Escaping());
  const auto gems = [&] { return player.Get<PlayerDataController>().HardCurrency().Data().Value(); };
  player.Get<sandbox::SimulatedStore>().Script = {Purchase::Silence};
  player.Tap("buy");
  // The store never answers, and after this time the screen can be left without it.
  player.Wait(52);
  player.Tap("goOn");
  player.Until([&] { return !HasGoblin(player); }, "the goblin has gone");
  // Read once the goblin has gone, so that the rise below comes from the late delivery.
  const std::int64_t before = gems();
  player.Get<sandbox::SimulatedStore>().Deliver("com.tarnzel.quillmere.imp_bait", "late");
  player.Until([&] { return gems() > before; }, "its gems have come");
  // The gems are paid out, but the spins have no goblin to be used on, so their voucher is kept.
  EXPECT_THAT(player.Get<OrderBook>().Vouchers(Voucher::Kind::GoblinChase), testing::SizeIs(1));
}

TEST(Goblin, EscapesAfterARefusalOrACancelledPurchase) {
  // Letting go never gets as far as the store; buying does and is cancelled there. Both lead to
  // the same farewell.
  for (const char* const button : {"letGo", "buy"}) {
    GamePlayer player(GoblinSave().Escaping());
    player.Get<sandbox::SimulatedStore>().Script = {Purchase::Cancel};
    player.Tap(button);
    player.Until("It got away");
    player.Tap("goOn");
    player.Until([&] { return !HasGoblin(player); }, "the goblin has gone");
  }
}

TEST(Goblin, OffersSpinsAlsoToWhoeverHasMissedTheToll) {
  GoblinSave save;
  // The balance is still far below zero from BoardSave, so this last spin leaves the toll unpaid
  // and the goblin uncaught.
  save.Game().StageData.RemainingStageSpins = 1;
  GamePlayer player(save);
  player.Tap("spin");
  player.Until("More spins could win both");
  player.Tap("letGo");
  player.Tap("goOn");
  EXPECT_THAT(EventsSent(player, "goblin_purchase"), testing::ElementsAre(testing::HasSubstr("DidLoseGame=1")));
}

TEST(Goblin, ThatEscapesFromAPaidStageLetsItEnd) {
  GamePlayer player(GoblinSave().Escaping());
  player.Tap("letGo");
  player.Tap("goOn");
  player.Until("Paid");
  // With the goblin gone, nothing holds the paid stage back any longer, and the game moves on to
  // the next one.
  player.Play(0);
  EXPECT_TRUE(player.Sees("Stage 2"));
  EXPECT_THAT(EventsSent(player, "stage_cleared"), testing::ElementsAre(testing::HasSubstr("IsBestScore=1")));
}

}  // namespace client
