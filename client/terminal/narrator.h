// Tells in words what a run does: each board, which item did what to which, and what came of it.
#pragma once

#include <ostream>
#include <string>
#include <vector>

#include "client/terminal/run_client.h"
#include "engine/model/events/event_source.h"

namespace engine {
class GameMetadataController;
class IGameComponent;
}  // namespace engine

namespace client {

class Narrator {
 public:
  Narrator(RunClient& run, const engine::GameMetadataController& content, std::ostream& out);

  // After every answer, with its text.
  void Tell(std::string_view answer, const std::optional<SpinOutcome>& spin);

 private:
  // All that one component of one item does of one kind in a spin: "Willow" "gives +1 to" "Reed and Lily".
  struct Line {
    engine::EntityEventSourceContext Source;
    std::string Actor;
    std::string Verb;
    std::vector<std::string> Objects = {};
    std::int64_t Coins = 0;
    std::string Result = {};  // what it becomes
  };
  struct KnownComponent {
    platform::Ptr<const engine::IGameComponent> Component;
    std::string Owner;
  };

  void ShowBoard(const SpinOutcome& spin);
  void TellOfTheRun(const engine::IGameEvent& event, const std::optional<SpinOutcome>& spin);
  void NoteGains(const engine::IGameEvent& event, const engine::EntityEventSourceContext& source);
  void NoteFates(const engine::IGameEvent& event, const engine::EntityEventSourceContext& source);
  void NoteGifts(const engine::EntityEventSourceContext& source, std::span<const engine::InstanceId> targets);
  Line& LineOf(const engine::EntityEventSourceContext& source, std::string_view verb);
  void TellLines();

  platform::Ptr<const engine::IGameComponent> ComponentOf(const engine::EntityEventSourceContext& source) const;
  std::string Actor(const engine::EntityEventSourceContext& source) const;
  std::string NameOf(engine::InstanceId id) const;
  std::string NameOf(const engine::CellDTO& cell) const;
  engine::InstanceId OccupantOf(const engine::CellDTO& cell) const;
  std::vector<std::string> LearnNames();

  RunClient& _run;
  const engine::GameMetadataController& _content;
  std::ostream& _out;
  std::vector<engine::CellDTO> _drawn;  // in the last spin
  std::vector<Line> _lines;             // not told yet
  // Events name entities by number, also those that are gone by the time they are told.
  platform::OrderedMap<engine::InstanceId, std::string> _names;
  platform::OrderedMap<platform::Guid, KnownComponent> _components;
  struct {
    engine::InstanceId Id;
    std::string Destroyer;
  } _lastVictim;
};

}  // namespace client
