// The files in assets/ that people write. Each is read once for an application. If a file has errors, one AssetError is
// thrown, which lists all of them with file and line.
//
// An asset is a described object in its own file. All users share it. The file contains the object's members. If the
// class is not known from the place where the asset is used, as for all files in data/, the file contains `Class:
// {members}`.
//
// Include this file only in .cpp files.
#pragma once

#include <map>
#include <memory>
#include <mutex>
#include <string>
#include <string_view>
#include <vector>

#include "platform/core/description.h"
#include "platform/scene/problems.h"
#include "platform/scene/yaml.h"

namespace platform {

// Paths are relative to assets/: "templates/kit/button.yaml".
class Assets {
 public:
  Assets();

  // For tests: adds a file, which is used instead of one on disk.
  void Add(std::string path, std::string text) { _added.insert_or_assign(std::move(path), std::move(text)); }
  void SetFolder(std::string folder) { _folder = std::move(folder); }

  // These can be called on any thread, because scenes are read on another thread than the main loop's.
  bool Exists(const std::string& path) const;
  const Yaml& Document(const std::string& path);

  // The YAML files in a folder and its subfolders, sorted.
  std::vector<std::string> List(const std::string& folder) const;
  std::string Text(const std::string& path) const;

  void Read(const std::string& path, const Type& type, void* value);
  Ref<Object> Load(const std::string& path, const RecordType* declared);
  // By path.
  const std::map<std::string, Ref<Object>>& Loaded() const { return _objects; }

 private:
  std::unique_ptr<std::recursive_mutex> _reading = std::make_unique<std::recursive_mutex>();
  std::string _folder;
  std::map<std::string, std::string> _added;
  std::map<std::string, Yaml> _documents;
  std::map<std::string, Ref<Object>> _objects;  // null while the object is being read
};

Assets& TheAssets();

// The path for a name. For a class with the AssetFolder "animators", "ui/unroll" becomes "animators/ui/unroll.yaml".
// Other classes use data/.
std::string AssetPath(std::string_view name, const RecordType* type);

template <class T>
void ReadAssetFile(const std::string& path, T& value) {
  TheAssets().Read(path, TypeOf<T>(), &value);
}

template <Described T>
Ref<const T> LoadAsset(std::string_view name) {
  const RecordType* const type = &detail::RecordOf<T>();
  const Ref<const T> asset = TheAssets().Load(AssetPath(name, type), type).template As<const T>();
  if (!asset) throw AssetError("assets/" + AssetPath(name, type) + ":1: another kind of asset is expected");
  return asset;
}

}  // namespace platform
