// Finds templates and assets by a key that each of them declares. If two have the same key, the first is used, and that
// is logged. An empty folder is logged, too.
#pragma once

#include <string>
#include <type_traits>
#include <typeinfo>
#include <vector>

#include "platform/core/described.h"
#include "platform/core/enumeration.h"
#include "platform/core/guid.h"
#include "platform/core/ordered_map.h"
#include "platform/scene/template.h"

namespace client {

template <class T>
class IResource {
 public:
  virtual ~IResource() = default;
  virtual T Type() const = 0;
};

namespace detail {

// Creates a copy of each template, which exists only during the call.
void ForEachTemplateIn(const std::string& directory,
                       platform::FunctionRef<void(const std::string&, platform::Node&)> visit);
std::vector<platform::Ref<platform::Object>> LoadAssetsIn(const std::string& directory);
void ReportNoResources(const std::type_info& type, const std::string& directory);
void ReportRepeatedKey(const std::type_info& manager, const std::string& key);

template <class Key, class Resource>
void AddResource(platform::OrderedMap<Key, Resource>& table, Key key, Resource resource,
                 const std::type_info& manager) {
  if (table.TryAdd(key, std::move(resource))) return;
  if constexpr (platform::NamedEnumeration<Key>) {
    ReportRepeatedKey(manager, platform::ToString(key));
  } else if constexpr (std::is_arithmetic_v<Key>) {
    ReportRepeatedKey(manager, std::to_string(key));
  } else if constexpr (requires { key.ToString(); }) {
    ReportRepeatedKey(manager, key.ToString());
  } else {
    ReportRepeatedKey(manager, key);
  }
}

}  // namespace detail

// All templates in a folder of assets/templates/ whose root has a TConcrete.
template <class TType, std::derived_from<IResource<TType>> TConcrete>
class ResourceManager {
 public:
  explicit ResourceManager(const std::string& resourceDirectory) {
    detail::ForEachTemplateIn(resourceDirectory, [this](const std::string& name, platform::Node& copy) {
      const platform::Ptr<TConcrete> found = copy.Get<TConcrete>();
      if (found) detail::AddResource(_templates, found->Type(), platform::Template<TConcrete>(name), typeid(*this));
    });
    if (_templates.Count() == 0) detail::ReportNoResources(typeid(TConcrete), resourceDirectory);
  }

  // Empty if the key is unknown.
  platform::Template<TConcrete> GetTemplate(const TType& type) const {
    const auto found = _templates.Find(type);
    return found ? *found : platform::Template<TConcrete>();
  }
  platform::Ptr<TConcrete> Instantiate(const TType& type, platform::Node& parent = platform::Node::World()) const {
    const platform::Template<TConcrete> original = GetTemplate(type);
    return original ? &original.Instantiate(parent) : nullptr;
  }

 private:
  platform::OrderedMap<TType, platform::Template<TConcrete>> _templates;
};

// All assets of this class in a folder of assets/data/.
template <class TType, std::derived_from<IResource<TType>> TConcrete>
class AssetResourceManager {
 public:
  explicit AssetResourceManager(const std::string& resourceDirectory) {
    for (const platform::Ref<platform::Object>& asset : detail::LoadAssetsIn(resourceDirectory)) {
      const platform::Ref<const TConcrete> found = asset.template As<const TConcrete>();
      if (found) detail::AddResource(_templates, found->Type(), found, typeid(*this));
    }
    if (_templates.Count() == 0) detail::ReportNoResources(typeid(TConcrete), resourceDirectory);
  }

  platform::Ptr<const TConcrete> GetData(const TType& type) const {
    const auto found = _templates.Find(type);
    return found ? found->Get() : nullptr;
  }

 private:
  platform::OrderedMap<TType, platform::Ref<const TConcrete>> _templates;
};

}  // namespace client
