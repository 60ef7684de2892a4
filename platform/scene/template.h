// Nodes that are created while the game runs, from a file in assets/templates/. T is a component of the template's root
// node, or Node. In files, the value of such a field is the template's name or a node: `_row: {use: row, colour:
// moss}`.
#pragma once

#include <memory>
#include <string>
#include <type_traits>

#include "platform/scene/node.h"

namespace platform {

struct Blueprint;
class Scope;

class AnyTemplate {
 public:
  AnyTemplate() = default;
  // Throws an AssetError if the template is missing or has errors.
  explicit AnyTemplate(std::string name);
  explicit AnyTemplate(std::shared_ptr<const Blueprint> blueprint) : _blueprint(std::move(blueprint)) {}

  explicit operator bool() const { return _blueprint != nullptr; }
  // Two values are equal if they are copies of the same template.
  bool operator==(const AnyTemplate&) const = default;

  // Creates a copy as the last child of `parent`. It has its services, and it is active if `parent` is. It belongs to
  // `scope`, or else to the parent's scope.
  Node& InstantiateNode(Node& parent, Ptr<Scope> scope = nullptr) const;
  // Creates a copy that never becomes active, for reading the fields from the file. The caller must destroy it.
  Node& InstantiateDormant(Node& parent) const;

 private:
  std::shared_ptr<const Blueprint> _blueprint;
};

template <class T = Node>
class Template : public AnyTemplate {
 public:
  using AnyTemplate::AnyTemplate;

  T& Instantiate(Node& parent, Ptr<Scope> scope = nullptr) const {
    Node& node = InstantiateNode(parent, scope);
    if constexpr (std::is_same_v<T, Node>) {
      return node;
    } else {
      return *node.Get<T>();
    }
  }
};

}  // namespace platform
