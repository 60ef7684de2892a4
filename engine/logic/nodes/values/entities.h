// Values that name a symbol or a relic by its id in content.
#pragma once

#include "engine/logic/nodes/base/node.h"
#include "platform/core/described.h"
#include "platform/core/guid.h"
#include "platform/core/scratch_list.h"

namespace engine {

class IEntityProvider : public IValueProvider<platform::Guid> {
 public:
  // All ids that Get() can return.
  virtual platform::ScratchList<platform::Guid> GetAllPossibleEntities(const IGameContext& context) const = 0;
};

class ConstantEntityProvider final : public IEntityProvider {
 public:
  explicit ConstantEntityProvider(const platform::Guid& id = {}) : Id(id) {}

  platform::Guid Id;

  platform::Guid Get(const IGameContext&) const override { return Id; }
  platform::ScratchList<platform::Guid> GetAllPossibleEntities(const IGameContext&) const override { return {Id}; }

  void AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                           platform::Ptr<const platform::Object> source) const override;
  static void Describe(platform::Description<ConstantEntityProvider>& type);
};

// The type of the target or of the source. Throws when that one is absent.
struct ContextEntityProvider final : BaseSpinValueProvider<platform::Guid> {
  bool ReturnSource = false;

  platform::Guid ExecuteInternal(IGameSpinContext& context) const override;
  static void Describe(platform::Description<ContextEntityProvider>& type);
};

}  // namespace engine
