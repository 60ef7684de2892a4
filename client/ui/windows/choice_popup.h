// The component on the root of a scene that is a popup of the kit and waits for one of its buttons. Popups that show
// more derive a class from it.
#pragma once

#include <cstddef>
#include <vector>

#include "client/ui/scenes/show_scene_as.h"

namespace platform {
class Button;
}

namespace client {

class UiFader;

class ChoicePopup : public SceneController {
 public:
  // Returns the index of the next button that is tapped.
  platform::Task<std::size_t> NextChoice();
  platform::Task<> RollUp();

  static void Describe(platform::Description<ChoicePopup>& type);

 private:
  platform::Task<> ActivateInternal() override;

  platform::Weak<UiFader> _fader;
  std::vector<platform::Weak<platform::Button>> _choices;
};

// Opens the scene, calls its root's Converse, and closes the scene, even if that fails.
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

// A popup that only shows information.
class NoticePopup final : public ChoicePopup {
 public:
  platform::Task<> Converse() { return NextChoice(); }
};

}  // namespace client
