/*
 * Tests scene-level helpers: singletons, frame events, screen sleep, additive scene loading,
 * scoped initialisation and resource lookup. Scenes and templates are given as text in an
 * otherwise empty asset store, and Load turns such text into a scene named Tower. Bell and Errand
 * are small types that make the helpers' calls visible, mostly through the log. Many tests
 * therefore compare the whole recorded log, where order and count matter as much as the words.
 */
#include "client/utils/module.h"
#include "client/utils/scene/auto_initializable.h"
#include "client/utils/scene/identifiable_asset.h"
#include "client/utils/scene/is_quitting_manager.h"
#include "client/utils/scene/mono_helper.h"
#include "client/utils/scene/screen_timeout_manager.h"
#include "client/utils/spare/resource_manager.h"
#include "client/utils/spare/scene_util.h"
#include "client/utils/spare/update_managers.h"
#include "platform/device/application_events.h"
#include "platform/device/input.h"
#include "platform/scene/assets.h"
#include "platform/scene/component_type.h"
#include "platform/scene/validation.h"
#include "tests/support/frames.h"
#include "tests/support/no_assets.h"
#include "tests/support/recorded_log.h"

namespace client {
namespace helpers {

using namespace platform;
using namespace std::chrono_literals;
using testing::ElementsAre;
using testing::HasSubstr;

// Logs when it is initialised and when it is destroyed, so that missing or repeated calls show up
// in the log. Its Note doubles as its resource key, and a negative one makes initialisation fail.
struct Bell : VxSingleton<Bell>, IResource<int> {
  // Describing Note lets scene and template text set it, as in note: -1.
  static void Describe(Description<Bell>& type) { type.Base<SingletonBase>().Member<&Bell::Note>("Note"); }
  void InternalInit() override {
    if (Note < 0) throw Exception("cracked");
    Log::Info("hung");
  }
  void InternalOnDestroy() override { Log::Info("taken down"); }
  int Type() const override { return Note; }
  int Note = 0;
};

// Uses its own identifier as its resource key, so two assets with the same identifier collide.
struct Errand : IdentifiableAsset, IResource<Guid> {
  static void Describe(Description<Errand>& type) { type.Base<IdentifiableAsset>(); }
  Guid Type() const override { return Id(); }
};

// Types are registered before a test loads text that names them. The store is emptied so that
// lookups find just what the test adds.
struct SceneHelpers : testing::Test {
  SceneHelpers() {
    UtilsModule.RegisterTypes();
    RegisterComponents<Bell>();
    RegisterTypes<Errand>();
    UseNoAssets();
  }
  // Stores the text under the same name on each call and loads it at once, so a test refers to the
  // scene as Tower.
  Scene& Load(const std::string& text) {
    TheAssets().Add("scenes/tower.yaml", text);
    return TheScenes().LoadNow("Tower");
  }

  RecordedLog Logged;
  Application Running;
};

TEST_F(SceneHelpers, ASingletonIsFoundAsleepInitialisedOnceAndRefusesADouble) {
  const Task<> waiting = Bell::WaitForInstance();
  // The root is inactive, so the Bell does not announce itself and the earlier wait stays open.
  Node& top = *Load("root: {active: false, Bell: , children: [{name: double, active: false}]}").TopNodes().at(0);
  EXPECT_FALSE(Bell::Exists() || waiting.IsCompleted());
  // Asking for the instance finds the sleeping Bell, initialises it and thereby completes the
  // wait. Waking it afterwards must not initialise it again.
  const Ptr<Bell> bell = Bell::instance();
  EXPECT_TRUE(waiting.IsCompleted());
  top.SetActive(true);
  // The second Bell is never initialised; it logs an error and its node is gone after the next
  // frame.
  top.Find("double")->Add<Bell>().GetNode().SetActive(true);
  RunFrames();
  EXPECT_FALSE(top.Find("double"));
  EXPECT_EQ(Bell::instance(), bell);
  EXPECT_THAT(Logged.Errors, ElementsAre("Found more than one VxSingleton of type Bell"));

  TheScenes().Unload("Tower").Forget();
  RunFrames();
  EXPECT_FALSE(Bell::instance() || Bell::WaitForInstance().IsCompleted());
  // The first taken down belongs to the double, which was never hung, and the second to the
  // unloaded scene. The last entry comes from asking for an instance that no longer exists.
  EXPECT_THAT(Logged.Others,
              ElementsAre("hung", "taken down", "taken down", "Could not found VxSingleton of type Bell"));
}

TEST_F(SceneHelpers, ASingletonMayOutliveItsSceneButIsNotInitialisedAgainOnQuitting) {
  Load("root: {children: [Bell: {dontDestroyOnLoad: true, deactivateOnLoad: true}]}");
  IsQuittingManager::Initialize();
  TheScenes().Unload("Tower").Forget();
  RunFrames();
  // Survives the unloading of its scene, and was put to sleep when it loaded.
  EXPECT_FALSE(Bell::instance()->GetNode().IsActive());
  TheApplicationEvents().IsQuitting = true;
  TheApplicationEvents().Quitting.Invoke();
  EXPECT_TRUE(IsQuittingManager::IsQuitting().Value());
  EXPECT_FALSE(Bell::Exists());
  // Asked for while quitting, it must neither be initialised again nor be reported as not found,
  // so the log still holds a single entry.
  Bell::instance();
  EXPECT_THAT(Logged.Others, ElementsAre("hung"));
}

TEST_F(SceneHelpers, ASingletonThatFailsFailsItsWaiters) {
  int reports = 0;
  // The failure also goes to the handler for unobserved errors, which is replaced to count it. It
  // refers to a local variable, so the old handler must be back before the test ends.
  const UnobservedTaskHandler before = SetUnobservedTaskHandler([&](std::exception_ptr) { ++reports; });
  const Task<> waiting = Bell::WaitForInstance();
  Load("root: {Bell: {note: -1}}");
  SetUnobservedTaskHandler(before);
  // The waiter receives the very failure raised in InternalInit instead of waiting on.
  EXPECT_THAT([&] { waiting.Result(); }, testing::ThrowsMessage<Exception>("cracked"));
  EXPECT_EQ(reports, 1);
}

TEST_F(SceneHelpers, FrameEventsComeInTheirOrder) {
  std::string order;
  VxMonoHelperConcrete& helper = VxMonoHelper::HelperSceneObject();
  // The managers are listed, and the handlers added, in another order than they should run, so the
  // result cannot come from either order.
  Scene& scene = Load("root: {PostUpdateManager: , PreUpdateManager: , UpdateManager: }");
  scene.Find<PostUpdateManager>().OnPostUpdate.Add([&] { order += "post"; }).Detach();
  helper.AndroidBackButtonClicked.Add([&] { order += "back "; }).Detach();
  helper.OnUpdateFrame.Add([&] { order += "update "; }).Detach();
  // A handler that throws must not keep the next one on the same event, or the later events of the
  // frame, from running.
  UpdateManager::instance()->OnPreUpdate.Add([] { throw Exception("early"); }).Detach();
  UpdateManager::instance()->OnPreUpdate.Add([&] { order += "pre "; }).Detach();
  TheInput().Feed({.What = WindowEvent::Kind::KeyDown, .Key = Key::Back});
  RunFrames();
  EXPECT_EQ(order, "pre update back post");
  EXPECT_EQ(&VxMonoHelper::HelperSceneObject(), &helper);
}

TEST_F(SceneHelpers, TheScreenMaySleepAfterAMinuteWithoutATouch) {
  Load("root: {ScreenTimeoutManager: }");
  // 59 frames of one second leave the screen awake; the sixtieth completes the minute.
  RunFrames(59, 1s);
  EXPECT_TRUE(TheApplicationEvents().WantsScreenAwake);
  RunFrames(1, 1s);
  EXPECT_FALSE(TheApplicationEvents().WantsScreenAwake);
  // A touch keeps the screen awake again from the next frame.
  TheInput().Feed({WindowEvent::Kind::PointerDown});
  RunFrames();
  EXPECT_TRUE(TheApplicationEvents().WantsScreenAwake);
}

TEST_F(SceneHelpers, TwoWhoAskInOneFrameLoadASceneOnce) {
  // Loading scene 4 brings in a component that asks for scene 5 in turn, so one request ends with
  // both loaded.
  TheAssets().Add("scenes/cellar.yaml", "number: 4\nroot: {LoadSceneAdditiveIfNotLoaded: 5}");
  TheAssets().Add("scenes/well.yaml", "number: 5\nactive: true\nroot: {}");
  Load("number: 3\nroot: {}");
  // The second request comes while the first is still loading. Both must succeed, yet Cellar may
  // be loaded only once.
  const Task<bool> first = SceneUtil::TryLoadSceneAdditive(4), second = SceneUtil::TryLoadSceneAdditive(4);
  EXPECT_TRUE(BackgroundLoadingPrioritySharedResource::IsHighPriority());
  RunFrames(2);
  EXPECT_TRUE(first.Result() && second.Result());
  // Scene 5 is already there, so there is nothing to load and the answer is false. The raised
  // loading priority must have been given back by now.
  EXPECT_FALSE(SceneUtil::TryLoadSceneAdditive(5).Result() ||
               BackgroundLoadingPrioritySharedResource::IsHighPriority());
  // The added scenes do not take over as the active one, although the well's text marks it active.
  EXPECT_EQ(TheScenes().Active()->Name(), "Tower");
  // The list names the scenes to keep, so Tower and the well go and Cellar remains.
  SceneUtil::UnloadAllScenes({4}).Forget();
  RunFrames(2);
  EXPECT_THAT(SceneUtil::GetActiveScenesInHierarchy(), ElementsAre(Ref(TheScenes().Find("Cellar").Get())));
}

TEST_F(SceneHelpers, MarkedComponentsLiveAndDieWithTheirScope) {
  // The second installer is refused as a duplicate, so the rope is initialised once; being
  // inactive does not stop that.
  Scene& scene = Load(R"(root:
  children:
    - {AutoInitializableMonoInstaller: }
    - {AutoInitializableMonoInstaller: }
    - {name: rope, active: false, AutoInitializeableMonoTest: })");
  TheAssets().Add("templates/bat.yaml", "root: {AutoInitializeableMonoTest: }");
  auto& factory = RegisterFactory(scene, Template<AutoInitializeableMonoTest>("bat"));
  // Has to be connected before Create, or the new bat would not be picked up. Closing the scope
  // disposes of the two in reverse order.
  WithAutoInitializeableSubObjects(factory.Created, scene);
  factory.Create();
  TheScenes().CloseAll();
  EXPECT_THAT(Logged.Others,
              ElementsAre("rope Initialized", "bat(Clone) Initialized", "bat(Clone) Disposed", "rope Disposed"));
  EXPECT_THAT(Logged.Errors, ElementsAre(HasSubstr("Duplicate Binding")));
}

TEST_F(SceneHelpers, ResourcesAreFoundByKeyAndMustHaveTheirOwn) {
  // Both files of a pair have the same key, so the first one found keeps it and the other is
  // logged.
  for (const char* const name : {"a", "b"}) {
    TheAssets().Add(std::string("templates/bells/") + name + ".yaml", "root: {Bell: {note: 7}}");
    TheAssets().Add(std::string("data/errands/") + name + ".yaml",
                    "Errand: {id: 00000000-0000-0000-0000-000000000001}");
  }
  TheAssets().Add("data/errands/c.yaml", "Errand:");
  const ResourceManager<int, Bell> bells("bells");
  // Building the manager must not bring a Bell into being, and an unknown key yields nothing.
  EXPECT_FALSE(Bell::Exists() || bells.Instantiate(8));
  EXPECT_EQ(bells.Instantiate(7)->GetNode().Name(), "a(Clone)");
  // The extra parentheses keep the macro from splitting its argument at the comma between the
  // template arguments.
  EXPECT_TRUE((AssetResourceManager<Guid, Errand>("errands").GetData(Guid(0, 1))));
  EXPECT_FALSE((AssetResourceManager<Guid, Errand>("chores").GetData(Guid(0, 1))));
  EXPECT_THAT(Logged.Errors, ElementsAre(HasSubstr("already has key of type 7"), HasSubstr("already has key"),
                                         HasSubstr("No concrete prefabs")));
  // Both holders of the shared identifier are reported, and the asset without one is named with
  // its line.
  EXPECT_THAT(ValidateAssets().Lines(),
              ElementsAre(HasSubstr("duplicate IDs with: data/errands/b"), HasSubstr("duplicate IDs"),
                          HasSubstr("c.yaml:1: Detected null ID")));
}

}  // namespace helpers
}  // namespace client
