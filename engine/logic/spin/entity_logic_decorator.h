// A symbol or a relic in play. It runs each phase once, and adds a symbol's own worth to its cell.
#pragma once

#include <bitset>

#include <cstdint>
#include <optional>

#include "engine/model/board/entity_decorator.h"
#include "platform/core/scratch_list.h"

namespace engine {

struct SimpleVector2Int;
class IGameContext;

class EntityLogicDecorator final : public IEntityDecorator {
 public:
  EntityLogicDecorator(BaseEntity& toWrap, IGameMetadataController& content)
      : EntityLogicDecorator(toWrap, toWrap.MetadataReferences(), content) {}

  // Never throws: errors are logged, and the phase counts as run.
  void TryActivate(ComponentLifecycleType lifecycle, IGameSpinContext& context) override;

  // Marks the other entity as handled without acting on it. This also holds for what it may be transformed into, which
  // keeps its id.
  void PassBy(const IEntityDecorator& other) {
    if (Container) IsFirstMeeting(other.InstanceId());
  }

  std::string ToString() const override;

 private:
  EntityLogicDecorator(BaseEntity& toWrap, const IEntityMetadataReferences& references,
                       IGameMetadataController& content);
  void Activate(ComponentLifecycleType lifecycle, IGameSpinContext& context);
  // Must be called from a catch block.
  [[gnu::cold]] void LogFailure(ComponentLifecycleType lifecycle, const IGameSpinContext& context) const;
  bool IsFirstMeeting(engine::InstanceId target);
  void ResolveSelf(IGameSpinContext& context);

  PhaseMask _resolvedCycles = 0;
  // The ids of the targets that it has acted on: a bit for each of the low ids, which are enough for most runs, and a
  // list of the others.
  std::bitset<512> _resolvedLowNumbers;
  platform::ScratchList<engine::InstanceId> _resolvedOtherSymbols;
};

// Returns nothing for a relic, and for a symbol that was never on the board.
std::optional<SimpleVector2Int> PositionOf(platform::Ptr<const IEntityDecorator> entity);

// The container's entity. For an empty container, a stand-in that has the id InstanceId::EmptyId, no metadata and no
// components. The container stays empty.
IEntityDecorator& GetEntityOrEmpty(IBoardContainer& container, const IGameContext& context);

}  // namespace engine
