#pragma once

#include <vector>

#include "engine/model/entity/instance_id.h"
#include "platform/core/guid.h"

namespace engine {

// A symbol that has just received a booster.
struct BoostedSymbol {
  engine::InstanceId InstanceId;
  platform::Guid BoosterId;

  friend bool operator==(const BoostedSymbol&, const BoostedSymbol&) = default;
};
using BoostedSymbolList = std::vector<BoostedSymbol>;

}  // namespace engine
