#pragma once

#include "client/integration/mirrors/player_data.h"
#include "client/state/liveops/contracts.h"
#include "client/state/liveops/message_wrapper.h"
#include "sandbox/services/simulated_live_ops.h"
#include "tests/client/support/journal.h"
#include "tests/client/support/save.h"

namespace client {

// A player who has unlocked the shop, the heroes and the notice board.
struct OffersTest : testing::Test {
  explicit OffersTest(Save& save) : Player(save, {.Launch = {.Home = Home.Path}}) {}
  OffersTest() : OffersTest(Save().AtLevel(5)) {}

  sandbox::SimulatedLiveOps& Service() {
    auto& service = Player.Get<sandbox::SimulatedLiveOps>();
    Player.Until([&] { return service.HasSession(); }, "live operations have a session");
    return service;
  }
  // Waits until the message is in the inbox.
  void Deliver(const std::string& sample) {
    Service().Deliver(sample);
    Player.Until([&] { return IsInInbox(sample); }, sample + " has come");
  }
  bool IsInInbox(const std::string& sample) {
    const auto& inbox = Player.Get<IKinoaMessagesController>().InboxMessages();
    return std::ranges::any_of(inbox, [&](const auto& entry) { return entry.second->Message.Name == sample; });
  }

  void OpenNews() {
    if (!Player.CanTap("objectivesButton")) Player.OpenTab("mapTab");
    Player.Tap("objectivesButton");
  }
  void UntilOpen(const std::string& scene) {
    Player.UntilOpen(scene);
    Player.Wait(0.5f);
  }

  // These are the amounts in the top bar, after its counters have stopped.
  std::int64_t Gems() { return Settled(Player.Get<PlayerDataController>().HardCurrency()); }
  std::int64_t Florins() { return Settled(Player.Get<PlayerDataController>().SoftCurrency()); }
  std::int64_t Settled(VisualResource<std::int64_t>& currency) {
    Player.Wait(0.2f);
    Player.Until([&] { return currency.Visual().Value() == currency.Data().Value(); }, "the counter has caught up");
    return currency.Data().Value();
  }

  TemporaryHome Home;
  GamePlayer Player;
};

}  // namespace client
