/*
 * Checks that the client's view of a symbol has the right booster, both after the boost animation
 * and after the symbol has turned into another. Both tests make a spin first and then look symbols
 * up in SpinContext by their instance id.
 */
#include "client/contracts/run/board_surroundings.h"
#include "client/infra/content/assets/entity_assets.h"
#include "client/infra/content/resource_provider.h"
#include "client/integration/mirrors/spin_context.h"
#include "engine/config/entities/booster_metadata.h"
#include "tests/client/run/board_save.h"
#include "tests/client/support/game_player.h"
#include "tests/support/loaded_content.h"

namespace client {
namespace {

TEST(SymbolBoostFlow, OnlyASymbolOnTheBoardComesBackWithItsBooster) {
  // Ten symbols for nine cells leave at least one off the board, so the loop below finds one of
  // each kind.
  GamePlayer player(BoardSave(std::vector<std::string>(10, "Pebble"), {3, 3}));
  player.Play(1);
  const SpinContext& spin = player.Get<SpinContext>();
  const platform::Guid mist = AssetOfFile(player.Get<VarnholdResourceProvider>().GetAllBoosters(), "marsh_mist").Id();

  for (const bool isOnBoard : {true, false}) {
    // Takes the first symbol whose being on the board equals isOnBoard. Reading its id relies on
    // there being one.
    const engine::InstanceId id = std::ranges::find(spin.Symbols(), isOnBoard, [&](const auto& symbol) {
                                    return spin.GetSymbolPosition(symbol.first).has_value();
                                  })->first;
    const auto shown =
        player.Get<ISymbolBoostFlow>().ShowSymbolBoostAnimationOnBoardOrInventory(spin.GetSymbol(id), mist);
    player.Until([&] { return shown.IsCompleted(); }, "the symbol is back");
    // The animation ends in both cases, but only the symbol on the board has the booster
    // afterwards.
    EXPECT_EQ(spin.GetSymbol(id)->BoosterId == mist, isOnBoard);
  }
}

// If the client lost the booster, the engine's next answer would seem to bring a new one.
TEST(SymbolBoostFlow, ASymbolKeepsItsBoosterInANewForm) {
  // Two cells for two symbols, so the Changeling lies next to the Owl.
  BoardSave save({"Owl"}, {2, 1});
  const platform::Guid booster = save.Content.EntityBoosters.front()->Id;
  // The id is kept because it outlasts the change of form, and because the save is moved away on
  // the next line.
  const engine::InstanceId changeling = save.Own("Changeling", booster);
  GamePlayer player(std::move(save));
  player.Tap("spin");
  player.Until("Take one");
  const auto owl = player.Get<SpinContext>().GetSymbol(changeling);
  EXPECT_EQ(owl->Asset.Name(), "Owl");
  EXPECT_EQ(owl->BoosterId, booster);
}

}  // namespace
}  // namespace client
