// An entity in play without the rules of spins: it runs every phase as often as it is asked to.
#pragma once

#include "engine/model/board/entity_decorator.h"

namespace engine {

class TestEntity final : public IEntityDecorator {
 public:
  using IEntityDecorator::IEntityDecorator;
  TestEntity(engine::InstanceId id, const IEntityMetadata& metadata)
      : IEntityDecorator(*platform::Make<Symbol>(SymbolMetadataReferences(metadata.Id)), metadata,
                         metadata.GetComponents(false)) {
    WrappedEntity().InstanceId = id;
  }

  void TryActivate(ComponentLifecycleType lifecycle, IGameSpinContext& context) override {
    Components().Execute(lifecycle, context, context.Container().GetInstance<IGameSystemsController>());
  }
  std::string ToString() const override { return EntityMetadata().Name; }
};

}  // namespace engine
