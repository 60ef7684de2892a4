/*
 * Describes an object by the short name of its dynamic type.
 */
#include "platform/object.h"

#include "platform/type_name.h"

namespace platform {

std::string Object::ToString() const { return ShortTypeName(typeid(*this)); }

}  // namespace platform
