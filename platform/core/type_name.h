// Names of C++ types for messages. Never store them, because they change with the code.
#pragma once

#include <string>
#include <typeinfo>

namespace platform {

std::string FullTypeName(const std::type_info& type);   // "engine::Symbol"
std::string ShortTypeName(const std::type_info& type);  // "Symbol"

}  // namespace platform
