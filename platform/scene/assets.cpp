/*
 * Finds asset files by their path below the assets folder, parses them and builds the objects they
 * describe. Load and Read get their YAML from Document, which gets the text from Text, where an
 * added file wins over one on disk. Parsed documents and finished objects are kept, so a file that
 * is added after its path was parsed has no effect.
 */
#include "platform/scene/assets.h"

#include <filesystem>
#include <set>

#include "platform/core/files.h"
#include "platform/core/per_application.h"
#include "platform/scene/yaml_reader.h"

namespace platform {

Assets& TheAssets() { return PerApplication<Assets>(); }

std::string AssetPath(std::string_view name, const RecordType* type) {
  const AssetFolder* const folder = type ? type->FindTag<AssetFolder>() : nullptr;
  return std::string(folder ? folder->Name : "data").append("/").append(name).append(".yaml");
}

Assets::Assets() : _folder(SourcePath("assets")) {}

bool Assets::Exists(const std::string& path) const {
  // The mutex is recursive because Document holds it while Text calls Exists.
  const std::lock_guard lock(*_reading);
  std::error_code ignored;
  return _documents.contains(path) || _added.contains(path) ||
         std::filesystem::is_regular_file(_folder + "/" + path, ignored);
}

std::vector<std::string> Assets::List(const std::string& folder) const {
  std::set<std::string> paths;
  // With an error code, a missing folder gives no entries instead of an exception.
  std::error_code ignored;
  for (const auto& entry : std::filesystem::recursive_directory_iterator(_folder + "/" + folder, ignored)) {
    if (entry.path().extension() == ".yaml") paths.insert(entry.path().string().substr(_folder.size() + 1));
  }
  for (const auto& [path, text] : _added) {
    if (path.starts_with(folder + "/")) paths.insert(path);
  }
  return {paths.begin(), paths.end()};
}

std::string Assets::Text(const std::string& path) const {
  if (!Exists(path)) throw AssetError("assets/" + path + ": there is no such file");
  const auto added = _added.find(path);
  return added == _added.end() ? ReadFile(_folder + "/" + path) : added->second;
}

const Yaml& Assets::Document(const std::string& path) {
  const std::lock_guard lock(*_reading);
  const auto known = _documents.find(path);
  if (known != _documents.end()) return known->second;
  // Earlier references stay valid, because a std::map does not move its entries. If parsing
  // throws, nothing is stored.
  return _documents.emplace(path, Yaml::Parse(Text(path), "assets/" + path)).first->second;
}

void Assets::Read(const std::string& path, const Type& type, void* value) {
  Problems problems;
  YamlReader(problems).Read(Document(path), type, value);
  problems.ThrowIfAny();
}

Ref<Object> Assets::Load(const std::string& path, const RecordType* declared) {
  const Yaml& document = Document(path);
  // The null entry marks the asset as being read. If a.yaml loads b.yaml and that loads a.yaml,
  // the second call for a.yaml finds the null and throws instead of recursing without end.
  const auto [place, isNew] = _objects.try_emplace(path);
  if (!isNew && !place->second) throw AssetError(document.Place() + ": this asset contains itself");
  if (!isNew) return place->second;
  try {
    Problems problems;
    const Ref<Object> object =
        YamlReader(problems).ReadObject(document, declared, [](const Ref<Object>&) { return true; });
    problems.ThrowIfAny();
    return place->second = object;
  } catch (...) {
    // Otherwise the null would stay, and the next attempt would report that the asset contains
    // itself.
    _objects.erase(place);
    throw;
  }
}

}  // namespace platform
