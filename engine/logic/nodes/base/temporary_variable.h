#pragma once

#include <algorithm>

#include "engine/contracts/context.h"
#include "engine/model/board/entity_decorator.h"
#include "platform/core/scratch_list.h"

namespace engine {

// Numbers that actions note on an entity, for values to read back later in the same spin. Many items reckon with the
// same symbols, so each finds only what it has noted itself, and 0 before that.
class TemporaryVariableState final : public IComponentState {
 public:
  static float& Of(const IGameSpinContext& context, IEntityDecorator& entity) {
    return entity.Components().GetOrCreateState<TemporaryVariableState>().NotedBy(context.Actor());
  }

 private:
  struct Note {
    platform::Ptr<const IEntityDecorator> By;
    float Value = 0;
  };

  float& NotedBy(platform::Ptr<const IEntityDecorator> actor) {
    const auto note = std::ranges::find(_notes, actor, &Note::By);
    return note != _notes.end() ? note->Value : _notes.emplace_back(actor).Value;
  }

  platform::ScratchList<Note> _notes;
};

}  // namespace engine
