/*
 * Opens one screen of the sandboxed game without its usual start. The Start function is wrapped so
 * that it edits two scene files and stores the test's bindings before the game reads them. The
 * constructor of TestScene then does the necessary part of the preloader's work: it loads the
 * content, hands over the player and shows the screen.
 */
#include "tests/client/support/test_scene.h"

#include "app/sandboxed/sandboxed_game.h"
#include "client/infra/content/data_loader.h"
#include "client/integration/mirrors/player_data.h"
#include "client/ui/scenes/scenes_controller.h"
#include "platform/core/log.h"
#include "platform/core/per_application.h"
#include "platform/scene/assets.h"
#include "platform/scene/component_type.h"
#include "tests/client/support/save.h"

namespace client {
namespace {

// Carries the bindings to the installer, which the scene file creates by name and which therefore
// can't be given arguments.
struct TestBindings {
  platform::Bindings Bind;
};

// This installer comes last in the global scene, because later bindings replace earlier ones.
struct TestInstaller final : platform::Installer {
  void InstallBindings(platform::Scope& scope) override { platform::PerApplication<TestBindings>().Bind(scope); }
  static void Describe(platform::Description<TestInstaller>&) {}
};

platform::Game WithoutPreloader(const platform::Bindings& bindings) {
  platform::Game game = app::SandboxedGame(app::Tutorial::LeftOut);
  game.Start = [bindings, start = game.Start](const platform::Launch& launch) {
    platform::RegisterComponents<TestInstaller>();
    platform::PerApplication<TestBindings>().Bind = bindings;
    platform::Assets& assets = platform::TheAssets();
    // The line is appended as text, so the file must end with the list of installers, indented by
    // four spaces.
    assets.Add("scenes/global.yaml", assets.Text("scenes/global.yaml") + "    - {TestInstaller: }\n");
    assets.Add("scenes/startup/preloader.yaml", "root: {children: [{use: permanent/windows}]}");
    start(launch);
  };
  return game;
}

}  // namespace

TestScene::TestScene(const platform::Bindings& bindings, Save& save, const SceneName& scene)
    : robot::Player(WithoutPreloader(bindings)) {
  const platform::Task<> load = Get<DataLoader>().Load();
  Until([&] { return load.IsCompleted(); }, "content is there");
  // The player comes after the content and before the screen, so that the screen finds both when
  // it opens.
  Get<PlayerDataController>().SetNewPlayerData(save.Wait({})->Player);
  Get<ScenesController>().Show(scene).Forget();
}

void BaseTestSceneInstaller::InstallBindings(platform::Scope& /*scope*/) {
  const std::string& name = GetNode().Name();
  platform::Log::Error("Attention: Using test scene installer. should not be live " + name);
  platform::Log::Error("NOT INSTALLING " + name);
}

}  // namespace client
