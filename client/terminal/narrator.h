// Tells in words what a run does: each board, which item did what to which, and what came of it.
#pragma once

#include <ostream>
#include <string>

#include "engine/api/run_session.h"

namespace engine {
class GameMetadataController;
}

namespace client {

class Narrator {
 public:
  Narrator(engine::RunSession& run, const engine::GameMetadataController& content, std::ostream& out);

  // After every answer.
  void Tell(const std::optional<engine::SpinOutcome>& spin);

 private:
  void ShowBoard(const engine::SpinOutcome& spin);
  void TellEvent(const engine::IGameEvent& event);
  std::string Deed(const engine::IGameEvent& event);
  std::string Actor(const engine::IGameEvent& event) const;
  std::string NameOf(engine::InstanceId id) const;
  std::string NameOf(const engine::CellDTO& cell) const;
  void LearnNames();

  engine::RunSession& _run;
  const engine::GameMetadataController& _content;
  std::ostream& _out;
  // Events name entities by number, also those that are gone by the time they are told.
  platform::OrderedMap<engine::InstanceId, std::string> _names;
  // What an item does when it is destroyed counts as the destroyer's activation; its component says who it really was.
  platform::OrderedMap<platform::Guid, std::string> _ownerOfComponent;
};

}  // namespace client
