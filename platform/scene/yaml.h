// A YAML document as a tree, with the line of each value.
#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

namespace platform {

struct Yaml {
  enum class Kind : std::uint8_t { Nothing, Scalar, List, Map };

  // Throws an AssetError with the file and the line.
  static Yaml Parse(std::string_view text, std::string file);

  bool IsNothing() const { return Is == Kind::Nothing; }
  bool IsScalar() const { return Is == Kind::Scalar; }
  bool IsList() const { return Is == Kind::List; }
  bool IsMap() const { return Is == Kind::Map; }

  const Yaml* Find(std::string_view key) const;
  Yaml* Find(std::string_view key);
  // For example "assets/scenes/lobby.yaml:12".
  std::string Place() const;

  Kind Is = Kind::Nothing;
  std::string Key;  // the key of this value, if it is in a map
  std::string Text;
  std::vector<Yaml> Items;  // the elements of a list or a map, in the order of the file
  std::shared_ptr<const std::string> File;
  int Line = 0;
};

}  // namespace platform
