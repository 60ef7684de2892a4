// The open scenes. Each scene is a file in assets/scenes/, and its name comes from the file: run_end/out_of_spins.yaml
// is "OutOfSpins". Several scenes can be open at once. Each has a scope, whose parent is the global scope or the scene
// that the file names.
//
// Loading first creates the inactive nodes. Then it binds the services: the early bindings, the scene's installers in
// the order of the tree, and the late bindings. Then it creates the services, injects them, initialises them, and
// finally activates the components. If a scene fails to load, an exception is thrown and nothing of the scene remains.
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

// Binds the services of its scene. Its own Inject is called before that, so it can only receive services from the
// parents and the early bindings.
class Installer : public Component {
 public:
  virtual void InstallBindings(Scope& scope) = 0;
};

class Scene final : public Scope {
 public:
  // `file` may be absent for the global scene.
  Scene(const SceneFile* file, Ptr<Scope> parent);

  // Returns the scene to which the node belongs. Absent for a node that is not destroyed with its scene.
  static Ptr<Scene> Of(const Node& node);

  const std::string& Name() const { return _name; }
  std::optional<int> Number() const { return _number; }
  std::string ToString() const override { return _name; }
  // False if the file contains `inject: false`. Then the scopes that use its components provide their services.
  bool InjectsItsComponents() const { return _injectsItsComponents; }

  // The root node of the file, and all other top nodes that were created for this scene.
  std::vector<Ptr<Node>> TopNodes() const;
  // Includes inactive nodes.
  template <class T>
  std::vector<Ptr<T>> FindAll() const {
    std::vector<Ptr<T>> all;
    for (const Ptr<Node> top : TopNodes()) {
      for (const Ptr<T> found : top->GetAllInChildren<T>(Inactive::Include)) all.push_back(found);
    }
    return all;
  }
  // Returns the first one. Throws if there is none.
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

  // Creates the application's scope. If `scene` is given, its nodes belong to this scope.
  void StartGlobal(const Bindings& bindings, const std::string& scene = {});
  // Creates an empty scope if StartGlobal was not called.
  Scene& Global();

  // Load() waits for the next frame and until the file has been read. A scene can be open only once: loading it again
  // throws.
  Task<Weak<Scene>> Load(std::string name, ExtraBindings bindings = {});
  Scene& LoadNow(const std::string& name, const ExtraBindings& bindings = {});
  // The scene no longer counts as loaded, but it is closed in the destruction phase. So its own handlers may call this.
  Task<> Unload(std::string name);
  // Closes the scenes in the reverse order of loading, and the global one last.
  void CloseAll();

  Ptr<Scene> Find(std::string_view name) const;
  bool IsLoaded(std::string_view name) const { return static_cast<bool>(Find(name)); }
  // In the order of loading.
  const std::vector<Ref<Scene>>& Loaded() const { return _loaded; }
  // Returns the scene whose file contains this `number`. Throws if there is none.
  const std::string& NameOf(int number);

  // The scene that was loaded first, or the last one whose file contains `active: true`. When that is closed, the
  // oldest remaining one becomes active.
  Ptr<Scene> Active() const { return _active; }
  void SetActive(Ptr<Scene> scene);

  // The arguments are the old and the new scene.
  Event<Ptr<Scene>, Ptr<Scene>> ActiveSceneChanged;
  Event<Scene&> SceneLoaded;
  // Raised after the scene has closed.
  Event<Scene&> SceneUnloaded;

 private:
  const std::string& PathOf(const std::string& name);
  const SceneFile& FileOf(const std::string& name);
  // Reads the file on another thread, because this would stop the game for a moment. If the file has errors, FileOf
  // reports them.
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
