// A symbol or a relic in play: it runs each phase once, and pays a symbol's own worth.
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

  // Never throws: what fails is logged, and the phase counts as run.
  void TryActivate(ComponentLifecycleType lifecycle, IGameSpinContext& context) override;
  bool HasRun(ComponentLifecycleType lifecycle) const { return _resolvedCycles & MaskOf(lifecycle); }

  // They have met, and it has nothing to do with the other: nor with what that may be transformed into.
  void PassBy(const IEntityDecorator& other) {
    if (Container) IsFirstMeeting(other.InstanceId());
  }

  std::string ToString() const override;

 private:
  EntityLogicDecorator(BaseEntity& toWrap, const IEntityMetadataReferences& references,
                       IGameMetadataController& content);
  void Activate(ComponentLifecycleType lifecycle, IGameSpinContext& context);
  // Called while the exception is being handled.
  [[gnu::cold]] void LogFailure(ComponentLifecycleType lifecycle, const IGameSpinContext& context) const;
  bool IsFirstMeeting(engine::InstanceId target);
  void ResolveSelf(IGameSpinContext& context);

  PhaseMask _resolvedCycles = 0;
  // The targets that it has acted on: a bit for each of the numbers that most runs get by with, and a list of the
  // others.
  std::bitset<512> _resolvedLowNumbers;
  platform::ScratchList<engine::InstanceId> _resolvedOtherSymbols;
};

// Absent for a relic, and for a symbol that was never on the board.
std::optional<SimpleVector2Int> PositionOf(platform::Ptr<const IEntityDecorator> entity);

// The container's entity or, where it is empty, a stand-in with the number InstanceId::EmptyId, no record and no
// components. The container stays empty.
IEntityDecorator& GetEntityOrEmpty(IBoardContainer& container, const IGameContext& context);

}  // namespace engine
