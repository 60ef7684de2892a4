// Every question that a run waits on can be answered, whatever covers the screen and whatever changes meanwhile.
#include <fmt/format.h>

#include <map>

#include "client/contracts/meta_engine_bridge.h"
#include "client/state/equipment/equipment_context.h"
#include "platform/text/localization.h"
#include "robot/sight.h"
#include "sandbox/services/simulated_live_ops.h"
#include "tests/client/support/save.h"
#include "tests/client/support/trapdoor.h"
#include "tests/endurance/open_questions.h"
#include "tests/endurance/trials.h"

namespace endurance {
namespace {

using namespace std::chrono_literals;
using client::GamePlayer;
using client::Save;
using platform::RecordType;

template <class T>
void Await(GamePlayer& player, const platform::Task<T>& task) {
  player.Until([&] { return task.IsCompleted(); }, "the change has been made");
}

// Does nothing on screens that don't lead to the inventory.
void RemoveSymbols(GamePlayer& player) {
  for (const auto satchel : {"satchel", "pickerInventory", "eventInventory", "inventoryButton", "switchToRemove"}) {
    // This taps at once instead of waiting for a still screen, because a popup may be about to cover the button.
    if (const auto way = robot::FindTappable(satchel)) player.Tap(way->Point);
    player.Wait(0.5f);
  }
  for (int removals = 0; removals < 3 && player.CanTap("removeMark"); ++removals) {
    player.Tap("removeMark");
    player.Wait(0.5f);
  }
}

void SwitchRelics(GamePlayer& player) {
  for (const auto& [id, relic] : player.Get<client::IEquipmentContext>().Owned())
    Await(player, player.Get<client::IMetaEngineBridge>().ChangeEquipmentState(id));
}

struct Change {
  const char* Name;
  void (*Make)(GamePlayer&);
};

constexpr std::array Changes = {
    Change{"nothing changes", [](GamePlayer&) {}},
    Change{"symbols are removed", &RemoveSymbols},
    Change{"relics are switched off or on", &SwitchRelics},
    Change{"the player taps about", [](GamePlayer& player) { player.Monkey(8); }},
    Change{"midnight passes", [](GamePlayer& player) { player.Skip(24); }},
    Change{"the player sleeps over it",
           [](GamePlayer& player) {
             player.Pause();
             player.Skip(24);
             player.Resume();
           }},
    Change{"a message arrives",
           [](GamePlayer& player) { player.Get<sandbox::SimulatedLiveOps>().Deliver("lantern_festival"); }},
    Change{"the language changes", [](GamePlayer&) { platform::TheLocalization().SetLanguage("Spanish"); }},
    Change{"the game starts anew", [](GamePlayer& player) { player.Restart(); }},
    Change{"code fails",
           [](GamePlayer& player) {
             player.ExpectError(client::Trapdoor::Report);
             player.Get<client::Trapdoor>().Opens = 1;
           }},
};

// Returns one tappable node of each kind. For example, all symbols on the board are of one kind.
std::vector<std::string> WaysOn() {
  std::map<std::string, std::string> ways;
  for (const robot::Tappable& tappable : robot::Tappables()) {
    const std::string& name = tappable.Node->Name();
    ways.emplace(name.substr(0, name.find(':')), name);
  }
  std::vector<std::string> names;
  for (const auto& [kind, name] : ways) names.push_back(name);
  return names;
}

TEST(Questions, CanBeAnsweredWhateverHappensMeanwhile) {
  const std::vector<const RecordType*> questions = AllQuestions();
  const int combinations = static_cast<int>(questions.size() * Changes.size());
  ForEachSeed({6, combinations}, 1h, [&](std::uint32_t seed) {
    const RecordType& question = *questions[seed % questions.size()];
    const Change& change = Changes[(seed + seed / questions.size()) % Changes.size()];
    Save save;
    // Some saves have a level-up that hasn't been shown yet. It waits for the next spin.
    (seed % 3 == 0 ? save.JustRisenTo(12) : save.AtLevel(12)).WithGems(1000).OwningEveryRelic();
    ASSERT_NO_FATAL_FAILURE(PlayUntilAsked(save, question, seed));
    save.Game().Inventory.RemoveTokens = 5;

    std::size_t count = 1;
    for (std::size_t turn = 0; turn < count; ++turn) {
      GamePlayer player(client::WithTrapdoor(StartingFrom(save)));
      player.Wait(3);
      const std::vector<std::string> ways = WaysOn();
      if (IsAtFullSize()) count = ways.size();
      const std::string& way = ways.at((seed + turn) % ways.size());
      SCOPED_TRACE(fmt::format("{}, after a tap on {}, while {}", question.Name(), way, change.Name));
      try {
        player.Tap(way);
        player.Wait(0.5f);
        change.Make(player);
        player.Play(2);
        Count("answers");
      } catch (const robot::Failure& failure) {
        ADD_FAILURE() << failure.Message();
      }
    }
  });
}

}  // namespace
}  // namespace endurance
