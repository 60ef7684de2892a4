/*
 * Declares the scene that plays the boosting of one symbol, driven by a `BoostSymbolModel`. The
 * controller holds weak links to an animator, a carrier with two tiles and a middle location, and
 * `PlaySequence` is its one entry for playing. The animator is typed by the state enum, which has
 * an entrance and an exit for the board and for the inventory, with the boost itself as a state of
 * its own.
 */
#pragma once

#include "client/contracts/screens/boost_sequence.h"
#include "client/ui/scenes/scene_controller.h"
#include "client/ui/states/state_animator.h"

namespace client {

class EntityUIOptionController;
class VarnholdResourceProvider;

enum class BoostSymbolSequenceState : std::int32_t {
  EntranceFromBoard,
  ExitToBoard,
  EntranceFromInventory,
  ExitFromInventory,
  Boost,
};
// Repeats the enumerators in their declared order, so a new state has to be added in both places.
constexpr auto ValuesOf(BoostSymbolSequenceState) {
  using enum BoostSymbolSequenceState;
  return platform::Enumeration<EntranceFromBoard, ExitToBoard, EntranceFromInventory, ExitFromInventory, Boost>;
}
class BoostSymbolSequenceStateAnimator final : public StateAnimator<BoostSymbolSequenceState> {};

// The component on the root node of the scene.
class BoostSymbolSequenceController final : public SceneController {
 public:
  struct Needs {
    const VarnholdResourceProvider& Resources;
  };
  void Inject(const Needs& needs) { _needs = needs; }
  platform::Task<> PlaySequence(BoostSymbolModel model);
  static void Describe(platform::Description<BoostSymbolSequenceController>& type);

 private:
  platform::Late<Needs> _needs;
  platform::Weak<BoostSymbolSequenceStateAnimator> _stateAnimator;
  platform::Weak<platform::Node> _carrier;  // contains both tiles
  platform::Weak<platform::Node> _middleLocation;
  platform::Weak<EntityUIOptionController> _preBoosterSymbol;
  platform::Weak<EntityUIOptionController> _postBoosterSymbol;
  float _flyInDuration = 0.8f;
  float _flyOutDuration = 0.8f;
};

}  // namespace client
