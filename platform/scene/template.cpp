#include "platform/scene/template.h"

#include <fmt/format.h>

#include "platform/core/type_name.h"
#include "platform/scene/blueprint.h"
#include "platform/scene/component_type.h"
#include "platform/scene/scenes.h"

namespace platform {

namespace {

// Templates with a name are owned by the application.
std::shared_ptr<const Blueprint> BorrowTemplate(const Yaml& name) {
  return {std::shared_ptr<void>(), &Blueprint::OfTemplate(name)};
}

}  // namespace

AnyTemplate::AnyTemplate(std::string name)
    : _blueprint(BorrowTemplate({Yaml::Kind::Scalar, {}, std::move(name), {}, {}, 0})) {}

Node& AnyTemplate::InstantiateNode(Node& parent, Ptr<Scope> scope) const {
  if (!scope) scope = As<Scope>(parent.Owner());
  if (!scope) scope = TheScenes().Global();
  Problems problems;
  const Ref<Node> node(&Ptr(_blueprint.get())->Build(parent, *scope, problems));
  try {
    problems.ThrowIfAny();
    node->SetName(node->Name() + "(Clone)");
    // If the scope is still being created, the node waits for its services.
    scope->QueueInjection([node, scope] {
      for (const Ptr<Component> component : node->GetAllInChildren<Component>(Inactive::Include)) {
        InjectComponent(*scope, *component);
      }
      node->SetDormant(false);
    });
  } catch (...) {
    node->DestroyNow();
    throw;
  }
  return *node;
}

Node& AnyTemplate::InstantiateDormant(Node& parent) const {
  Problems problems;
  Node& node = Ptr(_blueprint.get())->Build(parent, TheScenes().Global(), problems);
  if (!problems.Lines().empty()) node.DestroyNow();
  problems.ThrowIfAny();
  return node;
}

void detail::ReadTemplate(AnyTemplate& value, const Yaml& yaml, YamlReader& reader, const std::type_info& root,
                          bool (*hasRoot)(Node&)) {
  const std::shared_ptr<const Blueprint> blueprint =
      yaml.IsScalar() ? BorrowTemplate(yaml) : std::make_shared<const Blueprint>(Blueprint::Of(yaml, reader.Problems));
  value = AnyTemplate(blueprint);
  if (!reader.IsValidating) return;
  // A template with a name is validated in its own file. It may also contain itself.
  Node& node =
      blueprint->Build(Node::World(), TheScenes().Global(), reader.Problems, /*isValidating=*/!yaml.IsScalar());
  if (!hasRoot(node)) reader.Complain(yaml, fmt::format("this template's root has no {}", ShortTypeName(root)));
  node.DestroyNow();
}

}  // namespace platform
