/*
 * Checks the worth that is told for a symbol before a spin. Both tests start a game from a
 * prepared save and ask through its context provider, one in a run without spins left and the
 * other with relics that could change the pay.
 */
#include "client/ui/tiles/worth.h"

#include "client/infra/content/assets/entity_assets.h"
#include "client/infra/content/resource_provider.h"
#include "client/ui/tiles/tile_model.h"
#include "engine/logic/spin/entity_factory.h"
#include "engine/model/context/context_providers.h"
#include "tests/client/support/game_player.h"
#include "tests/client/support/save.h"
#include "tests/support/loaded_content.h"

namespace client {
namespace {

// The robot fails if this logs an error.
TEST(Worth, IsNotLookedForInARunThatIsOver) {
  GamePlayer player(Save().OutOfSpins());
  for (const auto& symbol : player.Get<VarnholdResourceProvider>().GetAllSymbols())
    WorthBeforeSpin(player.Get<engine::GameContextProvider>(), *symbol, /*isUpgraded=*/false);
}

TEST(Worth, IsTheSymbolsOwnWhateverARelicAddsAndUnknownWhereChanceDecides) {
  // A further relic is created on top of the full set, so a worth that counted relics would differ
  // from the plain +1 below.
  GamePlayer player(Save().OwningEveryRelic().Then([](Save& save) {
    const engine::RelicMetadataReferences morePay(save.IdOf("Silver Scales"));
    save.Get<engine::EntityFactory>().Create(save.Context(), morePay);
  }));
  // Finds the entity by the name of its asset file, so the expectations do not depend on its
  // title.
  const auto tell = [&](std::string_view file, bool isLocked, bool isUpgraded) {
    const auto& item = AssetOfFile(player.Get<VarnholdResourceProvider>().GetAllEntities(), file);
    return GetGivesText(player.Get<engine::GameContextProvider>(), item, isLocked, isUpgraded);
  };
  EXPECT_EQ(tell("pebble", false, false), "+1");
  EXPECT_EQ(tell("pebble", false, true), "<style=UpgradeText>+2</style>");
  // A locked symbol tells nothing, even though its worth is known.
  EXPECT_EQ(tell("pebble", true, false), "?");
  EXPECT_EQ(tell("knucklebone", false, false), "?");
}

}  // namespace
}  // namespace client
