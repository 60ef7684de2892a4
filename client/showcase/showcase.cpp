#include "client/showcase/showcase.h"

#include "client/analytics/module.h"
#include "client/ui/module.h"
#include "client/ui/windows/task_window.h"
#include "client/utils/module.h"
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

// Rolls up as it fades, answers and unloads itself.
class ShowcasePopup final : public YesCancelTaskWindow {
 public:
  Task<bool> Ask() {
    const bool isAccepted = co_await Show();
    TheScenes().Unload(platform::Scene::Of(GetNode())->Name()).Forget();
    co_return isAccepted;
  }

  static void Describe(Description<ShowcasePopup>& type) {
    type.Base<YesCancelTaskWindow>().Tagged(Operation::Of<&ShowcasePopup::RollUp>());
  }

 private:
  void RollUp() { GetNode().Get<platform::Animator>()->SetTrigger("Close"); }
};

Task<bool> Ask(std::string scene) {
  const Weak<platform::Scene> popup = co_await TheScenes().Load(scene);
  co_return co_await popup->Find<ShowcasePopup>().Ask();
}

class ShowcaseScreen final : public Component {
 public:
  static void Describe(Description<ShowcaseScreen>& type) { type.Tagged(Operation::Of<&ShowcaseScreen::Offer>()); }

 private:
  Task<> Offer() {
    if (std::exchange(_isAsking, true)) co_return;
    if (co_await Ask("ShowcaseOffer")) co_await Ask("ShowcaseReward");
    _isAsking = false;
  }

  bool _isAsking = false;
};

}  // namespace

void RegisterShowcase() { platform::RegisterComponents<ShowcaseScreen, ShowcasePopup>(); }

platform::Game Showcase() {
  return {"Quillmere's kit", [](const platform::Launch&) {
            RegisterClientUtilities();
            RegisterToolkit();
            RegisterAnalytics();
            RegisterShowcase();
            TheScenes().LoadNow("Showcase");
          }};
}

}  // namespace client
