/*
 * Turns YAML text into a tree of Yaml values by pulling libyaml events one at a time and
 * descending recursively. Reading a value starts with its first event current and ends on its
 * last, so the caller has to advance in between. Bad syntax, repeated keys, aliases and a second
 * document end the parse with an AssetError that names file and line.
 */
#include "platform/scene/yaml.h"

#include <fmt/format.h>
#include <yaml.h>

#include <algorithm>
#include <utility>

#include "platform/scene/problems.h"

namespace platform {

namespace {

class YamlParser {
 public:
  YamlParser(std::string_view text, std::string file) : _file(std::make_shared<const std::string>(std::move(file))) {
    yaml_parser_initialize(&_parser);
    // libyaml keeps this pointer and copies nothing, so the text must outlive the parser. An empty
    // view may hold a null pointer, which libyaml does not accept.
    yaml_parser_set_input_string(&_parser, reinterpret_cast<const unsigned char*>(text.empty() ? "" : text.data()),
                                 text.size());
  }
  YamlParser(const YamlParser&) = delete;
  ~YamlParser() {
    yaml_event_delete(&_event);
    yaml_parser_delete(&_parser);
  }

  Yaml ReadDocument() {
    Next();
    // The first event only opens the stream. If the stream ends right after it, the file is empty
    // and gives a value of kind Nothing.
    if (Next() == YAML_STREAM_END_EVENT) return Here();
    Next();
    Yaml root = ReadValue(0);
    Next();
    if (Next() != YAML_STREAM_END_EVENT) Fail(_event.start_mark, "a file holds one document");
    return root;
  }

 private:
  static constexpr int DeepestNesting = 100;

  [[noreturn]] void Fail(const yaml_mark_t& mark, std::string_view message) const {
    throw AssetError(fmt::format("{}:{}: {}", *_file, mark.line + 1, message));
  }

  yaml_event_type_t Next() {
    yaml_event_delete(&_event);
    if (!yaml_parser_parse(&_parser, &_event))
      Fail(_parser.problem_mark, _parser.problem ? _parser.problem : "unreadable");
    return _event.type;
  }

  Yaml Here() const {
    Yaml value;
    value.File = _file;
    value.Line = static_cast<int>(_event.start_mark.line) + 1;
    return value;
  }

  std::string_view Scalar() const {
    return {reinterpret_cast<const char*>(_event.data.scalar.value), _event.data.scalar.length};
  }

  Yaml ReadValue(int depth) {
    if (depth > DeepestNesting) Fail(_event.start_mark, "nested too deeply");
    Yaml value = Here();
    if (_event.type == YAML_SCALAR_EVENT) {
      // Only an unquoted empty value or ~ counts as Nothing. A quoted "" stays an empty Scalar,
      // and a plain null stays text.
      if (_event.data.scalar.style == YAML_PLAIN_SCALAR_STYLE && (Scalar().empty() || Scalar() == "~")) return value;
      value.Is = Yaml::Kind::Scalar;
      value.Text = Scalar();
    } else if (_event.type == YAML_SEQUENCE_START_EVENT) {
      value.Is = Yaml::Kind::List;
      while (Next() != YAML_SEQUENCE_END_EVENT) value.Items.push_back(ReadValue(depth + 1));
    } else if (_event.type == YAML_MAPPING_START_EVENT) {
      value.Is = Yaml::Kind::Map;
      while (Next() != YAML_MAPPING_END_EVENT) ReadEntry(value, depth);
    } else {
      Fail(_event.start_mark, "aliases are not read: use a template");
    }
    return value;
  }

  void ReadEntry(Yaml& map, int depth) {
    if (_event.type != YAML_SCALAR_EVENT) Fail(_event.start_mark, "a key must be plain text");
    // Key and line are copied now, because the next event frees the scalar.
    std::string key(Scalar());
    const int line = Here().Line;
    if (map.Find(key)) Fail(_event.start_mark, fmt::format("\"{}\" stands here twice", key));
    Next();
    Yaml& entry = map.Items.emplace_back(ReadValue(depth + 1));
    entry.Key = std::move(key);
    entry.Line = line;
  }

  std::shared_ptr<const std::string> _file;
  yaml_parser_t _parser{};
  yaml_event_t _event{};
};

}  // namespace

Yaml Yaml::Parse(std::string_view text, std::string file) { return YamlParser(text, std::move(file)).ReadDocument(); }

const Yaml* Yaml::Find(std::string_view key) const {
  const auto found = std::ranges::find(Items, key, &Yaml::Key);
  // List items have empty keys, so without IsMap a search for "" would find the first one.
  return IsMap() && found != Items.end() ? &*found : nullptr;
}

Yaml* Yaml::Find(std::string_view key) { return const_cast<Yaml*>(std::as_const(*this).Find(key)); }

std::string Yaml::Place() const { return File ? fmt::format("{}:{}", *File, Line) : "in code"; }

}  // namespace platform
