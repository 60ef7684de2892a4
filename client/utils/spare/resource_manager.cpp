/*
 * Lists the files of an asset folder, passes a short-lived copy of each template to a callback or
 * returns the loaded data assets, and logs the problems that the resource tables meet while they
 * are filled.
 */
#include "client/utils/spare/resource_manager.h"

#include <fmt/format.h>

#include "platform/core/log.h"
#include "platform/core/type_name.h"
#include "platform/scene/assets.h"

namespace client {

using namespace platform;

void detail::ForEachTemplateIn(const std::string& directory, FunctionRef<void(const std::string&, Node&)> visit) {
  for (const std::string& path : TheAssets().List("templates/" + directory)) {
    // Drops the first folder and the extension but keeps any subfolder: "templates/ui/box.xml"
    // becomes "ui/box".
    const std::size_t begin = path.find('/') + 1;
    const std::string name = path.substr(begin, path.rfind('.') - begin);
    Node& copy = AnyTemplate(name).InstantiateDormant(Node::World());
    // Destroys the copy on leaving the loop body, even if `visit` throws, so `visit` must not keep
    // a reference to it.
    const Hold life([&copy] { copy.DestroyNow(); });
    visit(name, copy);
  }
}

std::vector<Ref<Object>> detail::LoadAssetsIn(const std::string& directory) {
  std::vector<Ref<Object>> assets;
  for (const std::string& path : TheAssets().List("data/" + directory))
    assets.push_back(TheAssets().Load(path, nullptr));
  return assets;
}

void detail::ReportNoResources(const std::type_info& type, const std::string& directory) {
  Log::Error(fmt::format("ResourceManager: No concrete prefabs of type '{0}' found in directory '{1}'.",
                         FullTypeName(type), directory));
}

void detail::ReportRepeatedKey(const std::type_info& manager, const std::string& key) {
  Log::Error(FullTypeName(manager) + " already has key of type " + key);
}

}  // namespace client
