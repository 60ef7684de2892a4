#include "client/ui/tiles/worth.h"

#include "client/infra/content/assets/entity_assets.h"
#include "client/infra/content/resource_provider.h"
#include "engine/model/context/context_providers.h"
#include "tests/client/support/game_player.h"
#include "tests/client/support/save.h"

namespace client {
namespace {

// An error in the log would fail the robot.
TEST(Worth, IsNotLookedForInARunThatIsOver) {
  GamePlayer player(Save().OutOfSpins());
  for (const auto& symbol : player.Get<VarnholdResourceProvider>().GetAllSymbols())
    WorthBeforeSpin(player.Get<engine::GameContextProvider>(), *symbol, /*isUpgraded=*/false);
}

}  // namespace
}  // namespace client
