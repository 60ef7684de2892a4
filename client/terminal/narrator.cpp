#include "client/terminal/narrator.h"

#include <fmt/format.h>

#include "client/terminal/names.h"
#include "engine/model/entity/component_controller.h"
#include "engine/model/events/game_events.h"

namespace client {

using namespace engine;
using platform::As;

Narrator::Narrator(RunSession& run, const GameMetadataController& content, std::ostream& out)
    : _run(run), _content(content), _out(out) {
  for (const auto& [id, entity] : content.AllEntities()) {
    for (const bool isUpgraded : {false, true}) {
      for (const auto& component : entity->GetComponents(isUpgraded))
        _ownerOfComponent.Set(component->Id, entity->Name);
    }
  }
  LearnNames();
}

void Narrator::Tell(const std::optional<SpinOutcome>& spin) {
  if (spin) {
    _out << fmt::format("\nStage {}, spin {}\n", spin->Stage.StageMetaDataIndex + 1,
                        spin->Stage.CurrentStageSpinNumber);
    ShowBoard(*spin);
  }
  for (const auto& event : _run.TakeEvents()) {
    if (spin && platform::Is<SpinEndedEvent>(event)) {
      _out << fmt::format("  {:+} coins: {} of {}, spins left: {}\n", spin->Gain, spin->Stage.Balance, spin->StageCost,
                          spin->Stage.RemainingStageSpins);
    }
    TellEvent(*event);
  }
  LearnNames();
}

// What was drawn, and what its cell has paid in the end.
void Narrator::ShowBoard(const SpinOutcome& spin) {
  std::string row;
  const std::vector<CellDTO>& drawn = spin.PreSpinBoard.Cells;
  for (const CellDTO& after : spin.PostSpinBoard.Cells) {
    if (after.Positon->x == 0 && !row.empty()) _out << std::exchange(row, "") << "|\n";
    const auto before = std::ranges::find(drawn, after.Positon, &CellDTO::Positon);
    const std::string name = before != drawn.end() && before->Item ? NameOf(*before) : "";
    const std::int64_t gain = after.Gains.CalculatedResult;
    row += fmt::format("{}| {:<14.14}{:>4} ", row.empty() ? "  " : "", name, gain == 0 ? "" : std::to_string(gain));
  }
  _out << row << "|\n";
}

void Narrator::TellEvent(const IGameEvent& event) {
  if (const auto stage = As<const StageCompletedEvent>(event)) {
    _out << fmt::format("The stage is paid, and earns {} marks. The next asks for {} coins in {} spins.\n",
                        stage->InGameCurrencyAwarded, stage->NextStageCost, stage->NextStageSpinsCount);
  } else if (const auto board = As<const BoardSizeChangedEvent>(event)) {
    _out << fmt::format("The board grows to {} by {}.\n", board->NewBoardSize.x, board->NewBoardSize.y);
  } else {
    const std::string actor = Actor(event);
    if (const std::string deed = Deed(event); !deed.empty()) _out << fmt::format("    {} {}\n", actor, deed);
  }
}

// Empty for what is not worth telling.
std::string Narrator::Deed(const IGameEvent& event) {
  const auto* const source = std::get_if<EntityEventSourceContext>(&event.SourceContext);
  const auto whom = [&](InstanceId id) { return source && source->SourceInstanceId == id ? "itself" : NameOf(id); };
  const auto whichCell = [&](const CellDTO& cell) { return cell.Item ? whom(cell.Item->InstanceId) : NameOf(cell); };

  if (const auto added = As<const CellValueChangedEvent>(event))
    return fmt::format("gives {:+} to {}", added->Delta(), whichCell(added->TargetCell));
  if (const auto multiplied = As<const CellMultipliedEvent>(event))
    return fmt::format("multiplies {} by {:g}", whichCell(multiplied->TargetCell), multiplied->Multiplier);
  if (const auto counted = As<const CounterChangedEvent>(event))
    return fmt::format("counts {} from {} to {}", whom(counted->TargetInstanceId), counted->OldCounterValue,
                       counted->NewCounterValue);
  if (const auto destroyed = As<const EntityDestroyedEvent>(event))
    return "destroys " + whom(destroyed->DestroyedEntityId);
  if (const auto created = As<const EntityCreatedEvent>(event)) {
    const InGameEntityDTO& item = *created->CreatedItem;
    _names.Set(item.InstanceId, client::NameOf(_content, item.MetadataReferences));
    return "brings " + NameOf(item.InstanceId);
  }
  if (const auto transformed = As<const EntityTransformedEvent>(event)) {
    return "works a change into " +
           client::NameOf(_content, {.EntityId = transformed->NewMetadataId, .EntityBoosterId = {}});
  }
  if (const auto boosted = As<const SymbolBoostedEvent>(event)) return "boosts " + whom(boosted->BoostedSymbolId);
  if (const auto luck = As<const LuckIncreasedByEntityEvent>(event))
    return fmt::format("brings {:+g} luck", luck->IncreasedBy);
  if (const auto marks = As<const InGameCurrencyAddedEvent>(event))
    return fmt::format("earns {} marks", marks->AmountAdded);
  return "";
}

std::string Narrator::Actor(const IGameEvent& event) const {
  const auto* const source = std::get_if<EntityEventSourceContext>(&event.SourceContext);
  if (!source) return "Fortune";
  const std::string* const owner = _ownerOfComponent.Find(source->SourceComponentId);
  return owner ? *owner : NameOf(source->SourceInstanceId);
}

std::string Narrator::NameOf(InstanceId id) const {
  const std::string* const name = _names.Find(id);
  return name ? *name : "an empty cell";
}

std::string Narrator::NameOf(const CellDTO& cell) const {
  return cell.Item ? client::NameOf(_content, cell.Item->MetadataReferences) : "an empty cell";
}

void Narrator::LearnNames() {
  for (const BaseEntity& entity : _run.Game().Inventory.GetAllEntities(/*checkForInEffect=*/false)) {
    _names.Set(entity.InstanceId, client::NameOf(_content, entity.MetadataReferences().ToDTO()));
  }
}

}  // namespace client
