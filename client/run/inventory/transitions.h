// Symbols that enter and leave the run, and how they are seen to.
#pragma once

#include <vector>

#include "platform/reactive/subscription.h"
#include "platform/scene/component.h"
#include "platform/scene/template.h"

namespace client {

class SpinContext;
class SymbolInstance;
class VarnholdResourceProvider;

enum class SymbolTransitionAnimationType : std::int32_t { AddedToInventory, RemovedFromInventory };

struct SymbolTransitionAnimationModel {
  platform::Ref<const client::SymbolInstance> SymbolInstance;
  SymbolTransitionAnimationType AnimationType;
};

// Listens for as long as it lives. A symbol that changes leaves as it was, and enters as it is.
class InventoryTransitionCollector {
 public:
  explicit InventoryTransitionCollector(const SpinContext& spinContext);
  InventoryTransitionCollector(const InventoryTransitionCollector&) = delete;

  const std::vector<SymbolTransitionAnimationModel>& SymbolTransitionsAnimations() const { return _transitions; }

 private:
  std::vector<SymbolTransitionAnimationModel> _transitions;
  platform::DisposalList _subscriptions;
};

// The bag of templates/inventory/transitions.yaml, into and out of which symbols fly.
class InventorySymbolsTransitionAnimationController final : public platform::Component {
 public:
  void Inject(const VarnholdResourceProvider& resourceProvider) { _resourceProvider = resourceProvider; }

  // Several may play at once.
  platform::Task<> PlayAnimation(SymbolTransitionAnimationModel transition);

  static void Describe(platform::Description<InventorySymbolsTransitionAnimationController>& type);

 private:
  platform::Node& MakeVisual(const SymbolInstance& symbol) const;
  void Pulse() const;

  platform::Ptr<const VarnholdResourceProvider> _resourceProvider;
  platform::Weak<platform::Node> _bag;
  platform::Weak<platform::Node> _symbolsArea;
  platform::Template<> _visual;
};

}  // namespace client
