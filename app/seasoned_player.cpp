/*
 * Wraps a game's Start so that an empty home receives a ready-made player before the game itself
 * starts and reads its save.
 */
#include "app/seasoned_player.h"

#include "client/console/saved_user_reports.h"
#include "client/integration/store/raw_game_data.h"
#include "client/reporting/crashes/report_data.h"
#include "client/startup/composition.h"
#include "platform/scene/assets.h"

namespace app {

using namespace client;

platform::Game WithSeasonedPlayer(platform::Game game) {
  game.Start = [start = std::move(game.Start)](const platform::Launch& launch) {
    // Tested at each start, so a player who has since gone further isn't overwritten.
    if (GetRawData(SavedRecord::Player).empty()) {
      RegisterGameComponents();
      const auto saved = platform::LoadAsset<SavedUserReports>("saved_user_reports");
      // The first report of the asset is the one used, so their order matters.
      TryReplaceLocalSave(*LoadUserReport(saved->Reports.front().Data));
    }
    start(launch);
  };
  return game;
}

}  // namespace app
