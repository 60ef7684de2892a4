#include "platform/core/type_name.h"

#include <cxxabi.h>

#include <cstdlib>
#include <memory>

namespace platform {

std::string FullTypeName(const std::type_info& type) {
  int status = 0;
  const std::unique_ptr<char, decltype(&std::free)> name(abi::__cxa_demangle(type.name(), nullptr, nullptr, &status),
                                                         &std::free);
  return status == 0 ? name.get() : type.name();
}

std::string ShortTypeName(const std::type_info& type) {
  std::string name = FullTypeName(type);
  // Only the part before template arguments contains the namespace.
  const std::size_t scope = name.substr(0, name.find('<')).rfind("::");
  return scope == std::string::npos ? name : name.substr(scope + 2);
}

}  // namespace platform
