// Owns the views of the symbols, one for each instance, and keeps them in step with the spin context. Views are pooled:
// whoever has waited looks one up again.
#pragma once

#include "engine/model/entity/instance_id.h"
#include "platform/core/weak.h"

namespace client {

class SlotItem;
class SymbolInstance;

class SlotItemsController final {
 public:
  // Out of sight until a cell takes it.
  SlotItem& Create(platform::Ref<const SymbolInstance> symbolInstance);
  platform::Ptr<SlotItem> Get(engine::InstanceId id) const;
  void DespawnAll();
};

}  // namespace client
