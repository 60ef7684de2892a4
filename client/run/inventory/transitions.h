// Records which symbols enter and leave the run, and shows it.
#pragma once

#include <vector>

#include "platform/reactive/subscription.h"
#include "platform/scene/component.h"
#include "platform/scene/template.h"

namespace platform {
class Animator;
class Label;
}  // namespace platform

namespace client {

class DescriptionParser;
class ScenesController;
class ShowEntityInformationModelFactory;
class SpinContext;
class SymbolInstance;
class VarnholdResourceProvider;

enum class SymbolTransitionAnimationType : std::int32_t { AddedToInventory, RemovedFromInventory };

struct SymbolTransitionAnimationModel {
  platform::Ref<const client::SymbolInstance> SymbolInstance;
  SymbolTransitionAnimationType AnimationType;
};

// Records from its construction to its destruction. A symbol that changes counts as one that leaves and one that
// enters.
class InventoryTransitionCollector {
 public:
  explicit InventoryTransitionCollector(const SpinContext& spinContext);
  InventoryTransitionCollector(const InventoryTransitionCollector&) = delete;

  const std::vector<SymbolTransitionAnimationModel>& SymbolTransitionsAnimations() const { return _transitions; }

 private:
  std::vector<SymbolTransitionAnimationModel> _transitions;
  platform::DisposalList _subscriptions;
};

// Shows symbols that enter or leave the run, side by side. Its picture of a bag pulses with each. A tap on a symbol
// opens its information.
class InventorySymbolsTransitionAnimationController final : public platform::Component {
 public:
  struct Needs {
    const VarnholdResourceProvider& Resources;
    DescriptionParser& Descriptions;
    ShowEntityInformationModelFactory& Information;
    ScenesController& Scenes;
  };
  void Inject(const Needs& needs) { _needs = needs; }

  // Writes under them which symbols are lost, and what the new ones do.
  void Explain(const std::vector<SymbolTransitionAnimationModel>& transitions) const;
  // Plays one animation after the other. They replace earlier ones, but symbols that were added stay visible.
  platform::Task<> PlayAnimations(std::vector<SymbolTransitionAnimationModel> transitions, float secondsBetween);

  static void Describe(platform::Description<InventorySymbolsTransitionAnimationController>& type);

 private:
  void MakeRoomFor(std::size_t count) const;
  platform::Node& MakeVisual(platform::Ref<const SymbolInstance> instance);

  platform::Late<Needs> _needs;
  platform::Weak<platform::Animator> _bag;
  platform::Weak<platform::Node> _symbolsArea;
  platform::Weak<platform::Label> _description;
  platform::Vector2 _cell;
  float _heightAboveWords = 0;
  platform::Template<> _visual;
};

}  // namespace client
