// The root of a scene that is a popup of the kit, and waits for one of its buttons. What has more to show derives
// from it.
#pragma once

#include <cstddef>
#include <vector>

#include "client/ui/scenes/popups.h"

namespace platform {
class Button;
}

namespace client {

class UiFader;

class ChoicePopup : public SceneController {
 public:
  // The index of the next one to be tapped.
  platform::Task<std::size_t> NextChoice();
  platform::Task<> RollUp();

  static void Describe(platform::Description<ChoicePopup>& type);

 private:
  platform::Task<> ActivateInternal() override;

  platform::Weak<UiFader> _fader;
  std::vector<platform::Weak<platform::Button>> _choices;
};

// Shows the scene, lets its root's Converse do the talking, and then puts it away, also after a failure.
template <class TPopup, class... Arguments>
auto ShowChoicePopup(ScenesController& scenes, SceneName scene, Arguments... arguments)
    -> decltype(std::declval<TPopup&>().Converse(std::move(arguments)...)) {
  const auto popup = co_await ShowSceneAs<TPopup>(scenes, scene);
  const auto talk = popup->Converse(std::move(arguments)...);
  co_await talk.End();
  if (!talk.IsEndedByClosing()) {
    co_await popup->RollUp();
    co_await scenes.UnloadScene(scene);
  }
  co_return co_await talk;
}

// One that only tells something.
class NoticePopup final : public ChoicePopup {
 public:
  platform::Task<> Converse() { return NextChoice(); }
};

}  // namespace client
