/*
 * Tells in the terminal what happened in the run since the last answer. Tell takes the events in
 * order: those caused by an item are gathered as lines by NoteGains and NoteFates, and those of
 * the run itself are printed by TellOfTheRun, after the lines gathered so far. LineOf merges
 * related events into one line, and TellLines prints and empties the collection. The names of
 * items are kept by instance and have to be updated along with the events, because later events
 * refer to items by their id.
 */
#include "client/terminal/narrator.h"

#include <fmt/format.h>

#include "client/terminal/effects.h"
#include "client/terminal/names.h"
#include "engine/logic/systems/merge/merge.h"
#include "engine/logic/systems/root/destroy_other.h"
#include "engine/logic/systems/root/on_destroy.h"
#include "engine/logic/systems/spawn/potion.h"
#include "engine/logic/systems/spawn/spawn_on_destroy.h"
#include "engine/logic/systems/unique/dice.h"
#include "engine/logic/systems/unique/symbol_collector.h"
#include "engine/model/entity/component_controller.h"
#include "engine/model/events/game_events.h"

namespace client {

using namespace engine;
using platform::As;
using platform::Is;

namespace {

// Shared because LineOf finds a line by its verb. The destruction and the creation in a merge must
// use the same text, or they would end up in two lines.
constexpr std::string_view Merges = "merges with";
constexpr std::string_view Brings = "brings";

// Tells whether a component acts at the end of its own item. Its events can then name another item
// as their source, so Actor and NoteFates treat these components differently.
bool IsLastDeed(platform::Ptr<const IGameComponent> component) {
  return Is<OnDestroyComponent>(component) || Is<SpawnOnDestroyComponent>(component) ||
         Is<PerformCustomActionPotionComponent>(component);
}

}  // namespace

Narrator::Narrator(RunClient& run, const GameMetadataController& content, std::ostream& out)
    : _run(run), _content(content), _out(out) {
  for (const auto& [id, entity] : content.AllEntities()) {
    // The plain and the upgraded form can have different components, and an event can come from
    // either, so both are registered. The owner's name is stored without the sign for upgrades.
    for (const bool isUpgraded : {false, true}) {
      for (const auto& component : entity->GetComponents(isUpgraded)) {
        _components.Set(component->Id, {component, entity->Name});
      }
    }
  }
  // The answer is dropped on purpose: what the player owns at the start is known from now on, and
  // Tell doesn't announce it.
  LearnNames();
}

void Narrator::Tell(std::string_view answer, const std::optional<SpinOutcome>& spin) {
  if (spin) {
    _out << fmt::format("\nStage {}, spin {}\n", spin->Stage.StageMetaDataIndex + 1,
                        spin->Stage.CurrentStageSpinNumber);
    // Must come before the events, because it stores the drawn cells in which OccupantOf looks for
    // symbols that have left the board.
    ShowBoard(*spin);
  }
  for (const auto& event : _run.TakeEvents()) {
    if (const auto* const source = std::get_if<EntityEventSourceContext>(&event->SourceContext)) {
      NoteGains(*event, *source);
      NoteFates(*event, *source);
    } else {
      TellOfTheRun(*event, spin);
    }
  }
  // Prints what was gathered after the last event of the run that had a text.
  TellLines();
  // No event tells of what comes between spins.
  std::vector<std::string> newcomers = LearnNames();
  // The player doesn't need to be told of what the answer already names. The name may stand
  // anywhere in the answer, so "Frog" is also found in "Frog+".
  std::erase_if(newcomers, [&](const std::string& name) { return answer.find(name) != std::string_view::npos; });
  if (!newcomers.empty()) _out << fmt::format("    You get {}\n", Listed(newcomers));
}

// What was drawn, and what its cell has paid in the end.
void Narrator::ShowBoard(const SpinOutcome& spin) {
  std::string row;
  // Kept after this method, until the next spin replaces it.
  _drawn = spin.PreSpinBoard.Cells;
  for (const CellDTO& after : spin.PostSpinBoard.Cells) {
    // A cell with x = 0 begins a new row, so the one before it is printed and cleared. This needs
    // the cells to come row by row.
    if (after.Positon->x == 0 && !row.empty()) _out << std::exchange(row, "") << "|\n";
    // Searched by position, so the two boards needn't have their cells in the same order. The name
    // is that of the symbol drawn, even if it has been destroyed or changed since.
    const auto before = std::ranges::find(_drawn, after.Positon, &CellDTO::Positon);
    const std::string name = before != _drawn.end() && before->Item ? NameOf(*before) : "";
    const std::int64_t gain = after.Gains.CalculatedResult;
    // Names are cut and padded to 14 characters to keep the columns straight. A gain of 0 leaves
    // its column blank.
    row += fmt::format("{}| {:<14.14}{:>4} ", row.empty() ? "  " : "", name, gain == 0 ? "" : std::to_string(gain));
  }
  // No further cell begins a row after the last one, so that row is printed here.
  _out << row << "|\n";
}

void Narrator::TellOfTheRun(const IGameEvent& event, const std::optional<SpinOutcome>& spin) {
  std::string text;
  // Without a spin there are no numbers to show, and the event is passed over. A gain of 12 may
  // read "12 coins: 30 of 50, 3 spins left".
  if (spin && Is<SpinEndedEvent>(event)) {
    text = fmt::format("  {}: {} of {}, {} left", Counted(spin->Gain, "coin"), spin->Stage.Balance, spin->StageCost,
                       Counted(spin->Stage.RemainingStageSpins, "spin"));
  } else if (const auto stage = As<const StageCompletedEvent>(event)) {
    text = fmt::format("The stage is paid, and earns {} marks. The next asks for {} coins in {} spins.",
                       stage->InGameCurrencyAwarded, stage->NextStageCost, stage->NextStageSpinsCount);
  } else if (const auto board = As<const BoardSizeChangedEvent>(event)) {
    text = fmt::format("The board grows to {} by {}.", board->NewBoardSize.x, board->NewBoardSize.y);
  }
  // An event without a text leaves before TellLines, so it doesn't split the lines being gathered.
  if (text.empty()) return;
  // Prints what the items did first, so that it stands above the result it led to.
  TellLines();
  _out << text << '\n';
}

void Narrator::NoteGains(const IGameEvent& event, const EntityEventSourceContext& source) {
  const auto isOwn = [&](const CellDTO& cell) { return OccupantOf(cell) == source.SourceInstanceId; };
  if (const auto added = As<const CellValueChangedEvent>(event)) {
    if (isOwn(added->TargetCell)) {
      // Adds up the gains of one component: 2 and then 3 are told as "earns 5".
      LineOf(source, Is<DiceComponent>(ComponentOf(source)) ? "rolls" : "earns").Coins += added->Delta();
    } else {
      // The amount is part of the verb, so equal gifts share a line, as in "gives +2 to Frog and
      // Reed", while a different amount begins another.
      LineOf(source, fmt::format("gives {:+} to", added->Delta())).Objects.push_back(NameOf(added->TargetCell));
    }
  } else if (const auto multiplied = As<const CellMultipliedEvent>(event)) {
    const CellDTO& cell = multiplied->TargetCell;
    // Skips what changes nothing to see: a factor of 1, or a cell with neither a symbol nor a base
    // value.
    if (multiplied->Multiplier == 1 || (!cell.Item && cell.Gains.BaseValue == 0)) return;
    LineOf(source, fmt::format("gives x{:.3g} to", multiplied->Multiplier))
        .Objects.push_back(isOwn(cell) ? "itself" : NameOf(cell));
  } else if (const auto counted = As<const CounterChangedEvent>(event)) {
    // What an item counts for itself shows when something comes of it.
    if (counted->TargetInstanceId == source.SourceInstanceId) return;
    const std::int32_t change = counted->NewCounterValue - counted->OldCounterValue;
    LineOf(source, change > 0 ? fmt::format("adds {} to the count of", change)
                              : fmt::format("takes {} from the count of", -change))
        .Objects.push_back(NameOf(counted->TargetInstanceId));
  } else if (const auto luck = As<const LuckIncreasedByEntityEvent>(event)) {
    LineOf(source, Brings).Objects.push_back(fmt::format("{:+g} luck", luck->IncreasedBy));
  } else if (const auto marks = As<const InGameCurrencyAddedEvent>(event)) {
    LineOf(source, Brings).Objects.push_back(Counted(marks->AmountAdded, "mark"));
  } else if (const auto activation = As<const ComponentActivatedEvent>(event)) {
    // The span below points into this optional, so it needs a name and has to last until NoteGifts
    // returns. Without targets the span is empty, and the gifts are still told.
    const auto targets = activation->TargetInstanceIds();
    NoteGifts(source, targets ? std::span(*targets) : std::span<const InstanceId>());
  }
}

void Narrator::NoteFates(const IGameEvent& event, const EntityEventSourceContext& source) {
  const auto component = ComponentOf(source);
  if (const auto destroyed = As<const EntityDestroyedEvent>(event)) {
    // Remembered for the EntityCreatedEvent that may follow, where the destroyer's deed can appear
    // under the victim's id.
    _lastVictim = {destroyed->DestroyedEntityId, Actor(source)};
    const bool eats = Is<SymbolCollectorComponent>(component) || Is<DestroyOtherComponent>(component);
    const bool merges = Is<MergeComponent>(component);
    if (destroyed->DestroyedEntityId != source.SourceInstanceId) {
      LineOf(source, merges ? Merges
                     : eats ? "eats"
                            : "destroys")
          .Objects.push_back(NameOf(destroyed->DestroyedEntityId));
    } else if (Is<PerformCustomActionPotionComponent>(component)) {
      LineOf(source, "is drunk");
      // Being drunk is the moment when a potion's actions run, so its gifts are noted here. There
      // are no targets to name.
      NoteGifts(source, {});
    } else if (!merges) {
      LineOf(source, "is gone");
    }
  } else if (const auto created = As<const EntityCreatedEvent>(event)) {
    const std::string name = client::NameOf(_content, created->CreatedItem->MetadataReferences);
    // Set at once, so that later events can name the new item, and so that LearnNames doesn't
    // count it as a newcomer at the end.
    _names.Set(created->CreatedItem->InstanceId, name);
    if (Is<MergeComponent>(component)) {
      // Completes the line that the destruction began: "Frog merges with Frog into Heron".
      LineOf(source, Merges).Result = name;
    } else {
      Line& line = LineOf(source, "makes");
      line.Objects.push_back(name);
      // The source of a spawn is whoever it was aimed at.
      if (component) line.Actor = _components.Find(source.SourceComponentId)->Owner;
      // And what a destroyer does next goes under a component of its victim.
      if (source.SourceInstanceId == _lastVictim.Id && !IsLastDeed(component)) line.Actor = _lastVictim.Destroyer;
    }
  } else if (const auto transformed = As<const EntityTransformedEvent>(event)) {
    const std::string name = client::NameOf(_content, {.EntityId = transformed->NewMetadataId, .EntityBoosterId = {}});
    // Must come before the new name is stored, because a new line takes the actor's name right
    // away. The other way round, "Frog turns into Heron" would become "Heron turns into Heron".
    LineOf(source, "turns").Result = name;
    _names.Set(source.SourceInstanceId, name);
  } else if (const auto boosted = As<const SymbolBoostedEvent>(event)) {
    LineOf(source, "puts a booster on").Objects.push_back(NameOf(boosted->BoostedSymbolId));
  }
}

// Some actions have no event of their own. That their component has fired says that they have run.
void Narrator::NoteGifts(const EntityEventSourceContext& source, std::span<const InstanceId> targets) {
  const auto component = ComponentOf(source);
  // Each gift is a separate object of one line, so they are listed together with luck and marks
  // from the same component.
  for (std::string& gift : GiftsOf(component)) LineOf(source, Brings).Objects.push_back(std::move(gift));
  if (!Upgrades(component)) return;
  // One line for all targets of the component. If the event named none, no upgrade is told.
  for (const InstanceId target : targets) LineOf(source, "upgrades").Objects.push_back(NameOf(target));
}

Narrator::Line& Narrator::LineOf(const EntityEventSourceContext& source, std::string_view verb) {
  // A line belongs to one item, one component and one verb. Two Frogs therefore have separate
  // lines here, and TellLines counts them together if their texts are equal.
  const auto line = std::ranges::find_if(_lines, [&](const Line& other) {
    return other.Source.SourceInstanceId == source.SourceInstanceId &&
           other.Source.SourceComponentId == source.SourceComponentId && other.Verb == verb;
  });
  // The actor's name is fixed when the line is created, so it stays the same if the item is
  // renamed or destroyed before the line is printed.
  return line != _lines.end() ? *line : _lines.emplace_back(Line{source, Actor(source), std::string(verb)});
}

void Narrator::TellLines() {
  platform::OrderedMap<std::string, int> sentences;
  // Takes the lines out and leaves the collection empty for the next events.
  for (const Line& line : std::exchange(_lines, {})) {
    std::string text = line.Actor + ' ' + line.Verb;
    if (!line.Objects.empty()) text += ' ' + Listed(line.Objects);
    // A sum of 0 is left out, which also covers the lines that have nothing to do with coins.
    if (line.Coins != 0) text += fmt::format(" {}", line.Coins);
    if (!line.Result.empty()) text += " into " + line.Result;
    // Equal sentences are counted instead of repeated: three Frogs that earn 1 each give "Frog
    // earns 1, 3 times".
    ++sentences[text];
  }
  for (const auto& [text, times] : sentences) {
    _out << fmt::format("    {}{}\n", text,
                        times == 1   ? ""
                        : times == 2 ? ", twice"
                                     : fmt::format(", {} times", times));
  }
}

// Absent for a booster's.
platform::Ptr<const IGameComponent> Narrator::ComponentOf(const EntityEventSourceContext& source) const {
  const KnownComponent* const known = _components.Find(source.SourceComponentId);
  return known ? known->Component : nullptr;
}

// What an item does when it is destroyed has the destroyer as its source; its component says who it really was. With
// listeners it is the other way round: the component is the one that they have heard.
std::string Narrator::Actor(const EntityEventSourceContext& source) const {
  // The component is known whenever IsLastDeed matches it, so the search for its owner finds an
  // entry.
  return IsLastDeed(ComponentOf(source)) ? _components.Find(source.SourceComponentId)->Owner
                                         : NameOf(source.SourceInstanceId);
}

std::string Narrator::NameOf(InstanceId id) const {
  const std::string* const name = _names.Find(id);
  // Also the answer for EmptyId, which OccupantOf gives for a cell where nothing was drawn.
  return name ? *name : "an empty cell";
}

std::string Narrator::NameOf(const CellDTO& cell) const {
  // The item in the cell is named by its own data, including the signs for upgrades and boosters.
  // Without one, the symbol drawn there is looked up among the known names.
  return cell.Item ? client::NameOf(_content, cell.Item->MetadataReferences) : NameOf(OccupantOf(cell));
}

// A symbol that is being destroyed has left its cell, but still earns there.
InstanceId Narrator::OccupantOf(const CellDTO& cell) const {
  if (cell.Item) return cell.Item->InstanceId;
  const auto drawn = std::ranges::find(_drawn, cell.Positon, &CellDTO::Positon);
  // The cell may be missing from the drawn board or have been empty there, and both give EmptyId.
  return drawn != _drawn.end() && drawn->Item ? drawn->Item->InstanceId : InstanceId::EmptyId;
}

// Answers those that it did not know.
std::vector<std::string> Narrator::LearnNames() {
  std::vector<std::string> newcomers;
  for (const BaseEntity& entity : _run.Game().Inventory.GetAllEntities(/*checkForInEffect=*/false)) {
    const std::string name = client::NameOf(_content, entity.MetadataReferences().ToDTO());
    // Has to be asked before the name is stored, or no item would be new.
    if (!_names.Find(entity.InstanceId)) newcomers.push_back(name);
    // Stored for known items too, because an upgrade or a booster changes the name. Items that
    // have left the inventory keep their entry, so that events can still name them.
    _names.Set(entity.InstanceId, name);
  }
  return newcomers;
}

}  // namespace client
