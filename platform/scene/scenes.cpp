/*
 * Keeps the open scenes and leads each one from its file to its end. Load has the file read on a
 * worker thread and then continues in LoadNow, which enters the scene in _loaded, lets Compose
 * build its nodes and services, and announces it. Unload parks a scene in _leaving until the
 * destruction phase, when Close ends it; CloseAll applies the same Close to both lists. Paths,
 * numbers and parsed files are looked up on demand and kept for later calls.
 */
#include "platform/scene/scenes.h"

#include <fmt/format.h>

#include <algorithm>
#include <cstdlib>

#include "platform/async/application.h"
#include "platform/scene/assets.h"
#include "platform/scene/component_type.h"
#include "platform/scene/scene_file.h"
#include "platform/scene/yaml_reader.h"

namespace platform {

namespace {

// Throws an AssetError that names the files with invalid numbers.
void CheckNumbers() {
  Problems problems;
  for (const std::string& path : TheAssets().List("scenes")) {
    problems.Guard([&] {
      int read = 0;
      if (const Yaml* const number = TheAssets().Document(path).Find("number"))
        YamlReader(problems).Read(*number, read);
    });
  }
  problems.ThrowIfAny();
}

}  // namespace

Scene::Scene(const SceneFile* file, Ptr<Scope> parent) : Scope(parent) {
  if (file) {
    _name = file->Name;
    _number = file->Number;
    _injectsItsComponents = file->IsInjected;
  }
  RegisterInstance(*this);
}

// Climbs to the node directly below the world and asks for its owner; the owners of the nodes in
// between play no part.
Ptr<Scene> Scene::Of(const Node& node) {
  const Ptr<Node> parent = node.Parent();
  return parent && parent->Parent() ? Of(*parent) : As<Scene>(node.Owner());
}

std::vector<Ptr<Node>> Scene::TopNodes() const {
  std::vector<Ptr<Node>> tops;
  for (const Ref<Node>& top : Node::World().Children()) {
    if (top->Owner().Get() == this) tops.emplace_back(top);
  }
  return tops;
}

void Scene::OnClose() {
  // Repeated, because a hook may destroy another top node or create a new one.
  const auto destroyNodes = [this] {
    for (auto tops = TopNodes(); !tops.empty(); tops = TopNodes()) tops.front()->DestroyNow();
  };
  // Runs on both sides of Scope::OnClose: first so that the nodes go before the scope does its own
  // closing, then again for nodes that were created during that closing.
  destroyNodes();
  Scope::OnClose();
  destroyNodes();
}

Scenes& TheScenes() { return PerApplication<Scenes>(); }

Scenes::Scenes() {
  // Created first, because scenes use it while they close, so it must be destroyed after them.
  Node::World();
  _ending = Application::GetLifetime().Token().OnCancelled([this] { CloseAll(); });
}

Scenes::~Scenes() { CloseAll(); }

void Scenes::StartGlobal(const Bindings& bindings, const std::string& scene) {
  // Global() creates an empty scene when there is none, and LoadNow calls it. StartGlobal must
  // therefore come before both, or it throws here.
  if (_global) throw Exception("The global scope has been started already");
  const SceneFile* const file = scene.empty() ? nullptr : &FileOf(scene);
  _global = Make<Scene>(file, nullptr);
  Compose(*_global, file, {.Early = bindings});
}

Scene& Scenes::Global() {
  if (!_global) {
    // CloseAll drops the global scene once the application's lifetime has closed. Without this
    // check a late caller would create a new one.
    if (Application::GetLifetime().IsClosed()) throw ScopeClosed();
    _global = Make<Scene>(nullptr, nullptr);
    _global->Start();
  }
  return *_global;
}

const std::string& Scenes::PathOf(const std::string& name) {
  if (!_paths.contains(name)) {
    // The first miss enters all scenes at once. If two files yield the same name, emplace keeps
    // the path listed first.
    for (const std::string& path : TheAssets().List("scenes")) _paths.emplace(SceneFile::NameOf(path), path);
    if (!_paths.contains(name)) throw Exception("There is no scene " + name);
  }
  return _paths[name];
}

const SceneFile& Scenes::FileOf(const std::string& name) {
  // An empty entry means "not read yet". It stays behind if reading throws, so the next call tries
  // again. The reference survives other insertions, because std::map does not move its elements.
  std::shared_ptr<const SceneFile>& file = _files[name];
  if (file) return *file;
  Problems problems;
  SceneFile read = SceneFile::Read(PathOf(name), problems);
  // Builds the scene to find errors in its fields too, so that one report contains everything.
  if (!problems.Lines().empty()) read.Root.Build(Node::World(), *Make<Scope>(), problems).DestroyNow();
  problems.ThrowIfAny();
  file = std::make_shared<const SceneFile>(std::move(read));
  return *file;
}

Task<> Scenes::ReadAhead(std::string name) {
  if (_files[name]) co_return;
  // PathOf runs before the switch of threads, so the worker gets its own copy of the path and does
  // not touch the maps. A file with errors yields null, which leaves the entry empty for FileOf.
  const auto file = co_await Application::Loop().RunOnWorker([path = PathOf(name)] {
    Problems problems;
    const auto read = std::make_shared<const SceneFile>(SceneFile::Read(path, problems));
    return problems.Lines().empty() ? read : nullptr;
  });
  // LoadNow may have read the file while this waited; then that copy is kept.
  if (!_files[name]) _files[name] = file;
}

const std::string& Scenes::NameOf(int number) {
  if (!_names.contains(number)) {
    // Searches the text, because parsing all scenes would take noticeable time at the start.
    for (const std::string& path : TheAssets().List("scenes")) {
      // The added line break lets a `number:` on the very first line match, while an indented one
      // does not. For "number: 12" atoi skips the space and returns 12.
      const std::string text = "\n" + TheAssets().Text(path);
      constexpr std::string_view Key = "\nnumber:";
      const std::size_t at = text.find(Key);
      if (at != text.npos) _names.emplace(std::atoi(text.c_str() + at + Key.size()), SceneFile::NameOf(path));
    }
    if (!_names.contains(number)) {
      // Throws first if a file has an unreadable number, so the general message below appears only
      // when all of them can be read.
      CheckNumbers();
      throw Exception(fmt::format("No file of assets/scenes/ has the number {}", number));
    }
  }
  return _names[number];
}

Scope& Scenes::ParentFor(const SceneFile& file) {
  for (const std::string& name : file.Parents) {
    if (const Ptr<Scene> parent = name == "Global" ? Global() : Find(name)) return *parent;
  }
  if (file.Parents.empty()) return Global();
  throw AssetError(fmt::format("{}: {} cannot be loaded without {}",
                               TheAssets().Document(_paths[file.Name]).Find("parent")->Place(), file.Name,
                               fmt::join(file.Parents, " or ")));
}

Task<Weak<Scene>> Scenes::Load(std::string name, ExtraBindings bindings) {
  const Task<> reading = ReadAhead(name);
  co_await Application::Loop().NextFrame();
  co_await reading;
  co_return LoadNow(name, bindings);
}

Scene& Scenes::LoadNow(const std::string& name, const ExtraBindings& bindings) {
  if (Global().IsClosed()) throw ScopeClosed();
  if (IsLoaded(name)) throw Exception(name + " is loaded already");
  const SceneFile& file = FileOf(name);
  // The scene is listed before it is composed, so its own code can find it and a nested load of
  // the same name throws. ParentFor runs before the insertion; if it throws, nothing has to be
  // undone.
  const Ref<Scene> scene = _loaded.emplace_back(Make<Scene>(&file, ParentFor(file)));
  try {
    Compose(*scene, &file, bindings);
  } catch (...) {
    std::erase(_loaded, scene);
    scene->Close();
    throw;
  }
  // Compose runs code of the components, which may have unloaded the scene again. Then it must not
  // become active.
  if ((file.BecomesActive || !_active) && IsLoaded(name)) SetActive(scene);
  SceneLoaded.SafeInvoke(*scene);
  return *scene;
}

void Scenes::Compose(Scene& scene, const SceneFile* file, const ExtraBindings& bindings) {
  const Lifetime::Entered entered(scene);
  Problems problems;
  const Weak<Node> root = file ? &file->Root.Build(Node::World(), scene, problems) : nullptr;
  problems.ThrowIfAny();
  // Collected before any binding runs. Nodes that an installer instantiates from a template queue
  // their own injection and must not get a second one here.
  const std::vector<Ptr<Component>> components = scene.FindAll<Component>();

  if (bindings.Early) bindings.Early(scene);
  for (const Ptr<Installer> installer : scene.FindAll<Installer>()) {
    InjectComponent(scene, *installer);
    installer->InstallBindings(scene);
  }
  if (bindings.Late) bindings.Late(scene);
  for (const Ptr<Component> component : components) {
    // Installers are left out because they were injected above, even in a scene with `inject:
    // false`.
    if (scene.InjectsItsComponents() && !Is<Installer>(component)) QueueInjection(scene, *component);
  }
  scene.Start();
  // The reference is weak because code that ran during the start may have destroyed the root.
  if (root) root->SetDormant(false);
}

Task<> Scenes::Unload(std::string name) {
  // Find searches only _loaded, so a second Unload of a scene that is already leaving does
  // nothing, and its name is free for a new load.
  const Ref<Scene> scene(Find(name).Get());
  if (!scene) co_return;
  std::erase(_loaded, scene);
  _leaving.push_back(scene);
  co_await Application::Loop().Yield(FramePhase::Destruction);
  Close(scene);
}

void Scenes::Close(const Ref<Scene>& scene) {
  std::erase(_loaded, scene);
  std::erase(_leaving, scene);
  // Reached when CloseAll has closed the scene while Unload was still waiting. SceneUnloaded must
  // not be raised twice.
  if (scene->IsClosed()) return;
  scene->Close();
  if (_active == scene) SetActive(_loaded.empty() ? nullptr : _loaded.front());
  SceneUnloaded.SafeInvoke(*scene);
}

void Scenes::CloseAll() {
  // Cleared first, so that Close does not choose a successor, and raise ActiveSceneChanged, for
  // scenes that are about to close as well.
  _active = nullptr;
  while (!_leaving.empty() || !_loaded.empty()) Close(Ref(_leaving.empty() ? _loaded.back() : _leaving.back()));
  if (_global) _global->Close();
  if (Application::GetLifetime().IsClosed()) _global = nullptr;
}

Ptr<Scene> Scenes::Find(std::string_view name) const {
  const auto found = std::ranges::find_if(_loaded, [name](const Ref<Scene>& scene) { return scene->Name() == name; });
  return found == _loaded.end() ? nullptr : Ptr<Scene>(*found);
}

void Scenes::SetActive(Ptr<Scene> scene) {
  const Ref<Scene> former = std::exchange(_active, Ref<Scene>(scene.Get()));
  // Raised only on a real change, and after _active has been replaced, so handlers already see the
  // new scene.
  if (former != _active) ActiveSceneChanged.SafeInvoke(former, scene);
}

}  // namespace platform
