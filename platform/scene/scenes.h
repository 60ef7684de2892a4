// The scenes that are open. Each is a file of assets/scenes/ and is called after it: run_end/out_of_spins.yaml is
// "OutOfSpins". Scenes are added to one another, and each is a scope below the global one or the parent that it names.
//
// Loading builds the nodes asleep and binds: the early bindings, the scene's installers in the order of the tree, the
// late ones. Then it makes the services, injects, initialises, and only then wakes the components. A scene that fails
// on the way throws, and leaves nothing behind.
#pragma once

#include <map>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "platform/container/scope.h"
#include "platform/reactive/event.h"
#include "platform/scene/component.h"

namespace platform {

struct SceneFile;

// Binds its scene's services. Its own Inject is filled before, so from the parents and the early bindings.
class Installer : public Component {
 public:
  virtual void InstallBindings(Scope& scope) = 0;
};

class Scene final : public Scope {
 public:
  // The global scene may have no file.
  Scene(const SceneFile* file, Ptr<Scope> parent);

  // The one with which the node will go; absent for a node that outlives scenes.
  static Ptr<Scene> Of(const Node& node);

  const std::string& Name() const { return _name; }
  std::optional<int> Number() const { return _number; }
  std::string ToString() const override { return _name; }
  // False for one that says `inject: false`, and leaves that to the scopes that adopt its components.
  bool InjectsItsComponents() const { return _injectsItsComponents; }

  // The file's root, and whatever else was put at the top for this scene.
  std::vector<Ptr<Node>> TopNodes() const;
  // Also on inactive nodes.
  template <class T>
  std::vector<Ptr<T>> FindAll() const {
    std::vector<Ptr<T>> all;
    for (const Ptr<Node> top : TopNodes()) {
      for (const Ptr<T> found : top->GetAllInChildren<T>(Inactive::Include)) all.push_back(found);
    }
    return all;
  }
  // The first; throws if there is none.
  template <class T>
  T& Find() const {
    const std::vector<Ptr<T>> all = FindAll<T>();
    return *(all.empty() ? Ptr<T>() : all.front());
  }

 private:
  void OnClose() override;

  std::string _name = "Global";
  std::optional<int> _number;
  bool _injectsItsComponents = true;
};

struct ExtraBindings {
  Bindings Early = nullptr;
  Bindings Late = nullptr;
};

class Scenes {
 public:
  Scenes();
  ~Scenes();

  // Composes the application's scope, with the nodes of that scene if one is named.
  void StartGlobal(const Bindings& bindings, const std::string& scene = {});
  // An empty one if none has been started.
  Scene& Global();

  // In the next frame, or once its file has been read. A scene is open at most once: loading it again throws.
  Task<Weak<Scene>> Load(std::string name, ExtraBindings bindings = {});
  Scene& LoadNow(const std::string& name, const ExtraBindings& bindings = {});
  // It counts as gone at once, but closes only in the destruction phase, so its own handlers may ask for this.
  Task<> Unload(std::string name);
  // The last loaded first, and the global one last of all.
  void CloseAll();

  Ptr<Scene> Find(std::string_view name) const;
  bool IsLoaded(std::string_view name) const { return static_cast<bool>(Find(name)); }
  // In the order of loading.
  const std::vector<Ref<Scene>>& Loaded() const { return _loaded; }
  // Of the file that says `number: 8`; throws if none does.
  const std::string& NameOf(int number);

  // The first to be loaded, or the last whose file says `active: true`; when that goes, the oldest that is left.
  Ptr<Scene> Active() const { return _active; }
  void SetActive(Ptr<Scene> scene);

  // From and to.
  Event<Ptr<Scene>, Ptr<Scene>> ActiveSceneChanged;
  Event<Scene&> SceneLoaded;
  // It has closed.
  Event<Scene&> SceneUnloaded;

 private:
  const std::string& PathOf(const std::string& name);
  const SceneFile& FileOf(const std::string& name);
  // On another thread, since it would halt the game. What is wrong with the file is left for FileOf to tell.
  Task<> ReadAhead(std::string name);
  Scope& ParentFor(const SceneFile& file);
  void Compose(Scene& scene, const SceneFile* file, const ExtraBindings& bindings);
  void Close(const Ref<Scene>& scene);

  std::map<std::string, std::shared_ptr<const SceneFile>> _files;
  std::map<std::string, std::string> _paths;
  std::map<int, std::string> _names;
  Ref<Scene> _global;
  std::vector<Ref<Scene>> _loaded;
  std::vector<Ref<Scene>> _leaving;
  Ref<Scene> _active;
  CancellationRegistration _ending;
};

Scenes& TheScenes();

}  // namespace platform
