// Which of a spin's effects are told by a tag: the few that its sum owes most, and all that it lacks coins for. Others
// are only seen to happen. A relic, and whoever acts on many cells, wears one tag for all that it has brought or taken.
#pragma once

#include <optional>
#include <span>
#include <unordered_map>
#include <vector>

#include "engine/model/entity/instance_id.h"
#include "engine/model/primitives/vector2.h"
#include "platform/core/guid.h"
#include "platform/core/ref.h"

namespace engine {
struct BoardDTO;
struct IGameEvent;
}  // namespace engine

namespace client {

enum class HeadlineKind : std::uint8_t { Added, Multiplied, Brought, Taken };  // the last two are in coins

struct Headline {
  HeadlineKind Kind = HeadlineKind::Added;
  float Value = 0;
  engine::SimpleVector2Int Cell;                 // that was acted on
  std::optional<engine::InstanceId> Actor = {};  // that wears it in the cell's place
};

class Headlines final {
 public:
  Headlines() = default;
  // `end` has what the cells pay once all is done.
  Headlines(std::span<const platform::Ref<const engine::IGameEvent>> events, const engine::BoardDTO& end);

  // Absent for what isn't told. An actor's comes with its first effect.
  platform::Ptr<const Headline> Of(const engine::IGameEvent& effect) const;
  // What relics have brought comes with the totals that it is part of: whoever pays it may not even be there before.
  const std::vector<Headline>& WithTotals() const { return _withTotals; }

 private:
  std::unordered_map<platform::Guid, Headline> _byEvent;
  std::vector<Headline> _withTotals;
};

}  // namespace client
