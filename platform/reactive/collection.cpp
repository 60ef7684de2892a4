/*
 * Throws for an index outside 0 to count - 1; Insert passes Count() + 1 to allow appending.
 */
#include "platform/reactive/collection.h"

#include <fmt/core.h>

#include "platform/core/exception.h"

namespace platform::detail {

void CheckCollectionIndex(int index, int count) {
  if (index < 0 || index >= count) throw ArgumentException(fmt::format("Index {} is out of range", index), "index");
}

}  // namespace platform::detail
