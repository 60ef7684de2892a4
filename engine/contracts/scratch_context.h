// Content that is computed between spins may ask for what only a spin's context has.
#pragma once

namespace engine {

class BaseEntity;
class IGameContext;
class IGameSpinContext;

// No source, no target, an empty board, and effects that change the run directly, without events. It lasts as long as
// the request.
IGameSpinContext& CreateScratchContext(const IGameContext& context);
// The same with an entity of the run as source and target.
IGameSpinContext& CreateScratchContext(const IGameContext& context, BaseEntity& entity);

}  // namespace engine
