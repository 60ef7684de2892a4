// The simulated services note in a journal what the game has asked of them. These functions read it.
#pragma once

#include "sandbox/services/journal.h"
#include "tests/client/support/game_player.h"

namespace client {

// Returns the lines that contain all of the texts.
inline std::vector<std::string> Journalled(const GamePlayer& player, std::initializer_list<std::string_view> texts) {
  std::vector<std::string> lines;
  for (const std::string& line : player.Get<sandbox::Journal>().Lines()) {
    if (std::ranges::all_of(texts, [&](std::string_view text) { return line.find(text) != line.npos; }))
      lines.push_back(line);
  }
  return lines;
}

// Returns the analytics events of this name, with their parameters: Name='iap' Value=1.99 …
inline std::vector<std::string> EventsSent(const GamePlayer& player, const std::string& name) {
  return Journalled(player, {R"("call":"LogEvent","name":")" + name + '"'});
}

// Runs the game until the task has ended.
template <class T>
T Finish(GamePlayer& player, const platform::Task<T>& task) {
  player.Until([&] { return task.IsCompleted(); }, "a task has ended");
  return task.Result();
}

}  // namespace client
