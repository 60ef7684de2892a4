// A player whose session with live operations has begun.
#pragma once

#include "client/integration/mirrors/player_data.h"
#include "client/state/liveops/contracts.h"
#include "client/state/liveops/message_wrapper.h"
#include "sandbox/services/simulated_live_ops.h"
#include "tests/client/support/journal.h"
#include "tests/client/support/save.h"

namespace client {

// The constructors and Restart return once the session controller is ready, so a test can use the
// live service straight away.
class LivePlayer : public GamePlayer {
 public:
  explicit LivePlayer(Save& save) : GamePlayer(save) { UntilTheSessionHasBegun(); }
  // Inside, save is a named variable, so this calls the constructor above and not itself.
  explicit LivePlayer(Save&& save = Save()) : LivePlayer(save) {}

  void Restart() {
    GamePlayer::Restart();
    UntilTheSessionHasBegun();
  }

  sandbox::SimulatedLiveOps& Service() const { return Get<sandbox::SimulatedLiveOps>(); }
  // The shown amount, which can lag behind the data while a change is held back.
  std::int64_t Gems() const { return Get<PlayerDataController>().HardCurrency().Visual().Value(); }
  // Returns the names of the messages in the inbox.
  std::vector<std::string> Inbox() const {
    std::vector<std::string> names;
    for (const auto& entry : Get<IKinoaMessagesController>().InboxMessages())
      names.push_back(entry.second->Message.Name);
    return names;
  }
  void UntilTheBoardWaits() {
    Until([this] { return CanTap("spin"); }, "the board waits");
  }
  // Plays until the run stops to show a delivered message.
  void PlayUntilAnOffer() {
    // Thrown before a tap in a scene whose name begins with Kinoa, to break out of the autoplay
    // before that tap is made. If the two spins pass without such a scene, the expectation below
    // fails.
    struct Reached {};
    robot::Autoplay autoplay(*this);
    autoplay.BeforeTap = [](const platform::Scene& scene) {
      if (scene.Name().starts_with("Kinoa")) throw Reached();
    };
    EXPECT_THROW(autoplay.Spins(2), Reached);
  }

 private:
  void UntilTheSessionHasBegun() {
    Until([this] { return Get<IKinoaController>().IsReady().Value(); }, "the session has begun");
  }
};

}  // namespace client
