#include "client/showcase/showcase.h"

#include "client/ui/module.h"
#include "client/utils/animation/awaitable_state.h"
#include "client/utils/module.h"
#include "platform/async/answer.h"
#include "platform/motion/animator.h"
#include "platform/scene/component_type.h"
#include "platform/scene/scenes.h"

namespace client {

using platform::Component;
using platform::Description;
using platform::Operation;
using platform::Task;
using platform::TheScenes;
using platform::Weak;

namespace {

// Rolls up, answers and unloads itself.
class ShowcasePopup final : public Component {
 public:
  platform::Answer<bool> IsAccepted;

  static void Describe(Description<ShowcasePopup>& type) {
    type.Member<&ShowcasePopup::_animator>("_animator")
        .Tagged(Operation::Of<&ShowcasePopup::Accept>("Accept"))
        .Tagged(Operation::Of<&ShowcasePopup::Decline>("Decline"));
  }

 private:
  Task<> Accept() { return Close(true); }
  Task<> Decline() { return Close(false); }

  Task<> Close(bool isAccepted) {
    if (std::exchange(_isClosing, true)) co_return;
    _animator->SetTrigger("Close");
    co_await *GetAwaitableExitState(*_animator);
    TheScenes().Unload(platform::Scene::Of(GetNode())->Name()).Forget();
    IsAccepted.Give(isAccepted);
  }

  Weak<platform::Animator> _animator;
  bool _isClosing = false;
};

Task<bool> Ask(std::string scene) {
  const Weak<platform::Scene> popup = co_await TheScenes().Load(scene);
  co_return co_await popup->Find<ShowcasePopup>().IsAccepted.Wait();
}

class ShowcaseScreen final : public Component {
 public:
  static void Describe(Description<ShowcaseScreen>& type) {
    type.Tagged(Operation::Of<&ShowcaseScreen::Offer>("Offer"));
  }

 private:
  Task<> Offer() {
    if (std::exchange(_isAsking, true)) co_return;
    if (co_await Ask("ShowcaseOffer")) co_await Ask("ShowcaseReward");
    _isAsking = false;
  }

  bool _isAsking = false;
};

}  // namespace

platform::Game Showcase() {
  return {"Quillmere's kit", [](const platform::Launch&) {
            RegisterClientUtilities();
            RegisterToolkit();
            platform::RegisterComponents<ShowcaseScreen, ShowcasePopup>();
            TheScenes().LoadNow("Showcase");
          }};
}

}  // namespace client
