#pragma once

#include <string>
#include <vector>

#include "client/run/machine/game_state_handler.h"
#include "client/ui/ordering/canvas_order.h"
#include "client/utils/scene/auto_initializable.h"

namespace client {

// Lifts its node to another layer while the run waits in one of the states named:
//
//   InputStateHighLighter: {customOrder: GamePopup2, listenerInputStates: [EntityPickInputState]}
class InputStateHighLighter final : public platform::Component, public IAutoInitializable {
 public:
  struct Needs {
    IMainGameStateController& Loop;
  };
  void Inject(const Needs& needs) { _needs = needs; }
  void Initialize() override;
  void Dispose() override;

  static void Describe(platform::Description<InputStateHighLighter>& type);

 private:
  void Follow(const InputState& state);

  CanvasSortingOrderType _customOrder{};
  std::vector<std::string> _listenerInputStates;
  platform::Late<Needs> _needs;
  platform::Subscription _listenerCallback;
  platform::Hold _highlightDisposable;
};

}  // namespace client
