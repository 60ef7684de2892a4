// Nodes that are made while the game runs, from a file of assets/templates/. T is a component of the template's root,
// or Node. As an authored field, a template is given by its name or as a node: `_row: {use: row, colour: moss}`.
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
  // Throws an AssetError if there is none, or if it is broken.
  explicit AnyTemplate(std::string name);
  explicit AnyTemplate(std::shared_ptr<const Blueprint> blueprint) : _blueprint(std::move(blueprint)) {}

  explicit operator bool() const { return _blueprint != nullptr; }
  // Copies of one template are equal.
  bool operator==(const AnyTemplate&) const = default;

  // The last child of `parent`: injected, and then awake if that is active. It belongs to the scope, or else to the
  // parent's.
  Node& InstantiateNode(Node& parent, Ptr<Scope> scope = nullptr) const;
  // A copy that never wakes, to read authored fields from. The caller destroys it.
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
