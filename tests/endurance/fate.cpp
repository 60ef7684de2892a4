#include "tests/endurance/fate.h"

#include <fmt/format.h>

#include <algorithm>
#include <utility>

#include "client/integration/engine_host/engine_host.h"
#include "client/integration/store/player_prefs_game_access.h"
#include "client/ui/tiles/entity_tile.h"
#include "engine/foundations/random_provider.h"
#include "engine/model/player/player.h"
#include "engine/model/run/game.h"
#include "engine/model/run/input_states.h"
#include "platform/core/description.h"
#include "platform/core/log.h"
#include "platform/scene/scenes.h"
#include "robot/sight.h"
#include "tests/endurance/belongings.h"

namespace endurance {

namespace {

client::EngineHost& Engine() { return platform::TheScenes().Global().Get<client::EngineHost>(); }

// Depends on the contents of the run and on what it asks, but not on the player's currencies, because a restart pays
// some of them earlier.
std::size_t Fate() {
  client::PlayerPrefsGameAccess& store = Engine().Store();
  const auto run = store.GetPlayerState() ? store.GetCurrentlyActiveGame() : nullptr;
  if (!run) return 0;
  std::string text = fmt::to_string(store.GetPlayerState()->Cooldown.SpinCounter);
  for (const auto& [path, value] : ListAll(platform::TypeOf<engine::Inventory>(), &run->Inventory)) text += value;
  if (const auto picker = run->InputQueue.CurrentState().As<engine::EntityPickInputState>())
    text += fmt::to_string(picker->RerollCounter);
  return std::hash<std::string>()(text);
}

// Returns the id of the run's symbol on the tile, or 0 if there is none.
std::int32_t InstanceOn(const robot::Tappable& choice) {
  const auto tile = choice.Node->GetInParent<client::EntityUIOptionController>();
  return tile && tile->GetData().HasInstance() ? tile->GetData().Entity->EntityInstance()->InstanceId.Id : 0;
}

// These are never chosen, because the window for upgrades stays open after one, while a restart leads back to the whole
// shop.
bool IsUpgradeAtTheStall(const robot::Tappable& choice) {
  for (platform::Ptr<const platform::Node> node = choice.Node.Get(); node; node = node->Parent()) {
    if (node->Name() == "upgrade") return true;
  }
  return false;
}

}  // namespace

platform::Game Fated(platform::Game game) {
  // The game logs this line right before each request to the engine.
  const auto hear = [](const platform::LogEntry& line) {
    if (line.Text.starts_with("Started New Request Scope"))
      Engine().Container().GetInstance<engine::IRandomProvider>().SetSeed(
          static_cast<std::int32_t>(Fate() % 1'000'003 + 1));
  };
  game.Start = [start = game.Start, hearing = std::make_shared<platform::LogListener>(hear)](
                   const platform::Launch& launch) { start(launch); };
  return game;
}

std::size_t FatedChoice::operator()(const std::vector<robot::Tappable>& choices) {
  if (choices.size() == 1) return 0;
  const std::size_t fate = Fate();
  _vainTries = std::exchange(_lastFate, fate) == fate ? _vainTries + 1 : 0;
  // A restart may list the same symbols in another order.
  std::vector<std::pair<std::int32_t, std::size_t>> order;
  for (std::size_t index = 0; index < choices.size(); ++index) {
    if (!IsUpgradeAtTheStall(choices[index])) order.emplace_back(InstanceOn(choices[index]), index);
  }
  std::ranges::sort(order);
  return order[(fate + _vainTries) % order.size()].second;
}

}  // namespace endurance
