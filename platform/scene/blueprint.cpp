/*
 * Turns the YAML of a node into a Blueprint tree with its templates expanded. The template comes
 * first: its parameters are filled in and replaced in a copy of its root, and that root is
 * expanded in the same way. Then the node's own entries are applied on top. Mistakes in single
 * entries are collected in Problems and the work goes on, so one run can report several.
 */
#include "platform/scene/blueprint.h"

#include <fmt/format.h>

#include <algorithm>
#include <array>
#include <cctype>

#include "platform/core/per_application.h"
#include "platform/scene/assets.h"
#include "platform/scene/component_type.h"

namespace platform {

namespace {

constexpr std::array<std::string_view, 10> NodeSettings{"active", "anchor", "pivot", "at",    "size",
                                                        "width",  "height", "inset", "scale", "rotation"};

// Any text except "false" is on, including "no" and "0".
bool IsOn(const Yaml& value) { return !value.IsNothing() && value.Text != "false"; }

void Put(Yaml& map, const Yaml& entry) {
  const auto old = std::ranges::find_if(map.Items, [&](const Yaml& other) { return IsSameName(other.Key, entry.Key); });
  (old == map.Items.end() ? map.Items.emplace_back() : *old) = entry;
}

// Finds the nearest node below `top` for which `isWanted` returns true.
Blueprint* FindBelow(Blueprint& top, FunctionRef<bool(Blueprint&)> isWanted) {
  // Searches level by level without testing `top` itself. The loop uses an index because push_back
  // may move the list. The stored pointers require that no children are added during the search.
  std::vector<Blueprint*> open{&top};
  for (std::size_t i = 0; i < open.size(); ++i) {
    for (Blueprint& child : open[i]->Children) {
      if (isWanted(child)) return &child;
      open.push_back(&child);
    }
  }
  return nullptr;
}

// Each part of the path is the nearest match below the one before, so "panel/title" also finds a
// title several levels below the panel.
Blueprint* FindBelow(Blueprint& top, std::string_view path) {
  const std::size_t slash = path.find('/');
  Blueprint* const first = FindBelow(top, [&](Blueprint& node) { return node.Name == path.substr(0, slash); });
  return first && slash != path.npos ? FindBelow(*first, path.substr(slash + 1)) : first;
}

// Applies the content of a file on top of its template.
class Expander {
 public:
  explicit Expander(Problems& problems) : _problems(problems) {}

  Blueprint Expand(const Yaml& node) {
    Blueprint made;
    Yaml parameters;
    // A plain text stands for a template without changes: "button" means the same as "use:
    // button".
    if (const Yaml* const use = node.IsScalar() ? &node : node.Find("use")) made = Use(*use, node, parameters);
    if (!node.IsScalar()) Apply(node, parameters, made);
    return made;
  }

 private:
  void Complain(const Yaml& where, std::string_view message) { _problems.AddAt(where.Place(), message); }

  Blueprint Use(const Yaml& use, const Yaml& user, Yaml& parameters) {
    const std::string path = Blueprint::TemplatePath(use.Text);
    // `_inUse` holds the templates that are being expanded around this one. The same template may
    // appear twice side by side, because its path is removed when its root is done.
    if (path.empty() || std::ranges::count(_inUse, path) != 0) {
      Complain(use, fmt::format(fmt::runtime(path.empty() ? "there is no template \"{}\"" : "\"{}\" contains itself"),
                                use.Text));
      return {};
    }
    const Yaml& file = TheAssets().Document(path);
    for (const Yaml& entry : file.Items) {
      if (entry.Key != "with" && entry.Key != "root") Complain(entry, "a template has only \"with\" and \"root\"");
    }
    if (const Yaml* const declared = file.Find("with")) parameters = *declared;
    FillParameters(use, user, parameters);
    if (!file.Find("root")) {
      Complain(file, "a template needs a \"root\"");
      return {};
    }
    // A copy, because the parsed document is shared by all users of the template. Parameters are
    // replaced in the whole root before nested templates are expanded, so values that the root
    // passes on to them are already final.
    Yaml root = *file.Find("root");
    Substitute(root, parameters);
    _inUse.push_back(path);
    Blueprint made = Expand(root);
    _inUse.pop_back();
    return made;
  }

  void FillParameters(const Yaml& use, const Yaml& user, Yaml& parameters) {
    const Yaml* const with = user.Find("with");
    for (const Yaml& given : with ? std::span(with->Items) : std::span<const Yaml>()) {
      if (!parameters.Find(given.Key))
        Complain(given, fmt::format("\"{}\" has no parameter \"{}\"", use.Text, given.Key));
    }
    for (Yaml& parameter : parameters.Items) {
      const Yaml* given = with ? with->Find(parameter.Key) : nullptr;
      // A parameter can be given under "with" or directly beside "use", and "with" wins. An entry
      // without a value also counts as given and replaces the default.
      if (!given) given = user.Find(parameter.Key);
      if (given) {
        parameter = *given;
      } else if (parameter.Text == "required") {
        Complain(use, fmt::format("\"{}\" needs \"{}\"", use.Text, parameter.Key));
        parameter.Is = Yaml::Kind::Nothing;
        parameter.Text.clear();
      }
    }
  }

  // Returns false if the value is an empty parameter. Such a value is treated as if it were not in the file.
  bool Substitute(Yaml& value, const Yaml& parameters) {
    std::vector<Yaml> kept;
    for (Yaml& item : value.Items) {
      // An empty "if" is kept, because AddChildren must still see it as off. Without the entry,
      // the child would be added.
      if (Substitute(item, parameters) || item.Key == "if") kept.push_back(std::move(item));
    }
    value.Items = std::move(kept);

    for (std::size_t at = value.Text.find('$'); at != std::string::npos; at = value.Text.find('$', at)) {
      const bool isBraced = value.Text[at + 1] == '{';
      const std::size_t begin = at + (isBraced ? 2 : 1);
      std::size_t end = begin;
      while (std::isalpha(static_cast<unsigned char>(value.Text[end]))) ++end;
      const std::string name = value.Text.substr(begin, end - begin);
      const Yaml* const parameter = parameters.Find(name);
      if (!parameter) {
        if (!name.empty()) Complain(value, fmt::format("there is no parameter \"{}\"", name));
        at = end;
        continue;
      }
      if (isBraced) ++end;
      // If the parameter is the whole text, its complete value is taken, which can be a map or a
      // list. Only the key stays.
      if (at == 0 && end >= value.Text.size()) {
        std::string key = std::move(value.Key);
        value = *parameter;
        value.Key = std::move(key);
        return !value.IsNothing();
      }
      if (parameter->IsNothing()) return false;
      // Inserted text is not searched again. In "icons/${name}.png" with the name "gem", seven
      // characters at 6 are replaced, and the search goes on at 9 in "icons/gem.png".
      value.Text.replace(at, end - at, parameter->Text);
      at += parameter->Text.size();
      // Errors in the value are reported for the file that has set the parameter.
      value.File = parameter->File;
      value.Line = parameter->Line;
    }
    return true;
  }

  void Apply(const Yaml& node, const Yaml& parameters, Blueprint& made) {
    if (!node.IsMap() && !node.IsNothing()) return Complain(node, "a node's settings belong here");
    for (const Yaml& entry : node.Items) {
      const std::string& key = entry.Key;
      // Entries that have set a parameter belong to the template. If it has a parameter "size",
      // that entry does not set the size of this node.
      if (key == "use" || key == "if" || key == "unless" || key == "slot" || parameters.Find(key)) continue;
      if (key == "with") {
        if (!node.Find("use")) Complain(entry, "\"with\" goes with \"use\"");
      } else if (key == "name") {
        made.Name = entry.Text;
      } else if (key == "children") {
        AddChildren(entry, made);
      } else if (key == "override") {
        for (const Yaml& change : entry.Items) Override(change, made);
      } else if (std::ranges::count(NodeSettings, key) != 0) {
        // A new size replaces a width or height from the template. If the same node also gives a
        // width, that one stays.
        if (key == "size")
          std::erase_if(made.Settings.Items, [&](const Yaml& old) {
            return (old.Key == "width" || old.Key == "height") && !node.Find(old.Key);
          });
        Put(made.Settings, entry);
      } else if (std::isupper(static_cast<unsigned char>(key[0]))) {
        AddComponent(entry, made);
      } else {
        Complain(entry, fmt::format("a node has no setting \"{}\"", key));
      }
    }
    if (const Yaml* const slot = node.Find("slot")) made.IsSlot = IsOn(*slot);
  }

  void AddChildren(const Yaml& list, Blueprint& made) {
    if (!list.IsList() && !list.IsNothing()) return Complain(list, "a list of nodes belongs here");
    Blueprint* const slot = FindBelow(made, [](Blueprint& node) { return node.IsSlot; });
    // A filled slot is closed for the next user, unless one of these children provides a new slot.
    Blueprint& parent = slot ? *slot : made;
    for (const Yaml& child : list.Items) {
      const Yaml *const wanted = child.Find("if"), *const unwanted = child.Find("unless");
      if ((wanted && !IsOn(*wanted)) || (unwanted && IsOn(*unwanted))) continue;
      Blueprint& added = parent.Children.emplace_back(Expand(child));
      // If the child uses a template, that template's slots are not slots of this one.
      if (!Offers(child)) FindBelow(added, [](Blueprint& node) { return node.IsSlot = false; });
      if (slot && Offers(child)) slot->IsSlot = false;
    }
  }

  static bool Offers(const Yaml& node) { return node.Key == "slot" || std::ranges::any_of(node.Items, Offers); }

  void Override(const Yaml& change, Blueprint& made) {
    Blueprint* const target = FindBelow(made, change.Key);
    if (!target) return Complain(change, fmt::format("there is no node \"{}\"", change.Key));
    if (change.Find("use")) return Complain(change, "an override cannot use another template");
    // No template is used here, so no key has to be left out as a parameter.
    Apply(change, {}, *target);
  }

  void AddComponent(const Yaml& entry, Blueprint& made) {
    const ComponentType* const type = FindComponentType(entry.Key);
    if (!type) return Complain(entry, fmt::format("there is no component \"{}\" in any module.cpp", entry.Key));
    if (entry.Text == "false") {
      std::erase_if(made.Components, [&](const Yaml& other) { return other.Key == entry.Key; });
      return;
    }
    Yaml fields = entry;
    const Shorthand* const shorthand = type->Record ? type->Record->FindTag<Shorthand>() : nullptr;
    if (shorthand && !entry.IsMap() && !entry.IsNothing()) {
      // Turns a single value into a map with one member. With the shorthand member "sprite",
      // "Image: gem" becomes "Image: {sprite: gem}". The inner entry keeps its file and line.
      fields = {Yaml::Kind::Map, entry.Key, {}, {entry}, entry.File, entry.Line};
      fields.Items.front().Key = shorthand->Member;
    }
    // Members that are not given again keep the template's values: {color: red, size: 2} and then
    // {size: 3} give {color: red, size: 3}. An empty entry changes nothing if the component is
    // already there.
    const auto old = std::ranges::find(made.Components, entry.Key, &Yaml::Key);
    if (old == made.Components.end()) {
      made.Components.push_back(std::move(fields));
    } else if (old->IsMap() && fields.IsMap()) {
      for (const Yaml& field : fields.Items) Put(*old, field);
    } else if (!fields.IsNothing()) {
      *old = std::move(fields);
    }
  }

  Problems& _problems;
  std::vector<std::string> _inUse;
};

struct TemplateBlueprints {
  std::map<std::string, Blueprint> ByName;
};

}  // namespace

std::string Blueprint::TemplatePath(const std::string& name) {
  // The kit comes first, so its "button" hides templates/button.yaml.
  for (const char* const folder : {"templates/kit/", "templates/"}) {
    if (std::string path = folder + name + ".yaml"; TheAssets().Exists(path)) return path;
  }
  return {};
}

Blueprint Blueprint::Of(const Yaml& node, Problems& problems) {
  try {
    return Expander(problems).Expand(node);
  } catch (const AssetError& error) {
    // An AssetError, such as for a template file that cannot be parsed, ends the whole expansion,
    // and the result is empty. Mistakes that were only collected leave a partial result.
    problems.Include(error);
    return {};
  }
}

const Blueprint& Blueprint::OfTemplate(const Yaml& name) {
  std::map<std::string, Blueprint>& known = PerApplication<TemplateBlueprints>().ByName;
  if (const auto found = known.find(name.Text); found != known.end()) return found->second;
  Problems problems;
  Blueprint made = Of(name, problems);
  // Thrown before anything is stored, so a template with errors is expanded again at the next
  // call.
  problems.ThrowIfAny();
  // For "ui/button" this gives "button". Without a slash, rfind returns npos, and npos + 1 is 0,
  // so the whole name is used.
  if (made.Name.empty()) made.Name = name.Text.substr(name.Text.rfind('/') + 1);
  return known.emplace(name.Text, std::move(made)).first->second;
}

}  // namespace platform
