#include "client/run/spare/input_state_highlighter.h"

#include <algorithm>

#include "client/ui/ordering/highlighter.h"
#include "platform/core/type_name.h"
#include "platform/scene/component_type.h"

namespace client {

void InputStateHighLighter::Describe(platform::Description<InputStateHighLighter>& type) {
  type.Members<&InputStateHighLighter::_customOrder, &InputStateHighLighter::_listenerInputStates>();
}

void InputStateHighLighter::Initialize() {
  _listenerCallback = _needs->Loop.NextInputState().Subscribe([this](const InputState& state) { Follow(state); });
}

void InputStateHighLighter::Dispose() {
  _listenerCallback.Dispose();
  _highlightDisposable.Dispose();
}

void InputStateHighLighter::Follow(const InputState& state) {
  const engine::IGameInputState* const awaited = state.Get();
  const bool isListed =
      awaited && std::ranges::count(_listenerInputStates, platform::ShortTypeName(typeid(*awaited))) != 0;
  UIHighlighter& highlighter = GetNode().GetOrAdd<UIHighlighter>();
  if (!isListed) {
    _highlightDisposable.Dispose();
  } else if (!highlighter.IsHighlighted()) {
    _highlightDisposable = highlighter.Highlight(_customOrder, 0, TutorialCanvasSortingOrderType::TutorialAboveGame);
  }
}

}  // namespace client
