/*
 * Checks the asset files and returns the mistakes together instead of stopping at the first.
 * ValidateAssets covers scenes, templates, data and the folders of registered types, and then runs
 * the added checks. ValidateEach gives each file its own list and passes the result on to the
 * shared one. Scenes and templates are also built as real nodes and destroyed at once, which finds
 * errors in the fields of their components.
 */
#include "platform/scene/validation.h"

#include <fmt/format.h>

#include <algorithm>
#include <map>

#include "platform/scene/assets.h"
#include "platform/scene/scene_file.h"
#include "platform/scene/scenes.h"
#include "platform/scene/yaml_reader.h"

namespace platform {

namespace {

std::vector<void (*)(Problems&)>& TheAssetChecks() {
  // Created at the first call, so checks can be added even while other static objects are being
  // initialised.
  static std::vector<void (*)(Problems&)> checks;
  return checks;
}

// Uses a new list for each file, because components are checked only if all fields could be read.
void ValidateEach(const std::string& folder, Problems& all, FunctionRef<void(const std::string&, Problems&)> validate) {
  for (const std::string& path : TheAssets().List(folder)) {
    all.Guard([&] {
      Problems problems;
      problems.Place = "assets/" + path + ":1";
      // The inner guard keeps an exception together with the problems already noted for this file.
      // ThrowIfAny then hands them all to the outer guard, and the next file is still checked.
      problems.Guard([&] { validate(path, problems); });
      problems.ThrowIfAny();
    });
  }
}

void TryBuilding(const Blueprint& blueprint, Problems& problems) {
  blueprint.Build(Node::World(), TheScenes().Global(), problems, /*isValidating=*/true).DestroyNow();
}

void ValidateScenes(Problems& all) {
  std::map<std::string, int> names;
  // Counted before any file is validated, so a parent may come later in the list, and each of two
  // files with the same name is reported.
  for (const std::string& path : TheAssets().List("scenes")) ++names[SceneFile::NameOf(path)];
  std::map<int, std::string> numbers;
  ValidateEach("scenes", all, [&](const std::string& path, Problems& problems) {
    const SceneFile file = SceneFile::Read(path, problems);
    const auto placeOf = [&](std::string_view key) { return TheAssets().Document(path).Find(key)->Place(); };
    if (names[file.Name] > 1) problems.Add("another scene is called " + file.Name);
    // The first scene keeps the number: if "Shop" and then "Map" have 3, the error is placed in
    // Map's file and names Shop.
    if (file.Number && !numbers.emplace(*file.Number, file.Name).second) {
      problems.AddAt(placeOf("number"), numbers[*file.Number] + " has this number already");
    }
    for (const std::string& parent : file.Parents) {
      if (parent != "Global" && !names.contains(parent))
        problems.AddAt(placeOf("parent"), "there is no scene " + parent);
    }
    TryBuilding(file.Root, problems);
  });
}

// Templates with required parameters are skipped here, and validated wherever they are used.
void ValidateTemplate(const std::string& path, Problems& problems) {
  const Yaml& document = TheAssets().Document(path);
  const Yaml* const parameters = document.Find("with");
  if (parameters && std::ranges::count(parameters->Items, "required", &Yaml::Text) != 0) return;
  // Cuts the folder and the extension off: "templates/shop/row.yaml" becomes "shop/row", the form
  // in which a template is named.
  const std::size_t begin = path.find('/') + 1;
  const Yaml name{Yaml::Kind::Scalar, {}, path.substr(begin, path.rfind('.') - begin), {}, document.File, 1};
  TryBuilding(Blueprint::Of(name, problems), problems);
}

}  // namespace

void AddAssetCheck(void (*check)(Problems&)) {
  // Adding the same function again has no effect.
  if (std::ranges::count(TheAssetChecks(), check) == 0) TheAssetChecks().push_back(check);
}

Problems ValidateAssets() {
  Problems all;
  ValidateScenes(all);
  ValidateEach("templates", all, &ValidateTemplate);
  ValidateEach("data", all, [](const std::string& path, Problems&) { TheAssets().Load(path, nullptr); });
  for (const RecordType* const type : RegisteredTypes()) {
    if (const AssetFolder* const folder = type->FindTag<AssetFolder>()) {
      ValidateEach(std::string(folder->Name), all,
                   [type](const std::string& path, Problems&) { TheAssets().Load(path, type); });
    }
  }
  for (const auto check : TheAssetChecks()) {
    all.Place = "assets";
    all.Guard([&] { check(all); });
  }
  return all;
}

}  // namespace platform
