// Contexts for content that is evaluated between spins, because it may need things that only a spin's context has.
#pragma once

namespace engine {

class BaseEntity;
class IGameContext;
class IGameSpinContext;

// The context has no source, no target and an empty board. Its effects change the run directly, without events. It is
// valid until the request ends.
IGameSpinContext& CreateScratchContext(const IGameContext& context);
// The same, with an entity of the run as source and target.
IGameSpinContext& CreateScratchContext(const IGameContext& context, BaseEntity& entity);

}  // namespace engine
