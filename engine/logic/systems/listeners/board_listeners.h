// Symbols and relics that run actions when a series merges or an entity is destroyed anywhere on the board.
//
// The symbols receive the signal row by row, and then the relics in effect. If one fails, the ones behind it don't
// receive the signal.
#pragma once

#include "engine/contracts/actions.h"
#include "engine/contracts/signals.h"
#include "engine/foundations/signals.h"
#include "engine/logic/nodes/conditionals/conditional.h"
#include "engine/logic/systems/base/game_system.h"
#include "engine/logic/systems/listeners/chain_limit.h"

namespace engine {

struct EntitiesMergedListenerComponent final : IGameComponent {
  platform::Ref<const IGameLogicAction> ToPerform;  // its target is the symbol that started the merge

  void AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                           platform::Ptr<const platform::Object> source) const override;
  static void Describe(platform::Description<EntitiesMergedListenerComponent>& type);
};

class EntitiesMergedListenerSystem final : public BaseGameSystem<EntitiesMergedListenerComponent>,
                                           public Receives<EntitiesMergedSignal> {
  void OnSignalReceived(const EntitiesMergedSignal& signal) override;
};

// Also receives the destruction of merged symbols, and of its own holder. Each part may be absent.
struct EntityDestroyedListenerComponent final : IGameComponent {
  platform::Ref<const IGameLogicAction> ToPerformOnDestroyedEntity;
  platform::Ref<const IGameLogicAction> ToPerformOnDestroyer;
  // Each condition is evaluated with its entity as both source and target.
  platform::Ref<const BaseConditional> DestroyerFilters;
  platform::Ref<const BaseConditional> DestroyedTargetFilters;

  void AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                           platform::Ptr<const platform::Object> source) const override;
  static void Describe(platform::Description<EntityDestroyedListenerComponent>& type);
};

class EntityDestroyedListenerSystem final : public BaseGameSystem<EntityDestroyedListenerComponent>,
                                            public Receives<EntityDestroyedSignal> {
  void OnSignalReceived(const EntityDestroyedSignal& signal) override;
  static void Hear(const EntityDestroyedSignal& signal, IEntityDecorator& listener, const Component& component);

  ChainLimit _chain;
};

}  // namespace engine
