/*
 * Turns a scene's YAML document into a SceneFile by walking its top-level entries and handling
 * each key separately. Mistakes are gathered in the caller's Problems, so the result may be
 * incomplete until the caller has looked at them.
 */
#include "platform/scene/scene_file.h"

#include <cctype>
#include <filesystem>

#include "platform/scene/assets.h"
#include "platform/scene/yaml_reader.h"

namespace platform {

std::string SceneFile::NameOf(const std::string& path) {
  std::string name;
  bool beginsWord = true;
  for (const char letter : std::filesystem::path(path).stem().string()) {
    // An underscore is dropped and makes the next letter upper case: "pay_day.yaml" gives
    // "PayDay". Folders do not count, so files in different folders can end up with the same name.
    if (letter != '_')
      name += beginsWord ? static_cast<char>(std::toupper(static_cast<unsigned char>(letter))) : letter;
    beginsWord = letter == '_';
  }
  return name;
}

SceneFile SceneFile::Read(const std::string& path, Problems& problems) {
  const Yaml& document = TheAssets().Document(path);
  YamlReader reader(problems);
  SceneFile file;
  for (const Yaml& entry : document.Items) {
    if (entry.Key == "number") {
      reader.Read(entry, file.Number);
    } else if (entry.Key == "parent") {
      reader.Read(entry, file.Parents);
    } else if (entry.Key == "active") {
      reader.Read(entry, file.BecomesActive);
    } else if (entry.Key == "inject") {
      reader.Read(entry, file.IsInjected);
    } else if (entry.Key == "root") {
      file.Root = Blueprint::Of(entry, problems);
    } else {
      reader.Complain(entry, "a scene has no setting \"" + entry.Key + "\"");
    }
  }
  const Yaml* const root = document.Find("root");
  // A `root:` without a value counts as missing too.
  if (!root || root->IsNothing()) reader.Complain(document, "a scene needs a \"root\"");
  file.Name = NameOf(path);
  if (file.Root.Name.empty()) file.Root.Name = file.Name;
  return file;
}

}  // namespace platform
