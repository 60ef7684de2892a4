/*
 * Runs a small game with a single scene for the UI kit, without the rest of the client. Showcase
 * registers the types, installs the UI's global services and then loads the scene. ShowcaseScreen
 * offers a popup there, and a second one follows if the first is accepted.
 */
#include "client/showcase/showcase.h"

#include "client/ui/windows/choice_popup.h"
#include "client/utils/module.h"
#include "platform/scene/component_type.h"
#include "platform/scene/scenes.h"

namespace client {

using platform::Component;
using platform::Description;
using platform::Operation;
using platform::Task;
using platform::TheScenes;

namespace {

// A popup with two buttons, of which the first accepts.
class ShowcasePopup final : public ChoicePopup {
 public:
  Task<bool> Converse() { co_return co_await NextChoice() == 0; }
};

class ShowcaseScreen final : public Component {
 public:
  struct Needs {
    ScenesController& Scenes;
  };
  void Inject(const Needs& needs) { _needs = needs; }

  // No code calls Offer directly. The tag makes it available to the scene as an operation.
  static void Describe(Description<ShowcaseScreen>& type) { type.Tagged(Operation::Of<&ShowcaseScreen::Offer>()); }

 private:
  Task<> Offer() {
    // Ignores further calls while a popup is open. The flag is cleared after the last popup has
    // closed.
    if (std::exchange(_isAsking, true)) co_return;
    if (co_await ShowChoicePopup<ShowcasePopup>(_needs->Scenes, "ShowcaseOffer")) {
      co_await ShowChoicePopup<ShowcasePopup>(_needs->Scenes, "ShowcaseReward");
    }
    _isAsking = false;
  }

  platform::Late<Needs> _needs;
  bool _isAsking = false;
};

}  // namespace

void RegisterShowcase() { platform::RegisterComponents<ShowcaseScreen, ShowcasePopup>(); }

platform::Game Showcase() {
  return {"Quillmere's kit", [](const platform::Launch&) {
            // Types come first, because the scene loaded below is built from them.
            for (const Module* const module : {&UtilsModule, &UiModule, &AnalyticsModule}) module->RegisterTypes();
            RegisterShowcase();
            TheScenes().StartGlobal(UiModule.InstallGlobal);
            TheScenes().LoadNow("Showcase");
          }};
}

}  // namespace client
