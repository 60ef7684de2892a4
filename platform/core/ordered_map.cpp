/*
 * Reports a failed lookup, with the key's text unless that is empty.
 */
#include "platform/core/ordered_map.h"

#include "platform/core/exception.h"

namespace platform {

void ThrowMissingKey(const std::string& key) { throw Exception(key.empty() ? "missing key" : "missing key " + key); }

}  // namespace platform
