// One player has two phones, or two players have one each. Some of their purchases are paid for only after the game was
// closed. Sometimes they play without a network, so the phones' saves differ, and later one save replaces the other. In
// the end each player must have everything that they have paid for, exactly once.
#include <array>
#include <map>

#include "client/integration/engine_host/engine_host.h"
#include "client/integration/store/player_prefs_game_access.h"
#include "client/state/store/iap_manager.h"
#include "client/state/store/orders.h"
#include "engine/model/player/player.h"
#include "sandbox/server/stand_in_server.h"
#include "sandbox/services/simulated_store.h"
#include "tests/endurance/town.h"

namespace endurance {
namespace {

using namespace std::chrono_literals;
using platform::Guid;
using Sale = sandbox::SimulatedStore::Outcome;

const std::string Product = "com.tarnzel.quillmere.abbots_hoard";
const char* const Names[] = {"Wren", "Rook"};
constexpr auto Florins = engine::MetaGameResourceType::SoftCurrency;
constexpr std::int64_t Treasure = 1'000'000;  // more than all gifts and prizes together

class Customers {
 public:
  explicit Customers(std::uint32_t seed) : _town(seed) {
    for (Phone& phone : _phones) Visit(phone, Names[_town.Draw(2)]);
  }

  void Visit() { Visit(_phones[_town.Draw(2)]); }
  void ExpectWhatWasPaidFor();

 private:
  struct Phone {
    client::TemporaryHome Home;
    bool IsPaymentOpen = false;
  };

  void Visit(Phone& phone, const char* newcomer = nullptr);
  void Buy(client::GamePlayer& player, Phone& phone);
  void ConfirmPayment(client::GamePlayer& player, Phone& phone);

  static engine::Player& Saved(client::GamePlayer& player) {
    return *player.Get<client::EngineHost>().Store().GetPlayerState();
  }

  Town _town;
  std::array<Phone, 2> _phones;
  std::map<Guid, std::int64_t> _bought;  // by player
  int _transactions = 0;
};

void Customers::Visit(Phone& phone, const char* newcomer) {
  client::GamePlayer player = _town.Enter(phone.Home.Path);
  if (newcomer) Town::SignIn(player, newcomer);
  player.Play(0);
  if (_town.Draw(3) == 0) {
    player.Get<sandbox::StandInServer>().SetCondition(sandbox::ServerCondition::Gone);
    for (auto times = _town.Draw(20); times > 0; --times) Town::PutAwayAndBack(player);
    Count("visits on a train");
  } else {
    phone.IsPaymentOpen ? ConfirmPayment(player, phone) : Buy(player, phone);
  }
  _town.Leave(player);
}

void Customers::Buy(client::GamePlayer& player, Phone& phone) {
  const bool isConfirmed = _town.Draw(3) > 0;
  auto& store = player.Get<sandbox::SimulatedStore>();
  store.Script = {isConfirmed ? Sale::Buy : Sale::Silence};
  const auto order = platform::Make<client::Order>(Product);
  order->Goods = client::Goods{.Resources = {{Florins, Treasure}}};
  player.Get<client::IAPManager>().Purchase(order, nullptr).Forget();
  player.Until([&] { return store.Script.empty(); }, "the store has been asked");
  if (!isConfirmed) {
    phone.IsPaymentOpen = true;  // the game is closed while the payment sheet is open
    return;
  }
  ++_bought[Saved(player).Id];
  Count("purchases");
  player.Wait(1);
  if (_town.Draw(2) == 0) Town::PutAwayAndBack(player);
}

void Customers::ConfirmPayment(client::GamePlayer& player, Phone& phone) {
  ++_bought[Saved(player).Id];
  phone.IsPaymentOpen = false;
  Count("late payments");
  player.Get<sandbox::SimulatedStore>().Deliver(Product, "late " + std::to_string(++_transactions));
  player.Wait(1);
}

void Customers::ExpectWhatWasPaidFor() {
  // Several rounds are needed, because each phone has to learn what the other has given or uploaded.
  for (int round = 0; round < 3; ++round) {
    for (Phone& phone : _phones) {
      client::GamePlayer player = _town.Enter(phone.Home.Path);
      Town::PutAwayAndBack(player);
      engine::Player& saved = Saved(player);
      if (round == 2) {
        EXPECT_EQ(saved.Resources.GetValueByType(Florins) / Treasure, _bought[saved.Id]);
      }
      _town.Leave(player);
    }
  }
}

TEST(Payments, AreGivenToWhoMadeThemOnce) {
  ForEachSeed({1, 40}, 1h, [](std::uint32_t seed) {
    Customers customers(seed);
    for (int visits = 0; visits < Size{10, 25}; ++visits) customers.Visit();
    customers.ExpectWhatWasPaidFor();
  });
}

}  // namespace
}  // namespace endurance
