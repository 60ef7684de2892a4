// A run with a board of this size and with exactly these symbols, in a stage with spins to spare.
#pragma once

#include "engine/logic/spin/entity_factory.h"
#include "engine/model/board/entity_decorator.h"
#include "tests/client/support/save.h"

namespace client {

struct BoardSave : Save {
  BoardSave(std::vector<std::string> symbols, engine::SimpleVector2Int size) {
    Game().BoardSize = size;
    Game().Inventory.Symbols().clear();
    for (const std::string& name : symbols) Own(name);
    Game().StageData.RemainingStageSpins = 50;
    Game().StageData.Balance = -100'000;
  }

  engine::InstanceId Own(std::string_view name, std::optional<platform::Guid> booster = {}) {
    const engine::SymbolMetadataReferences symbol(IdOf(name), booster, false);
    const engine::InstanceId id = Get<engine::EntityFactory>().Create(Context(), symbol)->InstanceId();
    TakeProblems();  // a newcomer hasn't unlocked all symbols
    return id;
  }
};

}  // namespace client
