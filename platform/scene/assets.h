// The authored files of assets/. Each is read once for an application. A broken one throws one AssetError, which lists
// all that is wrong with it by file and line.
//
// An asset is a described object in a file of its own, shared by all who name it. The file holds its members; where the
// user doesn't say which class it is, as for everything in data/, it holds `Class: {members}`.
//
// Include this in .cpp files only.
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

// Paths are those within assets/: "templates/kit/button.yaml".
class Assets {
 public:
  Assets();

  // For tests: a file that stands in front of those on disk.
  void Add(std::string path, std::string text) { _added.insert_or_assign(std::move(path), std::move(text)); }
  void SetFolder(std::string folder) { _folder = std::move(folder); }

  // Any thread may ask for these, since scenes are read on another than they are built on.
  bool Exists(const std::string& path) const;
  const Yaml& Document(const std::string& path);

  // The YAML files in and below a folder, sorted.
  std::vector<std::string> List(const std::string& folder) const;
  std::string Text(const std::string& path) const;

  void Read(const std::string& path, const Type& type, void* value);
  Ref<Object> Load(const std::string& path, const RecordType* declared);
  // By their paths.
  const std::map<std::string, Ref<Object>>& Loaded() const { return _objects; }

 private:
  std::unique_ptr<std::recursive_mutex> _reading = std::make_unique<std::recursive_mutex>();
  std::string _folder;
  std::map<std::string, std::string> _added;
  std::map<std::string, Yaml> _documents;
  std::map<std::string, Ref<Object>> _objects;  // absent while one is being read
};

Assets& TheAssets();

// "ui/unroll" is "animators/ui/unroll.yaml" for a class with that AssetFolder, and lies in data/ for others.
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
