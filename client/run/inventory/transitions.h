// Symbols that enter and leave the run, and how they are seen to.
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

// Lays out symbols that come to the run or leave it. Its bag pulses with each. A tap on one tells all about it.
class InventorySymbolsTransitionAnimationController final : public platform::Component {
 public:
  void Inject(const VarnholdResourceProvider& resourceProvider, DescriptionParser& parser,
              ShowEntityInformationModelFactory& information, ScenesController& scenes);

  // In words: who is lost, and what the others do.
  void Explain(const std::vector<SymbolTransitionAnimationModel>& transitions) const;
  // One begins after another, and takes the place of those that have played before. What has been added stays.
  platform::Task<> PlayAnimations(std::vector<SymbolTransitionAnimationModel> transitions, float secondsBetween);

  static void Describe(platform::Description<InventorySymbolsTransitionAnimationController>& type);

 private:
  void MakeRoomFor(std::size_t count) const;
  platform::Node& MakeVisual(platform::Ref<const SymbolInstance> instance);

  platform::Ptr<const VarnholdResourceProvider> _resourceProvider;
  platform::Ptr<DescriptionParser> _parser;
  platform::Ptr<ShowEntityInformationModelFactory> _information;
  platform::Ptr<ScenesController> _scenes;
  platform::Weak<platform::Animator> _bag;
  platform::Weak<platform::Node> _symbolsArea;
  platform::Weak<platform::Label> _description;
  platform::Vector2 _cell;
  float _heightAboveWords = 0;
  platform::Template<> _visual;
};

}  // namespace client
